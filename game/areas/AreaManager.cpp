#include "game/areas/AreaManager.h"

#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/AnimatorEvents.h"
#include "game/areas/AnimatorEventsReferences.h"
#include "game/areas/Area.h"
#include "game/areas/AreaObjectDetails.h"
#include "game/areas/AreaProgress.h"
#include "game/areas/CastleButton.h"
#include "game/areas/TaskController.h"
#include "game/content/DownloadConfig.h"
#include "game/content/DownloadReports.h"
#include "game/dashboard/DashboardScore.h"
#include "game/dashboard/DashboardUI.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/remoteconfig/AssetBundleData.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(AreaManager);

using namespace ServerDataConfig;

// ---- The player comes home ----

void AreaManager::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    CurrentArea = CurrentAreaUnlockedIndex();
}

void AreaManager::OnStart() {
    DashboardScore::Instance->RefreshCoinsAndStarsValuesUI();
    const AreaData& progress = TaskController::Progress();
    const bool areTwoTasksLeft = progress.TotalLoadedObjects == progress.TotalObjects - 2;
    if (areTwoTasksLeft && ServerConfig::Instance->AreaScriptable.Count() == CurrentArea + 1)
        DownloadConfig::Instance->DownloadSpecificArea(nullptr, CurrentArea);

    InitMETA(CurrentAreaId());
    CastleButton::Instance->CheckYouHaveEnoughStars(TotalStars());
    MoveOnFromFinishedArea();
}

void AreaManager::MoveOnFromFinishedArea() {
    if (!GetAreaData()->IsAreaCompleted) return;
    if (IsAreaCompletedButRewardsNotAdded()) {
        // The task window can't be reached any more, and moving on, now or by the button, would forget the chest.
        DownloadConfig::Instance->ShouldRestoreAreaRewards = true;
        DownloadConfig::Instance->RestoreAreaRewardIndex = CurrentArea - 1;
        DownloadConfig::Instance->RestoreRewards();
    }
    if (DownloadConfig::IsCachedNextArea() && AreaProgress::CanMoveOn()) AreaProgress::Instance->NextArea();
}

Shared<Area> AreaManager::LoadedArea(int areaId) {
    return ServerConfig::Instance->AreaScriptable.Find([&](const auto& area) { return area->AreaID == areaId; });
}

void AreaManager::InitMETA(int areaId) {
    if (ActiveAreaDetails) SceneObject::Destroy(ActiveAreaDetails->Object());
    TaskController::Instance->TotalCompleteTaskCounts = TaskController::TotalPlacedObjects();
    Activate(LoadedArea(areaId));
    CheckTaskPlace();
}

void AreaManager::Activate(Shared<Area> area) {
    ActiveArea = std::move(area);
    ActiveAreaDetails = nullptr;
    if (!ActiveArea) return;
    TotalTaskCounts = ActiveArea->Animations.Count();
    const Ref<SceneObject> scene = Templates::Make(ActiveArea->StaticParts, handler_->Object());
    if (!scene) return;
    scene->SetName(ActiveArea->AreaName);
    ActiveAreaDetails = scene->Get<AreaObjectDetails>();
    for (const auto& task : ActiveAreaDetails->AnimationsTasks) handler_->ListenTo(*task);
}

void AreaManager::CheckTaskPlace() {
    for (int task = 0; ActiveAreaDetails && task < TotalTaskCounts; ++task)
        if (TaskController::IsAreaObjectComplete(task)) ShowPlaced(task);
}

void AreaManager::ShowPlaced(int task) {
    ActiveAreaDetails->HideRuinsOf(task);
    ActiveAreaDetails->AnimationsTasks[task]->ShowFinished();
}

// ---- Building ----

void AreaManager::TriggerTaskAnimation(int task) {
    ActiveAreaDetails->CrumbleRuinsOf(task);
    handler_->Current = ActiveAreaDetails->AnimationsTasks[task];
    handler_->Current->Object().SetActive(true);
}

