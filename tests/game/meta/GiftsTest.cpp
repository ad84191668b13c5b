#include "tests/game/meta/Meta.h"

#include "backend/Server.h"
#include "engine/data/Preferences.h"
#include "game/events/Milestone.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/meta/gifts/LapserRewardScreen.h"
#include "game/meta/gifts/ServerGifts.h"
#include "game/meta/gifts/SilentClaims.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/RewardGrantData.h"
#include "game/rewards/RewardCell.h"
#include "tests/Payloads.h"

using namespace Meta;
using namespace LapserGiftV2Helper;
using enum MilestoneRewardStatus;

using ServerDataConfig::Player;

TEST(Gifts, SevenAreShownWithTheCoinsFirstAndAllArePaid) {
    Home home(5);
    List<LapserGiftRewards> gifts(8, {"undo", 1});
    gifts.Add({"coin3", 500});
    const int coins = Balance("coins"), undos = Balance("undo");
    LapserRewardScreen::Instance->ShowRewardsScreen("Hello", "", gifts);
    home.game.Pass(0.5);
    const auto cells = home.game.Find("rewardsParent")->GetAllBelow<RewardCell>();
    ASSERT_EQ(cells.size(), 7u);
    EXPECT_EQ(cells[0]->RewardName, "coin3");
    const auto saved = AtNextSave([] { return std::pair(Balance("coins"), Player().LapserV2LastRewardClaimDate); });
    Tap(home.game, "ClaimBtn");
    ExpectAtRest(home.game);
    EXPECT_EQ(*saved, std::pair(coins + 500, GameClock::Now().ToText("yyyy-MM-dd")));
    EXPECT_EQ(Balance("coins"), coins + 500);
    EXPECT_EQ(Balance("undo"), undos + 8);
    EXPECT_EQ(Reports("reward_granted", "lapser_gift").at(0).Currency, "coins");
}

TEST(Gifts, AnEmptyWelcomeIsClaimedAllTheSame) {
    Home home(
        5,
        [] {
            UsePayload("lapsar_gift_v2", R"({"rewards": []})");
            Preferences::SetInt("claimLapserPending", 1);
        },
        AtHome::WithPopups);
    Tap(home.game, "ClaimBtn");
    home.Rest();
    EXPECT_EQ(Preferences::GetInt("claimLapserPending"), 0);
    EXPECT_EQ(Player().LapserV2LastRewardClaimDate, GameClock::Now().ToText("yyyy-MM-dd"));
}

// Also one of a server that doesn't know which record has had it
TEST(Gifts, OneThatCountsAsCollectedIsOnlyForARecordThatLacksIt) {
    Home home(5);
    const auto isOffered = [](bool isCollected, bool isForEachRecord) {
        ServerConfig::Instance->RewardGrant = {MakeShared<ServerDataConfig::RewardGrantData>(
            ServerDataConfig::RewardGrantData{.Id = "g1", .IsRewardCollected = isCollected, .IsForEachRecord = isForEachRecord})};
        return bool(ServerGifts::Next());
    };
    EXPECT_TRUE(isOffered(false, false) && isOffered(true, true));
    EXPECT_FALSE(isOffered(true, false));
    ServerGifts::MarkCollected("g1");
    EXPECT_FALSE(isOffered(false, false) || isOffered(true, true));
}

TEST(Gifts, TheServerTakesOnlyGiftsThatItCanRead) {
    Game game("");
    for (const char* rewards : {"", "coins", "coins=", "=5", "coins=0", "coins=5x", "coins=5,", "coins=99999999999"})
        EXPECT_THROW(game.Backend().GiveToAll(rewards), std::invalid_argument) << rewards;
    EXPECT_EQ(game.Backend().GiveToAll("coins=5,undo=2"), 0);
}

TEST(ReturningPlayer, PopupsKeepAwayForTheirNumberOfLevels) {
    Home home(
        5,
        [] {
            UsePayload("lapsar_gift_v2", R"({"ratingDelay": 3, "spinDelay": 0, "noAdsDelay": 9})");
            Player().LapserV2LevelsPlayed = 0;
            Preferences::SetInt("isLapsarV2Session", 1);
        },
        AtHome::WithPopups);
    home.Rest();
    home.Arrive();
    EXPECT_TRUE(WasLapserV2Session);
    EXPECT_EQ(Reports("dev_event", "lapser_silent_grant").size(), 1u);
    EXPECT_FALSE(ShouldSuppressPopup(PopupName::SPIN_WHEEL_FTUE) || ShouldSuppressPopup(PopupName::DAILY_BONUS));
    for (int levels = 0; levels < 7; levels++) {
        EXPECT_EQ(ShouldSuppressPopup(PopupName::RATING_POPUP), levels < 3) << levels;
        EXPECT_EQ(IsInLapsePeriod(), levels < 5) << levels;
        ProcessConfig::OnLevelEndTrigger();
    }
    EXPECT_EQ(Player().LapserV2LevelsPlayed, 5);
    EXPECT_TRUE(DashboardAutoOpen::Suppressed.Any(PopupName::TIMED_NO_ADS_OFFER));
}

TEST(ReturningPlayer, WithoutTheExperimentGetsTheOlderGiftAndAllPopups) {
    Home home(5);
    Player().LapserV2LevelsPlayed = 0;
    EXPECT_EQ(GetLapserRewards()[0].rewardQuantity, 1500);
    UsePayload("lapsar_gift_v2", R"({"IsEnabled": false})");
    EXPECT_EQ(GetLapserRewards()[0].rewardQuantity, 1000);
    EXPECT_FALSE(IsInLapsePeriod() || ShouldSuppressPopup(PopupName::RATING_POPUP));
}

TEST(ReturningPlayer, OnlyWhatWasReachedCountsAsClaimed) {
    const List<Milestone> pillars(10, {.MilestoneRequirement = 3});
    for (const auto& [pillar, wheels, claimed] : {std::tuple{4, 3, 4}, {4, 2, 3}, {12, 0, 10}, {1, 0, 0}}) {
        SkyDashEventUserProgress dash;
        dash.CurrentMilestoneIndex = pillar;
        dash.CurrentMilestoneRequirementAchieved = wheels;
        dash.MilestoneRewardsStatus.resize(10, UNACHIEVED);
        MarkCompletedSkyDashMilestonesAsClaimed(dash, pillars);
        EXPECT_EQ(std::ranges::count(dash.MilestoneRewardsStatus, CLAIMED), claimed) << pillar << " " << wheels;
    }

    MonthlyPassEventUserProgress pass;
    pass.FreeRewardsStatus = pass.VIPRewardsStatus = {ACHIEVED, UNACHIEVED};
    MarkAllMilestonesAsClaimed(pass);
    EXPECT_EQ(pass.FreeRewardsStatus, (List<MilestoneRewardStatus>{CLAIMED, UNACHIEVED}));
    EXPECT_EQ(pass.VIPRewardsStatus, pass.FreeRewardsStatus);
}
