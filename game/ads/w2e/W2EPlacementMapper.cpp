#include "game/ads/w2e/W2EPlacementMapper.h"

#include "game/experiments/W2ECappingVariableValue.h"

std::string W2EPlacementMapper::GetPlacementKey(AdPlacement placement) {
    switch (placement) {
        case AdPlacement::OnLevelStart: return "booster_select";
        case AdPlacement::OnLevelEnd: return "level_lose";
        case AdPlacement::OnExtraCards: return "plus_three_cards";
        case AdPlacement::OnExtraCoinAtLevelWin: return "level_complete";
        case AdPlacement::OnFreeSpinWithAds: return "spin";
        case AdPlacement::ExtraLifes: return "extra_life";
        default: return "";
    }
}

bool W2EPlacementMapper::IsPlacementCapped(AdPlacement placement, const List<W2EPlacementConfig>& placements) {
    const std::string key = GetPlacementKey(placement);
    const W2EPlacementConfig* entry = placements.Find([&](const W2EPlacementConfig& one) { return one.PlacementName == key; });
    return !key.empty() && entry && entry->UsesGlobalCapping;
}
