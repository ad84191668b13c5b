#include "game/developer/Words.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Journey.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/outside/Consent.h"
#include "engine/scene/Stage.h"
#include "engine/time/Wait.h"
#include "game/attempt/GameStateManager.h"
#include "game/events/davi/DaviLevels.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/Launch.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/remoteconfig/DailyBonusData.h"
#include "game/playerdata/remoteconfig/GoogleAD.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/boosters/FreePeriod.h"
#include "game/tutorial/SeenTutorials.h"

// ---- A player who has come far ----

// Whoever has played for a while has put something by, but never much.
static int BelievableCoins(int level) { return std::min(2000 + 120 * (level - 1), 15000); }

// Today's was the first, and is collected.
static void PassDailyBonus() {
    ServerDataConfig::DailyBonus& bonus = *ServerDataConfig::Data()->DailyBonusData;
    const bool hasMetIt = ServerDataConfig::CurrentLevelIndex() > FirebaseData::GetDailyBonusData()->DailyBonusStartIndex;
    if (!hasMetIt || bonus.LastLoginTime != "None") return;
    bonus.LastLoginTime = std::to_string(GameClock::Now().ToBinary());
    ServerDataConfig::SetStreakCount(1);
    ServerDataConfig::AddStreakReward(1, {{"coin1", "200"}});
}

// The gifts of earlier levels were claimed, and their time is long over.
static void PassFreePeriods() {
    for (Boosters kind : {Boosters::Dice, Boosters::Crumpled}) {
        const FreePeriod& gift = FreePeriod::Of(kind);
        if (ServerDataConfig::CurrentLevelIndex() <= (*FirebaseData::ConstantData()).*gift.TimerIndex) continue;
        ServerDataConfig::Player().*gift.SeenFlag = true;
        for (const char* key : {gift.SeenKey, gift.PlayedKey}) Preferences::SetInt(key, 1);
    }
}

// The crate has come, and has opened; the dog was fed once, long ago.
static void PassDog() {
    using namespace Constants::PlayerPrefsKeys::KENNEL;
    ServerDataConfig::ConstantUpdatedData& player = ServerDataConfig::Player();
    if (player.CurrentLevelIndex <= DaviLevels::CrateDrop()) return;
    player.hasUserViewedKennelCrateDropAnimation = true;
    for (const char* key : {CRATE_DROP_ANIMATION, IS_CRATE_ICON_SHOWN}) Preferences::SetInt(key, 1);
    if (player.CurrentLevelIndex <= DaviLevels::KennelReveal()) return;
    player.hasUserUnlockedCrate = player.hasUserUnlockedHarvest = player.hasUserSeenFeedMeFTUE = true;
    player.hasCompletedFirstDaviFeed = player.hasSeenDaviNotifPrompt = true;
    player.shouldShowDaviLostPopup = false;
    player.DaviDailyPuzzleProgress->HasSeenDaviPreLevelFTUE = player.DaviDailyPuzzleProgress->HasSeenDaviInGameFTUE = true;
    for (const char* key : {UNLOCKED_CRATE, UNLOCKED_KENNEL, UNLOCKED_HARVEST, StaticData::HarvestIcon})
        Preferences::SetInt(key, 1);
}

void Words::BringPlayerTo(int level) {
    ServerDataConfig::ConstantUpdatedData& player = ServerDataConfig::Player();
    player.CurrentLevelIndex = level;
    ServerDataConfig::CurrentUpdatedData& attempt = *ServerDataConfig::Data()->CurrentData;
    attempt.AttemptNumber = 0;
    attempt.HasUserStartedLevel = attempt.ResetSkyDashCurrentMilestoneOnLevelLose = false;
    attempt.LifeDecrementedOnLevelLose = true;
    player.TotolCoins = BelievableCoins(level);
    Preferences::SetInt(StaticData::TotalCoins, player.TotolCoins);
    player.TotolStars = level - 1;
    player.IsCreditActivated = level > 3;
    // What a feature has shown and given by this level, one call a line:
    PassFreePeriods();
    PassDailyBonus();
    PassDog();
    player.hasUserSeenEFS = level > ExperimentHelper::EventForeshadowUnlockLevel();
    player.HasSeenWildRushFTUI = level > ExperimentHelper::WildRushUnlockLevel();
    if (level >= FirebaseConfig::AD()->AdInitLevel) Consent::Answer(true);
    Preferences::SetInt(StaticData::RatingPopupViewInLevel, level > FirebaseData::ConstantData()->RatingPopupUnlockLevel);
    if (level > 1) SeenTutorials::AddAll();
}

static Task<> GameHasStarted() {
    const bool hasStarted = co_await Within(60, Until([] {
                                                return ProcessConfig::Instance && !Launch::Current.IsUnderWay &&
                                                       !ProcessConfig::Instance->IsSceneUpdating;
                                            }));
    if (!hasStarted) throw std::runtime_error("the game doesn't start");
}

Task<> Words::BecomePlayer(int level) {
    if (level < 1) throw std::runtime_error("levels count from 1");
    co_await GameHasStarted();
    co_await Until([] { return !ServerConfig::Instance->IsRequestActive; });
    // The level that is open belongs to the player who was.
    Stage::ClearScene();
    GameStateManager::ResetSaveState("another player");
    BringPlayerTo(level);
    SpendStars();
    ServerConfig::Instance->SaveGlobalData();
    co_await NextFrame();
    co_await Until([] { return !ServerConfig::Instance->IsRequestActive; });
}

static Task<> Player(std::string level) {
    co_await Words::BecomePlayer(std::stoi(level));
    Journey::StartAgain();
}

// ---- Members of the record ----

// The value at the path, with `replacement` put there if there is one.
static Json Visit(Json& at, std::string_view path, const Json* replacement) {
    if (path.empty()) return replacement ? at = *replacement : at;
    const std::string name(path.substr(0, path.find('.')));
    const std::string_view rest = path.substr(std::min(name.size() + 1, path.size()));
    if (Json* member = at.Find(name)) return Visit(*member, rest, replacement);
    const int index = Json(name).AsInt(-1);
    if (!at.IsList() || index < 0 || index >= at.Count()) throw std::runtime_error("the record has no \"" + name + "\" there");
    std::vector<Json> items = at.Items();
    const Json found = Visit(items[index], rest, replacement);
    at = Json::List(std::move(items));
    return found;
}

std::string Words::Get(std::string_view path) {
    Json record = ToDocument(*ServerDataConfig::Data());
    return Visit(record, path, nullptr).Text();
}

void Words::Set(std::string_view path, const std::string& value) {
    Json record = ToDocument(*ServerDataConfig::Data());
    const Json replacement = Json::Parse(value);
    Visit(record, path, &replacement);
    if (!FromJson(record, *ServerDataConfig::Data()).empty()) throw std::runtime_error("that member holds no such value");
    ServerConfig::Instance->SaveLocalData();
}

static Task<> Set(std::string line) {
    co_await GameHasStarted();
    const std::string path = Journey::TakeWord(line);
    Words::Set(path, line);
}

static Task<> Expect(std::string line) {
    co_await GameHasStarted();
    const std::string found = Words::Get(Journey::TakeWord(line));
    if (Json::Parse(found) != Json::Parse(line)) throw std::runtime_error("it is " + found);
}

static const bool areWordsKnown =
    (Journey::Register("player", Player), Journey::Register("set", Set), Journey::Register("expect", Expect), true);
