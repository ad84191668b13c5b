#include "game/attempt/HintButton.h"

#include "engine/ui/Button.h"
#include "game/attempt/HintStatus.h"
#include "game/device/AudioManager.h"
#include "game/device/LogToggle.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

COMPONENT(HintButton, ToggleSprite);

static HintStatus& Status() { return ServerDataConfig::Player().hintStatus; }

void HintButton::OnStart() {
    // A player who never chose has hints where the level is meant to have them.
    Get<Toggle>()->SetChosen(Status() == HintStatus::NONE
                                 ? ExperimentHelper::HasHintRangeForLevel(ServerDataConfig::CurrentLevelIndex())
                                 : Status() == HintStatus::ENABLED);
}

void HintButton::ToggleSprite() {
    const bool isEnabled = Get<Toggle>()->IsChosen();
    Status() = isEnabled ? HintStatus::ENABLED : HintStatus::DISABLED;
    AudioManager::Instance->OnButtonClick();
    if (GameManager::Instance) GameManager::Instance->RefreshIsHintEnabled();
    LogToggle(Object(), Constants::AnalyticsConstants::Settings::HINT, isEnabled);
}
