#include "game/events/zirazascastle/ZerirarCastleEventScreens.h"

#include <fmt/format.h>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardToast.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/shared/EventTimer.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/events/zirazascastle/Mappers.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleFaces.h"
#include "game/events/zirazascastle/ZerirarCastleGameManager.h"
#include "game/events/zirazascastle/ZerirarCastleManager.h"
#include "game/events/zirazascastle/ZerirarCastlePlatformManager.h"
#include "game/events/zirazascastle/ZerirarCastleRewardView.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/rewards/RewardHelper.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/social/look/PlayerLook.h"
#include "game/widgets/HomeIcon.h"

using namespace Closing;
using namespace Constants::Size;
using enum PopupName;
using Controller = ZerirarCastleEventController;
using Screens = ZerirarCastleEventScreens;
using LocalizationData::GetLocalizedString;
namespace Kind = Constants::Event;
namespace Words = Constants::AnalyticsConstants;

COMPONENT(ZerirarCastleEventScreens, OnHUDButtonClick, OnStartMOTDStartButtonClick, OnStartMOTDCloseButtonClick,
          OnEventStartTapToContinueClick, OnCooldownMOTDCloseButtonClick, OnMainEventScreenCloseButtonClick,
          OnMainEventScreenInfoButtonClick, OnHowToPlayTapToContinueClick, OnHowToPlayCloseButtonClick);
COMPONENT(ZerirarCastleStartMOTDMapper);
COMPONENT(ZerirarCastleCooldownMOTDMapper);
COMPONENT(ZerirarCastleEventStartMapper);
COMPONENT(ZerirarCastleHowToPlayMapper);
COMPONENT(ZerirarCastleMainEventScreenMapper);
COMPONENT(ZerirarCastleRewardViewMapper);

ENLIST(Ways, {"ZerirarCastleStartMOTD", WhenShown, By<&Screens::OnStartMOTDCloseButtonClick>});
ENLIST(Ways, {"ZerirarCastleCooldownMOTD", WhenShown, By<&Screens::OnCooldownMOTDCloseButtonClick>});
ENLIST(Ways, {"ZerirarCastleEventStart", WhenShown, By<&Screens::OnEventStartTapToContinueClick>});
ENLIST(Ways, {"ZerirarCastleHowToPlay", WhenShown, By<&Screens::OnHowToPlayCloseButtonClick>});
ENLIST(Ways, {"ZerirarCastleMainEventScreen", WhenShown, By<&Screens::OnMainEventScreenBack>});

namespace {

const ZerirarCastleEvent& Definition() { return *Controller::Instance->GetZerirarCastleEvent(); }
std::string GrandPrize() { return Money::ToMoney(Controller::Instance->GetRewardCount(), MoneyFormatSeperator::Comma); }
std::string Level() { return std::to_string(ServerDataConfig::CurrentLevelIndex()); }

void OpenSound() { AudioManager::Instance->OnPopupOpenSound(0.1f); }

void Close(const PopupMapper& popup, std::function<void()> then = nullptr) {
    CloseSound(0.15f);
    Extends::ClosePopup(popup.Object(), std::move(then));
}

void LogTap(const char* kingdom, AnalyticsSDK::Text phylum, AnalyticsSDK::Text button, AnalyticsSDK::Text family,
            std::optional<int> value = {}) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION, {.kingdom = kingdom,
                                                                           .phylum = phylum,
                                                                           .analyticsClass = button,
                                                                           .order = Level(),
                                                                           .family = family,
                                                                           .value = value,
                                                                           .value3 = Words::BUTTON_CLICK});
}

}

// ---- Loading ----

template <class Mapper>
void Screens::Open(const char* operation, Ref<Mapper>& popup, Action open, Action otherwise) {
    Run(LoadAndOpen(operation, &popup, std::move(open), std::move(otherwise)));
}

template <class Mapper>
Task<> Screens::LoadAndOpen(const char* operation, Ref<Mapper>* popup, Action open, Action otherwise) {
    try {
        const Gate::Pass alone = co_await loading_.Enter();
        *popup =
            co_await PopupLazyLoader::Ensure(*popup, Mapper::Path, Object(), "ZerirarCastleEventScreens.InstantiateLazyPopup");
        if (*popup) co_return open();
    } catch (...) {
        AnalyticsSDK::LogException(std::string("ZerirarCastleEventScreens.") + operation);
    }
    if (otherwise) otherwise();
}

