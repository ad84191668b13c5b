/*
 * Guesses a mood from the results of past levels and derives from it the talon and other settings
 * of the next one. RecordResult adds each won level to a bounded window in the player's record.
 * SetUserLevelTuning reads that window and stores the mood and its talon change on the component,
 * so it has to run before the getters can give a current answer. The getters then let an active
 * zone take the place of the mood.
 */
#include "game/match/PersonalisedLevelTuningManager.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/data/DateTime.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/PersonlisedLevelTunningV3ConfigVariableValue.h"
#include "game/experiments/PersonlisedLevelTunningVariableValue.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Size.h"
#include "game/match/GameManager.h"
#include "game/match/PersonalizerLevelResult.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/remoteconfig/LevelDifficulty.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

COMPONENT(PersonalisedLevelTuningManager);

// Each request runs the whole selection again, so the answer follows what the player owns at that
// moment. It also rewrites NextLevelConfigId.
ENLIST(Ask::TunedTalonKarma, [] {
    const auto& manager = PersonalisedLevelTuningManager::Instance;
    const auto tuning = manager ? manager->GetNextLevelConfigChange() : nullptr;
    return tuning ? tuning->TalonKarmaData : nullptr;
});

namespace Events = Constants::AnalyticsEvents;
using Help = PersonalizerLevelLoseConfiguration;

void PersonalisedLevelTuningManager::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

static List<PersonalizerLevelResult>& Results() { return ServerDataConfig::Player().LevelResultWindowV2; }

static std::span<const PersonalizerLevelResult> LastResults(int count) {
    // The clamp keeps last() within its precondition: 10 asked for with 3 recorded gives those 3,
    // and a negative count gives none. The span points into the list itself, so do not hold it
    // across an Add or RemoveAt.
    return std::span(Results()).last(static_cast<size_t>(std::clamp(count, 0, Results().Count())));
}

// ---- The mood and the talon ----

bool PersonalisedLevelTuningManager::ShouldStartApplyingPersonalizedLevelTuning() {
    const auto tuning = ExperimentHelper::GetPersonlisedLevelTunningData();
    return tuning && Results().Count() >= tuning->LsiWindow &&
           ServerDataConfig::CurrentLoadLevelIndex() > FirebaseData::ConstantData()->MinimumLevelsForPersonalizedTuning;
}

// In hundredths, a half going to the even one. Without results it is no number, and so neither high nor low.
static float CalculateLsi(std::span<const PersonalizerLevelResult> results) {
    if (results.empty()) return NAN;
    const float share = static_cast<float>(std::ranges::count(results, true, &PersonalizerLevelResult::didWin)) /
                        static_cast<float>(results.size());
    // 2 wins out of 3 give 0.67. 1 out of 8 gives 0.12, because 12.5 goes to the even 12.
    return static_cast<float>(std::nearbyint(static_cast<double>(share) * 100) / 100);
}

void PersonalisedLevelTuningManager::SetUserLevelTuning(bool fromTapOnPlayButton) {
    // Cleared first, so that an early return below leaves no change from the level before.
    NextLevelTalonChange = 0;
    // These cases keep the mood as it was, while the next one puts it back to Inflow.
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel() || !ExperimentHelper::GetPersonlisedLevelTunningData()) return;
    if (!ShouldStartApplyingPersonalizedLevelTuning()) {
        CurrentPersonalizer = Personalizer::Inflow;
        return;
    }
    const auto limits = FirebaseData::ConstantData();
    // This window length comes from the constants, not from the experiment's LsiWindow that was
    // tested above. Where it is the longer one, LastResults gives what there is.
    LSI = CalculateLsi(LastResults(limits->LsiWindow));
    const Personalizer old = CurrentPersonalizer;
    // Both comparisons are strict, so a share right on a threshold is Inflow. With thresholds of
    // 0.25 and 0.75, 0.75 is Inflow, 0.76 Boredom and 0.24 Anxiety.
    CurrentPersonalizer = LSI > limits->BoredomLsiThreshold   ? Personalizer::Boredom
                          : LSI < limits->AnxietyLsiThreshold ? Personalizer::Anxiety
                                                              : Personalizer::Inflow;
    // The flag holds back the event only; mood and talon are updated either way.
    if (CurrentPersonalizer != old && !fromTapOnPlayButton)
        AnalyticsSDK::LogActivityEvent(Events::LSI_THRESHOLD_RESULT,
                                       AnalyticsSDK::InLevel({.kingdom = NameOf(old),
                                                              .phylum = NameOf(CurrentPersonalizer),
                                                              .analyticsClass = std::to_string(limits->LsiWindow),
                                                              .value2 = LSI}));
    UpdateNextLevelTalonChange();
}

