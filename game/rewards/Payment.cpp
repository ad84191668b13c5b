#include "game/rewards/Payment.h"

#include <algorithm>
#include <limits>
#include <map>

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/OneSave.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/RewardKind.h"

static std::string CounterOf(const std::string& rewardName) {
    return RewardHelper::IsRewardTypeCoin(rewardName) ? Constants::Rewards::COINS : rewardName;
}

// Never freed: a show that is cut off by the end of the program still lands here.
static std::map<std::string, int64_t>& HeldBack() {  // several full wallets may be on their way
    static auto& byCounter = *new std::map<std::string, int64_t>;
    return byCounter;
}

struct Payment::State {
    List<Reward> all, onTheirWay;

    void HoldBack(const Reward& reward) {
        all.Add(reward);
        onTheirWay.Add(reward);
        HeldBack()[CounterOf(reward.Name)] += reward.Quantity;
    }
    // A counter that fails keeps nothing else from landing.
    void Land(int index, float seconds) try {
        const Reward reward = onTheirWay[index];
        onTheirWay.RemoveAt(index);
        HeldBack()[CounterOf(reward.Name)] -= reward.Quantity;
        // Telling the counters of anything else would make a running count begin anew.
        if (RewardHelper::IsRewardTypeCoin(reward.Name) || reward.Name == RewardKind::Star) Changed(seconds);
        Landed(reward);
    } catch (...) {
        AnalyticsSDK::LogException("Payment.Land");
    }
    void LandAll() {
        while (!onTheirWay.empty()) Land(0, 1);
    }
    ~State() { LandAll(); }
};

static bool CanBePaid(const Reward& reward) {
    const bool isKnown = RewardKind::Of(reward.Name).Is != RewardKind::Unknown;
    if (!isKnown) AnalyticsSDK::LogException(std::invalid_argument("No such reward: " + reward.Name), "Pay");
    return isKnown;
}

Payment Pay(List<Reward> rewards, const std::function<void()>& mark) {
    Payment paid;
    paid.state_ = std::make_shared<Payment::State>();
    OneSave::Of([&] {
        if (mark) mark();
        for (const Reward& reward : rewards) try {
                if (!CanBePaid(reward)) continue;
                paid.state_->HoldBack(reward);
                RewardController::Grant(reward);
            } catch (...) {
                AnalyticsSDK::LogException("Pay", reward.Name);
            }
    });
    Payment::Changed(1);
    return paid;
}

const List<Reward>& Payment::Rewards() const {
    static const List<Reward> none;
    return state_ ? state_->all : none;
}

int Payment::Coins() const {
    int coins = 0;
    for (const Reward& reward : Rewards())
        if (RewardHelper::IsRewardTypeCoin(reward.Name)) coins += reward.Quantity;
    return coins;
}

void Payment::Land(const std::string& rewardName, float seconds) const {
    if (!state_) return;
    const std::string counter = CounterOf(rewardName);
    const int index = state_->onTheirWay.IndexWhere([&](const Reward& reward) { return CounterOf(reward.Name) == counter; });
    if (index >= 0) state_->Land(index, seconds);
}

void Payment::LandAll() const {
    if (state_) state_->LandAll();
}

int Payment::OnItsWay(const std::string& rewardName) {
    return static_cast<int>(std::min<int64_t>(HeldBack()[CounterOf(rewardName)], std::numeric_limits<int>::max()));
}
int Payment::CoinsOnTheirWay() { return OnItsWay(Constants::Rewards::COINS); }
