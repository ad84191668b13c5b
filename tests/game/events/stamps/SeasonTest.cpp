#include "engine/content/Strings.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/draw/Sprites.h"
#include "engine/net/Http.h"
#include "engine/outside/Browser.h"
#include "engine/ui/Button.h"
#include "game/content/AddressablesRequestManager.h"
#include "game/developer/Words.h"
#include "game/events/stamps/StampCollectionDownloadManager.h"
#include "game/events/stamps/StampCollectionInstance.h"
#include "game/events/stamps/StampRewardConfigVariableValue.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Server.h"
#include "game/meta/dailybonus/DailyBonusUI.h"
#include "game/playerdata/NetworkData.h"
#include "game/screens/Animating.h"
#include "game/screens/Popups.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/look/ProfileHelper.h"
#include "tests/game/events/stamps/WithStamps.h"

using namespace Stamps;

// ---- The calendar ----

static StampCollectionEvent WithSeasons(TimeZoneType zone, std::initializer_list<std::pair<const char*, const char*>> starts) {
    StampCollectionEvent event;
    event.StartTz = zone;
    for (const auto& [date, name] : starts)
        event.Instances.Add(MakeShared<StampCollectionInstance>(StampCollectionInstance{date, "12:00", 5, name}));
    return event;
}

TEST(StampCalendar, FindsTheRunningSeasonElseTheNextElseTheFirst) {
    const auto event = WithSeasons(TimeZoneType::UTC, {{"2027-03-20", "late"}, {"2027-03-05", "early"}, {"2027-03-20", "twin"}});
    const struct {
        int Day;
        const char *Nearest, *Next;
        int DaysLeft;
    } cases[] = {{1, "early", "early", 0}, {5, "early", "late", 5}, {10, "early", "late", 0},
                 {11, "late", "late", 0},  {22, "late", "late", 3}, {30, "late", "late", 0}};
    for (const auto& one : cases) {
        GameClock::SetTime(March(one.Day));
        EXPECT_EQ(event.GetRunningOrNearestEvent()->CollectionName, one.Nearest) << one.Day;
        EXPECT_EQ(event.GetNextRunningEventInstance()->CollectionName, one.Next) << one.Day;
        EXPECT_EQ(event.RemainingPlayableEventTime(), TimeSpan::FromDays(one.DaysLeft)) << one.Day;
    }
    EXPECT_EQ(StampCollectionEvent().GetEventEndTime(), DateTime::Min);
    EXPECT_EQ(StampCollectionEvent().RemainingPlayableEventTime(), TimeSpan());
}

TEST(StampCalendar, ALocalSeasonBeginsAndEndsByThePlayersClock) {
    Device::SetTimeZone("UTC-3");
    const auto event = WithSeasons(TimeZoneType::Local, {{"2027-03-05", "only"}});
    GameClock::SetTime(March(5).AddHours(-4));
    EXPECT_EQ(event.RemainingPlayableEventTime(), TimeSpan());
    GameClock::SetTime(March(10).AddHours(-4));
    EXPECT_EQ(event.RemainingPlayableEventTime(), TimeSpan::FromHours(1));
}

TEST(StampPrizes, AreThoseOfThePlayersEconomy) {
    Game game("");
    auto event = FromJson<StampCollectionEvent>(Json::Parse(R"({"Collections": [{
        "Reward": {"RewardByUserType": {"Default": {"RewardName": "coins", "MilestoneRewardQuantity": 1500},
            "NoBuyInUserWithLives": {"RewardName": "infinite_life", "MilestoneRewardQuantity": 5400},
            "EarlyLevelsWithLives": {"RewardName": "wild"}}},
        "GrandReward": {"RewardByUserType": {}}}]})"));
    const PackReward& prize = event.Collections[0].Reward;
    Problems::Expect("assignMilestoneRewardForUser");
    Problems::Expect("SetMilestoneForUser");  // it has no grand prize
    event.SetRewardsForUser(UserType::NO_BUY_IN_WITH_LIVES);
    EXPECT_EQ(prize.GetDisplayCount(), "90m");
    event.SetRewardsForUser(UserType::EARLY_LEVELS_WITH_LIVES);
    EXPECT_EQ(prize.GetDisplayCount() + " " + prize.GetTooltipDisplayCount(), "1,500 1.5K");
    EXPECT_EQ(event.Collections[0].GrandReward.Contents(), List<Reward>({{"undo", 1}}));
}

// ---- What is shipped ----

