/*
 * Plays whole sessions of the game against a scripted service and a set clock, to pin down how the
 * weekly league is offered, joined, played, ranked, paid and closed. A typical test makes a
 * Veteran, joins, then writes into the shared Progress() to reach a round, rank or end time
 * without playing up to it. Wire queues the service's answers, which BoardWith and AnswerOf build.
 * Answers, faults and clock changes have to be in place before the tap or homecoming that meets
 * them. Tests with several Game::Live calls carry saved data from one life to the next.
 */
#include <filesystem>

#include "backend/Server.h"
#include "engine/Engine.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "game/ads/AdAfterLevel.h"
#include "game/areas/AreaManager.h"
#include "game/board/BoardManager.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/EventManager.h"
#include "game/events/vezavorerez/LeagueWeek.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/events/vezavorerez/VezavOrerezLeaderboardService.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/ExploratoryPausesValue.h"
#include "game/foundation/GameClock.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/match/PersonalizerLevelTuning.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/InputController.h"
#include "game/screens/StackManager.h"
#include "tests/game/Wire.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/events/Visitor.h"
#include "tests/game/experiments/Configured.h"
#include "tests/game/rewards/PaidOnce.h"

namespace {

using Board = VezavOrerezLeaderboardData;
using Kind = VezavOrerezApiError::ErrorKind;
const std::string JoinPath = "/kings-league/join", BoardPath = "/kings-league/get-leaderboard-details";
const std::string BundlePath = "/content/bundles/league.zip";
// Expected where no results screen can be shown: the board is lost, or the league's screens could
// not be loaded.
constexpr auto PrizePaid = "The league's week is over. Your prize has been added!";
// This day lies in week 10, which runs from Sunday 28 February to Sunday 7 March, 00:00 UTC. At
// 18:00, 4 days and 6 hours are left. Expected values such as "10", "100005", "4d 5h" and
// "11_2027-03-07" follow from it, so moving this date breaks them.
const DateTime Tuesday(2027, 3, 2, 18, 0, 0, DateTime::Kind::Utc);
// A reference to the static pointer, not a copy of it, so it follows Instance when another
// controller takes its place, as between two lives of the game.
const Ref<VezavOrerezEventController>& league = VezavOrerezEventController::Instance;

// Needs a live controller with progress, since nothing is checked for null. Tests that look at the
// progress from inside a level go through EventManager::AllProgress() instead.
VezavOrerezEventUserProgress& Progress() { return *league->GetUserEventProgress(); }
int BalanceOf(const char* reward) { return RewardKind::Of(reward).Balance(); }

// The week ends before the player has won the round. What it counted must not make the next level another try of it.
void LoseRound() {
    ServerDataConfig::CurrentUpdatedData& attempts = *ServerDataConfig::Data()->CurrentData;
    attempts.AttemptNumber = attempts.LevelRetriesCount = 1;
    // A purchase leaves a lasting total as well as marks that concern the current level.
    // IsNextLevelUntried tells the two apart.
    PersonalisedLevelTuningManager::Instance->ZoneActionOccurred(ZoneAction::IAPPurchase);
}
// The tries, the zones and the cooldown must be back at zero, but the purchase itself stays
// counted: iap.Count is still 1. A reset that wiped the whole tuning record would fail here.
bool IsNextLevelUntried() {
    const PersonalizerLevelTuning& tuning = *ServerDataConfig::Data()->PersonalizedLevelTuningDetails;
    return ServerDataConfig::CurrentLevelAttempts() == 0 && ServerDataConfig::CurrentLevelRetries() == 0 &&
           tuning.LevelZones.empty() && tuning.Actions.iap.Count == 1 && tuning.Actions.iap.CooldownCompleteLevel == 0;
}

// Twenty players with 200, 190... shields; the player is one of them, unless their rank is 0.
Board BoardWith(int rank, bool isCompleted = false, std::string id = "") {
    // Without an id the board takes that of the joined week, so such a call has to come after
    // Join. Tests that prepare an answer before joining pass their own id. Level 1501 and a length
    // of 500 make the last level 1501 + 500 - 1 = 2000.
    Board board{id.empty() ? Progress().LeaderboardId : id, isCompleted, 1501, 500, "37_x"};
    // The row at the given rank carries the local user's id, by which the game finds the player.
    // Its shields are those of the place, so rank 12 comes with 210 - 120 = 90.
    for (int place = 1; place <= 20; place++)
        board.Players.Add({.UId = place == rank ? VezavOrerezLeaderboardService::LocalUserId() : fmt::format("p{}", place),
                           .UserName = fmt::format("Rival {}", place),
                           .Shields = 210 - 10 * place});
    return board;
}
std::string AnswerOf(const Board& board) { return ToJson(VezavOrerezLeaderboardResponse{"SUCCESS", board}); }

// A player who has caught up, on a Tuesday. No other event runs.
struct Veteran : Visitor {
    // The clock and the choice of events come before the homecoming, because the home screen
    // decides from both what it offers. The default level, 1101, is the first at which the league
    // appears; at 1100 there are still ordinary levels to play.
    explicit Veteran(Game& running, int level = 1101) : Visitor{running} {
        Device::SetClock(Tuesday);
        Words::OnlyEvents(game.Backend(), "vezav_orerez");
        Await(Words::BecomePlayer(level));
        ComeHome();
        Rest();
    }
    // Goes through the real invitation instead of setting HasUserJoined, so that board, week id,
    // end time and first level are filled in as in play. It ends at home with the popups put away.
    void Join() const {
        game.Tap("VezavOrerezIcon");
        game.Pass(1);
        game.Tap("JoinBtn");
        EXPECT_TRUE(Appears("LevelStart"));
        Rest();
    }
    // Past the time for which standings are kept, without the refresh that then comes by itself
    void OpenBoardWith(Wire& wire, const Board& board) const {
        // Queued before the clock moves and the icon is tapped, so the fetch made by that tap is
        // the one that receives this board. The delay of 0.5 leaves a moment in which the answer
        // is still outstanding.
        wire.AnswerNext(BoardPath, AnswerOf(board), 0.5);
        GameClock::SetTime(GameClock::UtcNow().AddMinutes(11));
        game.Tap("VezavOrerezIcon");
        EXPECT_TRUE(Appears("Row1")) << game.Seen();
    }
    // Both conditions matter: a popup that forgot to report its end blocks those behind it, and a
    // lock that was not released leaves the player unable to tap. Polling gives closing animations
    // time to finish.
    bool IsQueueFree() const {
        return game.Until([] { return !DashboardAutoOpen::Instance->CheckAnyEventPending() && InputController::CanInput; }, 4);
    }
};

}

