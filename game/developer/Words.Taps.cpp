#include "game/developer/Words.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <random>
#include <stdexcept>
#include <unordered_set>

#include "engine/Engine.h"
#include "engine/Journey.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"
#include "engine/time/Wait.h"
#include "engine/ui/Sight.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/levelstart/BeforeLevel.h"
#include "game/dashboard/teasers/EventTeasers.h"
#include "game/developer/HintPlayer.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/Size.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/meta/lives/NoLivesPopup.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/Animating.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

namespace {

constexpr double Patience = 60, Reaction = 0.3;  // seconds
constexpr int LongEnough = 4;                    // looks, for the next popup to have come

// The buttons that lead on without costing anything, the most welcome first. A screen that has none of them is left by the back
// key, or else by trying what can be tapped.
constexpr const char* WaysOn[] = {
    "CloseAdBtn",
    "Consent",
    "StoreSuccessContinueButton",
    "Cancel",  // a purchase or a sign-in that the player has wandered into
    "notifPermissionPopup/cancelButton",
    "BombRevive/CloseBtn",
    "QuitEditing/CancelBtn",
    "ClaimBtn",
    "Pillar10/PillarClaimBtn",  // the sky dash waits for it before XL
    "CollectButton",
    "OkButton",
    "OkayBtn",
    "TapToOpenBtn",
    "TapToClaimBtn",
    "TapOpenButton",
    "TapToContinueBtn",
    "NextBtn",
    "AcceptBtn",
    "StayBtn",
    "pauseKeepPlayingBtn",
    "SignInFailed/CloseBtn",
    "TryAgainButton",
};
constexpr const char* WaysIntoLevel[] = {"LevelStart/PlayBtn", "LevelFailPlayButton"};
// The buttons by which a player takes part in an event that asks first
constexpr const char* WaysToJoin[] = {"StartBtn", "JoinBtn"};
// The buttons by which a player leaves the game for good
constexpr const char* WaysOut[] = {"LeaveBtn"};

// Of all that is in sight, and of what it lies in. Looking for one thing takes long, and most of what a player would tap isn't
// there.
const std::unordered_set<std::string_view>& NamesInSight() {
    static std::unordered_set<std::string_view> names;
    static long lookedAt = -1;
    if (std::exchange(lookedAt, Clock::Frame()) != Clock::Frame()) {
        names.clear();
        std::unordered_set<const SceneObject*> known;
        Sight::Look().FromBack([&](const Sight::Thing& thing) {
            for (const SceneObject* one = thing.object; one && known.insert(one).second; one = one->Parent().Get())
                names.insert(one->Name());
        });
    }
    return names;
}

bool TapIfReachable(std::string_view path) {
    const auto& names = NamesInSight();
    // The windows of other makers' services go by the texts of their answers.
    const bool mayBeThere = names.contains(path.substr(path.rfind('/') + 1)) || names.contains("Answer");
    return mayBeThere && Journey::TapOn(path).empty();
}

bool IsFree() { return ProcessConfig::Instance && !ProcessConfig::IsBusy() && StackExtension::IsNullable(); }

// Nothing is open or due, and a finger reaches the level button.
bool IsAtHome() {
    if (!IsFree() || !DashboardUI::Instance || DashboardAutoOpen::Instance->CheckAnyEventPending()) return false;
    const SceneObject& button = *DashboardUI::Instance->LevelButtonObject;
    return Taps::WouldReach(button, button.ToWorld({}));
}

bool IsAtTable() { return IsFree() && HintPlayer::NextCard(); }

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

// Why the home screen isn't the player's
std::vector<std::string> WhatHolds() {
    const ProcessConfig& game = *ProcessConfig::Instance;
    const DashboardAutoOpen& queue = *DashboardAutoOpen::Instance;
    const std::pair<bool, std::string> reasons[] = {{!InputController::CanInput, "input is locked"},
                                                    {game.IsRebooting, "the game starts anew"},
                                                    {game.IsLogging, "a sign-in"},
                                                    {game.IsPopupProcessing, "a popup opens or closes"},
                                                    {game.IsSceneUpdating, "the scene changes"},
                                                    {game.IsDownloading, "a download"},
                                                    {game.IsViewing, "the castle is viewed"},
                                                    {game.IsAdDisplaying, "an ad"},
                                                    {Animating::IsAny(), "an animation"},
                                                    {ProcessConfig::BlockingAnimations.Any(), "a feature's animation"},
                                                    {ProcessConfig::BusyReasons.Any(), "a feature"},
                                                    {queue.GetIsEventProcessing(), "a popup's turn"},
                                                    {queue.CheckAnyEventPending(), "popups are due"}};
    std::vector<std::string> all;
    for (const auto& [holds, reason] : reasons)
        if (holds) all.push_back(reason);
    if (all.empty()) all.push_back("something lies on it");
    return all;
}

int popupsOpened = 0;  // by the home screen's queue
ENLIST(DashboardAutoOpen::OnTurnBegins, [] { ++popupsOpened; });

// Another number whenever something comes, goes or says something else
size_t Glimpse() {
    std::string all;
    Sight::Look().FromBack([&](const Sight::Thing& thing) {
        all += thing.object->Name();
        if (const Ref<Text> text = thing.object->Get<Text>()) all += text->Content();
    });
    return std::hash<std::string>()(all);
}

// Where a finger reaches something, once for each thing that answers.
std::vector<Vector2> Tappable() {
    if (!Taps::AreHeard()) return {};
    Ui::Arrange();
    std::vector<Vector2> middles, places;
    const Sight& seen = Sight::Look();
    seen.FromBack([&](const Sight::Thing& thing) {
        const Vector2 middle = thing.object->ToWorld(thing.object->Area().Center());
        // No finger gets beside the screen, where no popup keeps taps off what reaches that far.
        if (thing.taps && Stage::Scene().Area().Contains(middle)) middles.push_back(middle);
    });
    std::vector<Ref<SceneObject>> answering;
    for (const Vector2 place : middles) {
        const Ref<SceneObject> object = Taps::At(place, seen);
        if (!object || std::ranges::count(answering, object) || std::ranges::count(WaysOut, object->Name())) continue;
        answering.push_back(object);
        places.push_back(place);
    }
    return places;
}

// Who is told that there are no lives comes back when they have grown.
bool WaitForLives() {
    const Ref<NoLivesPopup> offer = LivesFeature::Instance ? LivesFeature::Instance->NoLivesPopup_ : nullptr;
    if (!offer || !offer->IsOpen() || ServerDataConfig::GetLivesData()->Lives > 0) return false;
    Engine::BeAway(TimeSpan::FromMinutes(Constants::Size::MAX_LIVES * ExperimentHelper::LivesRegenTime()));
    return TapIfReachable("NoLivesPopup/CloseBtn");
}

// A player on the way to the home screen or into a level, who knows no feature but the level.
class Walker {
public:
    enum Goal { Home, Table };
    explicit Walker(Goal goal, bool joins = false) : goal_(goal), joins_(joins) {}

