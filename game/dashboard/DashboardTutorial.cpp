#include "game/dashboard/DashboardTutorial.h"

#include <fmt/format.h>

#include "engine/content/Strings.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/AreaProgress.h"
#include "game/areas/CastleButton.h"
#include "game/areas/TaskController.h"
#include "game/areas/TaskWindow.h"
#include "game/content/DownloadReports.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/levelstart/BeforeLevel.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/CoinHarvestUI.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/ScriptableDataExtension.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/CoinHarvestData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

COMPONENT(DashboardTutorial, OnCloseCreditTutorial, OnCreditCostTutorial, OnClickPlayButtonInHowToPlaySCreen);

using namespace ServerDataConfig;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

namespace {

constexpr int HighlightOrder = 32, CoinsLift = 51, OverlayLift = 20, EntryFeeOrder = 55;

// The hand at the level button gives way to anything.
bool IsAnyShown() {
    const Ref<DashboardTutorial>& tutorial = DashboardTutorial::Instance;
    return tutorial && tutorial->IsTutorialEnable && !tutorial->IsLevelPlayButtonTutorial;
}

// Above the tutorial's shade, where it still takes taps.
void Highlight(SceneObject& object, const char* layer, int order = HighlightOrder) {
    ScriptableDataExtension::AddCanvas(object, order);
    object.Get<Canvas>()->SetLayer(layer);
}

void RemoveHighlight(const Ref<SceneObject>& object) {
    if (object && object->Get<Canvas>()) SceneObject::Destroy(*object->Get<Canvas>());
}

void FadeIn(SceneObject& panel) {
    panel.SetActive(true);
    FadeTo(panel.Get<FadeGroup>(), 1, 0.5).From(0.01f);  // what is wholly faded would let taps through
}

// Meanwhile the screen that it leads to falls into shade itself: no bright moment lies between.
void FadeAway(const Ref<SceneObject>& panel) {
    const Ref<FadeGroup> group = panel->Get<FadeGroup>();
    group->SetTakesTaps(false);
    FadeTo(group, 0, 0.3).Then([panel, group] {
        panel->SetActive(false);
        group->SetTakesTaps(true);
    });
}

void Lift(Canvas& canvas, int by) { canvas.SetOrder(canvas.Order() + by); }

void LogCreditStep(const char* step) {
    AnalyticsSDK::LogActivityEvent(Events::FTUE,
                                   {.kingdom = Words::ScreenName::HOME, .phylum = Words::Ftue::CREDITS, .analyticsClass = step});
}

}

ENLIST(StackManager::BackKeyHolds, IsAnyShown);
ENLIST(DashboardAutoOpen::TurnGoesOn, IsAnyShown);
ENLIST(Closing::Ways, {"HowToPlay", Closing::WhenShown, Closing::By<&DashboardTutorial::OnClickPlayButtonInHowToPlaySCreen>});

void DashboardTutorial::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
}

void DashboardTutorial::OnStart() {
    const bool isBeforeTasks = CurrentLevelIndex() < FirebaseData::ConstantData()->TaskBuildFTUELevelIndex;
    IsFirstBuildTaskCompleted = Preferences::GetInt(StaticData::TaskButton) == 1 || isBeforeTasks;
    if (IsWatchingForIdleness()) StartTrackingIdleTime();
    TaskButton->SetActive(!isBeforeTasks);
    // The hands come and go with what they point at.
    for (const Ref<SceneObject>& hand : {HandTutorial, LevelStartPlayButtonHandTutorial})
        hand->SetParent(BeforeLevel::Instance->LevelStartPlayButton, false);
    PlayTipFTUE->SetParent(PlayButton, false);

    if (!GetAreaData()->IsAreaCompleted) return;
    if (AreaProgress::CanMoveOn())
        CastleButton::Instance->HandleTaskUnlockAndCacheNextArea();
    else
        CastleButton::Instance->EnableAreaComingSoonUI();
}

// ---- The first task ----

