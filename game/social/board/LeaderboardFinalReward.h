#pragma once

#include <functional>

#include "game/rewards/Payment.h"
#include "game/screens/PopupLazyLoader.h"

class Image;
class TapPrompt;
class Text;

// The prize of a contest that is over: its gift box flies from the board to the middle of the screen and opens; a tap claims what
// is in it, and that flies home. Load it with PopupLazyLoader from `Path`.
class LeaderboardFinalRewardMapper : public PopupMapper {
public:
    static constexpr auto Path = "Popups/VozudChallenge/LeaderboardFinalReward";

    struct Show {
        List<Reward> Rewards;
        Ref<Image> GiftBox;              // is hidden at once, and a copy flies: the board may close as soon as this has begun
        std::string Title;               // in the player's language; without one, that of the vozud challenge
        std::function<Payment()> Claim;  // at the tap, once: pays with Pay
    };
    // Ends when all has landed and the envelopes among it are open. The game is busy until then.
    Task<> Present(Show show);

private:
    Task<> Animate(Ref<Image> giftBox);
    Task<> InstantiateRewardsAndSetData(List<Reward> rewards);
    Task<> AnimateRewardsToHUD(Payment paid, List<Reward> rewards);

    Ref<Text> heading_ = InScene("txt_heading");
    Ref<Image> GiftboxImage = InScene("GiftBox");
    Ref<SceneObject> HorizLayout = InScene("Cells"), burst_ = InScene("Burst");
    Ref<TapPrompt> LBTapClaimButton = InScene("Prompt");
};