const PersonalizerDetails& PersonalisedLevelTuningManager::GetCurrentPersonalizerDetails() const {
    const FirebaseData::Constants& config = *FirebaseData::ConstantData();
    switch (CurrentPersonalizer) {
        case Personalizer::Boredom: return config.BoredomPersonalizerDetails;
        case Personalizer::Anxiety: return config.AnxietyPersonalizerDetails;
        default: return config.InflowPersonalizerDetails;
    }
}

void PersonalisedLevelTuningManager::UpdateNextLevelTalonChange() {
    const PersonalizerDetails& details = GetCurrentPersonalizerDetails();
    SEIWindowSize = details.SeiWindow;
    // Compare looks at the help taken and not at didWin, so a level can count here and not in LSI,
    // or the other way round. Limits are used as they stand: a filter count of 0 turns away even a
    // level won without help, since 0 is not below 0.
    SEI = static_cast<int>(
        std::ranges::count_if(LastResults(SEIWindowSize), [&](const auto& result) { return result.Compare(details.SeiFilter); }));

    const int level = ServerDataConfig::CurrentLoadLevelIndex();
    const WinsByRangeEntry* range =
        details.WinsByRange.Find([level](const auto& entry) { return IsLevelInRanges(entry.Lr, level); });
    if (!range) return;
    // The keys are numbers as text, so an SEI of 3 looks for "3". A count without an entry leaves
    // the 0 that SetUserLevelTuning set.
    if (const auto change = range->Wins.find(std::to_string(SEI)); change != range->Wins.end())
        NextLevelTalonChange = change->second.TalonChange;
}

float PersonalisedLevelTuningManager::GetNextLevelTalonChange() try {
    // A zone replaces the mood's change and is not added to it: 0.1 from the mood and -0.2 from
    // the zone give -0.2. The result is stored as well, so the mood's own change is gone until
    // SetUserLevelTuning works it out again.
    return NextLevelTalonChange = GetCurrentZoneValue().value_or(NextLevelTalonChange);
} catch (...) {
    AnalyticsSDK::LogException("PersonalisedLevelTuningManager.GetNextLevelTalonChange");
    return 0;
}

std::string PersonalisedLevelTuningManager::GetCurrentPersonalizerName() const {
    switch (GetCurrentZone()) {
        case PersonalizerZone::Breeze: return "breeze";
        case PersonalizerZone::Choke: return "choke";
        default: return NameOf(CurrentPersonalizer);
    }
}

// ---- All else that is tuned ----

// With the step marker that a failure from there on is reported with.
static std::pair<const PersonalizerConfigDetails&, const char*> DetailsOf(
    const PersonlisedLevelTunningV3ConfigVariableValue& config, PersonalizerZone zone, Personalizer mood) {
    // Zones are tested before moods, so the mood matters only while no zone covers the level.
    if (zone == PersonalizerZone::Breeze) return {config.Breeze, "c6.1"};
    if (zone == PersonalizerZone::Choke) return {config.Choke, "c6.2"};
    if (mood == Personalizer::Anxiety) return {config.Anxiety, "c7.1"};
    if (mood == Personalizer::Boredom) return {config.Boredom, "c7.2"};
    return {config.Inflow, "c7.3"};
}

