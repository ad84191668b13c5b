#include "game/areas/TaskController.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/AreaManager.h"
#include "game/areas/CastleButton.h"
#include "game/areas/EarnStars.h"
#include "game/areas/TaskObject.h"
#include "game/content/DownloadConfig.h"
#include "game/dashboard/DashboardScore.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/DashboardUI.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/device/NotificationManager.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/Animating.h"
#include "game/screens/ProcessConfig.h"

using namespace ServerDataConfig;
namespace Words = Constants::AnalyticsConstants;

namespace {

constexpr int MostFlyingStars = 6;
constexpr double SecondsBetweenStars = 0.125;

void ShowStars(int stars) { DashboardScore::Instance->ScoreUpdate(TotalCoins(), stars, TotalTrophies(), 1); }

// Tells the developers how far a flight came that was cut short.
struct FlightWatch {
    enum Step { Begun = 1, Launched = 12, Landed = 18, Over = 24 } step = Begun;
    ~FlightWatch() {
        if (step != Over) AnalyticsSDK::LogException(std::runtime_error("TaskStarAnimation"), std::to_string(step));
    }
};

}

void TaskController::Buy(TaskObject& row) {
    const AreaManager& castle = *AreaManager::Instance;
    DownloadConfig::Instance->CacheNextArea(castle.CurrentArea, nullptr);
    if (ProcessConfig::IsBusy()) return;
    if (DashboardTutorial::Instance->TaskTutorial->IsActiveInScene()) {
        Preferences::SetInt(StaticData::TaskButton, 1);
        NotificationManager::ClearFirstOpenNotif();
    }
    if (!EnoughStars(row.RequireStars)) return void(Run(TellOfMissingStars()));

    AnalyticsSDK::LogEconomyEvent(Constants::AnalyticsEvents::UPGRADE_LIST, Words::Rewards::STARS, Words::Economy::SPEND,
                                  {.kingdom = std::to_string(castle.CurrentArea),
                                   .phylum = std::to_string(row._taskNum + 1),
                                   .analyticsClass = Words::Home::UPGRADE_COMPLETE,
                                   .order = std::to_string(castle.TotalTaskCounts - TotalCompleteTaskCounts),
                                   .value = row.RequireStars,
                                   .value2 = 0.0f,
                                   .totalValue = TotalStars() - row.RequireStars});
    AudioManager::Instance->OnButtonClick();
    TaskBuildingStart = true;
    OpenTask(row);
    ServerConfig::Instance->SaveLocalData();
}

Task<> TaskController::TellOfMissingStars() {
    {
        const Animating busy;  // nothing else may open in between
        IsTaskIncomplete = true;
        OnTaskClosed();
        co_await Seconds(0.5);
    }
    EarnStars::Instance->OnNotEnoughStarButtonClick();
}

// The whole price leaves the record here; the flight only counts it down.
void TaskController::OpenTask(TaskObject& row) {
    isBuilding_.emplace();
    row._btnGetTaskComplete->SetInteractable(false);
    boughtTask_ = row._taskNum;
    Player().TotolStars -= row.RequireStars;
    ++TotalCompleteTaskCounts;
    AddDataToList(boughtTask_, true, false);
    if (TotalCompleteTaskCounts == AreaManager::Instance->TotalTaskCounts) AreaManager::Instance->OnTasksOfAreaComplete();
    if (DashboardTutorial::Instance->IsTutorialEnable) DashboardTutorial::Instance->OnTaskTutorialClosed();
    IsStarAnimate = true;
    Run(TaskStarAnimation(row));
}

Task<> TaskController::TaskStarAnimation(Ref<TaskObject> row) {
    FlightWatch watch;
    const int cost = row->RequireStars, flying = std::min(cost, MostFlyingStars);
    starAnimStartPos->SetWorldPosition(DashboardUI::Instance->StarParent->WorldPosition());
    for (int star = 1; star <= flying; ++star) {
        ShowStars(TotalStars() + cost - star);
        Run(FlyStar(row->Star->WorldPosition(), row->_btnGetTaskComplete->Object()));
        if (star < flying) co_await Seconds(SecondsBetweenStars);
    }
    ShowStars(TotalStars());
    CountTo(this, TotalCompleteTaskCounts - 1, TotalCompleteTaskCounts, 1, [this](double at) { ShowProgress(float(at)); });
    watch.step = FlightWatch::Launched;

    co_await Seconds(SecondsBetweenStars * flying + (flying < 4 ? 0.75 : 0));
    watch.step = FlightWatch::Landed;
    DashboardUI::Instance->FadeOut(true);
    Run(DeductStar(cost, row->Star->WorldPosition()));
    watch.step = FlightWatch::Over;

    co_await Seconds(0.5);
    OnTaskClosed();
    co_await Seconds(0.15);  // the window has shrunk away with its rows
    ClearTasks();
}

Task<> TaskController::FlyStar(Vector3 end, Ref<SceneObject> button) {
    const Ref<SceneObject> star = Templates::Make("Areas/FlyingStar", starAnimStartPos);
    const Vector3 way = end - star->WorldPosition();
    // Two moves that pull against each other make the curve.
    MoveBy(star, {-5 * way.x, 1.5f * way.y, 0}, 0.7).After(0.25);
    MoveBy(star, {6 * way.x, -0.5f * way.y, 0}, 0.6).After(0.25);
    co_await SizeTo(star, {108, 102}, 0.4, Ease::Flash);
    AudioManager::Instance->Play_StarCollectClip();
    co_await SizeTo(star, {42, 36}, 0.5).After(0.1);

    SceneObject::Destroy(star);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    BlastExplosion->Object().SetWorldPosition(end);
    BlastExplosion->Play();
    if (!button) co_return;
    Finish(button);
    PunchScale(button, {0.05f, 0.05f, 0.05f}, 0.1, 10, 1);
}

// The marker's animation calls UnlockProps.
Task<> TaskController::DeductStar(int cost, Vector3 place) {
    co_await Seconds(0.4);
    IsStarAnimate = false;
    deductcoinstar->SetActive(false);
    deductcoinstar->SetWorldPosition(place);
    deductText_->SetText("-" + std::to_string(cost));
    deductcoinstar->SetActive(true);
    DashboardUI::Instance->SetFOVForDeviceType();
    co_await Seconds(2.5);
    deductcoinstar->SetActive(false);
}

void TaskController::UnlockProps() {
    AreaManager::Instance->Run(AreaManager::Instance->OnObjBtnClick(boughtTask_));
    CastleButton::Instance->CheckYouHaveEnoughStars(TotalStars());
}