// ---- The icon ----

void Screens::OnHUDButtonClick() try {
    if (DashboardAutoOpen::IsHomeBusy()) return;
    Click();
    LogTap(Words::Home::HOME, Words::ZERIRAR_CASTLE, {}, {},
           static_cast<int>(Definition().RemainingPlayableEventTime1().TotalMinutes()));
    const ZerirarCastleEventUserProgress& climb = Climb();
    if (climb.IsEventOver())
        OpenZerirarCastleEndMOTD();
    else if (climb.IsCooldownTimerRunning() && !climb.HasUserWonEvent)
        OpenZerirarCastleFailMOTD();
    else if (climb.HasJoined() || climb.HasUserWonEvent)
        OpenZerirarCastleMainEventScreen(false, false, false);
    else
        OpenZerirarCastleStartMOTD(false);
} catch (...) {
    AnalyticsSDK::LogException("ZerirarCastleEventScreens.HUDButtonClickActionsZerirarCastle");
}

void Screens::CurrentEventCycleTimeHandler(const std::string& text) {
    if (MainHUDButtonZerirarCastle) MainHUDButtonZerirarCastle->SetLabel(text);
}

// ---- The invitation ----

void Screens::OpenZerirarCastleStartMOTD(bool AutoOpen) {
    const auto open = [=, this] {
        SetStartMOTDView();
        const std::string left = Controller::Instance->GetEventRemainingTime();
        if (left != EventTimer::FinishedText()) EventTimeHandler(left);
        OpenSound();
        OnZerirarCastleStartMOTDViewed(AutoOpen);
        Extends::OpenPopup(_startMOTDMapper->Object());
    };
    Open("OpenZerirarCastleStartMOTD", _startMOTDMapper, open);
}

void Screens::SetStartMOTDView() {
    const ZerirarCastleStartMOTDMapper& popup = *_startMOTDMapper;
    popup.StartMOTDDisplayText->SetText(GetLocalizedString(Localize::SCREEN_TEXT_STARTMOTDDISPLAYZERIRARCASTLE));
    const bool hasPieces = EventManager::Instance->IsEventRunning(Kind::JigsawPuzzle::Id);
    const bool hasStamps = EventManager::Instance->IsEventRunning(Kind::StampCollection::Id);
    popup.MOTDWithOptionalEventImage->SetActive(hasPieces || hasStamps);
    popup.MOTDJigsawPuzzlePieceImage->Object().SetActive(hasPieces);
    if (hasPieces)
        popup.MOTDJigsawPuzzlePieceImage->SetSprite(ImageHelper::GetImageForStoreReward(Constants::Rewards::JIGSAW_PUZZLE_PIECE));
    popup.MOTDStampCollectionEventImageObject->SetActive(hasStamps);
}

void Screens::OnZerirarCastleStartMOTDViewed(bool AutoOpen) {
    Climb().HasSeenEventStartPopup = true;
    Controller::MarkStartPopupShown();
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_VIEWED,
                                   {.kingdom = Words::Home::EVENT_INTRO,
                                    .phylum = Kind::ZerirarCastle::Id,
                                    .analyticsClass = AutoOpen ? Words::AUTO : Words::MANUAL,
                                    .order = Level(),
                                    .family = Words::START_MOTD});
}

void Screens::RenewOpenStartMOTD() {
    if (!_startMOTDMapper || !_startMOTDMapper->Object().IsActiveInScene()) return;
    SetStartMOTDView();
    OnZerirarCastleStartMOTDViewed(true);
}

void Screens::EventTimeHandler(const std::string& text) {
    if (_startMOTDMapper) _startMOTDMapper->StartMOTDTimerText->SetText(text);
}

void Screens::OnEventOver() {
    if (_startMOTDMapper && StackManager::Instance->PeekScreen() == Ref(_startMOTDMapper->Object()))
        Close(*_startMOTDMapper, Call<&Screens::OpenZerirarCastleEndMOTD>);
}

