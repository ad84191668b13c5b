#pragma once

#include <string>
#include <utility>

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class Payment;
class StoreReward;
struct StorePack;

// The items of a bought pack at home, as they stood on the store's screen of success. It is paid before they fly.
class StoreRewards : public Component {
public:
    static Ref<StoreRewards> OfScene();

    void AddRewardsToSuccessView(const StorePack& pack);
    void ShowRewardsView(Payment paid);
    bool ShouldShowAutoLivesReward = false;  // the purchase was for lives: they are refilled once its envelopes are open

private:
    Task<> AnimateStoreRewards(Payment paid);
    Task<> FlyItems(Payment paid, int& checkpoint);
    void Clear();

    Ref<SceneObject> StoreRewardsView = InScene("StoreRewardsView");
    List<std::pair<Ref<StoreReward>, std::string>> cells_;
};