    // One tap on what stands in the way.
    void Step() {
        if (HintPlayer::TapNextCard() || TakeKnownWay()) {
            puzzled_ = 0;
        } else if (DashboardUI::Instance) {
            TryOut();
        } else {
            Input::Tap({0, 500});  // what shows no button goes on with a tap anywhere
        }
    }

private:
    bool TakeKnownWay() {
        if (WaitForLives() || GiveUpWhatCannotBeHad()) return true;
        // Who ends a lost level is asked first, and has nothing to stay for.
        if (Ui::Find("End_Game_Btn") && TapIfReachable("GaveUp")) return true;
        if (Ui::Find("StampIcon/FtueHand") && TapIfReachable("StampIcon")) return true;
        if (std::ranges::any_of(WaysOn, TapIfReachable)) return true;
        if (joins_ && std::ranges::any_of(WaysToJoin, TapIfReachable)) return true;
        if (goal_ == Table && (std::ranges::any_of(WaysIntoLevel, TapIfReachable) || (IsAtHome() && TapIfReachable("LevelBtn"))))
            return true;
        return TapIfReachable("CloseBtn") || HintPlayer::FollowTutorial() ||
               (HintPlayer::IsStuck() && (TapIfReachable("BonusLevelPlusCards") || TapIfReachable("End_Game_Btn")));
    }

