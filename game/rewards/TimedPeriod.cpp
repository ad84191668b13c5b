#include "game/rewards/TimedPeriod.h"

#include <algorithm>
#include <limits>

#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Balance.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/rewards/Payment.h"
#include "game/rewards/RewardKind.h"

namespace {

namespace Keys = Constants::PlayerPrefsKeys::BOOSTERS;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
using Flags = ServerDataConfig::ConstantUpdatedData;

constexpr auto NotStarted = "None";

ServerDataConfig::Harvest& Record() { return *ServerDataConfig::Data()->HarvestData; }

// ---- What else belongs to the start and the end of each ----

// Tells whether it was this booster's first period.
bool MarkAsPlayed(const char* key, bool Flags::* flag) {
    if (Preferences::GetInt(key) == 1) return false;
    Preferences::SetInt(key, 1);
    ServerDataConfig::Player().*flag = true;
    return true;
}

void LogBoosterEnd(const char* booster, int seconds) {
    AnalyticsSDK::LogActivityEvent(
        Events::BOOSTER_END,
        {.kingdom = booster, .phylum = Words::TIMED, .order = ServerDataConfig::LevelIndexForAnalytics(), .value = seconds});
}

template <auto Stock>
void MarkAsInfinite(const TimedPeriod&) {
    Stock()->IsInfinite = true;
}

void EndDice(const TimedPeriod& period) {
    if (MarkAsPlayed(Keys::HAS_USER_PLAYED_DICE_BOOSTER_WITH_TIMER, &Flags::hasUserPlayedDiceBoosterWithTimer))
        LogBoosterEnd(Words::PreBooster::LUCKY_DICE, period.Duration());
    ServerDataConfig::DiceData()->IsInfinite = false;
}

void EndSlicer(const TimedPeriod&) {
    MarkAsPlayed(Keys::HAS_USER_PLAYED_REMOVE_CARDS_BOOSTER_WITH_TIMER, &Flags::hasUserPlayedRemoveCardsBoosterWithTimer);
    LogBoosterEnd(Words::PreBooster::REMOVE_3_CARDS, FirebaseData::ConstantData()->SlicerInfinitePowerTime);
    ServerDataConfig::CrumpledData()->IsInfinite = false;
}

void EndWindmill(const TimedPeriod&) {
    MarkAsPlayed(Keys::HAS_USER_PLAYED_WINDMILL_BOOSTER_WITH_TIMER, &Flags::hasUserPlayedWindmillBoosterWithTimer);
    ServerDataConfig::WindMillCardData()->IsInfinite = false;
}

void LogLives(const char* event) {
    AnalyticsSDK::LogActivityEvent(
        event, AnalyticsSDK::BeforeAttempt({.analyticsClass = std::to_string(ServerDataConfig::CurrentAreaUnlockedIndex())}));
}

void ResumeLives(const TimedPeriod& period) {
    if (period.Elapsed() == 0) LogLives(Events::INFINITE_LIFE_START);
    ServerDataConfig::GetLivesData()->IsInfiniteLivesActivated = true;
}

void EndLives(const TimedPeriod&) {
    ServerDataConfig::GetLivesData()->IsInfiniteLivesActivated = false;
    LogLives(Events::INFINITE_LIFE_END);
}

void EndNoAds(const TimedPeriod&) { AnalyticsSDK::LogActivityEvent(Events::NO_ADS, {.kingdom = Words::END}); }

}

const TimedPeriod TimedPeriod::Dice({&Harvest::DiceLostTimes, &Harvest::DiceInfinitePowerTime, "DiceLoseTimeStamp", EndDice,
                                     MarkAsInfinite<ServerDataConfig::DiceData>, FirebaseData::IsDiceUnlocked});
const TimedPeriod TimedPeriod::Slicer({&Harvest::SlicerLostTimes, &Harvest::SlicerInfinitePowerTime, "SlicerLoseTimeStamp",
                                       EndSlicer, MarkAsInfinite<ServerDataConfig::CrumpledData>,
                                       FirebaseData::IsRemoveCardUnlocked});