Task<> AreaManager::OnObjBtnClick(int task) {
    co_await NextFrame();
    if (ActiveAreaDetails && ActiveAreaDetails->AnimationsTasks.Has(task))
        TriggerTaskAnimation(task);
    else
        handler_->OnAnimationComplete();  // a broken download must not keep the player waiting
}

void AreaManager::OnTasksOfAreaComplete() {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::AREA_COMPLETE,
        {.kingdom = Extensions::GetCurrentScreenName(Object()), .phylum = std::to_string(CurrentArea)});
    IsAreaCompleted = GetAreaData()->IsAreaCompleted = true;
    GetAreaData()->IsAreaCompleteRewardsCollected = false;
    OnAreaCompleted();
}

Task<> AreaManager::OpenArea() {
    // A task window that opened now would take the old area's tasks for the new one's, and find them all built.
    co_await InputLock::For(0.1);
    allObjectLoaded = IsAreaCompleted = false;
    DashboardUI::Instance->FadeIn(true);
    InitMETA(CurrentAreaId());
    Veil->SetActive(true);
    co_await Seconds(0.25);
    NewAreaStartAnimationUnlocked();
}

void AreaManager::NewAreaStartAnimationUnlocked() {
    OpenAreaParticle->SetActive(true);
    AudioManager::Instance->Play_IslandUnlockClip();
    SetAreaCompleted(false);
    CastleButton::Instance->CheckYouHaveEnoughStars(TotalStars());
}

void AreaManager::SetAreaCompleted(bool value) {
    GetAreaData()->IsAreaCompleted = value;
    ServerConfig::Instance->SaveLocalData();
}

// ---- Replays ----

void AreaManager::ViewArea(int areaId) {
    AreaLoaded = ActiveArea;
    SaveSpawnObj = ActiveAreaDetails;
    if (SaveSpawnObj) SaveSpawnObj->Object().SetActive(false);  // its sounds stop with it
    Activate(LoadedArea(areaId));
    viewablearea = ActiveAreaDetails;
    Veil->SetActive(true);
    if (viewablearea) reveal_ = Run(Reveal());
}

// The last task's own animation tells when it is over.
Task<> AreaManager::Reveal() {
    co_await Seconds(0.1);
    DashboardUI::Instance->SetFOVForDeviceType();
    co_await Seconds(0.5);
    for (int task = 0; task < TotalTaskCounts; ++task) {
        TriggerTaskAnimation(task);
        co_await RealSeconds(1);
        ProcessConfig::Instance->IsAreaViewLoading = false;
    }
}

void AreaManager::FinishReveal() {
    reveal_.Stop();
    for (int task = 0; viewablearea && task < TotalTaskCounts; ++task) ShowPlaced(task);
}

void AreaManager::CloseViewArea() {
    reveal_.Stop();
    if (viewablearea) SceneObject::Destroy(viewablearea->Object());
    ActiveArea = std::exchange(AreaLoaded, nullptr);
    ActiveAreaDetails = std::exchange(SaveSpawnObj, nullptr);
    if (ActiveArea) TotalTaskCounts = ActiveArea->Animations.Count();
    CheckTaskPlace();  // first, or what was built during this visit would build itself again
    if (ActiveAreaDetails) ActiveAreaDetails->Object().SetActive(true);
    DashboardUI::Instance->SetFOVForDeviceType();
    OnViewComplete();
}

// ---- Where the current area comes from ----

static FirebaseData::Bundle CurrentBundle(const char* operation) try {
    return FirebaseConfig::Instance->AssetBundleData->Areas[CurrentAreaUnlockedIndex() - 1];
} catch (...) {
    DownloadReports::DevException(
        {.kingdom = operation, .phylum = "Exception", .analyticsClass = MessageOf(), .order = AnalyticsSDK::NowText()});
    return {};
}

std::string AreaManager::GetCurrentBundleUrl() { return CurrentBundle("GetCurrentBundleUrl").BundleURL; }
std::string AreaManager::GetCurrentBundleName() { return CurrentBundle("GetCurrentBundleName").BundleData.BundleName; }
int AreaManager::GetCurrentBundleVersion() { return CurrentBundle("GetCurrentBundleVersion").BundleVersion; }
