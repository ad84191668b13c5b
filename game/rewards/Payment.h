#pragma once

#include <functional>
#include <memory>

#include "engine/scene/Event.h"
#include "game/rewards/Reward.h"

class Payment;

// The one way a reward is paid. The rewards and the `mark` that says they were claimed (or the price that buys them) enter the
// record together, in one save, before anything flies; whatever happens afterwards, the record is right.
//   if (step.IsClaimed) co_return;
//   Payment paid = Pay({{"coins", 500}, {"undo", 2}}, [&] { step.IsClaimed = true; });
//   co_await ShowChest(paid);
// The mark belongs into the record: a preference would be on the disk before the rewards are (see OneSave::Afterwards). When it
// throws, nothing is paid. What analytics hear is up to the caller, who finds the new balances in the record.
Payment Pay(List<Reward> rewards, const std::function<void()>& mark = nullptr);

// Rewards that the player has already, but hasn't seen arrive. Counters hold them back until a show lets them land, or until the
// last copy of the Payment is gone: without a show they catch up at once.
class Payment {
public:
    Payment() = default;  // of nothing

    // Without those that have an unknown name
    const List<Reward>& Rewards() const;
    int Coins() const;

    // The first of that name that is still on its way; coins land under any of their names. The counter takes that long to run.
    void Land(const std::string& rewardName, float seconds = 1) const;
    void LandAll() const;

    // ---- For the counters ----
    static int OnItsWay(const std::string& rewardName);
    static int CoinsOnTheirWay();
    static inline Event<float> Changed;  // a payment was made, or coins or a star landed; the seconds to count
    static inline Event<const Reward&> Landed;

private:
    friend Payment Pay(List<Reward>, const std::function<void()>&);
    struct State;
    std::shared_ptr<State> state_;
};
