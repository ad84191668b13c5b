#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/scene/Ref.h"
#include "engine/time/Task.h"
#include "game/ads/AdPlacement.h"
#include "game/ads/W2ERecoveryRecord.h"

class W2EAdCappingBadge;

// Watching an ad for a reward: the one road from a button (the template Ads/WatchButton) to the answer.
//   Task<> Kennel::OnWatchAd() {
//       if (RewardedAd::IsCapped(placement) || !RewardedAd::IsReadyOrLoad(Badge)) co_return;
//       Payment paid;
//       const RewardedAd::Offer offer{.Placement = placement, .Reward = {{W2ERecoveryRewardType::Coins, 100}},
//                                     .Tag = "Kennel.OnWatchAd", .OnEarned = [&] { paid = Pay(...); }};
//       if (co_await RewardedAd::Watch(offer)) co_await Show(paid);
//   }
namespace RewardedAd {

// Whether the allowance is used up. Then the tap is reported, and the button tells the player how long to wait.
bool IsCapped(AdPlacement placement);

// Whether an ad is ready. If not, one is asked for, and the button spins for a while or says that there is no connection.
bool IsReadyOrLoad(const Ref<W2EAdCappingBadge>& button);

// Reports that the player asked for an ad and is told that there is none.
void LogUnfilled();

struct Offer {
    AdPlacement Placement = AdPlacement::OnLevelStart;
    std::optional<W2ERecoveryRewardItem> Reward;  // what the next start gives if the system ends the game during the ad
    std::string Tag;                              // of the caller, for reports
    double Delay = 0.15;                          // seconds before the ad, for the button to spring back
    // Runs once, when the network grants the reward, perhaps with the ad still on the screen. What it puts into the player's
    // record is saved together with the mark that nothing is left to recover.
    std::function<void()> OnEarned;
    // A reward that the network grants after Watch has answered is paid from `Reward`, without a show. One that is of use only
    // while its offer stands has this instead. It runs when the game isn't busy, and must see whether the player is still there.
    std::function<void()> OnEarnedLate;
};

// Shows the ad and answers, whatever the network does or fails to do, when the game is to be seen again: true if the reward was
// earned. The input is locked until then, or until the reward comes. To be run by a component that stays on meanwhile.
Task<bool> Watch(Offer offer);

// For the network's controller, when it has told of a reward: pays the last offer if nobody was waiting for it any more.
void PayIfLate();

}
