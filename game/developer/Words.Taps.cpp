#include "game/developer/Words.h"

#include <algorithm>
#include <random>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/Journey.h"
#include "engine/input/Input.h"
#include "engine/time/Clock.h"
#include "engine/time/Wait.h"
#include "engine/ui/Sight.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Ui.h"
#include "game/developer/HintPlayer.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

namespace {

constexpr double Patience = 60, Reaction = 0.3;  // seconds

// The buttons that lead on without costing anything, the most welcome first. A popup with another one adds it here.
constexpr const char* WaysOn[] = {
    "CloseAdBtn",
    "Consent",
    "notifPermissionPopup/cancelButton",
    "BombRevive/CloseBtn",
    "ClaimBtn",
    "OkayBtn",
    "TapToOpenBtn",
    "TapToContinueBtn",
    "NextBtn",
    "AcceptBtn",
    "StayBtn",
    "pauseKeepPlayingBtn",
    "TryAgainButton",
    "LevelFailPlayButton",
    "CloseBtn",
};
// The buttons by which a player leaves the game for good
constexpr const char* WaysOut[] = {"LeaveBtn"};

bool TapIfReachable(const char* name) { return Journey::TapOn(name).empty(); }

// One tap on what stands between the player and the game.
bool GetOn() {
    if (std::ranges::any_of(WaysOn, TapIfReachable) || HintPlayer::FollowTutorial()) return true;
    return HintPlayer::IsStuck() && TapIfReachable("End_Game_Btn");
}

// Until there is a home screen, the game rests in a level that waits for a move.
bool IsAtRest() {
    if (!ProcessConfig::Instance || ProcessConfig::Instance->InProcess(false) || !StackExtension::IsNullable()) return false;
    return ProcessConfig::IsDashboardSceneActive() || HintPlayer::NextCard();
}

// Fails a routine that waits for too long.
class Watch {
public:
    void Restart() { since_ = Clock::RealNow(); }
    void Check(const char* fault, double seconds = Patience) const {
        if (Clock::RealNow() - since_ > seconds) throw std::runtime_error(fault);
    }

private:
    double since_ = Clock::RealNow();
};

// Where a finger reaches something, once for each thing that answers.
std::vector<Vector2> Tappable() {
    if (!Taps::AreHeard()) return {};
    Ui::Arrange();
    std::vector<Vector2> middles, places;
    Sight::Look().FromBack([&](const Sight::Thing& thing) {
        if (thing.taps) middles.push_back(thing.object->ToWorld(thing.object->Area().Center()));
    });
    std::vector<Ref<SceneObject>> answering;
    for (const Vector2 place : middles) {
        const Ref<SceneObject> object = Taps::At(place);
        if (!object || std::ranges::count(answering, object) || std::ranges::count(WaysOut, object->Name())) continue;
        answering.push_back(object);
        places.push_back(place);
    }
    return places;
}

}

Task<> Words::Home() {
    constexpr int longEnough = 4;  // for the next popup to have come
    Watch watch;
    for (int rested = 0; rested < longEnough;) {
        rested = IsAtRest() ? rested + 1 : 0;
        // What shows no button goes on with a tap anywhere.
        if (rested == 0 && !GetOn()) Input::Tap({0, 500});
        watch.Check("the game doesn't come to rest", 3 * Patience);
        co_await RealSeconds(Reaction);
    }
}

Task<> Words::Win(int levels) {
    co_await Home();
    Watch watch;
    for (int level = ServerDataConfig::CurrentLevelIndex(), goal = level + levels; level < goal;) {
        if (!HintPlayer::TapNextCard() && !GetOn() && !TapIfReachable("PlayBtn")) Input::Tap({0, 500});
        co_await RealSeconds(Reaction);
        if (const int now = ServerDataConfig::CurrentLevelIndex(); std::exchange(level, now) != now) watch.Restart();
        watch.Check("the level is never won", 30 * Patience);
    }
    co_await Home();
}

Task<> Words::Wander(int seed, double seconds) {
    std::mt19937 dice(seed);  // its own, so that the game's luck stays what it is
    Watch change, tap;
    std::string seen;
    for (const double end = Clock::RealNow() + seconds; Clock::RealNow() < end;) {
        const std::vector<Vector2> places = Tappable();
        if (!places.empty()) tap.Restart();
        if (std::string now = Journey::Seen(); now != seen) seen = std::move(now), change.Restart();
        tap.Check("nothing can be tapped");
        change.Check("nothing changes");

        const unsigned whim = dice() % 100;
        if (whim < 4)
            Input::Add({InputEvent::Kind::Back});
        else if (whim < 5)
            Engine::BeAway(TimeSpan::FromSeconds(dice() % 600));
        else if (!places.empty())
            Input::Tap(places[dice() % places.size()]);
        co_await RealSeconds(0.02 * (1 + dice() % 25));
    }
    co_await Home();
}

static Task<> Wander(std::string line) {
    const int seed = std::stoi(Journey::TakeWord(line));
    return Words::Wander(seed, std::stod(line));
}

static const bool areWordsKnown = (Journey::Register("home", [](std::string) { return Words::Home(); }),
                                   Journey::Register("win", [](std::string levels) { return Words::Win(std::stoi(levels)); }),
                                   Journey::Register("wander", Wander), true);
