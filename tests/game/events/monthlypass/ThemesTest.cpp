/*
 * Checks that each month's ball has its pictures and words, and that its download arrives early
 * enough, gives way to a default and never holds up the game. The fixture runs a whole Game, as
 * themes come through its network, cache and scenes. Tasks are started and then driven by letting
 * game time pass, mostly through Finish.
 */
#include "engine/content/Templates.h"
#include "engine/data/Json.h"
#include "engine/draw/Sprites.h"
#include "engine/net/Http.h"
#include "engine/ui/Image.h"
#include "game/developer/Words.h"
#include "game/events/monthlypass/MonthlyPassDownloadManager.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/events/monthlypass/PassTest.h"

using Themes = MonthlyPassThemeManager;

namespace {

// The whole game, for its downloads
struct PassThemes : testing::Test {
    Game game;

    // Waits for the scene to settle, since loading may ask for themes of its own. If this fails,
    // gtest skips the test's body.
    void SetUp() override {
        Device::SetTimeZone("UTC");
        Words::OnlyEvents(game.Backend(), "monthly_pass_v2");
        ASSERT_TRUE(
            game.Until([] { return ProcessConfig::IsGameSceneActive() && !ProcessConfig::Instance->IsSceneUpdating; }, 30))
            << game.Seen();
    }
    void Finish(Task<> task) {
        const Running running = Start(std::move(task));
        ASSERT_TRUE(game.Until([&] { return !running; }, 120));
    }
    // The theme is taken by value because a coroutine can outlive its caller's arguments. The
    // reference is sound as long as the caller waits for the end, as LooksAheadTo does through
    // Finish.
    static Task<> Ask(std::string theme, bool& isThere) {
        isThere = co_await AddressablesRequestManager::Instance->IsAssetCachedAsync(theme);
    }
    bool LooksAheadTo(const std::string& theme) {
        MonthlyPassDownloadManager::Instance->CacheNextThemePackAsync();
        game.Pass(1);
        bool isThere = false;
        Finish(Ask(theme, isThere));
        return isThere;
    }
    static std::string Title() { return Themes::CurrentThemeSO()->HeaderTitle.en; }
};

}

TEST_F(PassThemes, EveryMonthHasAllItsPicturesAndWordsAndTheNameThatRemindersGiveIt) {
    for (int month = 1; month <= 12; month++) {
        // The name is announced for the month to come, so the clock is set one month back:
        // December for January, otherwise month - 1.
        Pass::SetClock(month == 1 ? 12 : month - 1, 10);
        const std::string announced = Themes::GetNextPassName();
        for (const bool isXL : {true, false}) {
            Finish(Themes::Instance->SetThemeAsync(month, isXL));
            EXPECT_EQ(Title(), announced);
            EXPECT_EQ(Themes::CurrentThemeSO()->BG.find("XL_Event") != std::string::npos, isXL);
            const Json theme = ToDocument(*Themes::CurrentThemeSO());
            // A text member must be a colour or an existing sprite. Any other member must have
            // English words.
            for (const auto& [name, member] : theme.Members())
                EXPECT_TRUE(member.IsText() ? Color::Parse(member.AsText()) || Sprites::Exists(member.AsText())
                                            : !member["en"].AsText().empty())
                    << name << " of month " << month;
        }
    }
}

TEST_F(PassThemes, TheLastRequestCountsAndTheNextStartWearsIt) {
    // Not waited for, so October is still under way when March is asked for. The two seconds below
    // give it time to arrive late, and it must not replace March.
    Start(Themes::Instance->SetThemeAsync(10, false));
    Finish(Themes::Instance->SetThemeAsync(3, false));
    game.Pass(2);
    EXPECT_EQ(Title(), "Grand Ball");
    // Month 13 counts on into the next year and gives January's ball.
    Finish(Themes::Instance->SetThemeAsync(13, false));
    EXPECT_EQ(Templates::Make("MonthlyPass/SplashTrim")->Find("Left")->Get<Image>()->Sprite(), "splash/MasqueradeBall/Left");
}

// October is asked for because its ball differs from the default. The failure must not be
// remembered, or the same request would still give the default once the network is back.
TEST_F(PassThemes, WithoutTheNetworkItIsTheDefaultAtOnceAndUntilTheNetworkIsBack) {
    Device::SetInternet(false);
    const Running asking = Start(Themes::Instance->SetThemeAsync(10, false));
    EXPECT_TRUE(game.Until([&] { return !asking; }, 0.5));
    EXPECT_EQ(Title(), "Grand Ball");
    Device::SetInternet(true);
    Finish(Themes::Instance->SetThemeAsync(10, false));
    EXPECT_EQ(Title(), "Halloween Ball");
}

TEST_F(PassThemes, ASlowLineHoldsNothingUpAndTheIconChangesWhenTheBallHasCome) {
    const auto gem = [&] { return game.Find("MonthlyPassIcon/Gem")->GetBelow<Image>()->Sprite(); };
    Pass::SetClock(10, 10);
    Words::BringPlayerTo(40);
    ProcessConfig::Instance->LoadScene("Dashboard", false);
    ASSERT_TRUE(game.Until(
        [&] {
            Http::SlowDown("pass_Halloween.zip", 20);  // each request anew
            return game.Sees("MonthlyPassIcon");
        },
        10));
    // The icon appears with the default gem while the ball is still on its way, and changes later
    // without another scene load.
    EXPECT_EQ(gem(), Themes::GetDefaultTheme()->GemImage);
    Pass::Introduce();
    Finish(Words::Home());
    EXPECT_TRUE(game.Until([&] { return gem() != Themes::GetDefaultTheme()->GemImage; }, 30)) << gem();
}

TEST_F(PassThemes, ComeEightLevelsBeforeThePassAndFifteenDaysBeforeTheirMonth) {
    bool isPrepared = false;
    const auto bringTo = [&](int level) {
        Words::BringPlayerTo(level);
        EventManager::Instance->FetchAndPrepareEvents([&](bool) { isPrepared = true; });
        // Reading the flag also clears it, so the next call waits for its own answer and not for
        // the one before.
        ASSERT_TRUE(game.Until([&] { return std::exchange(isPrepared, false); }));
    };
    Pass::SetClock(12, 16);
    bringTo(25);
    EXPECT_FALSE(LooksAheadTo("WinterBall"));
    bringTo(26);
    EXPECT_TRUE(LooksAheadTo("WinterBall"));
    EXPECT_FALSE(MonthlyPassDownloadManager::Instance->GetCachedTheme(MonthlyPassTheme::WinterBall)) << "it stays on the disk";

    bringTo(33);
    Pass::Definition().JoinEvent();
    EXPECT_FALSE(LooksAheadTo("MasqueradeBall"));
    // 17 December is 15 days before 1 January, and the day before is still too early.
    Pass::SetClock(12, 17);
    EXPECT_TRUE(LooksAheadTo("MasqueradeBall"));
}