// ---- The definition ----

TEST(LeagueDefinition, WeeksRunFromSundayAndTheFirstHoldsNewYear) {
    // The pairs sit on the edges. 27 December 2026 is a Sunday whose week contains 1 January 2027,
    // so it is already week 1. In 2022 the first week is the single Saturday 1 January; week 2
    // starts on the 2nd, and 51 weeks later 25 December opens week 53.
    for (const auto& [day, week] : {std::pair(DateTime(2026, 12, 26, 23, 59), 52),
                                    {DateTime(2026, 12, 27), 1},
                                    {DateTime(2027, 1, 3), 2},
                                    {DateTime(2022, 1, 1), 1},
                                    {DateTime(2022, 12, 25), 53},
                                    {DateTime(2023, 1, 1), 1}})
        EXPECT_EQ(LeagueWeekOf(day), week) << day.ToIso();
}

TEST(LeagueDefinition, TheLatestWeekOfTheTableTellsWhatIsReleased) {
    Game game("");
    // 5 January 2027 falls in week 2, so the entry for "3" in the first table is still in the
    // future.
    GameClock::SetTime(DateTime(2027, 1, 5, 0, 0, 0, DateTime::Kind::Utc));
    // In the first table the latest entry is last year's "52", although 52 is the larger number:
    // the choice wraps around New Year. The unlock level is one past the entry's last level, 900 +
    // 1 = 901. 13500 still gives 13501, whereas 13501 gives -1 for the level and leaves the area
    // at 4. An empty table gives -1 for both.
    for (const auto& [table, level, area] : {std::tuple(R"("52": {"l": 900, "bi": 9}, "3": {"l": 950, "bi": 10})", 901, 9),
                                             {R"("1": {"l": 7, "bi": 1}, "2": {"l": 13500, "bi": 4})", 13501, 4},
                                             {R"("2": {"l": 13501, "bi": 4})", -1, 4},
                                             {"", -1, -1}}) {
        // The doubled braces are literal ones for fmt, so the table ends up inside the object
        // under "wml".
        const auto event = FromJson<VezavOrerezEvent>(fmt::format(R"({{"wml": {{{}}}}})", table));
        EXPECT_EQ(std::pair(event.GetEventUnlockLevel(), event.GetEventUnlockBundleIndex()), std::pair(level, area)) << table;
    }
}

TEST(LeagueDefinition, PrizesFollowTheEconomyAndOptionalOnesComeOnce) {
    AtHome home(12);
    const auto other = MakeShared<EventBase>();
    other->Id = "099";
    // The first optional prize depends on event "099", which is made to run here. The second names
    // "008", which does not run, so no puzzle piece may turn up in the result.
    EventManager::Instance->CurrentRunningEvents.Add(other);
    auto event = FromJson<VezavOrerezEvent>(R"({"rw": [{"rk": 1,
        "rw": [{"dri": {"rn": "undo", "rv": 1}, "nblri": {"rn": "infinite_life", "rv": 900}}],
        "orw": [{"cd": {"tp": 0, "eid": "099"}, "rbut": {"df": {"rn": "wild", "mrq": 2}, "elwl": {"rn": "slicer", "mrq": 3}}},
                {"cd": {"tp": 0, "eid": "008"}, "rbut": {"df": {"rn": "jigsaw_puzzle_piece", "mrq": 2}}}]}]})");
    // A kind of user without an entry of its own falls back to the default. The first user has its
    // own main prize but gets the default wild 2; the second gets the default undo 1 but its own
    // slicer 3; the third has neither and gets both defaults.
    for (const auto& [user, expected] : {std::pair(UserType::NO_BUY_IN_WITH_LIVES, "infinite_life 900, wild 2, "),
                                         {UserType::EARLY_LEVELS_WITH_LIVES, "undo 1, slicer 3, "},
                                         {UserType::BUY_IN, "undo 1, wild 2, "}}) {
        event.SetRewardsForUser(user);
        event.UpdateDataForEvent();
        event.UpdateDataForEvent();  // as when it is admitted again
        std::string prize;
        for (const auto& item : event.GetRewardsV2()[0]->Rewards)
            prize += fmt::format("{} {}, ", item.RewardName, item.RewardValue);
        EXPECT_EQ(prize, expected);
    }
}

// In UTC+9 the clock already shows Wednesday 03:00, so local midnight on Sunday is 3 days and 21
// hours away: 93 hours, not the 102 that remain in UTC. Joining stores the end as a fixed moment,
// and the time left must not jump by the nine hours of the zone.
TEST(LeagueDefinition, AWeekInLocalTimeEndsAtItsMoment) {
    AtHome home(12);
    Device::SetTimeZone("JST-9");
    GameClock::SetTime(Tuesday);
    auto event = FromJson<VezavOrerezEvent>(R"({"Id": "012", "StartTime": "00:00", "Duration": 168, "PlayableDuration": 168})");
    const TimeSpan left = event.RemainingPlayableEventTime();
    EXPECT_EQ(left.TotalHours(), 93);
    event.JoinEvent(1501, 1, "league-1", "10_x", 2000);
    EXPECT_EQ(event.RemainingPlayableEventTime(), left);
}

// ---- Who is offered it ----

TEST(League, WaitsForTheLastLevelAndTheLastArea) {
    Game game;
    const Veteran me(game, 1100);
    EXPECT_TRUE(game.Sees("TaskBtn") && !game.Sees("VezavOrerezIcon"));

    // The level alone isn't enough. With the area unfinished, the level button has to explain what
    // is missing and must not open a level.
    Words::BringPlayerTo(1101);
    ServerDataConfig::Data()->Area->IsAreaCompleted = false;
    me.ComeHome();
    me.Rest();
    game.Tap("LevelBtn");
    EXPECT_TRUE(me.Appears("New levels coming soon. Finish all Areas to unlock the Veza'v Orerez"));
    EXPECT_TRUE(game.Sees("TaskBtn") && !game.Sees("LevelStart"));

    ServerDataConfig::Data()->Area->IsAreaCompleted = true;
    AreaManager::OnAreaCompleted();
    // The icon arrives with a delay: not within the first 1.7, but within 1 after that. The task
    // button has to be gone by then, while the level button stays.
    EXPECT_FALSE(me.Appears("VezavOrerezIcon", 1.7));
    EXPECT_TRUE(me.Appears("VezavOrerezIcon", 1) && !game.Sees("TaskBtn") && game.Sees("LevelBtn"));
}

