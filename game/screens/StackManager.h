#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/foundation/Enlist.h"

// The screens and popups that are open, the topmost last. The back key, and every close button that works like it, closes the
// topmost; with none open, it asks whether to leave.
class StackManager : public Component {
public:
    static inline Ref<StackManager> Instance;
    static inline Event<> OnBackButtonComplete;  // a popup has closed

    // ---- The stack. Screens that were destroyed count as absent. ----

    std::vector<Ref<SceneObject>> Stacks;
    void PushScreen(Ref<SceneObject> screen);  // once only
    Ref<SceneObject> PopScreeen();
    bool TryPopScreen(Ref<SceneObject> screen);  // only the topmost can go
    Ref<SceneObject> PeekScreen() const;
    bool HasActiveScreen() const;
    bool DropDestroyed();  // from the top; tells whether the stack is empty then

    // ---- Back: each feature tells how its screens close, see Closing.h ----

    void OnBackButtonPressed();
    void OnBackBtn();  // for buttons that work even while the game is busy
    // The same, and then `next`: when the screen has closed, or at once where none is open.
    void CloseTop(std::function<void()> next = nullptr);
    bool CanClose() const;
    void OpenLeavePanel() { OnLeaveAsked(); }
    void CloseStoreLocalPurchase(Ref<SceneObject> localPurchase);  // for its buy button too; it lies with the store

    static inline Reasons<> BackKeyHolds;   // something else comes first
    static inline Reasons<> BackKeyPasses;  // the game is busy with a guide through a screen that can be left
    static inline Event<> OnLeaveAsked;     // the scene asks whether to leave, or takes the question back

    bool IsBackButtonClicked = false;    // the press came from the device's back key
    bool IsIgnoreProcessStatus = false;  // the press counts even while the game is busy

    // ---- What happens when a popup has closed ----

    // Does `now` at once, and `next` when the next popup has closed.
    void SetBackButtonCompleteAction(std::function<void()> now, std::function<void()> next);
    void OnBackButtonEvent() { OnBackButtonComplete(); }
    void ProcessBackButtonCompleteAction();

    std::function<void()> OnBackButtonCompleteAction;
    Setting<bool> SpecialPause{"SpecialPause"};  // whoever closes the store next gets it again by SpecialPauseAction
    Event<> SpecialPauseAction;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void OnBackKey();
};

namespace StackExtension {

bool IsContain(const Ref<SceneObject>& screen, std::string_view tag);
// Whether no screen is open
bool IsNullable();
// Whether the player looks around in a castle area
bool IsZoomable();

}
