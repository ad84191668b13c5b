#include <gtest/gtest.h>

#include <limits>

#include "engine/data/Problem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/content/SpriteCache.h"
#include "game/events/Milestone.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/foundation/GameClock.h"
#include "game/hud/CoinCounter.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/Shows.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/Animating.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/board/Table.h"
#include "tests/game/rewards/PaidOnce.h"

using namespace ServerDataConfig;
using FirebaseData::SpecialPowers;

static int Balance(const std::string& name) { return RewardKind::Of(name).Balance(); }

static void JoinEvents() {
    Player().UserEventProgressList = MakeShared<FirebaseData::EventUserProgressCollection>();
    Player().UserEventProgressList->JigsawPuzzle = MakeShared<JigsawPuzzleEventUserProgress>();
    Player().UserEventProgressList->StampCollection = MakeShared<StampCollectionEventUserProgress>();
}

TEST(Payment, EachNameReachesItsPlaceInTheRecord) {
    Table table(45);
    JoinEvents();
    const auto coins = [] { return Player().TotolCoins; };
    const auto& events = *Player().UserEventProgressList;
    const std::pair<const char*, std::function<int()>> places[] = {
        {"coins", coins},
        {"coin1", coins},
        {"coin6", coins},
        {"lucky_dice", [] { return DiceData()->Counts; }},
        {"slicer", [] { return CrumpledData()->Counts; }},
        {"undo", [] { return UndoData()->Counts; }},
        {"wild", [] { return WildCardData()->Counts; }},
        {"five_cards", [] { return ExtraCardData()->Counts; }},
        {"windmill", [] { return WindMillCardData()->Counts; }},
        {"infinite_dice", [] { return TimedPeriod::Dice.Duration(); }},
        {"infinite_slicer", [] { return TimedPeriod::Slicer.Duration(); }},
        {"infinite_windmill", [] { return TimedPeriod::Windmill.Duration(); }},
        {"infinite_life", [] { return TimedPeriod::Lives.Duration(); }},
        {"x2", [] { return TimedPeriod::DoubleRewards.Duration(); }},
        {"no_ads", [] { return TimedPeriod::NoAds.Duration(); }},
        {"jigsaw_puzzle_piece", [&] { return events.JigsawPuzzle->AvailablePuzzleTokens; }},
        {"green_envelope", [&] { return events.StampCollection->RewardEnvelopeDetailsList.Count(); }}};
    for (const auto& [name, count] : places) {
        const int before = count();
        Pay({{name, 60}});
        EXPECT_EQ(count(), before + 60) << name;
        EXPECT_EQ(RewardController::GetTransactionDetails(name, 60).totalAmount, count()) << name;
    }
    Pay({{"infinite_slicer", 300}});
    EXPECT_EQ(CrumpledData()->TotalSecound, 300);
    EXPECT_EQ(TimedPeriod::Slicer.SecondsLeft(), 360);
    EXPECT_EQ(Balance("red_envelope"), 0);
}

TEST(Payment, APeriodOfALaterBoosterBeginsWithThatBooster) {
    Table table(10);
    const std::tuple<SpecialPowers, const TimedPeriod&, int> boosters[] = {
        {SpecialPowers::InfiniteDice, TimedPeriod::Dice, 11},
        {SpecialPowers::InfiniteSlicer, TimedPeriod::Slicer, 16},
        {SpecialPowers::InfiniteWindMill, TimedPeriod::Windmill, 41}};
    for (const auto& [id, period, level] : boosters) {
        const std::string name = RewardKind::Of(id).Name;
        EXPECT_EQ(Pay({{name, 600}, Reward::Of(id, 60)}).Rewards().Count(), 2);
        EXPECT_EQ(RewardController::GetTransactionDetails(name, 60).totalAmount, 660);
        GameClock::SetTime(GameClock::UtcNow().AddSeconds(3600));
        for (const int reached : {level - 1, level}) {
            Player().CurrentLevelIndex = reached;
            period.Resume();
            EXPECT_EQ(period.IsOn(), reached == level) << name;
        }
        EXPECT_EQ(period.SecondsLeft(), 660) << name;
    }
}

