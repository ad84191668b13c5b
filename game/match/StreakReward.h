#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

class Image;
class Text;
struct StreakRewardProbability;

// A reward on the streak meter.
class StreakReward : public Component {
public:
    enum Kind { Coins, ExtraCards, WildCard, Chest };

    Setting<int> ID{"ID"};              // a Kind
    Setting<int> Value{"Value"};        // coins or cards
    Setting<std::string> Icon{"Icon"};  // its picture, which the meter also shows
    Ref<Image> Picture = Maybe("Picture");
    Ref<Text> Count = Maybe("Count");

    // For a new reward; `fixedValue` is -1, or what an interrupted level had.
    void SetNewRewardData(int fixedValue);
    void SetPlusCardReward(int numberOfCards);
    void SetCoinReward(int coins);
    // The weights of this player's tuning; none when it leaves rewards alone
    static Shared<StreakRewardProbability> Tuning();
    static int GetPlusCardValueFromProbability(const List<float>& plusCardsProbabilities);
};
