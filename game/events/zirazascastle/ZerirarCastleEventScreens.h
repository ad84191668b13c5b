#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

class HomeIcon;
struct ZerirarCastleCooldownMOTDMapper;
struct ZerirarCastleEventStartMapper;
struct ZerirarCastleHowToPlayMapper;
struct ZerirarCastleMainEventScreenMapper;
struct ZerirarCastleRewardViewMapper;
struct ZerirarCastleStartMOTDMapper;

// The screens of the climb through Ziraza's castle, at home and in a level. Each is loaded when it is first needed and goes with
// the scene. One that can't be shown lets the game go on.
class ZerirarCastleEventScreens : public Component {
public:
    static inline Ref<ZerirarCastleEventScreens> Instance;

    void OnHUDButtonClick();

    // ---- The invitation, and the crowd that gathers after it ----

    void OpenZerirarCastleStartMOTD(bool AutoOpen);
    void RenewOpenStartMOTD();  // a cool-off has ended
    void OnStartMOTDStartButtonClick();
    void OnStartMOTDCloseButtonClick();
    void OpenEventStartPopup();
    void OnEventStartTapToContinueClick();

    // ---- Closed for now ----

    void OpenZerirarCastleEndMOTD();
    void OpenZerirarCastleFailMOTD();
    void OnCooldownMOTDCloseButtonClick();

    // ---- The castle: just joined, after a level, or only looked at ----

    void OpenZerirarCastleMainEventScreen(bool isFromEventStart, bool hasUserComeAfterLevelPlay, bool didUserWinLevel);
    void ShowMainEventScreenCloseButton(bool isShown);
    void OnMainEventScreenCloseButtonClick();
    void OnMainEventScreenBack();
    void CloseMainEventScreenPopup();

    void OnMainEventScreenInfoButtonClick();
    void OnHowToPlayTapToContinueClick();
    void OnHowToPlayCloseButtonClick();

    // ---- The prize ----

    void ShowZerirarCastleWinScreen();
    void ShowRewardViewFromZovOrazi(int rewardCount, int numberOfWinners, std::function<void()> ifNotShown);

    // ---- Where the controller's times are written ----

    void EventTimeHandler(const std::string& text);              // the event's, on the invitation
    void OnEventOver();                                          // an invitation that is still open says so
    void CurrentEventCycleTimeHandler(const std::string& text);  // on the icon
    void CooldownTimeHandler(const std::string& text);

private:
    using Action = std::function<void()>;

    void OnCreate() override { Instance = this; }

    // Loads the popup if need be, and then does `open`. When either fails, that is reported and `otherwise` follows.
    template <class Mapper>
    void Open(const char* operation, Ref<Mapper>& popup, Action open, Action otherwise = nullptr);
    template <class Mapper>
    Task<> LoadAndOpen(const char* operation, Ref<Mapper>* popup, Action open, Action otherwise);

    void SetStartMOTDView();
    void OnZerirarCastleStartMOTDViewed(bool AutoOpen);
    Task<> ZerirarCastleEventStartPopupPlayersCountAnimation();
    void ShowCooldownMOTD(const std::string& text);
    void ShowCastle(bool isFromEventStart, bool hasUserComeAfterLevelPlay, bool didUserWinLevel);
    void GoOnWithoutCastle(bool hasUserComeAfterLevelPlay, bool didUserWinLevel);

    Ref<HomeIcon> MainHUDButtonZerirarCastle = Maybe("ZerirarCastleIcon");
    Ref<ZerirarCastleStartMOTDMapper> _startMOTDMapper;
    Ref<ZerirarCastleCooldownMOTDMapper> _cooldownMOTDMapper;
    Ref<ZerirarCastleEventStartMapper> _eventStartMapper;
    Ref<ZerirarCastleHowToPlayMapper> _howToPlayMapper;
    Ref<ZerirarCastleMainEventScreenMapper> _mainEventScreenMapper;
    Ref<ZerirarCastleRewardViewMapper> _rewardViewMapper;
    Gate loading_;
};