// ---- Joining ----

TEST(League, JoinPressedEarlyWaitsForTheAnswerAndLeadsIntoTheFirstRound) {
    Game game;
    const Veteran me(game);
    Wire wire;
    // The request goes out when the invitation opens, not when the button is pressed. With an
    // answer that takes 2, the press after 1 comes while it is under way; it must show the loading
    // state and send no second request.
    wire.AnswerNext(JoinPath, AnswerOf(BoardWith(20, false, "b")), 2);
    game.Tap("LevelBtn");
    game.Pass(1);
    game.Tap("JoinBtn");
    EXPECT_TRUE(me.Appears("VezavOrerezJoin/Loading", 0.2));
    EXPECT_TRUE(me.Appears("LevelStart") && game.Sees("Round 1")) << game.Seen();

    EXPECT_EQ(wire.Count(JoinPath), 1);
    EXPECT_EQ(wire.Requests(JoinPath)[0].Body, "{}");
    EXPECT_EQ(std::tuple(Progress().CurrentLevelIndex, Progress().LevelEndIndex, Progress().LastSeenRank),
              std::tuple(1501, 2000, 20));
    // The end comes from the calendar, the Sunday after the Tuesday on which the game runs,
    // although the answer's week id is "37_x".
    EXPECT_EQ(Progress().EventEndTimeInUTCString, "2027-03-07 00:00:00");
    EXPECT_NE(ExperimentHelper::GetLevelData(1501), "");
    // Before the answer, the report carries week 10 of the calendar. Once the board is known, it
    // carries 37, taken from the week id "37_x", and the rank of 20.
    EXPECT_EQ(Told("ui_viewed", "eoc_popup", "10").at(0).value3, "next_level_button");
    EXPECT_EQ(Told("ui_action", "opt_in", "37").at(0).value, 20);
}

TEST(League, TheFirstRoundWaitsForItsPackWithoutAskingForTheInternet) {
    Game game;
    const Veteran me(game);
    Wire wire;
    wire.AnswerNext(JoinPath, AnswerOf(BoardWith(20, false, "b")));
    // Only the download of the level is slow, not the join. The player sees the notice about new
    // content while waiting, then the round opens by itself without another tap.
    Http::SlowDown(ExperimentHelper::GetLevelZipUrlForDownload(1501), 4);
    game.Tap("LevelBtn");
    game.Pass(1);
    game.Tap("JoinBtn");
    EXPECT_TRUE(me.Appears("NewContent", 2));
    EXPECT_TRUE(me.Appears("LevelStart", 15)) << game.Seen();
}

// The join button is never pressed for the first week, yet the round, the rank and the time left
// are shown afterwards. Opening the invitation is what joins.
TEST(League, WhoClosesTheInvitationHasJoinedAndMayJoinTheNextWeek) {
    Game game;
    const Veteran me(game);
    game.Tap("VezavOrerezIcon");
    game.Pass(1);
    me.Rest();
    EXPECT_FALSE(game.Sees("TaskBtn"));
    EXPECT_TRUE(game.Sees("Round 1") && game.Sees("VezavOrerezIcon/RankLabel") && game.Sees("4d 5h")) << game.Seen();
    LoseRound();

    // Five days after Tuesday 18:00 is Sunday 18:00, so the week has ended. Going back from the
    // results does not give up the prize: the level button brings the claim again, and the new
    // week can be joined only after that.
    game.BeAway(5 * 24);
    EXPECT_TRUE(me.Appears("ClaimBtn") && game.Sees("Finished"));
    game.Pass(1);
    game.Back();
    game.Pass(1);
    me.Rest();
    game.Tap("LevelBtn");
    EXPECT_TRUE(me.Appears("ClaimBtn"));
    me.Rest();
    me.Join();
    EXPECT_EQ(Progress().WeekId, "11_2027-03-07");
    EXPECT_TRUE(IsNextLevelUntried());
}

TEST(League, AFailedJoinCanBeTriedAgainOrGivenUp) {
    Game game;
    const Veteran me(game);
    Wire wire;
    // The status reads success, but no standings come with it. Such an answer has to count as a
    // failed join, since there would be no board or first level to play.
    for (int i = 0; i < 3; i++) wire.AnswerNext(JoinPath, R"({"status": "success"})");
    const auto pressJoin = [&] {
        game.Tap("VezavOrerezIcon");
        game.Pass(1);
        game.Tap("JoinBtn");
        game.Pass(1);
    };
    pressJoin();
    EXPECT_TRUE(game.Sees("NoInternet") && !game.Sees("JoinBtn") && !Progress().HasUserJoined);
    game.Back();
    game.Pass(1);
    EXPECT_TRUE(StackExtension::IsNullable()) << "the hidden invitation isn't left on the stack";

    // The second attempt fails for another reason, the missing connection. Trying again while
    // offline must lead back to the same notice rather than to a dead end.
    Device::SetInternet(false);
    pressJoin();
    game.Tap("TryAgainButton");
    game.Pass(1);
    EXPECT_TRUE(game.Sees("NoInternet"));
    Device::SetInternet(true);
    game.Pass(11);
    for (int i = 0; i < 2; i++) game.Tap("TryAgainButton"), game.Pass(1.5);
    EXPECT_TRUE(me.Appears("LevelStart") && Progress().HasUserJoined) << game.Seen();
}

// ---- Rounds ----

TEST(League, EventsOfALevelCarryWeekAndRound) {
    Game game;
    const Veteran me(game);
    // Returns the name and order of the last report, so the report under test has to be the last
    // one sent. "own" is what the caller passed in, and it shows whether the league replaced it.
    const auto tell = [](const char* event) {
        VezavOrerezAnalytics::LogActivityWithEocFallback(event, EventProperties{.order = "own"});
        return AnalyticsSDK::Reported().back().Name + " " + *AnalyticsSDK::Reported().back().Properties.order;
    };
    EXPECT_EQ(tell("level_start"), "level_start own");
    me.Join();
    Progress().WeekId = "37_x";
    Progress().RoundNumber = 5;
    EXPECT_EQ(tell("event_action"), "event_action own");
    // The order is the week times 10000 plus the round: 37 and 5 give 370005. By the time a win or
    // a view is told, the round has already moved on, so these two count one less and give 370004.
    EXPECT_EQ(tell("level_win"), "level_win_eoc 370004");
    EXPECT_EQ(tell("ui_viewed"), "ui_viewed_eoc 370004");
    EXPECT_EQ(tell("level_start"), "level_start_eoc 370005");
    // The week is the number before the underscore, and a bare "41" works too. Where no whole
    // number stands there, as in "_41" and "4x_1", the calendar's week 10 takes its place and
    // gives 100005.
    for (const auto& [weekId, told] : {std::pair("41", "410005"), {"_41", "100005"}, {"4x_1", "100005"}}) {
        Progress().WeekId = weekId;
        EXPECT_EQ(tell("game_move"), std::string("game_move_eoc ") + told);
    }
}

