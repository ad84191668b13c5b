#include "game/experiments/GameStoreValue.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"

using Variant = std::optional<PackItemV2>;

// An item and its optional forms name their variants alike, but for the default.
static Variant Choose(const auto& variants, const Variant& otherwise, UserType userType) {
    return VariantFor(userType, variants.BuyInUserItem, variants.NoBuyInUserItem, variants.NoBuyInUserWithLivesItem, otherwise);
}

static bool Holds(const std::optional<OptionalItemCondition>& condition) {
    const bool namesEvent = condition && condition->Type == "Event" && !condition->EventId.empty();
    return namesEvent && Ask::IsEventRunning(condition->EventId);
}

static Variant VariantOf(const PackItem& item, UserType userType) {
    if (item.NoAdsOwnerItem && ServerDataConfig::Player().hasPurchasedNoAdsPack) return item.NoAdsOwnerItem;
    for (const OptionalItem& optional : item.OptionalItems) {
        if (!optional.RewardByUserType || !Holds(optional.Condition)) continue;
        if (Variant chosen = Choose(*optional.RewardByUserType, optional.RewardByUserType->Default, userType)) return chosen;
    }
    return Choose(item, item.DefaultItem, userType);
}

void GameStoreValue::assignMilestoneRewardForUser(List<PackItem>& storePackItems, UserType userType) {
    for (PackItem& item : storePackItems) {
        Variant variant = VariantOf(item, userType);
        if (variant && variant->name.empty()) variant = item.DefaultItem;
        if (!variant) throw std::runtime_error("An item of the store has no default");
        item.name = variant->name;
        item.quantity = variant->quantity;
        item.duration = variant->duration;
    }
}

void GameStoreValue::SetStorePackForUser(UserType userType) try {
    for (StorePack& pack : StorePacks) assignMilestoneRewardForUser(pack.items, userType);
} catch (...) {
    AnalyticsSDK::LogException("SetMilestoneForUser");
}
