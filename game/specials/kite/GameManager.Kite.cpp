#include <algorithm>
#include <span>

#include "game/cards/Card.h"
#include "game/foundation/constants/LevelFile.h"
#include "game/match/GameManager.h"
#include "game/match/Ranks.h"
#include "game/specials/kite/CloudPatchObject.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/kite/KiteObject.h"

namespace {

using Clouds = std::span<const Ref<CloudPatchObject>>;

template <class Test>
Ref<KiteObject> FirstInView(Clouds clouds, Test test) {
    for (const Ref<CloudPatchObject>& cloud : clouds)
        for (const Ref<KiteObject>& kite : cloud->KiteObjects)
            if (!kite->IsKiteOutsideOfViewArea && test(*kite)) return kite;
    return nullptr;
}

// A rank goes before a suit, and a suit before a colour.
Ref<KiteObject> KiteFor(const Card& card, Clouds clouds) {
    constexpr int Jack = 11, King = 13, Red = 1, Black = 2;
    const int rank = card.Card_Number();
    const bool isRed = card.IsColorWildCard ? card.wildCardType == WildCardType::Red : card.IsRed();
    List<int> ranks{rank}, suits{card.Card_Type};
    if (card.Has_DoubleValue || card.IsColorWildCard || card.IsTintCard) {
        if (rank >= Jack && rank <= King) ranks.Add(Ranks::Above(rank));
        suits = isRed ? List<int>{1, 2} : List<int>{0, 3};
    }
    const std::pair<const char*, List<int>> targets[] = {{Constants::LevelJsonValues::KITE_RANK, ranks},
                                                         {Constants::LevelJsonValues::KITE_SUIT, suits},
                                                         {"color", {isRed ? Red : Black}}};
    for (const auto& [type, values] : targets) {
        const auto fits = [&](const KiteObject& kite) {
            return kite.Data.Type == type && values.Contains(kite.RankOrSuitOrColorValue);
        };
        if (const Ref<KiteObject> kite = FirstInView(clouds, fits)) return kite;
    }
    return nullptr;
}

// The cloud that is nearest to fading is served first.
Ref<KiteObject> ChooseKite(const Card& card, Clouds fewestFirst) {
    if (card.Is_WildCard) return FirstInView(fewestFirst, [](const KiteObject&) { return true; });
    if (fewestFirst.front()->KiteObjects.Count() == fewestFirst.back()->KiteObjects.Count()) return KiteFor(card, fewestFirst);
    for (const Ref<CloudPatchObject>& cloud : fewestFirst)
        if (const Ref<KiteObject> kite = KiteFor(card, {&cloud, 1})) return kite;
    return nullptr;
}

}

void GameManager::KiteAndCloudFlyOffManager(Ref<Card> card) {
    KiteBlockerManager& sky = *KiteBlockerManager::Instance;
    List<Ref<CloudPatchObject>> clouds = sky.KiteBlockersInGame;
    std::ranges::stable_sort(clouds, {}, [](const Ref<CloudPatchObject>& cloud) { return cloud->KiteObjects.Count(); });
    CurrentSelectedKite = clouds.empty() ? nullptr : ChooseKite(*card, clouds);
    card->IsCardKiteClearingCard = static_cast<bool>(CurrentSelectedKite);
    if (!CurrentSelectedKite) return;
    CurrentSelectedCloudPatch =
        clouds.Find([this](const Ref<CloudPatchObject>& cloud) { return cloud->KiteObjects.Contains(CurrentSelectedKite); });
    sky.Release(CurrentSelectedCloudPatch, CurrentSelectedKite);
}