TEST_F(Collector, EverySeasonOfTheCalendarIsWhole) {
    const Json calendar =
        Json::Parse(*Files::Read(std::filesystem::absolute("backend/experiments/stamp_collection_instance.json").string()));
    const auto odds = ExperimentHelper::GetStampRewardConfigVariableValue();
    const std::string tiles = *Files::Read(std::filesystem::absolute("content/templates/Social/Profile/Badges.xml").string());
    for (const Json& name : calendar["calendar"]["collections"].Items()) {
        Shared<StampCollectionPack> album;
        const auto load = [](std::string name, Shared<StampCollectionPack>* to) -> Task<> {
            *to = co_await StampCollectionDownloadManager::Instance->DownloadAndLoadBundleAsync(name, nullptr, true);
        };
        Start(load(name.AsText(), &album));
        ASSERT_TRUE(game.Until([&] { return bool(album); })) << name.AsText();
        EXPECT_EQ(album->CollectionName.en, name.AsText());
        for (const std::string& badge : {album->BadgeId, album->GrandBadgeId}) {
            EXPECT_TRUE(Strings::Has("badges/" + badge) && !ProfileHelper::GetBadgeSprite(badge).empty()) << badge;
            EXPECT_NE(tiles.find('"' + badge + '"'), tiles.npos) << badge;
        }
        for (const Json& sprites : {ToDocument(*album->theme), ToDocument(*album->HTPDetails), ToDocument(*album->MotdDetails)})
            for (const auto& [key, sprite] : sprites.Members())
                EXPECT_TRUE(key == "PopupHeaderColor" || Sprites::Exists(sprite.AsText())) << key;

        ASSERT_EQ(album->Packs.Count(), 12);
        for (const CollectionPack& pack : album->Packs) {
            EXPECT_EQ(pack.PackId, Album().GetStampCollectionEvent()->Collections[pack.PackOrder - 1].PackId);
            EXPECT_TRUE(Sprites::Exists(pack.PackIcon));
            EXPECT_EQ(pack.Stamps.Count(), 12);
            EXPECT_EQ(std::ranges::count(pack.Stamps, StampSize::BIG, &StampDetails::StampSize), 4);
            for (const StampDetails& stamp : pack.Stamps) {
                const auto& weights = stamp.IsGold() ? odds->GoldStampStarProbability : odds->NormalStampStarProbability;
                EXPECT_TRUE(weights.contains(std::to_string(stamp.Stars)) && Sprites::Exists(stamp.StampImage)) << stamp.Id;
            }
        }
    }
}

// ---- Its beginning ----

TEST(StampSeason, BeginsWithAnEnvelopeAndAGuideThatCanBeLeft) {
    AtHome home(40, UseSeasons, AtHome::WithPopups);
    TapWhenThere(home.game, "StampStart/OkButton");
    home.game.Find("StampStart/OkButton")->Get<Button>()->OnTap();  // a second tap while it closes brings no second envelope
    OpenEnvelope(home.game);
    ASSERT_TRUE(Meets(home.game, "FtueHand"));
    EXPECT_EQ(Progress().CurrentCollectedStamps, 3);
    EXPECT_EQ(Progress().CurrentCollectionProgress[0].StampCollection[0].CollectedCount, 1);
    EXPECT_EQ(Progress().EventEndTimeInUTCString, "2027-03-21 08:00:00");
    EXPECT_EQ(Told("event_start", "server").size(), 1u);
    EXPECT_EQ(Told("event_start", "player").at(0).family, "2027-03-01 08:00:00");

    home.game.Pass(40);  // the queue waits for the player
    home.game.Tap("StampIcon");
    TapWhenThere(home.game, "StampLobby/CloseBtn");
    EXPECT_FALSE(Animating::IsAny());
    home.Rest();
    home.game.Tap("StampIcon");
    EXPECT_TRUE(Meets(home.game, "StampLobby"));
    EXPECT_FALSE(home.game.Sees("InfoHand"));
}

TEST(StampSeason, AnAlbumThatIsMissingIsDownloadedAtATapOnTheIcon) {
    AtHome home(40);
    UseSeasons();
    Problems::Expect("No catalog has the key");
    Problems::Expect("DownloadCollectionPackWithProgress");
    Device::SetInternet(false);
    home.Arrive(AtHome::Quiet);
    TapWhenThere(home.game, "StampIcon");
    EXPECT_TRUE(home.game.Sees("StampIcon/Badge"));
    TapWhenThere(home.game, "PrimaryBtn");
    home.game.Pass(1);
    EXPECT_FALSE(Album().GetCollection());

    Device::SetInternet(true);
    NetworkData::SetIsOnline(true);
    home.game.Tap("PrimaryBtn");
    EXPECT_TRUE(Meets(home.game, "StampStart"));
    EXPECT_EQ(Progress().CollectionName, "Kingdom Post");
    EXPECT_EQ(Progress().CurrentCollectionProgress.Count(), 12);
}

