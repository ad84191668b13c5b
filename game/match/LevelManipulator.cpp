/*
 * Chooses how hard a level plays and keeps that choice in `SelectedEase`. `LevelStart` must run
 * first: it takes the base ease, or that of the Davi puzzle, and may raise it by one step.
 * `SetLevelMode` then turns it into the ease of this attempt, using what the player's stored data
 * holds from the first attempt, and keeps a copy in `FirstSegmentEase`. Later calls move
 * `SelectedEase` alone during play. The last part picks a level for the league and sorts open
 * cards by whether they match.
 */
#include "game/match/LevelManipulator.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/events/EventManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventUserProgress.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/match/AIManager.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/match/PersonalizerConfigValue.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/DaviDailyPuzzleLevels.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/tutorial/FTUEManager.h"

COMPONENT(LevelManipulator, SetGameModeEasy);

namespace Words = Constants::AnalyticsConstants;

// Steps may be negative to go easier. Nothing is clamped here, so callers have to keep the result
// within the enum.
static LevelEase Harder(LevelEase ease, int steps) { return static_cast<LevelEase>(static_cast<int>(ease) + steps); }

void LevelManipulator::OnCreate() {
    Instance = this;
    for (int rank = 1; rank <= 13; ++rank) Number_Sequence.Add(rank);
}

// ---- The ease of the level ----

static LevelEase DaviEase() {
    // The first pack whose inclusive range holds the level decides. With a pack from 11 to 20,
    // level 13 reads index 2. If that index has no ease, the search stops instead of trying later
    // packs, and the exit below logs the reason and falls back to `Easy`.
    int level = ServerDataConfig::CurrentDaviLevelIndex();
    std::string problem = "No matching bundle found for davi level ";
    try {
        for (const auto& pack : FirebaseConfig::Instance->FirebaseStaticData->DaviDailyPuzzles) {
            if (level < pack->start || level > pack->end) continue;
            int index = level - pack->start;
            if (pack->eases.Has(index)) return static_cast<LevelEase>(pack->eases[index]);
            problem = pack->eases.empty() ? "Eases is null or empty for davi level "
                                          : fmt::format("Eases index {} out of range for davi level ", index);
            break;
        }
    } catch (const MissingReference&) {
        problem = "DaviDailyPuzzles is null for davi level ";
    }
    // Reached only when no ease was found; `problem` then holds the last reason noted, and the
    // level is appended to it.
    AnalyticsSDK::LogException(std::runtime_error(problem + std::to_string(level)), "LevelManipulator.GetDaviEase");
    return LevelEase::Easy;
}

// On the last platforms of Ziraza's castle.
static bool IsHarderForCastle(int& platform) {
    // Writes `platform` as soon as the player is on platforms 4 to 6, even if a later test returns
    // false, so the caller may use it only after a true result.
    auto events = ServerDataConfig::Player().UserEventProgressList;
    Shared<ZerirarCastleEventUserProgress> progress = events ? events->ZerirarCastle : nullptr;
    // The null test has to stay first, since the tests after it read `progress`.
    if (!progress || progress->IsCooldownTimerRunning() || progress->CurrentPlatform < 4 || progress->CurrentPlatform > 6)
        return false;
    platform = progress->CurrentPlatform;
    Shared<ZerirarCastleEvent> castle = EventManager::Instance ? EventManager::Instance->GetZerirarCastleEvent() : nullptr;
    int level = ServerDataConfig::CurrentLoadLevelIndex();
    // The threshold itself is still excluded: with a threshold of 50, level 51 is the first that
    // can become harder. Bonus and tutorial levels are left out, as they are for the league.
    return castle && level > castle->DifficultyIncrementThresholdLevel &&
           LevelDifficultyIndicator::GetLevelDifficulty(level) != LevelDifficulty::BONUS && !FTUEManager::IsFTUELevel(level);
}

static bool IsHarderForLeague() {
    auto events = ServerDataConfig::Player().UserEventProgressList;
    // Having progress for the league isn't enough, the player must also have joined it.
    if (!events || !events->VezavOrerez || !events->VezavOrerez->HasUserJoined) return false;
    int level = ServerDataConfig::CurrentVezavOrerezlevelIndex();
    return LevelDifficultyIndicator::GetLevelDifficulty(level) != LevelDifficulty::BONUS && !FTUEManager::IsFTUELevel(level);
}

static bool IsHarderForPlayer() {
    if (!PersonalisedLevelTuningManager::Instance) return false;
    auto tuning = PersonalisedLevelTuningManager::Instance->GetNextLevelConfigChange();
    return tuning && tuning->ShouldIncreaseLevelDifficulty;
}