const TimedPeriod TimedPeriod::Windmill({&Harvest::WindmillLostTimes, &Harvest::WindmillInfinitePowerTime,
                                         "WindmillLoseTimeStamp", EndWindmill, MarkAsInfinite<ServerDataConfig::WindMillCardData>,
                                         FirebaseData::IsWindMillUnlocked});
const TimedPeriod TimedPeriod::DoubleRewards({&Harvest::TwoxRewardLostTimes, &Harvest::TwoXRewardsInfinitePowerTime,
                                              "TwoXRewardsLoseTimeStamp", nullptr, nullptr, nullptr, &HasNothingToDouble});
const TimedPeriod TimedPeriod::Lives({&Harvest::InfiniteLivesRewardLostTimes, &Harvest::InfiniteLivesPowerTime,
                                      "InfiniteLivesRewardsLoseTimeStamp", EndLives, ResumeLives,
                                      ExperimentHelper::IsLivesApplicable});
const TimedPeriod TimedPeriod::NoAds({&Harvest::NoAdsLostTimes, &Harvest::NoAdsInfinitePowerTime, "NoAdsLoseTimeStamp", EndNoAds,
                                      nullptr, nullptr, &HasNoAdsToSpare});

std::span<const TimedPeriod* const> TimedPeriod::All() {
    static const TimedPeriod* const all[] = {&Dice, &Slicer, &Windmill, &DoubleRewards, &Lives, &NoAds};
    return all;
}

// ---- How it stands ----

int TimedPeriod::Duration() const { return Record().*rules_.duration; }

int TimedPeriod::Elapsed() const {
    const DateTime start = ServerDataConfig::ReadTimestamp(Record().*rules_.start, GameClock::UtcNow());
    const double seconds = GameClock::Since(start).TotalSeconds();
    constexpr double Most = std::numeric_limits<int>::max() / 2;  // a damaged start must not overflow what is left
    return static_cast<int>(std::clamp(seconds, -Most, Most));
}

int TimedPeriod::SecondsLeft() const { return Duration() - Elapsed(); }

static int SecondsOnTheirWay(const TimedPeriod* period) {
    return Payment::OnItsWay(std::ranges::find(RewardKind::All(), period, &RewardKind::Period)->Name);
}

int TimedPeriod::SecondsShown() const { return SecondsLeft() - SecondsOnTheirWay(this); }

bool TimedPeriod::IsShown() const { return IsOn() && (SecondsOnTheirWay(this) == 0 || SecondsShown() > 0); }

bool TimedPeriod::IsOn() const { return Duration() > 0 && Record().*rules_.start != NotStarted && Applies(); }

bool TimedPeriod::IsOver() const { return IsOn() && Elapsed() >= Duration(); }

// ---- Its life ----

void TimedPeriod::Grant(int seconds) const {
    // Seconds that are added to a period whose time is over would be lost.
    EndIfOver();
    if (Duration() < 1) Record().*rules_.start = NotStarted;
    AddTo(Record().*rules_.duration, seconds);
    Resume();
}

bool TimedPeriod::HasToWait() const { return Record().*rules_.start == NotStarted && rules_.waiting && rules_.waiting->Any(); }

void TimedPeriod::Resume() const {
    if (Duration() < 1 || !Applies() || HasToWait()) return;
    if (IsOver()) return EndIfOver();
    std::string& start = Record().*rules_.start;
    start = std::to_string(ServerDataConfig::ReadTimestamp(start, GameClock::Now()).ToBinary());
    Preferences::SetText(rules_.startKey, start);
    if (rules_.resuming) rules_.resuming(*this);
    Resumed(*this);
}

void TimedPeriod::EndIfOver() const {
    if (!IsOver()) return;
    if (rules_.ending) rules_.ending(*this);
    Record().*rules_.start = NotStarted;
    Record().*rules_.duration = 0;
    Ended(*this);
}