TEST(League, AHardRoundWinsTwoShieldsInPlaceOfAStarAndALevel) {
    Game game;
    const Veteran me(game);
    me.Join();
    Progress().RoundNumber = 5;
    // Taken before the level is won, as the league must leave the stars and the player's own
    // level, 1101, untouched and move its own counters instead.
    const int stars = ServerDataConfig::TotalStars(), level = Progress().CurrentLevelIndex;
    const Running winning = Start(Words::Win(1));
    ASSERT_TRUE(game.Until([&] { return !winning; }, 900));

    EXPECT_EQ(std::tuple(Progress().ShieldCount, Progress().RoundNumber, Progress().CurrentLevelIndex),
              std::tuple(2, 6, level + 1));
    EXPECT_EQ(std::pair(ServerDataConfig::TotalStars(), ServerDataConfig::CurrentLevelIndex()), std::pair(stars, 1101));
    // The order names round 5, the one that was won, although RoundNumber is already 6 when this
    // is checked.
    const EventProperties shown = Told("doober_collected", "event", "012").at(0);
    EXPECT_EQ(std::tuple(shown.order, shown.value, shown.totalValue), std::tuple("100005", 2, 2));

    // The count is restored after the next homecoming, so the local number is not the only record
    // of the shields won.
    Progress().ShieldCount = 0;  // as on another device
    me.ComeHome();
    EXPECT_TRUE(game.Until([] { return Progress().ShieldCount == 2; }));
}

TEST(League, DoubledShieldsComeHomeDoubledThoughThePeriodHasEndedInTheLevel) {
    Game game;
    const Veteran me(game);
    me.Join();
    Progress().RoundNumber = 5;
    // The grant of 30 runs out during the two minutes away, after the level has been entered. What
    // counts is the state at entry, so the two shields of round 5 still become 4.
    TimedPeriod::DoubleRewards.Grant(30);
    me.Await(Words::Enter());
    Engine::BeAway(TimeSpan::FromMinutes(2));
    const Running winning = Start(Words::Win(1));
    ASSERT_TRUE(game.Until([&] { return !winning; }, 900));
    const EventProperties shown = Told("doober_collected", "event", "012").at(0);
    EXPECT_EQ(std::pair(shown.value, shown.totalValue), std::pair(std::optional(4), std::optional(4)));
}

TEST(League, ABasketHoldsThePrizesOfTheRoundsLevel) {
    Game game;
    const Veteran me(game);
    me.Join();
    // Round and level are set to match the fourth round, 1504. The basket has to look at this
    // level and not at 1101, the player's own, which would give other amounts.
    Progress().RoundNumber = 4;
    Progress().CurrentLevelIndex = 1504;
    me.Await(Words::Enter());
    game.Tap("BalloonBasketButton");
    game.Pass(0.6);
    EXPECT_TRUE(game.Sees("x1") && !game.Sees("x3")) << game.Seen();

    // Marks the basket as earned, so that winning the level pays it without filling it move by
    // move.
    BoardManager::Instance->LevelPlayData->HasUserAchievedBalloonBasketReward = true;
    me.Await(Words::Win(1));
    EXPECT_EQ(Told("reward_granted", "gift_basket").size(), 2) << "a wild card and five cards";
}

TEST(League, ABonusRoundOffersNoCoinsForAnAd) {
    Game game;
    const Veteran me(game);
    me.Join();
    // 1510 is the counterexample: the offer is shown there, which proves that its absence at 1511,
    // the bonus round, is due to the level and not to the setup.
    for (const int level : {1510, 1511}) {
        Progress().CurrentLevelIndex = level;
        me.ComeHome();
        me.Rest();
        game.Tap("LevelBtn");
        EXPECT_TRUE(me.Appears("LevelStart"));
        EXPECT_EQ(me.Appears("RewardKeychain", 1), level == 1510) << game.Seen();
    }
}

TEST(League, AnAdComesAfterEveryThirdRoundNotAfterEach) {
    Game game;
    const Veteran me(game);
    me.Join();
    // With LF at 3, nine rounds give 9 / 3 = 3 ads. The count has to follow the round's level,
    // from 1502 to 1510, because the player's own level stands still during the league.
    const auto pauses = MakeShared<ExploratoryPausesValue>(
        FromJson<ExploratoryPausesValue>(R"({"IsEnabled": true, "LevelRanges": [{"SR": 51, "ER": -1, "DA": true, "LF": 3}]})"));
    int ads = 0;
    for (int round = 1; round <= 9; round++) {
        Progress().CurrentLevelIndex++;  // as after a win
        ads += AdAfterLevel::ShouldShowInterstitialAd(pauses, InterstitialAdPlacement::OnLevelSuccess);
    }
    EXPECT_EQ(ads, 3);
}

TEST(League, TheLevelOfARoundIsFetchedWhereverItLies) {
    Game game;
    const Veteran me(game);
    me.Join();
    Progress().CurrentLevelIndex = 12990;
    // There are two ways to the level's data. Here the tap finds it missing and fetches it before
    // the round; for 13400 below, coming home is enough and no tap is needed.
    game.Tap("LevelBtn");
    EXPECT_TRUE(me.Appears("NewContent"));
    me.Rest();
    EXPECT_NE(ExperimentHelper::GetLevelData(12990), "");

    Progress().CurrentLevelIndex = 13400;
    me.ComeHome();
    EXPECT_TRUE(game.Until([] { return !ExperimentHelper::GetLevelData(13400).empty(); }));
}

// ---- A round that was left ----

static void LeaveRound(const std::function<void()>& afterwards) {
    Game::Live([](Game& game) { Veteran(game).Join(); });
    Game::Live([&](Game& game) {
        game.Until([] { return bool(AreaManager::Instance); }, 60);
        Visitor{game}.Await(Words::Enter());
        // The pause comes before afterwards(), so changes made there happen after the round was
        // left, as if the player had moved on without it.
        Engine::Pause(true);
        afterwards();
    });
}

