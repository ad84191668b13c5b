/*
 * Fits the talon's tray to its cards, refreshes the badges of two bought powers, and gives
 * ProcessConfig a reason to be busy while extra cards are on their way. SetDeckSize sets the width
 * at once from the level's data, while DeckResize glides to it after a delay.
 */
#include <algorithm>

#include "engine/motion/Tween.h"
#include "game/board/LevelMapData.h"
#include "game/foundation/Enlist.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/match/StreakRewardManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/PowerBadge.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"

// A talon of 10 cards has room in a tray of 400; each further card, up to 30, takes 10 more.
static float TrayWidth(int cards) { return 400 + 10 * std::clamp(cards - 10, 0, 20); }

void GameUIManager::SetDeckSize() {
    DeckDisplay->SetSize({TrayWidth(LevelMapData::Instance->map.data->NumberOfDeckCards), DeckDisplay->Size().y});
}

void GameUIManager::DeckResize(int count) {
    // A newer count replaces a resize that is still waiting or running. For 18 cards the tray
    // glides to 480, for 35 it stops at 600.
    trayResizing_.Stop();
    trayResizing_ = SizeTo(DeckDisplay, {TrayWidth(count), DeckDisplay->Size().y}, 0.25).After(0.75);
}

void GameUIManager::UpdateTextsOnPurcahseSuccessful() {
    const auto refresh = [this](PowerBadge& badge, int owned) {
        badge.Cost->SetActive(owned < 1);
        badge.Count->SetActive(owned >= 1);
        if (owned < 1) return;
        badge.SetCount(owned);
        Object_Bounce_Anim(badge.Count);
    };
    refresh(*ZovoraziWildCard::Instance->Badge, ZovoraziWildCard::CurrentCount());
    refresh(*ZovoraziPlusCards::Instance->Badge, ZovoraziPlusCards::CurrentCount());
}

bool GameUIManager::AreExtraCardsComing() {
    // Either instance may be missing when this is asked, so each is checked before its flag is
    // read.
    return (Instance && Instance->IsPlusFiveCardsAdding) ||
           (StreakRewardManager::Instance && StreakRewardManager::Instance->IsExtraCardRewardEnable);
}
ENLIST(ProcessConfig::BusyReasons, [] { return GameManager::Instance && GameUIManager::AreExtraCardsComing(); });