void Screens::OnStartMOTDStartButtonClick() {
    if (StackManager::Instance->PeekScreen() != Ref(_startMOTDMapper->Object())) return;  // it is closing already
    Click();
    LogTap(Words::Home::EVENT_INTRO, Definition().Id, Words::START, Climb().EventStartTimeInUTCString);
    Controller::Instance->HideNotification();
    Close(*_startMOTDMapper, [self = Ref(this)] {
        if (!self) return;
        if (NetworkData::IsOnline() || Climb().HasJoined()) return self->OpenEventStartPopup();
        self->Run(DashboardToast::Instance->Show(GetLocalizedString(Localize::NO_INTERNET_UNLOCK_TOAST_ZERIRAR_CASTLE)));
    });
}

void Screens::OnStartMOTDCloseButtonClick() {
    Click();
    Controller::Instance->HideNotification();
    Close(*_startMOTDMapper);
}

// ---- The crowd ----

void Screens::OpenEventStartPopup() {
    const auto open = [this] {
        const ZerirarCastleEventStartMapper& popup = *_eventStartMapper;
        popup.EventStartPopupRewardText->SetText(GrandPrize());
        popup.EventStartPopupPlayersCountText->SetText(fmt::format("0/{}", ZERIRAR_CASTLE_PARTICIPANTS));
        popup.EventStartPopupTapToContinueObject->SetActive(false);
        OpenSound();
        ZerirarCastleFaces::SetProfileIcons(popup.PlayerProfileIcons);
        popup.UserProfileIcon->ShowOwn();
        Run(ZerirarCastleEventStartPopupPlayersCountAnimation());
    };
    Open("OpenEventStartPopup", _eventStartMapper, open);
}

Task<> Screens::ZerirarCastleEventStartPopupPlayersCountAnimation() {
    co_await Extends::OpenPopup(_eventStartMapper->Object());
    Open("EnsureMainEventScreenLoaded", _mainEventScreenMapper, [] {});  // so that it follows without a gap
    const Ref<Text> count = _eventStartMapper->EventStartPopupPlayersCountText;
    const auto write = [count](double players) {
        count->SetText(fmt::format("{}/{}", static_cast<int>(players), ZERIRAR_CASTLE_PARTICIPANTS));
    };
    PunchScale(count->Object(), {0.1f, 0.1f, 0.1f}, 0.3, 4, 0.5f).Loops(5).After(0.7).RealTime();
    co_await CountTo(this, 0, ZERIRAR_CASTLE_PARTICIPANTS, 2.45, write, Ease::InQuint);
    PunchScale(count->Object(), {0.2f, 0.2f, 0.2f}, 0.2, 4, 0.3f).RealTime();
    _eventStartMapper->EventStartPopupTapToContinueObject->SetActive(true);
}

void Screens::OnEventStartTapToContinueClick() {
    SceneObject& prompt = *_eventStartMapper->EventStartPopupTapToContinueObject;
    if (!prompt.IsActive()) return;
    prompt.SetActive(false);
    Click();
    Close(*_eventStartMapper);
    if (Climb().IsEventOver()) return OpenZerirarCastleEndMOTD();
    Controller::Instance->JoinEvent();
    OpenZerirarCastleMainEventScreen(true, false, false);
}

// ---- Closed for now ----

void Screens::OpenZerirarCastleEndMOTD() {
    const auto open = [this] { ShowCooldownMOTD(GetLocalizedString(Localize::SCREEN_TEXT_COLLDOWNZERIRARCASTLE_ZERIRAR)); };
    Open("OpenZerirarCastleEndMOTD", _cooldownMOTDMapper, open);
}

void Screens::OpenZerirarCastleFailMOTD() {
    const auto open = [this] {
        Controller::Instance->SeenEventCycleCompleteTime();
        ShowCooldownMOTD(GetLocalizedString(Localize::SCREEN_TEXT_COLLDOWNZERIRARCASTLE_YOU));
    };
    Open("OpenZerirarCastleFailMOTD", _cooldownMOTDMapper, open);
}