TEST(Payment, WhatCantBePaidIsReportedAndTheRestIsPaid) {
    Table table(5);
    Problems::Expect("Pay");
    const int undos = Balance("undo");
    Pay({{"Undo", 5}, {"undo", -3}, {"red_envelope", 2000}, {"undo", 1}});
    EXPECT_EQ(Balance("undo"), undos + 1);
    EXPECT_LE(Balance("red_envelope"), 100) << "the player opens each by hand";
    EXPECT_EQ(AnalyticsSDK::Reported("dev_exception_event").size(), 1u);

    EXPECT_THROW(Pay({{"undo", 1}}, [] { throw std::runtime_error("no mark"); }), std::runtime_error);
    EXPECT_EQ(Balance("undo"), undos + 1);
    EXPECT_FALSE(OneSave::IsUnderWay());
}

TEST(Payment, AFullWalletStaysFull) {
    Table table(5);
    constexpr int Full = std::numeric_limits<int>::max();
    Player().TotolCoins = Full - 10;
    Pay({{"coins", 500}, {"undo", Full}, {"x2", Full}, {"x2", 60}});
    PlayingScore::Instance->AddCoins(500);
    EXPECT_EQ(TotalCoins(), Full);
    EXPECT_EQ(Balance("undo"), Full);
    EXPECT_EQ(Balance("x2"), Full);
    PlayingScore::Instance->DeductCoins(500);
    EXPECT_EQ(TotalCoins(), Full - 500);
}

TEST(Payment, AChestGivesWhatIsInItButNotInAList) {
    Table table(5);
    const Milestone chest{.MilestoneReward = "chestbox2",
                          .NestedRewards = {"coins", "undo", "wild"},
                          .MilestoneRewardQuantity = 1,
                          .NestedRewardsQuantity = {500, 2}};
    const int coins = TotalCoins(), undos = Balance("undo");
    RewardController::AddRewardToUserAccount(List<Milestone>{chest});
    EXPECT_EQ(TotalCoins(), coins);
    RewardController::AddRewardToUserAccount(chest);
    EXPECT_EQ(TotalCoins(), coins + 500);
    EXPECT_EQ(Balance("undo"), undos + 2);
}

TEST(Payment, IsMadeOnceWheneverTheGameEnds) {
    const List<Reward> rewards{{"coins", 500}, {"undo", 2}, {"x2", 900}};
    const auto take = [&](Game& game) {
        if (Player().hasUserUnlockedCrate) return;
        ShowChest(Pay(rewards, [] {
            Player().hasUserUnlockedCrate = true;
            ServerConfig::Instance->SaveGlobalData();  // as a feature's own routine may
        }));
        game.Pass(0.3);
    };
    ExpectPaidOnce({.Prepare = [](Game&) { Player().CurrentLevelIndex = 2; }, .Take = take, .Pays = rewards});
}

TEST(Payment, TheCounterWaitsForTheCoinsOrForTheEndOfThePayment) {
    Table table(12);
    const int before = TotalCoins();
    const int& shown = CoinCounter::Instance->TotalCoins;
    {
        const Payment paid = Pay({{"coin2", 300}, {"coins", 40}});
        table.game.Pass(2);
        EXPECT_EQ(TotalCoins(), before + 340);
        EXPECT_EQ(shown, before);

        const Running show = ShowCoins(paid);
        table.game.Pass(0.8);
        EXPECT_EQ(shown, before);
        table.game.Pass(2.2);
        EXPECT_FALSE(show);
        EXPECT_EQ(shown, before + 300);
        EXPECT_EQ(RewardController::OfScene()->Object().ChildCount(), 0);
    }
    table.game.Pass(1.3);
    EXPECT_EQ(shown, before + 340);
}