// In a level, the round's cards would lie on the layout of another one.
static void ExpectHome(Game& game) {
    // Waits for either screen rather than for home alone, so that landing in the level by mistake
    // is reported at once and not as a timeout.
    EXPECT_TRUE(game.Until([] { return AreaManager::Instance || BoardManager::Instance; }, 60)) << game.Seen();
    EXPECT_FALSE(BoardManager::Instance);
}

TEST(LeagueResumed, WhereItWasAlsoOffline) {
    LeaveRound([] {});
    Game::Live([](Game& game) {
        Device::SetInternet(false);
        EXPECT_TRUE(game.Until([] { return AreaManager::Instance || BoardManager::Instance; }, 60)) << game.Seen();
        // 1501 is the first level of the league. Checking it, and not just the board, shows that
        // the round was resumed and not the player's own level.
        EXPECT_TRUE(BoardManager::Instance && ServerDataConfig::CurrentLoadLevelIndex() == 1501);
    });
}

TEST(LeagueResumed, NotWhileTheClockCannotBeTrusted) {
    LeaveRound([] {});
    Game::Live([](Game& game) {
        // After a restart, with the clock two days back and no connection, there is nothing to
        // check the time against. The Sunday it shows still belongs to week 10, so it is the
        // doubtful clock, not an ended week, that must keep the round from being resumed.
        Device::Restart();
        Device::SetClock(Tuesday.AddDays(-2));
        Device::SetInternet(false);
        ExpectHome(game);
    });
}

TEST(LeagueResumed, NotWhenThePlayerHasGoneOnElsewhere) {
    LeaveRound([] {
        // The round that was left is 1501, and the progress now stands at 1507. Saving makes the
        // next life see the difference.
        EventManager::AllProgress().VezavOrerez->CurrentLevelIndex += 6;
        ServerConfig::Instance->SaveLocalData();
    });
    Game::Live(ExpectHome);
}

// ---- Designers change it ----

static void ArriveWithAllFetchedAnew(Game& game, DateTime time) {
    // The clock comes first, since the data fetched on arrival is judged by it. Waiting for the
    // controller and the end of the scene's update keeps callers from reading prizes that are
    // about to be replaced.
    Device::SetClock(time);
    Configured::InstallVersion("99.0.0");
    EXPECT_TRUE(game.Until([] { return league && !ProcessConfig::Instance->IsSceneUpdating; }, 60));
    Visitor{game}.Rest();
}
static void ServeFirstPrize(Game& game, int version, int coins) {
    Configured::Publish(game, "vezav_orerez", version,
                        fmt::format(R"({{"rw": [{{"rk": 1, "rw": [{{"dri": {{"rn": "coins", "rv": {}}}}}]}}]}})", coins));
}
// An empty list gives 0, so a missing prize shows up as a wrong number instead of a read past the
// end.
static int FirstPrize() {
    const List<Reward> prize = league->GetLeaderboardReward(1);
    return prize.empty() ? 0 : prize[0].Quantity;
}

TEST(LeagueChanged, ItsPrizesAreThoseOfTheWeekThatThePlayerHasJoined) {
    Game::Live([](Game& game) { Veteran(game).Join(); });
    Game::Live([](Game& game) {
        // Published before the arrival, so the fetch there already meets the second version. The
        // joined week still has to pay 5000; once it is claimed and the next one is joined, 7000
        // applies.
        ServeFirstPrize(game, 2, 7000);
        ArriveWithAllFetchedAnew(game, Tuesday.AddDays(1));
        EXPECT_EQ(FirstPrize(), 5000);
        game.BeAway(6 * 24);
        const Visitor me{game};
        me.ComeHome();
        me.Rest();
        EXPECT_FALSE(Progress().HasUserJoined) << "last week is claimed";
        game.Tap("VezavOrerezIcon");
        game.Pass(1);
        game.Tap("JoinBtn");
        EXPECT_TRUE(me.Appears("LevelStart"));
        EXPECT_EQ(FirstPrize(), 7000);
    });
    Game::Live([](Game& game) {
        ServeFirstPrize(game, 3, 9000);  // the service forgets the second version
        // Eight days later is Wednesday of week 11, the week joined under version 2. Its 7000 must
        // come from what the player's device has kept, as the service now offers 9000.
        ArriveWithAllFetchedAnew(game, Tuesday.AddDays(8));
        EXPECT_EQ(FirstPrize(), 7000);
    });
}

TEST(LeagueChanged, SwitchedOffInMidWeekItStillPays) {
    Game::Live([](Game& game) { Veteran(game).Join(); });
    Game::Live([](Game& game) {
        // Switching off must not touch a week that has been joined: it is still shown, and it
        // still pays.
        game.Backend().PatchPayload("vezav_orerez", Json::Parse(R"({"IsEnabled": false})"));
        ArriveWithAllFetchedAnew(game, Tuesday.AddDays(1));
        EXPECT_TRUE(game.Sees("Round 1") && game.Sees("VezavOrerezIcon/RankLabel")) << game.Seen();
        const int coins = BalanceOf("coins");
        game.BeAway(6 * 24);
        Visitor{game}.ComeHome();
        Visitor{game}.Rest();
        EXPECT_FALSE(Progress().HasUserJoined);
        EXPECT_GT(BalanceOf("coins"), coins);
        // The first homecoming settles the old week. The second shows what is offered afterwards,
        // and that must be nothing.
        Visitor{game}.ComeHome();
        Visitor{game}.Rest();
        EXPECT_FALSE(game.Sees("VezavOrerezIcon")) << "no other week begins";
    });
}

// ---- The standings ----

TEST(League, StandingsAreKeptForMinutesButNotNearTheEnd) {
    Game game;
    const Veteran me(game);
    me.Join();
    Wire wire;
    // Asks for the joined board without callbacks and returns how many requests reached the
    // service. The standings that came with the join are fresh, so the first call costs none. With
    // 25 minutes to go, the same call has to go out, however fresh they are.
    const auto fetch = [&] {
        league->LeaderboardService->FetchLeaderboardAsync(Progress().LeaderboardId, nullptr, nullptr);
        game.Pass(0.5);
        return wire.Count(BoardPath);
    };
    EXPECT_EQ(fetch(), 0);
    Progress().SetEndTime(GameClock::UtcNow().AddMinutes(25));
    EXPECT_EQ(fetch(), 1);
}

