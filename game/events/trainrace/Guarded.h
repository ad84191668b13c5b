#pragma once

#include <string_view>
#include <type_traits>

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/trainrace/TrainRaceEvent.h"
#include "game/events/trainrace/TrainRaceEventUserProgress.h"
#include "game/events/trainrace/TrainRaceLogic.h"

// The race rides along with every level and must never stop one: what goes wrong in it is reported under `tag`, and no more.
namespace TrainRaceLogic {

template <class Listeners, class... Values>
void Tell(std::string_view tag, Listeners& listeners, Values... values) try {
    listeners(values...);
} catch (...) {
    AnalyticsSDK::LogException(tag);
}

// Calls `step` with the running event and its record. Without them, and after a failure, the answer is false, 0 or empty.
template <class Step, class Answer = std::invoke_result_t<Step, TrainRaceEvent&, Progress&>>
Answer WithRace(std::string_view tag, Step step) try {
    const Shared<TrainRaceEvent> race = GetActiveTrainRaceEvent();
    const Shared<Progress> progress = race ? race->TrainRaceProgress() : nullptr;
    return progress ? step(*race, *progress) : Answer();
} catch (...) {
    AnalyticsSDK::LogException(tag);
    return Answer();
}

}
