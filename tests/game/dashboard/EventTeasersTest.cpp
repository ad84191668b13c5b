#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/teasers/EventTeaser.h"
#include "game/events/EventBase.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "tests/Payloads.h"
#include "tests/game/dashboard/AtHome.h"

using ServerDataConfig::Player;

namespace {

// A player who has seen no teaser, on a Tuesday on which these events run.
struct EventTeasersAtHome : testing::Test {
    AtHome home{5};
    Game& game = home.game;

    EventTeasersAtHome() {
        GameClock::SetTime(DateTime(2026, 3, 10, 12, 0, 0, DateTime::Kind::Utc));
        EventManager::Instance->AllEvents.clear();
        for (const auto& [id, level] :
             {std::pair("011", 14), {"004", 18}, {"002", 10}, {"005", 24}, {"006", 30}, {"003", 33}, {"013", 44}})
            Define<EventBase>(id, level);
        const auto jigsaw = Define<JigsawPuzzleEvent>("008", 38);
        jigsaw->EventForeshadowLevel = 20;
        FromJson(R"([{"StartDate": "2026-03-09", "StartTime": "10:00", "Duration": 168}])", jigsaw->Instances);
        FirebaseData::ConstantData()->SpinUnlockedIndex = 12;
    }

    template <class Kind>
    static Shared<Kind> Define(const char* id, int level) {
        const auto event = MakeShared<Kind>();
        FromJson(R"({"IsEnabled": true, "StartDay": "Monday", "StartTime": "10:00", "StartTz": "UTC", "Duration": 48,
                     "PlayableDuration": 48})",
                 *event);
        event->Id = id, event->Name = std::string("event ") + id, event->LevelStart = level;
        EventManager::Instance->AllEvents.Add(event);
        return event;
    }

    // Tells how many seconds that took.
    double RevealAt(int level) {
        Player().CurrentLevelIndex = level;
        bool isDone = false;
        DashboardUI::Instance->Run(DashboardUI::Instance->SetEventForeshadow([&] { isDone = true; }));
        int frames = 0;
        EXPECT_TRUE(game.Until([&] { return isDone || !++frames; }));
        game.Pass(0.5);
        return frames / 60.0;
    }
    static std::string Shown() {
        std::string texts;
        for (const auto& teaser : DashboardUI::Instance->Object().GetAllBelow<EventTeaser>())
            if (teaser->IsOn()) texts += teaser->Label->Content() + ";";
        return texts;
    }
};

}

TEST_F(EventTeasersAtHome, ComeOneByOneTheFirstTimeAndGoAsTheirLevelsAreReached) {
    RevealAt(8);
    EXPECT_EQ(Shown(), "");
    EXPECT_FALSE(Player().hasUserSeenEFS);

    EXPECT_NEAR(RevealAt(9), 1.7, 0.15);
    EXPECT_EQ(Shown(), "Unlocks at Level 14;Level 18;Level 10;Level 30;Level 33;Level 44;Level 12;");
    game.Picture("home-teasers.png");

    EXPECT_EQ(RevealAt(18), 0);
    EXPECT_EQ(Shown(), "Level 24;Level 30;Level 33;Level 44;") << "the leaderboard's second kind is still to come";

    EXPECT_NEAR(RevealAt(20), 0.3, 0.05);
    EXPECT_EQ(Shown(), "Level 24;Level 30;Level 33;Level 38;Level 44;");
    EXPECT_EQ(RevealAt(44), 0);
    EXPECT_EQ(Shown(), "");
}

TEST_F(EventTeasersAtHome, AreNotShownWhenSwitchedOffOrOutOfSeason) {
    UsePayload("event_foreshadow", R"({"IsEnabled": false})");
    RevealAt(13);
    EXPECT_EQ(Shown(), "");
    UsePayload("event_foreshadow");
    GameClock::SetTime(GameClock::UtcNow().AddDays(3));
    RevealAt(13);
    EXPECT_EQ(Shown(), "Level 33;") << "the monthly pass always runs";
}

TEST_F(EventTeasersAtHome, ATapTellsTheLevel) {
    RevealAt(11);
    for (const auto& [teaser, level] : {std::pair("skyDashEFS", "30"), {"leaderboardEFS", "24"}, {"spinwheelEFS", "12"}}) {
        game.Tap(teaser), game.Pass(0.5);
        EXPECT_TRUE(game.Sees(std::string("Keep playing levels, the event unlocks at level ") + level)) << game.Seen();
    }
    auto taps = AnalyticsSDK::Reported("ui_action");
    std::erase_if(taps, [](const auto& tap) { return tap.Properties.analyticsClass != "disabled"; });
    ASSERT_EQ(taps.size(), 3u);
    EXPECT_EQ(taps[0].Properties.phylum, "event 006");
    EXPECT_EQ(taps[2].Properties.phylum, "spin");
}
