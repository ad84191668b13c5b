#include <algorithm>

#include "engine/content/Templates.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/match/GameManager.h"
#include "game/specials/gem/GemCard.h"

void BoardManager::GemsAndGemBlockerCards() {
    const Data& layout = *LevelMapData::Instance->map.data;
    if (!layout.GemCards.empty() && ObjectPoolManager::Instance)
        ObjectPoolManager::Instance->CreatePool(Constants::PoolKeys::PARTICLE_GEM_COLLECT, Templates::Find("Specials/GemCollect"),
                                                Constants::PoolSizes::PARTICLE_INITIAL_SIZE,
                                                Constants::PoolSizes::PARTICLE_MAX_SIZE);
    for (const GemCards& gem : layout.GemCards) Initial_Map_Cards[gem.index]->SetUpGemCard(gem.Value);
    for (const ShieldCard& shield : layout.GemBlockerCards)
        if (const Ref<Card> card = Initial_Map_Cards[shield.index]; card->Object().IsActive())
            card->SetUpShield(static_cast<ShielType>(shield.Value));
}

// A shield has all of its gems but those that still lie on the table.
void BoardManager::RestoreShields() {
    const Data& layout = *LevelMapData::Instance->map.data;
    GameManager& game = *GameManager::Instance;
    for (const ShieldCard& shield : layout.GemBlockerCards) {
        const Ref<Card> card = Initial_Map_Cards[shield.index];
        if (!card->IsGemBlocker()) continue;
        if (const int missing = static_cast<int>(std::ranges::count(layout.GemCards, shield.index, &GemCards::Value)))
            game.CollectGemsWithoutAnimation(shield, GemCard::SlotCount(card->shieldType) - missing);
        else
            game.ReleaseShieldCard(card);
    }
}