TEST(League, AFailedRefreshWaitsAndARunningOneIsShared) {
    Game game;
    const Veteran me(game);
    me.Join();
    Wire wire;
    // The first refresh fails and the second takes 3. No retry may come within 20; it has to
    // follow within the next 50. The tap falls into the second one's delay, and the popup must
    // wait for that answer instead of sending a third request.
    wire.AnswerNext(BoardPath, R"({"status": "error"})");
    wire.AnswerNext(BoardPath, AnswerOf(BoardWith(20)), 3);
    GameClock::SetTime(GameClock::UtcNow().AddMinutes(11));
    game.Pass(20);
    EXPECT_EQ(wire.Count(BoardPath), 1);
    ASSERT_TRUE(game.Until([&] { return wire.Count(BoardPath) == 2; }, 50));
    game.Tap("VezavOrerezIcon");
    EXPECT_TRUE(me.Appears("Rival 1") && !game.Sees("NoInternetPanel"));
    EXPECT_EQ(wire.Count(BoardPath), 2);
}

TEST(League, EveryFailureOfTheServiceIsTold) {
    Game game;
    const Veteran me(game);
    Wire wire;
    VezavOrerezLeaderboardService& service = *league->LeaderboardService;
    // Waits for the answer before returning, since the callback writes into a local variable. If
    // no error is told in time, value() throws and the test fails.
    const auto failureOf = [&](const char* id, VezavOrerezLeaderboardService::OnComplete use = nullptr) {
        std::optional<VezavOrerezApiError> error;
        service.FetchLeaderboardAsync(id, use, [&](const VezavOrerezApiError& told) { error = told; });
        game.Until([&] { return error.has_value(); });
        return error.value();
    };
    Problems::Expect("VezavOrerezLeaderboardService.FetchLeaderboardAsync");
    Problems::Expect("NetworkService");
    EXPECT_EQ(failureOf("").Kind, Kind::INVALID_ARGUMENT);
    EXPECT_EQ(failureOf("league-404").Kind, Kind::HTTP_ERROR);
    wire.AnswerNext(BoardPath, R"({"status": "closed"})");
    EXPECT_EQ(failureOf("b").ApiStatus, "closed");
    // Text that isn't JSON is quoted in the message, but cut to 200 of its 500 characters, so that
    // a whole page cannot flood the log.
    wire.AnswerNext(BoardPath, std::string(500, '<'));
    const VezavOrerezApiError unreadable = failureOf("b");
    EXPECT_EQ(unreadable.Kind, Kind::DESERIALIZE_ERROR);
    EXPECT_TRUE(unreadable.ToString().ends_with(",raw=" + std::string(200, '<') + "...]"));
    wire.AnswerNext(BoardPath, AnswerOf(BoardWith(1, false, "b")));
    // The answer itself is good here; it is the receiver that throws. The exception must reach the
    // error callback instead of escaping into the game loop.
    EXPECT_EQ(failureOf("b", [](const Board&) { throw std::runtime_error("broken"); }).Kind, Kind::HTTP_ERROR);
    Device::SetInternet(false);
    EXPECT_EQ(failureOf("c").Kind, Kind::OFFLINE);
}

TEST(League, TheClimbIsReplayedOnceWithShieldsThatTheServerHasNotSeen) {
    Game game;
    const Veteran me(game);
    me.Join();
    Wire wire;
    // The board still has the player at 12 with 90 shields, while the device knows of 170. That
    // ties with fourth place, and the player goes ahead of an equal, so the climb runs from 12 to
    // 4.
    Progress().LastSeenRank = 12;
    Progress().ShieldCount = 170;  // as many as the fourth has
    me.OpenBoardWith(wire, BoardWith(12));
    EXPECT_TRUE(game.Until([] { return !InputController::CanInput; }, 1));
    // During the climb the two ranks differ on purpose: the new one is known at once, but the old
    // one counts as last seen until the replay is over. That is what keeps it from being replayed
    // later.
    EXPECT_EQ(std::pair(Progress().CurrentRank, Progress().LastSeenRank), std::pair(4, 12));
    EXPECT_TRUE(game.Find("VezavOrerezIcon/RankChange"));
    game.Pass(1.8);
    // Rows keep the name of the place where they started. Row12 is the player's and now reads 4;
    // Row4 belongs to the rival who was pushed down to 5.
    EXPECT_EQ(std::tuple(me.WordsOf("Row12/Number"), me.WordsOf("Row4/Number"), Progress().LastSeenRank),
              std::tuple("4", "5", 4));
    EXPECT_TRUE(InputController::CanInput && !game.Find("VezavOrerezIcon/RankChange"));

    game.Tap("Row5/ProfileButton");
    game.Pass(0.3);
    EXPECT_FALSE(game.Sees("ViewProfileButton"));
    EXPECT_EQ(Told("ui_action", "profile_icon", "012").at(0).value3, "p5");
    game.Tap("Row12/ProfileButton");
    EXPECT_TRUE(me.Appears("ViewProfileButton"));
    EXPECT_EQ(Told("ui_viewed", "leaderboard").size(), 1u);
}

TEST(League, ARefreshOrACloseDuringTheClimbFreesTheInput) {
    Game game;
    const Veteran me(game);
    me.Join();
    Wire wire;
    // Closing comes first and leaves the board shut, so the second pass can open it by the icon
    // again. In both cases the climb is cut off halfway, and the lock it took must still be
    // released.
    for (const bool closes : {true, false}) {
        Progress().LastSeenRank = 20;
        me.OpenBoardWith(wire, BoardWith(2));
        ASSERT_TRUE(game.Until([] { return !InputController::CanInput; }, 1));
        game.Pass(0.5);
        closes ? league->OnLeaderboardPopupCloseClick() : league->ApplyLeaderboardData(BoardWith(20));
        game.Pass(0.6);
        EXPECT_TRUE(InputController::CanInput) << closes;
    }
}

// ---- The end of the week ----

