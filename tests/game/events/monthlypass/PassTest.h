#pragma once

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "game/events/monthlypass/MonthlyPassRules.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "tests/game/events/WithEvents.h"
#include "tests/game/store/Shopping.h"

// The pass as the game ships it. Its track begins: 1 gem for 200 coins (VIP: 1000), 2 for an undo (a wild card), 3, 3, and 4 for
// a chest of 300 coins and an undo. There are 30 milestones; the bank takes 8 gems for 500 coins, up to 5000.
namespace Pass {

using enum MilestoneRewardStatus;
using Shopping::Player;

inline MonthlyPassEvent& Definition() { return *EventManager::Instance->GetMonthlyPassEvent(); }
inline MonthlyPassEventUserProgress& Record() { return *EventManager::AllProgress().MonthlyPass; }
inline int Has(const char* reward) { return EventManager::GetRewardCurrentCount(reward); }

inline void SetClock(int month, int day, int hour = 12, int minute = 0, int second = 0) {
    const DateTime time(2027, month, day, hour, minute, second, DateTime::Kind::Utc);
    Device::SetClock(time);
    GameClock::SetTime(time);
}

inline void Introduce() { Player().hasSeenMonthlyPassFTUI = Record().HasSeenEventStartPopup = true; }

// So many milestones are reached and seen; all but the first `unclaimed` are claimed on both rows.
inline void Reach(int milestones, int unclaimed) {
    Record().CurrentMilestoneOrder = milestones + 1;
    Record().LastViewedMilestoneValue = static_cast<float>(milestones);
    for (int index = 0; index < milestones; index++)
        Record().FreeRewardsStatus[index] = Record().VIPRewardsStatus[index] = index < unclaimed ? ACHIEVED : CLAIMED;
}

inline void BeVipWithFullBank(int unclaimed) {
    Reach(30, unclaimed);
    Record().HasPurchasedPass = Record().HasGotVipFrame = true;
    Record().TotalCoinsCollectedInBonusBank = Record().LastViewedTotalCoinsCollectedInBonusBank = 5000;
}

inline Shared<ServerDataConfig::LevelEndProgressData> WonLevel(int gems, bool isDoubled = false) {
    const auto result = MakeShared<ServerDataConfig::LevelEndProgressData>();
    result->ActiveEventIdsAtLevelEnd = {"003"};
    result->LevelPlayData =
        MakeShared<UserLevelPlayData>(UserLevelPlayData{.Is2xPowerActivated = isDoubled, .NumberOfGemsReward = gems});
    return result;
}

// At home on 10 March, whose theme comes with the game, with a player who knows the pass
struct AtHomeTest : testing::Test {
    AtHome home{40};
    Game& game = home.game;

    void SetUp() override {
        Device::SetTimeZone("UTC");
        CurrentUserType = UserType::NO_BUY_IN_WITH_LIVES;
        SetClock(3, 10);
        WithEvents(home, {"monthly_pass_v2"});
        Introduce();
        home.Arrive(AtHome::Quiet);
    }
};

}
