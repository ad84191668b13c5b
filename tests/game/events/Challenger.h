#pragma once

#include <gtest/gtest.h>

#include "backend/Server.h"
#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/ServerData.h"
#include "tests/game/events/Visitor.h"

using namespace Challenge;
using Controller = VozudChallengeEventController;

// A player of level 30 in the whole game, on the Monday on which a challenge has begun. No other event runs.
struct Challenger : Visitor {
    enum Protocol { Second, Third };

    explicit Challenger(Game& running) : Visitor{running} {}
    Challenger(Game& running, Protocol protocol) : Visitor{running} {
        Device::SetClock(DateTime(2027, 3, 1, 10, 0, 0, DateTime::Kind::Utc));
        Words::OnlyEvents(game.Backend(), "vozud_challenge");
        if (protocol == Third) game.Backend().ForceVariant("vozud_challenge_v3", "variantA");
        Await(Words::BecomePlayer(30));
        ComeHome();
        Rest();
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
    void OpenBoard() const {
        game.Tap("VozudChallengeIcon");
        game.Pass(6);
    }

    static ServerDataConfig::ConstantUpdatedData& Record() { return *ServerDataConfig::Data()->ConstantData; }
    static VozudChallengeData& Roster() { return *Controller::HeldRoster(); }
};