TEST(RewardShows, AChestWantsTwoTapsAndLeavesThePlayerFree) {
    Table table(45);
    const Running caller = Start(InputLock::For(3));
    const Running show = ShowChest(Pay({{"infinite_dice", 5400}, {"coins", 1500}, {"undo", 3}, {"lucky_dice", 1}, {"x2", 1800}}),
                                   {.Chest = "chestbox2"});
    Game& game = table.game;
    ASSERT_TRUE(game.Until([&] { return game.Sees("Tap to open"); }));
    EXPECT_TRUE(ProcessConfig::Instance->InProcess(false));
    game.Tap("TapOpenButton");
    ASSERT_TRUE(game.Until([&] { return game.Sees("Tap to collect"); }));
    game.Pass(3);
    game.Picture("chest.png");
    std::vector<std::string> counts;
    for (const Ref<Text>& count : game.Find("RadialLayout")->GetAllBelow<Text>()) counts.push_back(count->Content());
    EXPECT_EQ(counts, (std::vector<std::string>{"<size=40>x</size>1", "1.5K", "<size=40>x</size>3", "90<size=35>m</size>",
                                                "30<size=35>m</size>"}));
    EXPECT_EQ(Payment::CoinsOnTheirWay(), 1500);

    game.Tap("TapOpenButton");
    EXPECT_FALSE(InputController::CanInput);
    ASSERT_TRUE(game.Until([&] { return !show; }, 4));
    EXPECT_EQ(Payment::CoinsOnTheirWay() + Payment::OnItsWay("undo"), 0);
    EXPECT_TRUE(InputController::CanInput);
    EXPECT_FALSE(Animating::IsAny());
    EXPECT_FALSE(game.Sees("TreasureBoxScreen"));
}

TEST(RewardCell, ComesBackWholeAfterItHasVanished) {
    Game game("");
    const Ref<RewardCell> cell = RewardCell::Make({"undo", 3}, nullptr);
    cell->Run(cell->PlayVanishAnimation());
    game.Pass(0.4);
    EXPECT_TRUE(game.Sees("x3"));
    game.Pass(0.2);
    EXPECT_FALSE(cell->Object().IsActive());

    cell->Init("coin3", 1500);
    game.Pass(0.1);
    EXPECT_TRUE(game.Sees("1.5K"));
    EXPECT_EQ(cell->icon->Object().WorldScale().x, 1);
    EXPECT_EQ(cell->icon->Sprite(), ImageHelper::GetImageForStoreReward("coins"));
}

TEST(RewardHelper, WritesCounts) {
    Game game("");
    using enum RewardHelper::Label;
    const std::tuple<const char*, int, RewardHelper::Label, const char*> cases[] = {{"infinite_life", 5400, Minutes, "90m"},
                                                                                    {"infinite_life", 59, Minutes, "0m"},
                                                                                    {"x2", 7200, OneUnit, "2h"},
                                                                                    {"undo", 3, Minutes, "x3"},
                                                                                    {"coins", 2500, Minutes, "2.5K"},
                                                                                    {"coin3", 2500, OneUnit, "2.5K"}};
    for (const auto& [name, quantity, label, text] : cases) EXPECT_EQ(RewardHelper::GetDisplayCount(name, quantity, label), text);
}

TEST(RewardHelper, EveryRewardHasItsPictureAndEveryNumberItsReward) {
    Game game("");
    for (const RewardKind& kind : RewardKind::All()) {
        EXPECT_NE(SpriteCache::Load(ImageHelper::GetImageForStoreReward(kind.Name)), "") << kind.Name;
        if (kind.Is == RewardKind::Chest) EXPECT_NE(SpriteCache::Load(kind.Icon + std::string("_open")), "") << kind.Name;
    }
    for (int id = 0; id < int(SpecialPowers::None); id++)
        EXPECT_NE(RewardKind::Of(SpecialPowers(id)).Is, RewardKind::Unknown) << id;
    EXPECT_EQ(RewardHelper::IconOf("coin3"), RewardHelper::IconOf("coins"));
    EXPECT_EQ(RewardHelper::GetSpecialPower("coin1"), SpecialPowers::Coins);
    EXPECT_EQ(RewardHelper::GetSpecialPower("x2"), SpecialPowers::None);
}