    // Who is told that there is no connection or no advert doesn't try for ever, and leaves the screen that asked for it too.
    bool GiveUpWhatCannotBeHad() {
        if (TapIfReachable("NoAds/CloseBtn") || (!Device::HasInternet() && TapIfReachable("NoInternet/CloseBtn")))
            return isRefused_ = true;
        if (!isRefused_ || !Taps::AreHeard() || ProcessConfig::Instance->IsPopupProcessing) return false;
        isRefused_ = false;
        return TapIfReachable("CloseBtn");
    }

    // First waits for a show to end by itself, then goes back, then taps one thing after the other, from the front.
    void TryOut() {
        constexpr int waits = 3;
        if (!Taps::AreHeard() || ++puzzled_ <= waits) return;
        const Ref<SceneObject> top = StackExtension::IsNullable() ? nullptr : StackManager::Instance->PeekScreen();
        const bool isOnTheWay = goal_ == Table && top == BeforeLevel::Instance->LevelStart;
        if (puzzled_ % 2 == 0 && top && !isOnTheWay) return Input::Add({InputEvent::Kind::Back});
        std::vector<Vector2> places = Tappable();
        // The bare screen's own buttons lead nowhere while the queue has the word.
        const SceneObject& bars = DashboardUI::Instance->Teasers->Object();
        const auto isOnBars = [&](Vector2 place) { return Taps::At(place)->IsBelow(bars); };
        if (std::ranges::count_if(places, isOnBars) > 1) std::erase_if(places, isOnBars);
        Input::Tap(places.empty() ? Vector2(0, 200) : places[places.size() - 1 - tried_++ % places.size()]);
    }

    Goal goal_;
    bool joins_;
    bool isRefused_ = false;
    int puzzled_ = 0;
    size_t tried_ = 0;
};

// Until the player has been there for so many looks.
Task<> WalkTo(Walker::Goal goal, bool (*isThere)(), int looks, bool joins = false) {
    Walker player(goal, joins);
    Watch watch;
    for (int rested = 0; rested < looks;) {
        rested = isThere() ? rested + 1 : 0;
        if (rested == 0) player.Step();
        watch.Check("the game doesn't come to rest", 5 * Patience);
        co_await RealSeconds(Reaction);
    }
}

}

std::function<void()> Words::Walk(bool intoLevel, bool joins) {
    return [player = Walker(intoLevel ? Walker::Table : Walker::Home, joins)]() mutable { player.Step(); };
}
bool Words::IsAtHome() { return ::IsAtHome(); }
bool Words::IsInSight(std::string_view name) { return NamesInSight().contains(name); }
bool Words::TapIfReachable(std::string_view name) { return ::TapIfReachable(name); }
bool Words::TapOnward() { return std::ranges::any_of(WaysOn, ::TapIfReachable); }

Task<> Words::Home() { return WalkTo(Walker::Home, IsAtHome, LongEnough); }
Task<> Words::Enter() { return WalkTo(Walker::Table, IsAtTable, LongEnough); }
Task<> Words::Begin() { return WalkTo(Walker::Table, ProcessConfig::IsGameSceneActive, 1); }

Task<> Words::Win(int levels, bool joins) {
    co_await WalkTo(Walker::Table, IsAtTable, LongEnough, joins);
    Walker player(Walker::Table, joins);
    Watch watch;
    // In the league a win leaves the player's level as it is.
    const auto lastWin = [] { return ServerDataConfig::Player().LastLevelCompletedAt; };
    for (auto seen = lastWin(); levels > 0;) {
        player.Step();
        co_await RealSeconds(Reaction);
        if (const auto now = lastWin(); std::exchange(seen, now) != now) --levels, watch.Restart();
        watch.Check("the level is never won", 30 * Patience);
    }
    co_await WalkTo(Walker::Home, IsAtHome, LongEnough, joins);
}

