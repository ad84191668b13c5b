#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/board/LevelMapData.h"
#include "game/foundation/Enlist.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"

// A talon of 10 cards has room in a tray of 400; each further card, up to 30, takes 10 more.
static float TrayWidth(int cards) { return 400 + 10 * std::clamp(cards - 10, 0, 20); }

void GameUIManager::SetDeckSize() {
    DeckDisplay->SetSize({TrayWidth(LevelMapData::Instance->map.data->NumberOfDeckCards), DeckDisplay->Size().y});
}

void GameUIManager::DeckResize(int count) {
    trayResizing_.Stop();
    trayResizing_ = SizeTo(DeckDisplay, {TrayWidth(count), DeckDisplay->Size().y}, 0.25).After(0.75);
}

static int Owned(FirebaseData::SpecialPowers power) {
    const Shared<ServerDataConfig::PowersData> booster = ServerDataConfig::SelectBoosters(power);
    return booster ? booster->Counts : 0;
}

void GameUIManager::UpdateTextsOnPurcahseSuccessful() {
    const auto refresh = [this](FirebaseData::SpecialPowers power, const Ref<SceneObject>& price, const Ref<SceneObject>& counter,
                                const Ref<Text>& number, int count) {
        const bool isOwned = Owned(power) >= 1;
        price->SetActive(!isOwned);
        counter->SetActive(isOwned);
        if (!isOwned) return;
        number->SetText(std::to_string(count));
        Object_Bounce_Anim(counter);
    };
    const ZovoraziWildCard& wild = *ZovoraziWildCard::Instance;
    refresh(FirebaseData::SpecialPowers::WildCard, wild.WildCardCost, wild.WildCardCount, wild.WildCardCountText,
            Owned(FirebaseData::SpecialPowers::WildCard));
    const ZovoraziPlusCards& plus = *ZovoraziPlusCards::Instance;
    refresh(FirebaseData::SpecialPowers::Plus5Card, plus.PlusCardsCost, plus.PlusCardsCount, plus.PlusCardsCountText,
            plus.CurrentCount());
}

bool GameUIManager::AreExtraCardsComing() {
    return (Instance && Instance->IsPlusFiveCardsAdding) ||
           (StreakRewardManager::Instance && StreakRewardManager::Instance->IsExtraCardRewardEnable);
}
ENLIST(ProcessConfig::BusyReasons, [] { return GameManager::Instance && GameUIManager::AreExtraCardsComing(); });