TEST(League, ThePrizeOfTheRankIsPaidAtTheTapAndTheWeekIsClosedWithIt) {
    Game game;
    const Veteran me(game);
    me.Join();
    Progress().ShieldCount = 500;
    // Built before the absence, while LeaderboardId is still that of the old week. It serves at
    // the end as an answer that arrives too late.
    const Board old = BoardWith(1, true);
    // 18 days lead to 20 March, which is 13 days and 18 hours after the end: late, but within the
    // fifteen days for which a prize is kept.
    game.BeAway(18 * 24);
    game.Pass(2);
    me.ComeHome();
    ASSERT_TRUE(me.Appears("ClaimBtn") && !game.Sees("VezavOrerezLeaderboard/CloseBtn")) << game.Seen();
    game.Pass(1);
    const int coins = BalanceOf("coins"), wilds = BalanceOf("wild");
    game.Tap("ClaimBtn");
    ASSERT_TRUE(me.Appears("Tap to claim") && game.Sees("Veza'v Orerez Reward!"));
    game.Tap("TapOpenButton");
    // Checked right after the tap, before the animation ends. Prize and closing of the week go
    // together, so a game that is quit here can neither lose the prize nor pay it twice.
    game.Pass(0.1);
    EXPECT_EQ(std::tuple(BalanceOf("coins"), BalanceOf("wild"), Progress().HasUserJoined),
              std::tuple(coins + 5000, wilds + 3, false));
    game.Pass(4);
    EXPECT_EQ(BalanceOf("coins"), coins + 5000);
    EXPECT_EQ(Told("ui_action", "claim_rewards", "10").at(0).value3, "vezav_orerez_start");
    EXPECT_EQ(Told("reward_granted", "event", "012").at(1).totalValue, wilds + 3);

    me.Rest();
    EXPECT_TRUE(game.Sees("EventName"));
    me.Join();
    // The old board is marked as completed and carries another id. Applied to the new week, it
    // would end that week at once.
    league->ApplyLeaderboardData(old);
    EXPECT_TRUE(Progress().ShieldCount == 0 && !Progress().IsCompleted) << "a late answer about the old week";
}

TEST(League, WhoHasNoPrizeGoesOnWithoutOne) {
    Game game;
    const Veteran me(game);
    Wire wire;
    // Rank 0 is a player who isn't on the board; rank 15 is one whose place has no prize.
    for (const int rank : {0, 15}) {
        me.Join();
        // Without this, the prize for taking part would be paid and the balance would not stay the
        // same.
        league->GetEvent()->ParticipationRewards.clear();
        const int coins = BalanceOf("coins");
        me.OpenBoardWith(wire, BoardWith(rank, true));
        game.Pass(1);
        EXPECT_FALSE(game.Sees("ClaimBtn"));
        game.Tap("ContinueBtn");
        game.Pass(1);
        EXPECT_TRUE(!Progress().HasUserJoined && game.Sees("Level 1101") && BalanceOf("coins") == coins) << rank;
    }
}

TEST(League, FinalStandingsThatCannotBeHadGiveTheQueueItsTurnBack) {
    Game game;
    const Veteran me(game);
    me.Join();
    // The week is over and final standings are needed, but there is no connection. After the
    // notice the queue must move on, and the week stays joined so that the prize can be claimed
    // later.
    Progress().IsCompleted = true;
    Progress().SetEndTime(GameClock::UtcNow());
    Device::SetInternet(false);
    DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::VEZAV_OREREZ_EVENT_COMPLETE);
    game.Pass(1);
    EXPECT_TRUE(game.Sees("NoInternet") && !game.Sees("VezavOrerezLeaderboard"));
    game.Back();
    EXPECT_TRUE(me.IsQueueFree() && Progress().HasUserJoined);
}

TEST(League, AWeekWhoseBoardIsLostEndsWithThePrizeForTakingPart) {
    Game game;
    const Veteran me(game);
    Problems::Expect("VezavOrerezLeaderboardService.FetchLeaderboardAsync");
    const auto endWeek = [&](const std::string& board) {
        Progress().LeaderboardId = board;
        // First place would bring 5000 coins. As the board cannot be read, the rank is not relied
        // on, and 500 for taking part is paid instead.
        Progress().CurrentRank = 1;
        Progress().SetEndTime(GameClock::UtcNow());
        DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::VEZAV_OREREZ_EVENT_COMPLETE);
        game.Pass(1.5);
    };
    me.Join();
    // A 503 may pass, so the week has to stay open. An unknown board or an empty id will not come
    // back, and waiting for it would block the player from later weeks.
    game.Backend().Misbehave({.Path = BoardPath, .Status = 503});
    endWeek(Progress().LeaderboardId);
    EXPECT_TRUE(game.Sees("NoInternet") && Progress().HasUserJoined) << "a server that is down has lost nothing";
    game.Back();
    game.Pass(1);

    for (const char* board : {"league-404", ""}) {
        const int coins = BalanceOf("coins");
        endWeek(board);
        EXPECT_TRUE(game.Sees(PrizePaid) && me.IsQueueFree()) << board << game.Seen();
        EXPECT_EQ(BalanceOf("coins"), coins + 500) << board;
        // Joining again shows that the lost week is closed, and gives the next pass a week to end.
        me.Join();
    }
}

TEST(League, WithoutItsScreensItIsJoinedPlayedAndPaidAllTheSame) {
    Game game;
    for (const char* failure : {"ProcessLabelDownload", "Addressables", "SpawnEventTemplate"}) Problems::Expect(failure);
    // The bundle with the screens fails from the first visit on, so this has to be set before the
    // Veteran comes home. With no invitation to show, the level button joins silently and opens
    // the first round.
    game.Backend().Misbehave({.Path = BundlePath, .Times = 1000, .Status = 404});
    const Veteran me(game);
    EXPECT_FALSE(game.Sees("VezavOrerezIcon"));
    game.Tap("LevelBtn");
    ASSERT_TRUE(me.Appears("LevelStart", 30) && game.Sees("Round 1")) << game.Seen();
    me.Rest();

    Progress().ShieldCount = 500;
    const int coins = BalanceOf("coins");
    game.BeAway(5 * 24);
    ASSERT_TRUE(me.Appears(PrizePaid, 30)) << game.Seen();
    EXPECT_TRUE(me.IsQueueFree());
    EXPECT_EQ(BalanceOf("coins"), coins + 5000);
    // Entering a level is enough to join the next week, again without a screen. The check goes
    // through AllProgress because the player is now in the level.
    me.Await(Words::Enter());
    EXPECT_EQ(EventManager::AllProgress().VezavOrerez->WeekId, "11_2027-03-07");
}

TEST(League, NothingOpensWhileAResultIsFetchedUnseen) {
    Game game;
    for (const char* failure : {"ProcessLabelDownload", "Addressables", "SpawnEventTemplate"}) Problems::Expect(failure);
    game.Backend().Misbehave({.Path = BundlePath, .Times = 1000, .Status = 404});
    const Veteran me(game);
    game.Tap("LevelBtn");
    ASSERT_TRUE(me.Appears("LevelStart", 30)) << game.Seen();
    me.Rest();

    Wire wire;
    // The answer takes 3 and is checked after 2, when nothing is visible yet. The queue has to
    // count as busy all the same, or another popup would open and collide with the result.
    wire.AnswerNext(BoardPath, AnswerOf(BoardWith(1, true)), 3);
    Progress().SetEndTime(GameClock::UtcNow());
    DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::VEZAV_OREREZ_EVENT_COMPLETE);
    game.Pass(2);
    EXPECT_TRUE(DashboardAutoOpen::Instance->GetIsEventProcessing());
    EXPECT_TRUE(me.Appears(PrizePaid) && me.IsQueueFree()) << game.Seen();
}

