#pragma once

#include <gtest/gtest.h>

#include "backend/Server.h"
#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "engine/ui/Text.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/developer/Words.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "tests/Game.h"

using namespace Challenge;
using Controller = VozudChallengeEventController;

// A player of level 30 in the whole game, on the Monday on which a challenge has begun. No other event runs.
struct Challenger {
    enum Protocol { Second, Third };
    Game& game;

    explicit Challenger(Game& running) : game(running) {}
    Challenger(Game& running, Protocol protocol) : game(running) {
        Device::SetClock(DateTime(2027, 3, 1, 10, 0, 0, DateTime::Kind::Utc));
        Words::OnlyEvents(game.Backend(), "vozud_challenge");
        if (protocol == Third) game.Backend().ForceVariant("vozud_challenge_v3", "variantA");
        Await(Words::BecomePlayer(30));
        ComeHome();
        Rest();
    }

    void Await(Task<> task) const {
        const Running running = Start(std::move(task));
        EXPECT_TRUE(game.Until([&] { return !running; }, 120)) << game.Seen();
    }
    void Rest() const { Await(Words::Home()); }
    void ComeHome(TriggerName trigger = TriggerName::APP_LAUNCH) const {
        game.Until([] { return !ProcessConfig::Instance->IsSceneUpdating; });
        ProcessConfig::Instance->LoadScene("Dashboard", false);
        ProcessConfig::Instance->TriggerName = trigger;
        EXPECT_TRUE(game.Until([] { return !ProcessConfig::Instance->IsSceneUpdating; }));
    }
    // As the level does, when the last home screen has gone.
    void ComeFromAWin(int trophies) const {
        const Ref<Controller> last = Controller::Instance;
        const int listener = DashboardAutoOpen::OnVisitEnds.Add([trophies] {
            Preferences::SetInt(StaticData::NumOfTrophyCollected, trophies);
            Record().LevelEndProgressData = MakeShared<ServerDataConfig::LevelEndProgressData>();
        });
        ProcessConfig::Instance->LoadScene("Dashboard", false);
        ProcessConfig::Instance->TriggerName = TriggerName::LEVEL_WIN;
        game.Until([&] { return !last; });
        DashboardAutoOpen::OnVisitEnds.Remove(listener);
        EXPECT_TRUE(game.Until([] { return !ProcessConfig::Instance->IsSceneUpdating; }));
    }
    void Win(int trophies) const { ComeFromAWin(trophies), Rest(); }
    void LetTheWeekEnd() const {
        game.BeAway(7 * 24);
        game.Pass(3);
        Rest();
    }
    bool Appears(const char* name, double seconds = 10) const {
        return game.Until([&] { return game.Sees(name); }, seconds);
    }
    void OpenBoard() const {
        game.Tap("VozudChallengeIcon");
        game.Pass(6);
    }

    static ServerDataConfig::ConstantUpdatedData& Record() { return *ServerDataConfig::Data()->ConstantData; }
    static VozudChallengeData& Roster() { return *Controller::HeldRoster(); }
    std::string WordsOf(const char* name) const { return game.Find(name)->Get<Text>()->Content(); }
};

inline std::vector<EventProperties> Told(const char* event, const char* kingdom, const char* phylum = nullptr) {
    std::vector<EventProperties> told;
    for (const auto& reported : AnalyticsSDK::Reported(event))
        if (reported.Properties.kingdom == kingdom && (!phylum || reported.Properties.phylum == phylum))
            told.push_back(reported.Properties);
    return told;
}
