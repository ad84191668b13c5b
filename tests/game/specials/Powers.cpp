#include "tests/game/specials/Powers.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "game/attempt/GameStateManager.h"
#include "game/hud/StreakMeter.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardManager.h"
#include "game/match/Unrest.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/rope/RopeManager.h"

namespace Powers {

std::string Row(int cards, int talon, const std::string& more) {
    List<std::string> places;
    List<int> values;
    for (int i = 0; i < cards; i++) {
        places.Add(fmt::format("\"({},0)\"", -360 + 120 * i));
        values.Add(i + 1);
    }
    return fmt::format(R"("NumOfCards": {}, "CardPosition": [{}], "CardRotation": [{}], "MapSequence": [{}],
                          "NumberOfDeckCards": {}, "DeckFirstCard": 0{}{})",
                       cards, fmt::join(places, ","), fmt::join(List<int>(cards, 0), ","), fmt::join(values, ","), talon + 1,
                       more.empty() ? "" : ", ", more);
}

void Rest(Table& table) {
    int calm = 0;
    const auto hasRested = [&] {
        const bool moves = !table.IsReady() || ProcessConfig::Instance->InProcess(false) ||
                           StreakMeter::Instance->isStreakIconAnimationRunning || RopeManager::IsRopeAnimationWork ||
                           Unrest::Any();
        calm = moves ? 0 : calm + 1;
        return calm > 45;
    };
    EXPECT_TRUE(table.game.Until(hasRested, 15)) << "the board doesn't come to rest";
}

void Play(Table& table, int slot) {
    table.Tap(*table.At(slot));
    Rest(table);
}

void Draw(Table& table) {
    table.Draw();
    Rest(table);
}

void PlayWild(Table& table) {
    table.Tap(*table.Board().Wild_Card_Parent->Child(0)->Get<Card>());
    Rest(table);
}

void Undo(Table& table) {
    table.game.Tap("UndoBtn");
    Rest(table);
}

void FillMeterFor(Table& table, int reward, int value) {
    StreakRewardManager& meter = *StreakRewardManager::Instance;
    SceneObject::Destroy(meter.Current_Reward);
    const bool isChest = reward == StreakReward::Chest;
    meter.Current_Reward = Templates::Make(isChest ? meter.ChestBox.Get() : meter.Rewards.Get()[reward], meter.Rewards_Parent);
    meter.Current_Reward->Get<StreakReward>()->SetNewRewardData(value);
    GameStateManager::SetStreakReward(reward, value);
    for (int slot : {1, 2, 3, 4}) Play(table, slot);
}

}