Task<> Words::Wander(int seed, double seconds) {
    std::mt19937 dice(seed);  // its own, so that the game's luck stays what it is
    Watch change, tap;
    double held = 0;  // seconds on the bare home screen that the same thing has kept it from the player
    size_t seen = 0;
    std::vector<std::string> holders;
    int opened = popupsOpened;
    for (const double end = Clock::RealNow() + seconds; Clock::RealNow() < end;) {
        const std::vector<Vector2> places = Tappable();
        if (!places.empty()) tap.Restart();
        if (const size_t now = Glimpse(); std::exchange(seen, now) != now) change.Restart();
        tap.Check("nothing can be tapped");
        change.Check("nothing changes");

        const unsigned whim = dice() % 100;
        if (whim < 4)
            Input::Add({InputEvent::Kind::Back});
        else if (whim < 5)
            Engine::BeAway(TimeSpan::FromSeconds(dice() % 600));
        else if (!places.empty())
            Input::Tap(places[dice() % places.size()]);
        const double pause = 0.02 * (1 + dice() % 25);
        co_await RealSeconds(pause);

        if (!DashboardUI::Instance || IsAtHome() || std::exchange(opened, popupsOpened) != popupsOpened) {
            holders.clear();
            continue;
        }
        // A tap may add to what holds it for a moment; what counts is what stays.
        const std::vector<std::string> now = WhatHolds();
        std::erase_if(holders, [&](const std::string& holder) { return !std::ranges::count(now, holder); });
        if (holders.empty()) holders = now, held = 0;
        // A show of many rewards takes its time; one that hangs changes nothing.
        const bool isBare = StackExtension::IsNullable() && !RewardShowTime::IsOn();
        if (isBare && (held += pause) > Patience) {
            const auto latest = DashboardAutoOpen::Instance->CurrentEvent;
            throw std::runtime_error(fmt::format("the home screen shows no popup and yet isn't the player's: {}{}",
                                                 fmt::join(holders, ", "),
                                                 latest ? "; the latest was " + NameOf(latest->popupName) : ""));
        }
    }
    co_await Home();
}

static Task<> Solve(std::string /*nothing*/) {
    const auto puzzle = [] { return ServerDataConfig::Player().DaviDailyPuzzleProgress->CurrentLevel; };
    co_await Until([] { return DashboardUI::Instance || ProcessConfig::IsGameSceneActive(); });  // the record is there
    Walker player(Walker::Home);
    Watch watch;
    for (const int today = puzzle(); puzzle() == today; watch.Check("the puzzle is never solved", 10 * Patience)) {
        const bool isOnTheWay = TapIfReachable("SolveButton") || TapIfReachable("DaviRetryButton") ||
                                (IsAtHome() && TapIfReachable("DailyPuzzleEventIcon"));
        if (!isOnTheWay) player.Step();
        co_await RealSeconds(Reaction);
    }
}

// The player stops at it; what is still opening is let be.
static Task<> Meet(std::string line) {
    const std::string name = Journey::TakeWord(line);
    Walker player(Walker::Table);
    for (Watch watch; !Journey::Find(name); watch.Check("it never comes", 30 * Patience)) {
        if (!ProcessConfig::Instance->IsPopupProcessing) player.Step();
        co_await RealSeconds(Reaction);
    }
}

static Task<> Win(std::string line) {
    const int levels = std::stoi(Journey::TakeWord(line));
    if (!line.empty() && line != "joining") throw std::runtime_error("\"" + line + "\" is too much");
    return Words::Win(levels, !line.empty());
}

static Task<> Wander(std::string line) {
    const int seed = std::stoi(Journey::TakeWord(line));
    return Words::Wander(seed, std::stod(line));
}

static const bool areWordsKnown =
    (Journey::Register("home", [](std::string) { return Words::Home(); }),
     Journey::Register("begin", [](std::string) { return Words::Begin(); }),
     Journey::Register("enter", [](std::string) { return Words::Enter(); }), Journey::Register("win", Win),
     Journey::Register("solve", Solve), Journey::Register("meet", Meet), Journey::Register("wander", Wander), true);
