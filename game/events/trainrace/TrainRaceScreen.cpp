#include "game/events/trainrace/TrainRaceScreen.h"

#include <fmt/format.h>

#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceEventController.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"

void TrainRaceScreen::Show() {
    Object().SetLast();
    Extends::OpenPopup(Object());
}

// The invitation closes below the race, so it needn't be the topmost.
void TrainRaceScreen::Close(std::function<void()> afterwards) {
    if (std::exchange(isClosing_, true)) return;
    TrainRaceEventController::Instance->OnTimerTick.RemoveOf(this);
    Extends::ClosePopup(Object(), [screen = Ref(Object()), afterwards] {
        try {
            if (afterwards) afterwards();
        } catch (...) {
            AnalyticsSDK::LogException("TrainRaceScreen.Close");
        }
        SceneObject::Destroy(screen);
    });
}

void TrainRaceScreen::FollowTimer(std::function<void(const std::string&)> show) {
    const auto tick = [show] { show(TrainRaceEventController::Instance->CurrentTimerText); };
    TrainRaceEventController::Instance->OnTimerTick.RemoveOf(this);
    TrainRaceEventController::Instance->OnTimerTick.Add(this, tick);
    tick();
}

std::string TrainRaceScreen::StationLabel(int stageIndex) {
    return fmt::format(fmt::runtime(LocalizationData::GetLocalizedString(Localize::TRAIN_RACE_STAGE_LABEL_FORMAT)),
                       std::clamp(stageIndex, 0, TrainRaceLogic::FinalStageIndex) + 1);
}

void TrainRaceScreen::MarkEndPopupSeen() {
    const auto progress = TrainRaceLogic::GetActiveProgress();
    if (progress && !std::exchange(progress->HasSeenEndPopup, true)) TrainRaceLogic::SaveLocal();
}