void Screens::ShowCooldownMOTD(const std::string& text) {
    const ZerirarCastleCooldownMOTDMapper& popup = *_cooldownMOTDMapper;
    popup.CooldownText->SetText(text);
    popup.CooldownTimerText->SetText(EventTimer::TextOf(Controller::Instance->RemainingCooldownTime()));
    OpenSound();
    Extends::OpenPopup(popup.Object());
}

void Screens::CooldownTimeHandler(const std::string& text) {
    if (_cooldownMOTDMapper && _cooldownMOTDMapper->Object().IsActive()) _cooldownMOTDMapper->CooldownTimerText->SetText(text);
}

void Screens::OnCooldownMOTDCloseButtonClick() {
    Click();
    Controller::Instance->HideNotification();
    Close(*_cooldownMOTDMapper);
}

// ---- The castle ----

void Screens::OpenZerirarCastleMainEventScreen(bool isFromEventStart, bool hasUserComeAfterLevelPlay, bool didUserWinLevel) {
    Open(
        "OpenZerirarCastleMainEventScreen", _mainEventScreenMapper,
        [=, this] { ShowCastle(isFromEventStart, hasUserComeAfterLevelPlay, didUserWinLevel && Climb().HasJoined()); },
        [=, this] { GoOnWithoutCastle(hasUserComeAfterLevelPlay, didUserWinLevel); });
}

void Screens::ShowCastle(bool isFromEventStart, bool hasUserComeAfterLevelPlay, bool didUserWinLevel) {
    const ZerirarCastleMainEventScreenMapper& screen = *_mainEventScreenMapper;
    OpenSound();
    screen.Object().SetActive(true);
    screen.MainEventScreenUserProgressUI->SetActive(!hasUserComeAfterLevelPlay || didUserWinLevel);
    screen.MainEventScreenInfoButton->SetActive(!hasUserComeAfterLevelPlay);
    screen.MainEventScreenCloseButton->SetActive(true);
    screen.GrandPrizeText->SetText(GrandPrize());

    const int players =
        hasUserComeAfterLevelPlay ? Controller::Instance->GetNewPlayersCount() : Climb().CurrentEventRemainingParticipantsCount;
    ZerirarCastleManager::Instance->SetupCastleCurrentState(players, hasUserComeAfterLevelPlay);
    StackManager::Instance->PushScreen(screen.Object());
    EventAnalytics::LogEventProgressUIViewedWithMilestone(Definition(), Climb().CurrentPlatform, true);

    ZerirarCastlePlatformManager& lake = *ZerirarCastlePlatformManager::Instance;
    if (isFromEventStart) {
        lake.ShowEntryAnim();
    } else if (hasUserComeAfterLevelPlay) {
        Run(lake.PlayersJumpAnimation(Climb().CurrentPlatform + 1, players, !didUserWinLevel, 1.5f));
        Controller::Instance->TakeLevel(didUserWinLevel);
    }
}

// The level counts all the same.
void Screens::GoOnWithoutCastle(bool hasUserComeAfterLevelPlay, bool didUserWinLevel) {
    if (_mainEventScreenMapper) {
        Pop(_mainEventScreenMapper->Object());
        _mainEventScreenMapper->Object().SetActive(false);
    }
    if (hasUserComeAfterLevelPlay && Controller::HasLevelToTake()) {
        Controller& rules = *Controller::Instance;
        const bool isLast = Climb().CurrentPlatform == ZERIRAR_CASTLE_PLATFORM_COUNT;
        const int players = isLast ? Climb().CurrentEventFinalParticipantsCount : rules.GetNewPlayersCount();
        rules.TakeLevel(didUserWinLevel);
        Climb().HasUserWonEvent = isLast && didUserWinLevel;
        rules.WonLevelDuringEvent(players, !didUserWinLevel);
    }
    ZerirarCastleGameManager::LeadOn();
}

void Screens::ShowMainEventScreenCloseButton(bool isShown) {
    _mainEventScreenMapper->MainEventScreenCloseButton->SetActive(isShown);
}

void Screens::OnMainEventScreenCloseButtonClick() {
    Click();
    EventAnalytics::LogEventProgressInfoClicked(Definition(), {});
    CloseMainEventScreenPopup();
}