static bool IsOnDevice(Game& game, const char* album) {
    bool isThere = false;
    const auto ask = [](std::string name, bool* to) -> Task<> {
        *to = co_await AddressablesRequestManager::Instance->IsAssetCachedAsync(name);
    };
    Start(ask(album, &isThere));
    game.Pass(0.5);
    return isThere;
}

TEST(StampSeason, AlbumsAreFetchedAheadOfTime) {
    AtHome home(5, UseSeasons);
    NetworkData::SetIsOnline(true);
    const auto fetch = [&] {
        StampCollectionDownloadManager::Instance->CacheNextCollectionPackAsync();
        home.game.Pass(1);
    };
    fetch();
    EXPECT_FALSE(IsOnDevice(home.game, "Kingdom Post"));
    Player().CurrentLevelIndex = 6;
    fetch();
    EXPECT_TRUE(IsOnDevice(home.game, "Kingdom Post"));
    EXPECT_FALSE(IsOnDevice(home.game, "Royal Fair"));

    Player().CurrentLevelIndex = 40;
    home.Arrive(AtHome::Quiet);
    fetch();
    EXPECT_TRUE(IsOnDevice(home.game, "Royal Fair"));
}

// ---- Its end ----

TEST_F(Collector, TheTimerEndsOnceAndTheSeasonIsKeptForTheServer) {
    OpenLobby();
    GameClock::SetTime(Progress().EndTime().AddSeconds(-2));
    game.Pass(6);
    EXPECT_TRUE(game.Sees("Timer/Time") && game.Sees("Finished"));
    EXPECT_EQ(Told("event_end", "server").size(), 1u);
    EXPECT_EQ(ServerDataConfig::Data()->PendingStampHistories.Count(), 1);
}

TEST(StampSeason, OnlyWhatTheServerHasGotIsForgotten) {
    Game game;
    Words::OnlyEvents(game.Backend(), "none");
    const Running arrival = Start(Words::BecomePlayer(10));
    ASSERT_TRUE(game.Until([&] { return !arrival; }, 120));
    ProcessConfig::Instance->LoadScene("Dashboard", false);
    ASSERT_TRUE(Meets(game, "LevelBtn"));
    auto& pending = ServerDataConfig::Data()->PendingStampHistories;
    pending.Add(MakeShared<StampCollectionEventUserProgress>());

    Http::SlowDown("/stamp-history/save", 1);
    Album().Object().SetActive(false);
    const auto later = MakeShared<StampCollectionEventUserProgress>();
    pending.Add(later);
    ASSERT_TRUE(game.Until([&] { return pending.Count() < 2; }));
    EXPECT_EQ(pending, List<Shared<StampCollectionEventUserProgress>>{later});
}

TEST_F(Collector, TheLastStarsBuyAsManyChestsAsTheyCan) {
    auto& chests = Album().GetStampCollectionEvent()->StarsReward;
    const auto bought = [&](std::vector<int> prices, int stars) {
        chests.clear();
        for (const int price : prices) chests.Add({{.Reward = {.MilestoneRewardQuantity = price}}, price});
        std::vector<int> paid;
        for (const PackReward& chest : Album().GetBestPossibleChestRewards(stars)) paid.push_back(chest.MilestoneRewardQuantity);
        return paid;
    };
    EXPECT_EQ(bought({50, 100, 250}, 380), (std::vector{100, 250}));
    EXPECT_EQ(bought({30, 50}, 100), (std::vector{50, 50}));
    EXPECT_EQ(bought({30, 50}, 80), (std::vector{30, 50}));
    EXPECT_TRUE(bought({0, 30, 50}, 29).empty());
}

TEST_F(Collector, TheSeasonsEndPaysAPackThatTheLastEnvelopeCompletedAndThenTheStars) {
    Words::CollectStamps(143);
    Progress().CurrentCompletedPacks = 3;  // short of the collection's prize
    Progress().PreviousStampStars = 370;
    Progress().RewardEnvelopeDetailsList.Add({"red_envelope"});
    GameClock::SetTime(March(22));
    const int coins = Player().TotolCoins;
    home.Arrive();
    OpenEnvelope(game);
    TapWhenThere(game, "PackComplete/TapToClaimBtn");
    TapWhenThere(game, "StampEnd/OkButton");
    TapWhenThere(game, "LastStars/ClaimBtn");
    EXPECT_TRUE(Progress().HasCollectedUnclaimedRewards);
    EXPECT_EQ(Player().TotolCoins, coins + 3000 + 1500 + 800);  // before anything has flown
    EXPECT_TRUE(Progress().RewardEnvelopeDetailsList.empty());
    home.Rest();
    EXPECT_FALSE(game.Sees("StampIcon"));

    home.Arrive();
    EXPECT_TRUE(Meets(game, "Royal Fair"));
    EXPECT_EQ(Progress().CurrentCollectedStamps, 0);
}

