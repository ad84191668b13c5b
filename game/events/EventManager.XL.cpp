#include "game/events/EventManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/skydash/SkyDashEvent.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/XLEventsConfigVariableValue.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Store.h"
#include "game/store/StoreConfig.h"

using namespace Constants::Event;
namespace Products = Constants::Store::Products;

namespace {

// What is left for an XL run
struct Room {
    TimeSpan remaining;
    bool isXLVersionRunning;
};

// None for an event that has no XL content.
std::optional<Room> RoomIn(const IEvent& event) {
    if (event.Id == JigsawPuzzle::Id && dynamic_cast<const JigsawPuzzleEvent&>(event).HasXLPuzzles()) {
        const auto run = event.UserProgress.As<JigsawPuzzleEventUserProgress>();
        return Room{run->TimeLeft(), run->IsXLVersionRunning};
    }
    if (event.Id == SkyDash::Id && !dynamic_cast<const SkyDashEvent&>(event).XLMilestones.empty())
        return Room{event.RemainingPlayableEventTime(), event.UserProgress.As<SkyDashEventUserProgress>()->IsXLVersionRunning};
    if (event.Id == MonthlyPass::Id)
        if (const auto& pass = dynamic_cast<const MonthlyPassEvent&>(event); !pass.XLMilestones.empty())
            return Room{pass.RemainingPlayableEventTime1(),
                        event.UserProgress.As<MonthlyPassEventUserProgress>()->IsXLVersionRunning};
    return std::nullopt;
}

}

bool EventManager::ShouldStartXLEvent(const IEvent& event) try {
    const Shared<XLEventConfigItem> config = ExperimentHelper::GetXLEventsConfigForEvent(event.Id);
    const std::optional<Room> room = config && config->IsXLEnabled ? RoomIn(event) : std::nullopt;
    return room &&
           room->remaining.TotalMinutes() > (room->isXLVersionRunning ? config->TimeLeftCutoff_XL : config->TimeLeftCutoff);
} catch (...) {
    AnalyticsSDK::LogException("EventManager.ShouldStartXLEvent");
    return false;
}

bool EventManager::ShouldShowVIPStorePass() const {
    const auto pass = GetMonthlyPassEvent();
    if (!pass || StoreConfig::FindOwned(Products::MonthlyPassID)) return false;
    return !pass->MonthlyPassProgress()->HasPurchasedPass && !pass->MonthlyPassProgress()->HasEventTimerEnded();
}

bool EventManager::ShouldShowXLVIPStorePass() const {
    const auto pass = GetMonthlyPassEvent();
    if (!pass || StoreConfig::FindOwned(Products::XLMonthlyPassID)) return false;
    const auto run = pass->MonthlyPassProgress();
    const bool isUsedUp = run->HasPurchasedPass && pass->IsBonusBankFull();
    return isUsedUp && !run->HasPurchasedXLPass && ShouldStartXLEvent(*pass);
}
