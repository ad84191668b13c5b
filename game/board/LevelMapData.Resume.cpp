#include <algorithm>
#include <map>

#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/LevelMapData.h"
#include "game/cards/ObstacleType.h"
#include "game/foundation/constants/LevelFile.h"
#include "game/foundation/constants/PreferenceKeys.h"

bool LevelMapData::IsResumed(const Shared<GameStateData>& saved) {
    return Preferences::GetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS) == 1 && saved && saved->IsLevelLoaded == 1;
}

void LevelMapData::LoadCommonMapData(const Shared<GameStateData>& saved) {
    Data& data = *map.data;
    const bool resuming = IsResumed(saved);
    // On a train, the table of the next segment is still whole when the last one was just cleared.
    const bool isWhole = !resuming || (!data.ExtraSegments.empty() && saved->BoardCards.empty());

    std::map<int, BoardCard> left;
    if (!isWhole)
        for (const BoardCard& card : saved->BoardCards) left.emplace(card.CardIndex, card);

    const auto ShouldProcessCard = [&](int slot) { return isWhole || left.contains(slot); };
    const auto isStill = [&](int slot, ObstacleType type) {
        return isWhole || (left.contains(slot) && left.at(slot).ObstacleType == static_cast<int>(type));
    };
    const auto keep = [&](auto& specials) {
        specials.RemoveWhere([&](const auto& special) { return !ShouldProcessCard(SlotOf(special)); });
    };
    const auto keepStill = [&](auto& specials, ObstacleType type) {
        specials.RemoveWhere([&](const auto& special) { return !isStill(SlotOf(special), type); });
    };

    // A card with nothing on it is no longer covered; it would wait face down forever.
    data.DependedOn.RemoveWhere([&](const Depended_On& covered) {
        return !ShouldProcessCard(covered.index) || std::ranges::none_of(covered.depend, ShouldProcessCard);
    });
    keep(data.PlusCards);
    keep(data.IncrementalCards);
    // Leaves have locked cards that the layout doesn't. A blocker lock has its leaves on record, unless it was opened.
    if (!isWhole) {
        data.LockedCards.clear();
        for (const auto& [slot, card] : left)
            if (isStill(slot, ObstacleType::TRAP_CARD)) data.LockedCards.Add(slot);
    }
    keepStill(data.CardSuitMapSequence, ObstacleType::COLOR_CARD);

    if (data.DoubleValueCardsV2.empty())
        for (int slot : data.DoubleValueCards)
            data.DoubleValueCardsV2.Add({slot, Random::Range(Constants::LevelJson::DOUBLE_CARD_START_VALUE,
                                                             Constants::LevelJson::DOUBLE_CARD_END_VALUE)});
    keep(data.DoubleValueCardsV2);
    keep(data.WildCards);
    keepStill(data.BlockerLockedCards, ObstacleType::NORMAL_CARD);
    data.BlockerLockedCards.RemoveWhere([&](int slot) { return left.contains(slot) && left.at(slot).ObstacleValue < 0; });

    if (!data.CloudPatches.empty()) {
        data.IsKiteBlockerLevel = true;
        for (int i = 0; i < data.CloudPatches.Count(); i++) {
            CloudPatchData& cloud = data.CloudPatches[i];
            cloud.Index = i;
            for (int k = 0; k < cloud.KiteDatas.Count(); k++) cloud.KiteDatas[k].Index = k, cloud.KiteDatas[k].CloudIndex = i;
        }
        if (!isWhole) {
            const auto savedCloud = [&](int index) {
                return saved->KiteCloudInfo.Find([=](const KitCloudInfo& cloud) { return cloud.CloudId == index; });
            };
            data.CloudPatches.RemoveWhere([&](const CloudPatchData& cloud) { return !savedCloud(cloud.Index); });
            for (CloudPatchData& cloud : data.CloudPatches)
                cloud.KiteDatas.RemoveWhere(
                    [&](const KiteData& kite) { return !savedCloud(cloud.Index)->KiteIds.Contains(kite.Index); });
        }
        GameStateManager::AddLevelBlocker(LevelBlocker::KITE_BLOCKER);
        GameStateManager::ConfigureKiteBlockerData(data.CloudPatches);
    }

    keep(data.BombCards);
    keepStill(data.BC, ObstacleType::BOMB_CARD);
    for (BombCard& bomb : data.BC)  // one that was just being revived has a move left
        if (left.contains(bomb.index)) bomb.maxMoves = std::max(left.at(bomb.index).ObstacleValue, 1);
    keep(data.FishCards);
    keep(data.TintCards);
    keep(data.ColorWildCards);
    keepStill(data.FreezeCards, ObstacleType::FROZEN_CARD);
    for (ColorCard& cloth : data.ColorCards) cloth.Value++;
    keepStill(data.ColorCards, ObstacleType::COLOR_CARD);

    if (!data.DataOfRope.empty()) {
        // A card whose partner has gone is tied no more.
        data.DataOfRope.RemoveWhere([&](const Json_Rope_Data& rope) {
            return !ShouldProcessCard(rope.FirstIndex) || !ShouldProcessCard(rope.SecondIndex);
        });
        data.IsRopeLevel = true;
        GameStateManager::AddLevelBlocker(LevelBlocker::ROPE_LEVEL);
    }
    // A mirror that was tapped just as a wild card was played has become one.
    for (int slot : data.MirrorCards) {
        if (!left.contains(slot)) continue;
        if (isStill(slot, ObstacleType::WILD_CARD)) data.WildCards.Add(slot);
        if (isStill(slot, ObstacleType::COLOR_WILD)) data.ColorWildCards.Add({slot, left.at(slot).CardSuitType % 3 == 0 ? 2 : 1});
    }
    keepStill(data.MirrorCards, ObstacleType::MIRROR_CARD);
    keep(data.PirateCard);
    keep(data.GemCards);
    keep(data.GemBlockerCards);

    if (resuming && PlayingHandle::Instance) PlayingHandle::Instance->RestoreGameState();
}
