#include "game/developer/Words.h"

#include <fmt/format.h>

#include <optional>
#include <stdexcept>

#include "engine/Journey.h"
#include "engine/content/Content.h"
#include "engine/data/Json.h"
#include "engine/time/Wait.h"
#include "game/areas/Area.h"
#include "game/areas/AreaManager.h"
#include "game/areas/AreaProgress.h"
#include "game/areas/TaskController.h"
#include "game/areas/TaskObject.h"
#include "game/content/DownloadConfig.h"
#include "game/dashboard/DashboardScore.h"
#include "game/foundation/Settings.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/AssetBundleData.h"
#include "game/screens/ProcessConfig.h"

using namespace ServerDataConfig;

// ---- A castle as far as the stars reach ----

std::optional<Area> Words::SourceOfArea(int number) {
    const auto& areas = FirebaseConfig::Instance->AssetBundleData->Areas;
    if (!areas.Has(number - 1)) return std::nullopt;
    const std::string &name = areas[number - 1].BundleData.BundleName, &address = areas[number - 1].BundleURL;
    const std::string& server = Settings::Text("content_address");
    const std::string folder =
        address.starts_with(server) ? "downloads/areas/" + address.substr(server.size()) : "built-in/" + name;
    const auto record = Content::Read(folder + "/records/" + name + ".json");
    if (!record) return std::nullopt;
    Area area;
    FromJson(*record, area);
    return area;
}

void Words::SpendStars() {
    int& stars = Player().TotolStars;
    Areas& castle = *Data()->Area;
    // A story may have put the player into an area of its own.
    if (const auto own = SourceOfArea(castle.CurrentAreaUnlockedIndex); !own || own->AreaID != castle.AreaId) return;
    castle = {};
    for (DownloadConfig::NextAreaUnlocked(); const auto area = SourceOfArea(castle.CurrentAreaUnlockedIndex);) {
        AreaData& progress = *castle.AreaProgressData;
        progress = {.Name = area->AreaName, .TotalObjects = area->Animations.Count()};
        for (const AreaObject& task : area->Animations) {
            if (stars < task.RequireStar) return;
            stars -= task.RequireStar;
            progress.TaskData.Add({progress.TotalLoadedObjects++, true, true, true});
        }
        castle.IsAreaCompleted = castle.IsAreaCompleteRewardsCollected = true;
        if (!SourceOfArea(castle.CurrentAreaUnlockedIndex + 1)) return;
        DownloadConfig::NextAreaUnlocked();
    }
}

// ---- Building by taps ----

static Task<> WaitFor(std::function<bool()> holds, const char* fault) {
    const bool hasCome = co_await Within(60, Until(std::move(holds)));
    if (!hasCome) throw std::runtime_error(fault);
}

static bool IsIdle() { return !ProcessConfig::IsBusy(); }
static Task<> Tap(std::string name) {
    co_await WaitFor([name] { return IsIdle() && Journey::TapOn(name).empty(); }, "a button of the castle can't be reached");
    co_await NextFrame();
}

// By the player, or by itself after the last task.
static Task<> OpenTasks() {
    const auto isOpen = [] {
        const bool isSeen = TaskController::Instance->taskContainer->IsActiveInScene();
        if (!isSeen && IsIdle()) Journey::TapOn("TaskBtn");
        return isSeen;
    };
    return WaitFor(isOpen, "the castle's tasks can't be opened");
}

// Two tasks are open at a time, and the player may have taken the second one first.
static int NextTask() {
    int task = 0;
    while (TaskController::IsAreaObjectComplete(task) && task < AreaManager::Instance->TotalTaskCounts) ++task;
    return task;
}

// The number of stars that the next task takes; none when the area is done or isn't there.
static std::optional<int> NextPrice() {
    const Shared<Area>& area = AreaManager::Instance->ActiveArea;
    const int task = NextTask();
    return area && area->Animations.Has(task) ? std::optional(area->Animations[task].RequireStar) : std::nullopt;
}

// It ends when the task stands.
static Task<> BuyNextTask() {
    const int task = NextTask();
    co_await OpenTasks();
    co_await Tap(fmt::format("Task{}/DoItBtn", task));
    co_await WaitFor([task] { return TaskController::IsAreaObjectComplete(task); }, "the task isn't bought");
    co_await WaitFor([] { return !TaskController::Instance->IsStarAnimate; }, "the stars never arrive");
    co_await Seconds(2.2);
}

// The stars are a present.
static Task<> BuildNextTask() {
    const std::optional<int> price = NextPrice();
    if (!price) throw std::runtime_error("the castle has no open task");
    DashboardScore::Instance->AddStars(std::max(0, *price - TotalStars()));
    return BuyNextTask();
}

Task<> Words::BuildWithOwnStars() {
    while (NextPrice().value_or(TotalStars() + 1) <= TotalStars()) {
        co_await BuyNextTask();
        co_await Home();
    }
}

static Task<> Build(std::string count) {
    for (int left = std::stoi(count); left > 0; --left) {
        co_await BuildNextTask();
        if (left > 1) co_await Seconds(0.6);  // the window comes back, if it does
    }
}

static Task<> BuildEveryArea(std::string) {
    for (bool isLast = false; !isLast;) {
        const int number = AreaManager::Instance->CurrentArea, count = AreaManager::Instance->TotalTaskCounts;
        const auto picture = [number](const char* state) { Journey::Picture(fmt::format("area-{:02}-{}.png", number, state)); };
        picture("a-ruined");
        for (int task = 1; task <= count; ++task) {
            co_await BuildNextTask();
            if (task == count / 2) picture("b-half");
            if (task == count) picture("c-finished");
            co_await Seconds(0.6);
        }
        isLast = !IsNextAreaAvailable(number);
        co_await Words::Home();
        co_await WaitFor([] { return !AreaProgress::Instance->IsUnderWay(); }, "the castle doesn't come to rest");
        co_await Seconds(1.5);
        co_await Words::Home();
        if (!isLast && AreaManager::Instance->CurrentArea != number + 1) throw std::runtime_error("the next area doesn't open");
    }
}

static const bool areWordsKnown =
    (Journey::Register("build", Build), Journey::Register("build-every-area", BuildEveryArea), true);