void Screens::OnMainEventScreenBack() {
    if (_mainEventScreenMapper->MainEventScreenCloseButton->IsActive())
        OnMainEventScreenCloseButtonClick();
    else
        ZerirarCastleManager::Instance->OnTapAnywhere();
}

// Who has just joined goes straight on to the first level.
static void GoOnAtHome() {
    DashboardAutoOpen& queue = *DashboardAutoOpen::Instance;
    const bool hasEntered =
        ZerirarCastleManager::Instance->TapToContinue->IsActive() && Climb().HasJoined() && Climb().CurrentPlatform == 0;
    if (hasEntered && !queue.CheckIfAnyEventPending()) {
        queue.RemoveNonDelayableSpecialEvent(PRE_LEVEL_AUTO_OPEN_POPUP);
        DashboardConfig::Instance->OnLevelButtonClick(false);
    }
    if (!DashboardAutoOpen::IsAnyCurrent({ZERIRAR_CASTLE_PROGRESSION, ZERIRAR_CASTLE_STARTED})) return;
    if (Climb().IsPrizeOwed()) queue.AddNondelayableEvent(ZERIRAR_CASTLE_REWARD);
    const auto& envelopes = StampCollectionRewardController::Instance;
    if (envelopes && Climb().CurrentPlatform != ZERIRAR_CASTLE_LEVELS_TO_WIN) envelopes->ShowReward();
}

void Screens::CloseMainEventScreenPopup() try {
    if (!_mainEventScreenMapper || !_mainEventScreenMapper->Object().IsActive()) return;
    CloseSound(0.15f);
    Pop(_mainEventScreenMapper->Object());
    ZerirarCastlePlatformManager::Instance->HideTooltips();
    _mainEventScreenMapper->Object().SetActive(false);
    ZerirarCastleGameManager::LeadOn(GoOnAtHome);
} catch (...) {
    AnalyticsSDK::LogException("ZerirarCastleEventScreens.CloseMainEventScreenPopup");
}

// ---- How to play ----

void Screens::OnMainEventScreenInfoButtonClick() {
    if (ProcessConfig::Instance->IsPopupProcessing) return;
    Click();
    LogTap(Words::Home::EVENT_PROGRESS, Kind::ZerirarCastle::Id, Words::Home::INFO, Climb().EventStartTimeInUTCString);
    const auto open = [this] {
        if (!_mainEventScreenMapper->Object().IsActive()) return;
        _howToPlayMapper->HowToPlayPopupRewardText->SetText(GrandPrize());
        OpenSound();
        Extends::OpenPopup(_howToPlayMapper->Object(),
                           [] { EventAnalytics::LogEventInfoViewViewedWithMilestone(Definition(), Climb().CurrentPlatform); });
    };
    Open("OpenZerirarCastleHowToPlayPopup", _howToPlayMapper, open, nullptr);
}

void Screens::OnHowToPlayTapToContinueClick() {
    EventAnalytics::LogEventInfoViewCTAClickedWithMilestone(Definition(), Words::Home::CONTINUE, Climb().CurrentPlatform, true);
    OnHowToPlayCloseButtonClick();
}

void Screens::OnHowToPlayCloseButtonClick() {
    Click();
    Close(*_howToPlayMapper);
}

// ---- The prize ----

void Screens::ShowZerirarCastleWinScreen() {
    const auto progress = Controller::GetUserZerirarCastleEventProgress();
    if (!progress || !progress->IsPrizeOwed() || !Controller::Instance->IsEventSetUp()) return;
    const auto open = [this] {
        _rewardViewMapper->RewardViewComponent->Show(Controller::Instance->GetRewardCount(),
                                                     Climb().CurrentEventFinalParticipantsCount);
    };
    Open("ShowZerirarCastleWinScreen", _rewardViewMapper, open);
}

void Screens::ShowRewardViewFromZovOrazi(int rewardCount, int numberOfWinners, Action ifNotShown) {
    const auto open = [=, this] { _rewardViewMapper->RewardViewComponent->Show(rewardCount, numberOfWinners); };
    Open("ShowRewardViewFromZovOrazi", _rewardViewMapper, open, std::move(ifNotShown));
}