Shared<PersonalizerConfigValue> PersonalisedLevelTuningManager::GetNextLevelConfigChange() {
    // Cleared before any return, so that no early exit leaves the id of an earlier choice behind.
    NextLevelConfigId.clear();
    // Declared outside the try, so that the handler can tell how far the call got.
    const char* step = "start";
    try {
        if (!ShouldStartApplyingPersonalizedLevelTuning()) return nullptr;
        // Only a GameManager that asks for the skip stops the tuning; having none does not.
        if (GameManager::Instance && GameManager::Instance->ShouldPersonalizedTalonChangeSkipped().first) return nullptr;
        step = "c4";
        const auto config = ExperimentHelper::GetPersonlisedLevelTunningV3ConfigData();
        if (!config) return nullptr;
        step = "c4.2";
        // details refers into config, which must therefore live until both lookups below are done.
        const auto [details, marker] = DetailsOf(*config, GetCurrentZone(), CurrentPersonalizer);
        step = marker;
        // Id and value come from two separate searches, so they belong together only while the
        // player's holdings and level stay the same in between.
        NextLevelConfigId = details.GetMatchingValueId();
        return details.GetMatchingValue();
    } catch (const std::exception&) {
        AnalyticsSDK::LogActivityEvent(Events::DEV_EXCEPTION_EVENT,
                                       {.kingdom = "PersonalisedLevelTuningManager.GetNextLevelConfigChange",
                                        .phylum = "Exception",
                                        .analyticsClass = "",
                                        .order = step,
                                        .family = AnalyticsSDK::NowText()});
        return nullptr;
    }
}

// ---- How the level went ----

// More attempts than the retries account for: one of them was given up.
static bool WasLastLevelAbandoned() {
    const int attempts = ServerDataConfig::LastLevelWonAttemptsCount();
    // 3 attempts with 1 retry: 1 + 1 is below 3, so one was given up. With 2 retries all 3 are
    // accounted for.
    return attempts > 1 && ServerDataConfig::LastLevelRetryCount() + 1 < attempts;
}

// The Minimum fields hold the amounts really used here, not limits, which lets Compare set them
// against a filter of the same type.
static Help HelpTakenIn(const UserLevelPlayData& level) {
    return {.MinimumFiveCardsUsed = level.NumberOfPlus5Used,
            .MinimumWildCardsUsed = level.NumberOfWildCardsUsed,
            .MinimumAdWatch = level.NumberOfWatchAdsUsed,
            .IsLevelAbandonLevelLose = WasLastLevelAbandoned(),
            .IsPreLevelBoosterUseLevelLose = level.BoosterData.IsAnyBoosterActivated(),
            .IsTimedPreLevelBoosterUseLevelLose = level.BoosterData.IsAnyTimedBoosterActivated(),
            .MinimumLevelLoseCount = ServerDataConfig::LastLevelRetryCount()};
}

// Here a limit below 1 is none.
static bool ShouldRegisterAsWin(const PersonalizerLevelResult& result) {
    const auto tuning = ExperimentHelper::GetPersonlisedLevelTunningData();
    if (!tuning) return true;
    // A copy, so that raising the limits below does not alter the experiment's own data.
    Help limits = tuning->PersonalizerLevelLoseConfiguration;
    // Compare asks for less than the limit, so a 0 left in place would make every level count as
    // lost. The largest int takes that limit out of play.
    for (int* limit :
         {&limits.MinimumFiveCardsUsed, &limits.MinimumWildCardsUsed, &limits.MinimumAdWatch, &limits.MinimumLevelLoseCount})
        if (*limit < 1) *limit = std::numeric_limits<int>::max();
    return result.Compare(limits);
}

void PersonalisedLevelTuningManager::RecordResult() {
    const Shared<UserLevelPlayData> played = BoardManager::Instance ? BoardManager::Instance->LevelPlayData : nullptr;
    if (!played || DaviDailyPuzzleController::IsDaviPuzzleLevel()) return;
    const auto& difficulty = FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData->LevelDifficulty;
    // The help has to be filled in before didWin is worked out, because ShouldRegisterAsWin
    // compares it with the limits.
    PersonalizerLevelResult result{.LevelDetails = HelpTakenIn(*played)};
    // A bonus level counts as won however much help it took. That help is still recorded, so the
    // count for SEI may leave the level out.
    result.didWin =
        (difficulty && difficulty->IsBonusLevel(ServerDataConfig::LastLevelWonIndex())) || ShouldRegisterAsWin(result);

    List<PersonalizerLevelResult>& results = Results();
    // New results go to the end, where LastResults takes them from, and the oldest leave at the
    // front. The loop also shortens a saved window that is more than one too long.
    results.Add(result);
    while (results.Count() > Constants::Size::USER_LEVEL_RESULT_WINDOW_SIZE) results.RemoveAt(0);
    ServerConfig::Instance->SaveLocalData();
}
