#pragma once

#include <string>
#include <utility>

// What outlasts a run of an event: a player who has reached its XL form begins the next runs there, until they have left too
// many of them unfinished. Events are named by their type id. Nothing here saves.
namespace XLCarryOver {

bool StartsInXL(const std::string& id);
void OnXLRunOver(const std::string& id, bool isFinished);
void EndLossStreak(const std::string& id);

// ---- The marks in a run that is played as XL. Its RestartCount is for analytics. ----

void MarkBegunInXL(auto& run) {
    run.IsXLVersionRunning = true;
    run.RestartCount = 1;
}

// The player has finished it early and begins again. Only the first time is announced.
void MarkMovedToXL(auto& run) {
    const bool wasXL = std::exchange(run.IsXLVersionRunning, true);
    run.ShouldShowXLFtue = true;
    run.ShouldShowXLMotd = !wasXL;
    run.RestartCount = wasXL ? 3 : 2;
}

}