// Several reasons may hold at once, yet the ease goes up by one step at most. The castle is asked
// first because it alone logs an event.
void LevelManipulator::LevelStart() {
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) {
        SelectedEase = DaviEase();
        return;
    }
    SelectedEase = FirebaseData::EaseBaseData();
    // Castle and league may raise only an ease below `MediumHard`; the player's own tuning in the
    // `else` branch isn't bound by this.
    bool mayBeHarder = SelectedEase < LevelEase::MediumHard;
    int platform = 0;
    if (mayBeHarder && IsHarderForCastle(platform)) {
        // Logged before the ease is raised, so `value` is the old ease and `value2` the one after
        // it.
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                       {.kingdom = Words::Home::LEVEL_DIFFICULTY_INCREMENT,
                                        .phylum = Words::ZERIRAR_CASTLE,
                                        .order = ServerDataConfig::LevelIndexForAnalytics(),
                                        .family = std::to_string(platform),
                                        .value = static_cast<int>(SelectedEase),
                                        .value2 = static_cast<float>(Harder(SelectedEase, 1))});
        isLevelDifficultyIncreased = true;
    } else {
        isLevelDifficultyIncreased = (mayBeHarder && IsHarderForLeague()) || IsHarderForPlayer();
    }
    if (isLevelDifficultyIncreased) SelectedEase = Harder(SelectedEase, 1);
}

// Runs for a restored level too, unlike the attempt counter in `SetLevelMode`. The endless
// treasures attempts count only until the player has seen the start of that event.
static void NoteThatLevelStarted() {
    ServerDataConfig::ServerData& player = *ServerDataConfig::Data();
    player.CurrentData->HasUserStartedLevel = true;
    player.CurrentData->LifeDecrementedOnLevelLose = false;
    player.CurrentData->ResetSkyDashCurrentMilestoneOnLevelLose = true;
    auto events = player.ConstantData->UserEventProgressList;
    if (events && events->EndlessTreasures && !events->EndlessTreasures->HasSeenEndlessTreasuresEventStart)
        ++events->EndlessTreasures->LevelAttemptsCount;
}

// Needs the `SelectedEase` and `isLevelDifficultyIncreased` that `LevelStart` left. Davi puzzles
// skip all the attempt bookkeeping and keep their own ease.
void LevelManipulator::SetLevelMode() {
    bool isRestored = Preferences::GetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS) == 1;
    bool isDavi = DaviDailyPuzzleController::IsDaviPuzzleLevel();
    ServerDataConfig::CurrentUpdatedData& current = *ServerDataConfig::Data()->CurrentData;
    if (!isDavi) NoteThatLevelStarted();

    LevelBalanceMode = SelectedEase;
    if (!isDavi) {
        // A restored game continues an attempt that was counted already.
        if (!isRestored) ++current.AttemptNumber;
        // On a retry, the ease stored at the first attempt replaces the one just chosen, and the
        // retry table turns it into the ease for this try.
        if (int retries = ServerDataConfig::CurrentLevelRetries(); retries != 0) {
            LevelBalanceMode = current.LastBalanceMode;
            LevelManipulateBalanceMode = FirebaseData::EaseRetriesBaseData(current.LastBalanceMode, retries);
            current.LastManipulateBalanceMode = LevelManipulateBalanceMode;
        } else {
            // A retry looks its ease up by that of the level itself.
            current.LastBalanceMode = Harder(SelectedEase, isLevelDifficultyIncreased && !isRestored ? -1 : 0);
        }
    }
    // Has to come after the writes above, so that the attempt number and both stored eases are
    // part of what is saved.
    ServerConfig::Instance->SaveGlobalData();

    // `None` means that no retry ease was set, and then the ease of the level counts.
    SelectedEase = LevelManipulateBalanceMode != LevelEase::None ? LevelManipulateBalanceMode : LevelBalanceMode;
    FirstSegmentEase = SelectedEase;

    // What follows brings back the relief a restored game had earned before it was left. Five
    // added cards take precedence over the three from an ad, so only one trigger is logged.
    if (!isRestored || isDavi) return;
    Shared<GameStateData> saved = GameStateManager::GetData();
    if (!saved) return;
    if (saved->Plus5CardCount >= 1 && ExperimentHelper::ShouldMakeTableDifficultyEasyPostOutOfCards())
        SetTableDifficultyMidGame(LevelEase::Easy, Words::Game::OUT_OF_CARDS);
    else if (saved->Extra3CardAdWatchedCount >= 1 && ExperimentHelper::ShouldMakeTableDifficultyEasyPostPlus3Ad())
        SetTableDifficultyMidGame(LevelEase::Easy, Words::Game::PLUS_THREE);
}

