#pragma once

#include <functional>
#include <string>

#include "engine/data/List.h"
#include "game/meta/SpinIndex.h"
#include "game/screens/PopupLazyLoader.h"

class Animator;
class Body;
class Choice;
class FadeGroup;
class HomeIcon;
class Image;
class Text;
namespace FirebaseData {
struct Slots;
}

// The pieces of Popups/SpinWheel/SpinWheelPopup.
struct SpinWheelPopupMapper : PopupMapper {
    Ref<SceneObject> SpinWheel = InScene("SpinWheel"), SpinWheelCircle = InScene("SpinWheelCircle");
    Ref<SceneObject> Pointer = InScene("Pointer"), Lights = InScene("Lights"), Glow = InScene("Glow");
    Ref<Body> PointerBody = InScene("PointerBody");
    Ref<Animator> LightsAnimator = InScene("Lights"), King = InScene("King");
    Ref<Choice> Background = InScene("Background"), SpinCollectBtn = InScene("SpinCollectBtn");  // by the kind of spin
    Ref<FadeGroup> SpinPopupHeader = InScene("SpinPopupHeader");
    Ref<Text> SpinHeaderText = InScene("SpinPopupHeader/Title"), PremiumPriceText = InScene("PremiumSpinBtn/Label");
    Ref<SceneObject> SpinWatch = InScene("SpinWatch"), SpinKingCharacter = InScene("SpinKingCharacter");
    Ref<Text> SpinWatchTimeText = InScene("SpinWatchTimeText");
    Ref<SceneObject> TouchBtnIcon = InScene("TouchBtnIcon"), InfoScreen = InScene("InfoScreen"),
                     OddsOverlay = InScene("OddsOverlay");
    Refs<Image> SlotIcon = InScene("SlotIcon"), OddsIcon = InScene("OddsIcon");
    Refs<Text> SlotText = InScene("SlotText"), SlotName = InScene("SlotName"), SlotChanceText = InScene("SlotChanceText");
};

// What the player sees of the wheel: its icon on the home screen, and its popup, which is loaded when it is needed.
class SpinWheelUI : public Component {
public:
    static inline Ref<SpinWheelUI> Instance;

    static std::string ScreenName();  // for analytics, by the kind of spin

    Ref<HomeIcon> SpinBtn = InScene("SpinBtn");
    Ref<SpinWheelPopupMapper> Popup;  // while it is loaded
    Ref<SceneObject> GetOrCreateSpinWheelPopup();
    void DestroySpinWheelPopup();
    void HideLazyPopup();  // while the store shows a purchase
    void ShowLazyPopup();

    void OpenSpin(bool isAutoOpen);
    Running CloseSpin(std::function<void()> onComplete);
    void ShowSpin(const List<FirebaseData::Slots>& slots);  // of the kind that is next
    void SetInfoData(const List<FirebaseData::Slots>& slots);

private:
    void OnCreate() override { Instance = *this; }
    void OnStart() override;
    void OnTimeUpdate(std::string countdown);
    void RefreshIcon();
    void SetSlot(const List<FirebaseData::Slots>& slots);
    void SetSpinCollectButton(SpinIndex kind);
    void LogViewed(bool isAutoOpen) const;

    Ref<SceneObject> AdIconInSpinButton = InScene("SpinBtn/AdIcon");
};