Task<> DashboardTutorial::OnShowTaskButtonTutorial() {
    IsTutorialEnable = IsFirstTaskBuild = true;
    if (!FirebaseData::ConstantData()->ShouldShowTaskFTUE) {
        co_await InputLock::For(0.5);
        co_return TaskWindow::Instance->TaskButtonClickAction(false, false);
    }
    FadeIn(*TaskButtonTutorial);
    Highlight(*TaskButton, Constants::Layers::DEFAULT);
    AnalyticsSDK::LogActivityEvent(
        Events::FTUE,
        AnalyticsSDK::BeforeAttempt({.kingdom = Words::ScreenName::HOME,
                                     .phylum = Words::Home::UPGRADE_LIST,
                                     .value2 = static_cast<float>(DashboardAutoOpen::GetPopupScore(PopupName::TASK_TUTORIAL))}));
}

bool DashboardTutorial::IsAskingForTap() const {
    return TaskTutorial->IsActive() || (TaskButtonTutorial->IsActive() && TaskButtonTutorial->Get<FadeGroup>()->TakesTaps());
}

void DashboardTutorial::OnTaskTutorialClose() {
    RemoveHighlight(TaskButton);
    if (TaskButtonTutorial->IsActive()) FadeAway(TaskButtonTutorial);
}

void DashboardTutorial::OnTaskTutorial() {
    highlightedTask_ = TaskController::Instance->taskContainer->Child(0);
    if (!highlightedTask_) return OnTaskTutorialClosed();
    IsTutorialEnable = true;
    FadeIn(*TaskTutorial);
    Highlight(*highlightedTask_, Constants::Layers::UI);
    Ui::Arrange();
    taskHand_->SetWorldPosition(highlightedTask_->WorldPosition());
}

void DashboardTutorial::OnTaskTutorialClosed() {
    RemoveHighlight(std::exchange(highlightedTask_, nullptr));
    Preferences::SetInt(StaticData::DashboardComplete, 1);
    TaskTutorial->SetActive(false);
    IsTutorialEnable = false;
}

void DashboardTutorial::GiveUpTaskTutorial() {
    if (!IsFirstTaskBuild || !IsTutorialEnable) return;
    OnTaskTutorialClose();
    OnTaskTutorialClosed();
}

// ---- Coins, and the entry fee ----

void DashboardTutorial::OnShowCreditTutorial() {
    if (std::exchange(IsTutorialEnable, true)) return;
    DashboardUI& view = *DashboardUI::Instance;
    Lift(*view.CoinCanvas, CoinsLift);
    view.CoinPurchaseIcon->SetActive(false);
    Preferences::SetInt("IsCreditTutorialCompleted", 1);
    CreditTutorial->SetActive(true);
    LogCreditStep(Words::Ftue::CREDIT_LOCATION);

    const Ref<Image> overlay = Extends::GetOverlays();
    Finish(overlay);
    overlay->Object().SetActive(true);
    overlay->SetAlpha(Extends::BackgroundOverlayMaxOpacity);
    Lift(*overlay->Get<Canvas>(), OverlayLift);
}

void DashboardTutorial::OnCloseCreditTutorial() {
    DashboardUI& view = *DashboardUI::Instance;
    Extends::GetOverlays()->Object().SetActive(false);
    DashboardConfig::Instance->Run(DashboardConfig::Instance->AutoLevelOn());
    Lift(*view.CoinCanvas, -CoinsLift);
    view.CoinPurchaseIcon->SetActive(true);
    Closing::Click();
    CreditTutorial->SetActive(false);
    Run(ExplainEntryFee());
}

