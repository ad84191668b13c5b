#include <algorithm>

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/davi/CoinHarvestTimeHandle.h"
#include "game/events/davi/Common.h"
#include "game/events/davi/DaviActivityPopup.h"
#include "game/events/davi/Mappers.h"
#include "game/events/davi/PuzzleDay.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/remoteconfig/CoinHarvestData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"

COMPONENT(CoinHarvestUI, PlayIdlePokingAnimation, CloseDaviHowToPlay);

using namespace Davi;
using ExperimentHelper::IsDaviDailyPuzzleEnabled;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

namespace {

constexpr auto Hungry = "Icon_Hungry", Sleep = "Icon_sleeping", SleepToHungry = "Icon_Transition_Sleeping_Hungry";

// The tutorial that asks for a tap on the dog runs within the turn of whichever of these brought him.
constexpr PopupName OwnPopups[] = {PopupName::CRATE_ARRIVAL, PopupName::CRATE_PROGRESS,   PopupName::CRATE_REWARD_POPUP,
                                   PopupName::PET_UNLOCK,    PopupName::PET_FEED_ME_FTUE, PopupName::PET_ACTIVITY};

bool HasAnotherPopupTheWord() {
    const DashboardAutoOpen& queue = *DashboardAutoOpen::Instance;
    return queue.CheckAnyEventPending() && queue.CurrentEvent && std::ranges::none_of(OwnPopups, DashboardAutoOpen::IsCurrent);
}

void LogFeedMeEconomy(int coins) {
    AnalyticsSDK::LogEconomyEvent(Events::FEED_ME, Words::Rewards::COINS, Words::Economy::EARN,
                                  {.kingdom = Words::Home::COLLECT,
                                   .value = coins,
                                   .value2 = float(coins),
                                   .totalValue = ServerDataConfig::TotalCoins() + coins});
}

void PutToSleep() {
    CoinHarvestTimeHandle::Instance->OnHarvestRewardCollect();
    Player().hasCompletedFirstDaviFeed = true;
}

Task<> HearNothingDuring(Running show) {
    const InputLock quiet;
    co_await show;
}

}

// ---- The icon ----

void CoinHarvestUI::StartHarvest() {
    FeedIconProgressObject->SetActive(IsDaviDailyPuzzleEnabled());
    if (!IsDogFeedSystemEnabled()) return ButtonHarvestIcon->SetInteractable(false);
    CurrentTrackName = CoinHarvestTimeHandle::IsPetAvailable() ? Hungry : Sleep;
    ShowHarvestIcon();
    if (CurrentTrackName == Hungry)
        TimerText->SetText(CoinHarvestTimeHandle::AvailableText());
    else
        CoinHarvestTimeHandle::Instance->TimeHandle();  // the label doesn't wait for the next second
}

bool CoinHarvestUI::IsTodaysPuzzleSolved() {
    const auto& progress = Player().DaviDailyPuzzleProgress;
    return progress && progress->LastLevelWonDate == Today().ToText(DayPattern);
}

void CoinHarvestUI::ShowHarvestIcon() {
    const bool isPuzzleDue = IsDaviDailyPuzzleEnabled() && !IsTodaysPuzzleSolved();
    const bool wasShown = HarvesEventIcon->IsActive();
    DailyPuzzleEventIcon->SetActive(isPuzzleDue);
    HarvesEventIcon->SetActive(!isPuzzleDue);
    if (isPuzzleDue) return;
    ButtonHarvestIcon->SetInteractable(true);
    if (!wasShown) PlayAnimation(CoinHarvestTimeHandle::IsPetAvailable() ? Hungry : Sleep);
}

void CoinHarvestUI::PlayAnimation(const char* name) {
    CurrentTrackName = name;
    HarvestCoinDogIcon->Play(name, 0);
}

void CoinHarvestUI::resetDogAnimation() { PlayAnimation(Sleep); }

void CoinHarvestUI::PlayHungryAnimation() {
    if (!IsDogFeedSystemEnabled()) return;
    TimerText->SetText(CoinHarvestTimeHandle::AvailableText());
    ShowHarvestIcon();
    if (CurrentTrackName == Sleep) PlayAnimation(SleepToHungry);  // the hungry loop follows it
    if (daviActivityPopup && daviActivityPopup->IsOn()) daviActivityPopup->OnCoolDownComplete();
}

void CoinHarvestUI::PlayIdlePokingAnimation() {
    Closing::Click();
    const char* state = CoinHarvestTimeHandle::IsPetAvailable() ? Events::FEED_ME : Events::COOLDOWN;
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::ScreenName::HOME,
                                                       .phylum = Words::Home::DAILY_PUZZLE,
                                                       .analyticsClass = state,
                                                       .value2 = float(CoinHarvestTimeHandle::SecondsLeft())});
    if (!HasAnotherPopupTheWord()) OpenHarvestEventPopUp();
}

// ---- The yard ----

void CoinHarvestUI::OpenHarvestEventPopUp() {
    if (ProcessConfig::IsBusy()) return;
    if (CoinHarvestTimeHandle::IsPetAvailable() || DashboardTutorial::Instance->IsTutorialEnable)
        ShowDaviActivityScreen();
    else
        OpenPopupCoinHarvestEvent();
}

void CoinHarvestUI::ShowDaviActivityScreen() try {
    if (DashboardTutorial& tutorial = *DashboardTutorial::Instance; std::exchange(tutorial.IsTutorialEnable, false))
        tutorial.OnHarvestEventTutorialClose();
    OpenPopupCoinHarvestEvent();
    if (IsDogFeedSystemEnabled()) ShowHarvestIcon();
} catch (...) {
    AnalyticsSDK::LogException("CoinHarvestUI.ShowDaviActivityScreen");
    GiveUp();
}

void CoinHarvestUI::OpenPopupCoinHarvestEvent() {
    if (daviActivityPopup) return;
    const Ref<SceneObject> yard =
        InstantiateLazyPopup(PopupFolder.Get() + "HarvestPopup", Object(), "CoinHarvestUI.LoadHarvestPopup");
    if (!yard) return GiveUp();
    daviActivityPopup = yard->Get<DaviActivityPopup>();
    DaviBackGround->SetActive(true);
    StackManager::Instance->PushScreen(yard);
    AnalyticsSDK::LogUIViewedEvent(*yard);
    yard->SetActive(true);
    Extends::GetBackgroundButton()->Tap.Clear();
}

void CoinHarvestUI::ClosePopupCoinHarvestEvent() {
    if (!daviActivityPopup) return;
    const Ref<SceneObject> yard = &daviActivityPopup->Object();
    yard->SetActive(false);
    DaviBackGround->SetActive(false);
    Closing::Pop(yard);
    SceneObject::Destroy(yard);
}

void CoinHarvestUI::CloseActivityPopup() try {
    Closing::CloseSound();
    ClosePopupCoinHarvestEvent();
} catch (...) {
    AnalyticsSDK::LogException("CoinHarvestUI.CloseActivityPopup");
}

void CoinHarvestUI::CloseDaviHowToPlay() { daviActivityPopup->CloseDaviHowToPlay(); }

void CoinHarvestUI::CollectReward() {
    if (!CoinHarvestTimeHandle::IsPetAvailable()) return;
    LogFeedMeEconomy(FirebaseData::CoinHarvestData::HarvestCoins());
    PlayAnimation(Sleep);
    Run(HearNothingDuring(RewardController::HarvestRewardCollect(PutToSleep)));
    Closing::Click();
    ClosePopupCoinHarvestEvent();
    CoinHarvestTimeHandle::Instance->TimeHandle();
}