// The daily bonus opens late when the player had to allow notifications first.
TEST_F(Collector, TheSeasonsEndCanBeLeftThoughAPopupHasOpenedBehindIt) {
    GameClock::SetTime(March(22));
    home.Arrive();
    ASSERT_TRUE(Meets(game, "StampEnd/OkButton"));
    DailyBonusUI::Instance->OpenDailyBonusNewPopupFromSystem(true, 1, false, 0);
    ASSERT_TRUE(Meets(game, "DailyBonusNewPopup"));
    TapWhenThere(game, "StampEnd/OkButton");
    EXPECT_TRUE(game.Until([&] { return !game.Sees("StampEnd"); }));
}

TEST(StampSeason, EndsWithoutItsAlbumAndWithoutADownload) {
    const auto prepare = [] {
        Join();
        Progress().CollectionName = "Kingdom Post";
        Progress().CurrentCollectionProgress = {{.PackId = "pack_1", .IsPackComplete = true}};
        Progress().RewardEnvelopeDetailsList.Add({"blue_envelope"});
        GameClock::SetTime(March(22));
    };
    AtHome home(40, prepare, AtHome::WithPopups);
    TapWhenThere(home.game, "StampDefaultEnd/OkButton");
    home.Rest();
    EXPECT_TRUE(Progress().IsEventOver());
    EXPECT_FALSE(IsOnDevice(home.game, "Kingdom Post"));

    home.Arrive(AtHome::WithPopups);  // the envelope that waited is opened in the next season
    TapWhenThere(home.game, "StampStart/OkButton");
    OpenEnvelope(home.game);
    OpenEnvelope(home.game);
    EXPECT_EQ(Progress().CollectionName, "Royal Fair");
    EXPECT_TRUE(Progress().RewardEnvelopeDetailsList.empty());
}

// ---- Somebody who was away for long ----

static void ComeBackInTheNextSeason(AtHome& home) {
    GameClock::SetTime(March(30));
    Preferences::SetInt(Constants::PlayerPrefsKeys::IS_LAPSER_V2_SESSION, 1);
    home.Arrive();
}

TEST_F(Collector, AReturningPlayerGetsAllThatTheSeasonOwesWithoutAShow) {
    Progress().StampStars = 60;
    Progress().CurrentCollectionProgress[0].IsPackComplete = true;
    const int coins = Player().TotolCoins;
    ComeBackInTheNextSeason(home);
    EXPECT_FALSE(Meets(game, "StampEnd", 3));
    EXPECT_EQ(Player().TotolCoins, coins + 300 + 500);
    EXPECT_TRUE(Progress().IsEventOver());
    EXPECT_EQ(Progress().StampStars, 0);
    EXPECT_FALSE(game.Sees("StampIcon")) << "the stars are spent";
    EXPECT_EQ(ServerDataConfig::Data()->PendingStampHistories.Count(), 1);
}

TEST_F(Collector, AReturningPlayerSeesThePrizeOfAWholeAlbum) {
    Words::CollectStamps(144);
    Progress().HasCompletedAllPacks = true;
    Progress().StampStars = 60;
    const int coins = Player().TotolCoins;
    ComeBackInTheNextSeason(home);
    home.Rest();
    EXPECT_TRUE(Progress().HasCollectedCollectionRewards);
    EXPECT_GE(Player().TotolCoins, coins + 5000 + 300);
    EXPECT_EQ(ServerDataConfig::GetCurrentUserProfileInfo()->BadgeID, "Badge_Kingdom");
    EXPECT_TRUE(Progress().IsEventOver()) << "with what the last stars have bought";
}

TEST_F(Collector, TheUpdatePopupLeadsToTheAppsPage) {
    Extends::OpenPopup(Templates::Make("Popups/StampCollection/StampCollection_Update", game.Find("Popups")));
    TapWhenThere(game, "UpdateBtn");
    game.Pass(0.3);
    EXPECT_EQ(Browser::LastOpened(), Constants::URL::APP_STORE());
    EXPECT_TRUE(IsFree());
}