Task<> DashboardTutorial::ExplainEntryFee() {
    const auto hasOpened = [] { return !DashboardConfig::Instance->isPrelevelPopupProcessing; };
    constexpr int patience = 8;  // seconds
    InputLock quiet;             // nothing else may open first
    const bool isInTime = co_await Within(patience, Until(hasOpened));
    quiet.End();
    if (!isInTime) {
        DownloadReports::DevException({.kingdom = "OnCloseCreditTutorial",
                                       .phylum = "Exception",
                                       .analyticsClass = "isPrelevelPopupProcessing",
                                       .order = AnalyticsSDK::NowText(),
                                       .family = std::to_string(patience),
                                       .value = 1});
        co_await Until(hasOpened);
    }
    if (!entryFee_->IsActiveInScene()) co_return OnCreditCostTutorial();  // this player pays none
    Highlight(*entryFee_, Constants::Layers::UI, EntryFeeOrder);
    CreditCostTutorial->SetActive(true);
    LogCreditStep(Words::Ftue::ENTRY_FEE);
}

void DashboardTutorial::OnCreditCostTutorial() {
    Lift(*Extends::GetOverlays()->Get<Canvas>(), -OverlayLift);
    RemoveHighlight(entryFee_);
    IsTutorialEnable = false;
    HandTutorial->SetActive(true);
    if (CreditCostTutorial->IsActive()) Closing::Click();
    CreditCostTutorial->SetActive(false);
    Extends::GetBackgroundButton()->Tap.Add(this, [this] {
        Extends::GetBackgroundButton()->Tap.Clear();
        HandTutorial->SetActive(false);
        if (IsLevelStartPopupOpen()) StackManager::Instance->OnBackButtonPressed();
    });
}

// ---- The dog ----

void DashboardTutorial::ShowHarvestTutorial() {
    // The daily puzzle introduces him in its own way.
    if (ExperimentHelper::IsDaviDailyPuzzleEnabled()) return;
    IsTutorialEnable = true;
    const int minutes = FirebaseConfig::Instance->FirebaseStaticData->CoinHarvestData->HarvestTime / 60;
    HarvestEventTutorialText->SetText(fmt::format("{}\n{} {}{}",
                                                  LocalizationData::GetLocalizedString(Localize::TUTORIAL_DOG_FEED_INFO_01),
                                                  LocalizationData::GetLocalizedString(Localize::TUTORIAL_DOG_FEED_INFO_02),
                                                  minutes, Strings::Find("screen_text/time_mins")));
    FadeIn(*HarvestEventTutorial);
    if (HarvestIcon) Highlight(*HarvestIcon, Constants::Layers::DEFAULT);
}

void DashboardTutorial::OnHarvestEventTutorialClose() {
    RemoveHighlight(HarvestIcon);
    Player().hasUserSeenFeedMeFTUE = true;
    Preferences::SetInt(StaticData::HarvestIcon, 1);
    FadeAway(HarvestEventTutorial);
    ServerConfig::Instance->SaveLocalData();
}

void DashboardTutorial::CheckKennelArrivalEvent() {
    IsTutorialEnable = true;
    CoinHarvestUI::Instance->Run(CoinHarvestUI::Instance->ShowKennelArrivalAnimation());
}

// ---- How to play ----

void DashboardTutorial::OpenHowToPlay() {
    for (const Ref<SceneObject>& step : HowToPlayPopupObjects) {
        Stop(step);
        step->SetScale(0);
    }
    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(HowToPlayPopup);
    HowToPlayscreenAnim(0);
}

void DashboardTutorial::HowToPlayscreenAnim(int index) {
    const Ref<SceneObject> step = HowToPlayPopupObjects[index];
    const bool isArrow = index == 1 || index == 3;
    ScaleTo(step, 1, isArrow ? 0.2 : 0.45, Ease::OutQuad).With(this).Then([this, step, index] {
        if (index + 1 < HowToPlayPopupObjects.Count())
            HowToPlayscreenAnim(index + 1);
        else
            ScaleTo(step, 0.9f, 1).BackAndForth();
    });
}

void DashboardTutorial::OnClickPlayButtonInHowToPlaySCreen() {
    if (ProcessConfig::IsBusy()) return;
    Closing::Click();
    Closing::CloseSound(0.15f);
    for (const Ref<SceneObject>& step : HowToPlayPopupObjects) Stop(step);
    Extends::ClosePopup(HowToPlayPopup, [] { TaskWindow::Instance->TaskButtonClickAction(true, false); });
}
