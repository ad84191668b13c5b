#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "game/foundation/Enlist.h"

class Text;

// Asks the player to allow notifications: first with a popup that tells why, and only after a yes with the device's own question,
// which can be put but twice. It stands in the scene that asks, as Popups/NotificationPermission.
class NotificationPermissionManager : public Component {
public:
    static inline Ref<NotificationPermissionManager> Instance;
    static inline Query<bool> IsDaviPrompt;  // the home screen's queue is asking on behalf of the dog

    // Ends when the popup has closed. Exactly one of the two is called, which may be much later; `onCancel` also when there is
    // nothing to ask. Without a description the popup speaks of rewards.
    Task<> ShowPopup(std::function<void()> onSuccess = nullptr, std::function<void()> onCancel = nullptr,
                     std::string description = "");
    void OnAllowNotificationClick();
    void OnCancelNotificationClick(bool IsBackButtonClicked);

    bool IsAwaited() const { return isAwaited_; }  // the player hasn't answered yet, here or to the device
    static bool CheckNotifPermission();
    static void NoteChange(bool isGranted);  // remembers and reports it
    void RequestNotificationPermission();
    static void TakeUserToAppSettings();
    void ResetCallbacks();

private:
    void OnCreate() override;
    void OnStart() override;
    void OnPause(bool paused) override;

    Task<> AskTheDevice();
    Task<> Deny(bool afterThisFrame);
    void Answer(bool isGranted);
    void Click(const char* button) const;

    Ref<SceneObject> notifPermissionPopup = InScene("notifPermissionPopup");
    Ref<Text> descriptionText = InScene("descriptionText"), descriptionText2 = InScene("descriptionText2");

    std::function<void()> OnPermissionGiven, OnPermissionDenied;
    bool awaitsTap = false, isAwaited_ = false;
    Running answering;  // while it runs the answer is on its way, whatever the game finds when it is taken up again
};