TEST(League, ALevelWonAfterTheEndPaysItsCoinsAndNoStar) {
    Game game;
    const Veteran me(game);
    me.Join();
    // The win is rewarded at home after the week has ended. The coins were earned and are paid,
    // but a league round gives no star, so the waiting one has to be dropped rather than added.
    Progress().SetEndTime(GameClock::UtcNow());
    game.Pass(2);
    const int coins = BalanceOf("coins");
    RewardController::SetRewardCoins(77);
    RewardController::SetStarWaiting();
    DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::LEVEL_COMPLETE_REWARD);
    EXPECT_TRUE(BalanceOf("coins") == coins + 77 && !RewardController::IsStarWaiting());
}

TEST(League, ARoundWonAfterTheEndKeepsItsNumber) {
    Game game;
    const Veteran me(game);
    me.Join();
    Progress().RoundNumber = 5;
    me.Await(Words::Enter());
    // The week ends while the level is being played. The win screen must go on naming round 5,
    // neither moving to 6 nor losing the round.
    EventManager::AllProgress().VezavOrerez->SetEndTime(GameClock::UtcNow());
    const Running winning = Start(Words::Win(1));
    ASSERT_TRUE(game.Until([&] { return game.Sees("NextBtn"); }, 300)) << game.Seen();
    EXPECT_TRUE(game.Sees("Round 5"));
}

TEST(League, APrizeIsForfeitedAfterFifteenDays) {
    Game game;
    const Veteran me(game);
    me.Join();
    const DateTime now = Device::UtcNow();
    // Only the device's clock is moved, not the game's time. The window must be measured by the
    // latter, or a wrong setting would cost the player the prize.
    Device::SetClock(now.AddDays(30));
    EXPECT_FALSE(league->HasUserMissedActivityWindow()) << "a device that runs ahead ends no week";
    Device::SetClock(now);
    // The end lies 15 days less 30 seconds back, so the window is still open; passing 31 closes
    // it. The player then meets a new invitation and is never shown the old results.
    Progress().SetEndTime(now.AddDays(-15).AddSeconds(30));
    EXPECT_FALSE(league->HasUserMissedActivityWindow());
    LoseRound();
    game.Pass(31);
    me.ComeHome();
    me.Rest();
    EXPECT_TRUE(game.Sees("EventName") && !Progress().HasUserJoined);
    EXPECT_TRUE(Told("ui_viewed", "results").empty());
    EXPECT_TRUE(IsNextLevelUntried());
}

// Two devices take turns on the data folder, of which only the server's part stays.
TEST(League, TwoGamesMeetInOneGroupAndSeeEachOthersShields) {
    namespace fs = std::filesystem;
    const auto swapDevices = [](Game&) {
        // Both folders lie inside "server", which stays in place, so the other device's files
        // survive the swap. On the first swap "aside" is new and empty, and the second device
        // starts from nothing. Another swap brings the first one back.
        const fs::path data = fs::path(Files::Folder()).parent_path(), aside = data / "server/aside", next = data / "server/next";
        fs::create_directories(aside);
        fs::rename(aside, next);
        fs::create_directories(aside);
        for (const auto& [from, to] : {std::pair(data, aside), {next, data}})
            for (const fs::path& file : std::vector<fs::path>(fs::directory_iterator(from), {}))
                if (file.filename() != "server") fs::rename(file, to / file.filename());
        // Removes an empty folder only, so a file left behind by the loop would make this throw
        // instead of vanishing.
        fs::remove(next);
    };
    const auto joinAndCollect = [](Game& game, int shields) {
        const Veteran me(game);
        me.Join();
        Progress().ShieldCount = shields;
        // Saves and then lets 30 pass, so that the shields reach the service before the other
        // device takes over.
        ServerConfig::Instance->SaveGlobalData(false);
        game.Pass(30);
    };
    const auto expectBoth = [](Game& game, int ownRank) {
        // 0.2 of an hour is 12 minutes, more than the 11 after which standings are fetched again.
        // Without it the board could still show the other player's earlier shields.
        game.BeAway(0.2);
        Visitor{game}.Rest();
        game.Tap("VezavOrerezIcon");
        game.Pass(1);
        // Equal ranks mean that the climb has been replayed, so the rows are in their final order
        // when they are read.
        ASSERT_TRUE(game.Until([] { return Progress().LastSeenRank == Progress().CurrentRank; }));
        game.Pass(1);
        EXPECT_TRUE(game.Sees("777") && game.Sees("888")) << game.Seen();
        EXPECT_EQ(Progress().CurrentRank, ownRank);
    };
    Game::Live([&](Game& game) { joinAndCollect(game, 777); });
    Game::Live(swapDevices, "");
    Game::Live([&](Game& game) { joinAndCollect(game, 888), expectBoth(game, 1); });
    Game::Live(swapDevices, "");
    // Back on the first device nobody joins again; its saved week is still running. Its 777
    // shields are now second to 888.
    Game::Live([&](Game& game) { Visitor{game}.Rest(), expectBoth(game, 2); });
}

TEST(LongLeague, ThePrizeIsPaidOnce) {
    // The first life makes the player; the later ones find them at home.
    const auto begin = [](Game& game) {
        // The flag is stored with the preferences and outlasts a life, so later lives skip the
        // joining and go on with the saved week.
        if (!Preferences::Has("is_veteran")) Veteran(game).Join();
        Preferences::SetInt("is_veteran", 1);
        game.Until([] { return league && !ProcessConfig::Instance->IsSceneUpdating; }, 30);
    };
    // Puts the player first with 500 shields and ends the week, so the prize is due but not yet
    // taken.
    const auto prepare = [](Game&) {
        Progress().ShieldCount = 500;
        Progress().SetEndTime(GameClock::UtcNow());
    };
    const auto take = [](Game& game) {
        // In a life that follows the payment nothing is pending any more, and opening the results
        // regardless would ask for a prize that is gone.
        if (league->IsPendingEndOfCycleClaim()) league->OpenEventEndLeaderboard(false);
        game.Pass(2);
        Visitor{game}.Rest();
    };
    ExpectPaidOnce({.Start = begin, .Prepare = prepare, .Take = take, .Pays = {{"coins", 5000}, {"wild", 3}}});
}
