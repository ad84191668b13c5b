#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/foundation/constants/Resources.h"
#include "game/rewards/ChestArc.h"

class Animator;
class Image;
class TapPrompt;
class Text;

// A chest of the stamp collection comes up and opens by itself into an arc of rewards. It only shows. Its template is
// StampCollection/Chest.
class RedeemStarsChestAnimation : public Component {
public:
    using ChestType = Constants::Resources::Images::StampCollection::ChestType;

    // A tap sends the rewards to their counters.
    static Task<> OpenStarsChest(Payment paid, ChestType type);
    // The badge stands among them, and a tap only closes it.
    static Task<> OpenGrandPrizeChest(List<Reward> rewards, ChestType type, std::string badgeId, std::string title);

private:
    Task<> ChestOpenSequence(List<Reward> rewards, ChestType type, std::string badgeId);
    Task<> PlayTreasureBoxSound();
    Task<> AddRewardCoins(Payment paid);

    Ref<SceneObject> Panel = InScene("Panel");
    Ref<Animator> TreasureBox = InScene("TreasureBox");
    Refs<Image> ChestPartsImages = InScene("Box/*");
    Ref<Text> HeaderText = InScene("HeaderText");
    Ref<Arc> RadialLayout = InScene("RadialLayout");
    Ref<TapPrompt> Prompt = InScene("Prompt");
    ChestArc::Cells RewardClone;
};
