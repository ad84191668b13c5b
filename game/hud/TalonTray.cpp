#include "game/hud/TalonTray.h"

#include <algorithm>

#include "game/board/LevelMapData.h"
#include "game/foundation/Enlist.h"
#include "game/match/GameManager.h"
#include "game/match/StreakRewardManager.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(TalonTray);

// A talon of 10 cards has room in a tray of 400; each further card, up to 30, takes 10 more.
static float TrayWidth(int cards) { return 400 + 10 * std::clamp(cards - 10, 0, 20); }

void TalonTray::LevelStart() {
    DeckDisplay->SetSize({TrayWidth(LevelMapData::Instance->map.data->NumberOfDeckCards), DeckDisplay->Size().y});
}

void TalonTray::DeckResize(int count) {
    resizing_.Stop();
    resizing_ = SizeTo(DeckDisplay, {TrayWidth(count), DeckDisplay->Size().y}, 0.25).After(0.75);
}

bool TalonTray::AreExtraCardsComing() {
    return (Instance && Instance->IsPlusFiveCardsAdding) ||
           (StreakRewardManager::Instance && StreakRewardManager::Instance->IsExtraCardRewardEnable);
}
ENLIST(ProcessConfig::BusyReasons, [] { return GameManager::Instance && TalonTray::AreExtraCardsComing(); });
