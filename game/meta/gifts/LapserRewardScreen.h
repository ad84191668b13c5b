#pragma once

#include <optional>
#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/rewards/Payment.h"

class Text;
struct LapserGiftRewards;

// Hands over gifts: those for a player who was away for long, and those that the server sends.
class LapserRewardScreen : public Component {
public:
    static inline Ref<LapserRewardScreen> Instance;

    // Only a gift of the server has an id.
    void ShowRewardsScreen(const std::string& header, const std::string& description, const List<LapserGiftRewards>& rewards,
                           std::optional<std::string> rId = {});
    void ClaimButtonClick();

private:
    void OnCreate() override { Instance = *this; }
    Payment AddRewardsToUserAccount();
    Task<> ShowRewardsAnimation(Payment paid);

    Ref<SceneObject> popup = InScene("GiftPopup");
    Ref<Text> headerText = InScene("Ribbon/Title"), descriptionText = InScene("descriptionText");
    Ref<SceneObject> rewardsParent = InScene("rewardsParent"),
                     rewardsCloneParent = InScene("rewardsCloneParent");  // the second flies
    List<Reward> Rewards;
    std::optional<std::string> rId;
    bool isClaimed = false;
};