// Leaves `LevelBalanceMode`, `FirstSegmentEase` and the stored eases alone, so the change doesn't
// carry over to a retry.
void LevelManipulator::SetTableDifficultyMidGame(LevelEase ease, const std::string& trigger) {
    SelectedEase = ease;
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DECREASE_DIFFICULTY,
                                   {.kingdom = trigger, .value = static_cast<int>(ease)});
}

void LevelManipulator::SetGameModeEasy() {
    SelectedEase = SelectedEase >= LevelEase::SuperHard ? LevelEase::Easy : Harder(SelectedEase, 1);
    // Stored as well, so that a retry starts from the ease chosen here.
    ServerDataConfig::Data()->CurrentData->LastBalanceMode = SelectedEase;
    if (LevelEasetext) LevelEasetext->SetText(NameOf(SelectedEase));
}

// Works once per component, as `WildCardImpactOver` is never cleared in this class. The mistake
// count is reset even if the ease is already at either end and stays put.
void LevelManipulator::OnWildCardMistakeManipulate() {
    if (!PlayingScore::Instance->IsMistakeManipulated || WildCardImpactOver) return;
    WildCardImpactOver = true;
    if (SelectedEase > LevelEase::Easy && SelectedEase < LevelEase::SuperHard) SelectedEase = Harder(SelectedEase, -1);
    PlayingScore::Instance->CurrentLevelMistakeCounts = 0;
}

void LevelManipulator::SetSegmentEaseForCurrentSegmentInTrainLevel() {
    // Starts from `FirstSegmentEase`, not from the ease in force, so offsets don't add up from
    // segment to segment: with a first ease of 3, offsets of +1 and then -1 give 4 and then 2. A
    // sum of 8 is cut to 6.
    int ease = static_cast<int>(FirstSegmentEase) + LevelMapData::Instance->map.data->SegmentEase;
    SelectedEase = static_cast<LevelEase>(std::clamp(ease, 1, 6));
}

// Picks among the hard and super hard levels inside the league's range, both ends included. For
// 2000 to 2500, the levels 1990, 2100 and 2500 leave 2100 and 2500. With no candidate the start of
// the range is returned.
int LevelManipulator::PickOverflowLevel() const try {
    Shared<VezavOrerezEvent> league = EventManager::Instance ? EventManager::Instance->GetVezavOrerezEvent() : nullptr;
    int start = league ? league->OverflowRangeStart : 1500;
    // Keeps the range from being reversed: an end below the start shrinks it to the start alone.
    int end = std::max(start, league ? league->OverflowRangeEnd : 12000);
    auto levels = FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData;
    List<int> candidates;
    if (levels && levels->LevelDifficulty)
        for (const List<int>* hard : {&levels->LevelDifficulty->HardLevels, &levels->LevelDifficulty->SuperHardLevels})
            for (int level : *hard)
                if (start <= level && level <= end) candidates.Add(level);
    return candidates.empty() ? start : Random::Pick(candidates);
} catch (...) {
    // The locals of the body are out of scope in this handler, so the config is looked up again,
    // with null tests because a null may be what led here.
    bool isThere = FirebaseConfig::Instance && FirebaseConfig::Instance->FirebaseStaticData;
    AnalyticsSDK::LogException("LevelManipulator.PickOverflowLevel",
                               std::string("event= firebaseData=") + (isThere ? "present" : "null"), AnalyticsSDK::NowText());
    return 1500;
}

// ---- What the rules for values look at ----

List<Ref<Card>> LevelManipulator::Get_Matching_And_Non_Matching_Card_List(List<Ref<Card>>& nonMatching, const Card& card) const {
    List<Ref<Card>> matching;
    nonMatching.clear();
    for (const Ref<Card>& other : BoardManager::Instance->Map_Cards) {
        if (!AIManager::IsOpen(*other)) continue;
        // An open wild card counts as non-matching here even if the match test accepts it.
        bool isMatch = AIManager::Does_Card_Match(card, *other) && !other->IsAnyWildCard();
        (isMatch ? matching : nonMatching).Add(other);
    }
    // Those that don't match come in the order in which they were put aside, the last first.
    std::ranges::reverse(nonMatching);
    // Unfolded balloons are added without a match test, and after the reversal, which concerns
    // only the other list.
    if (card.IsBalloonCard && BalloonBasketGameLevelUI::Instance)
        for (const Ref<Card>& balloon : BalloonBasketGameLevelUI::Instance->GetActiveBalloonCards())
            if (!balloon->Is_Folded) matching.Add(balloon);
    return matching;
}

// Duplicates stay: ranks 9, 3, 9 give 3, 9, 9.
List<int> LevelManipulator::Get_Card_Numbers_List(const List<Ref<Card>>& cards) {
    List<int> numbers;
    for (const Ref<Card>& card : cards) numbers.Add(card->Card_Number());
    std::ranges::sort(numbers);
    return numbers;
}
