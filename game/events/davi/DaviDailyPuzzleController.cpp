#include "game/events/davi/DaviDailyPuzzleController.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/motion/Animator.h"
#include "engine/time/Wait.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/NotificationConsole.h"
#include "game/events/davi/CoinHarvestUI.h"
#include "game/events/davi/PuzzleDay.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Notifications.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/Reminder.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/screens/StackManager.h"

COMPONENT(DaviDailyPuzzleController);

ENLIST(Ask::IsDaviPuzzleLevel, DaviDailyPuzzleController::IsDaviPuzzleLevel);

using namespace Davi;

namespace {

constexpr float fromX = 15, fromWidth = 280, toX = -90, toWidth = 60;  // of the bar that drains
constexpr float DrainSeconds = 1.5f, RestSeconds = 1.3f, CountSeconds = 1.05f;
constexpr auto StreakBroken = "Streak_broken";

DateTime DayOf(const std::string& text) {
    const std::optional<DateTime> day = DateTime::Parse(text, DayPattern);
    if (!day) throw std::runtime_error("No date: " + text);
    return *day;
}

int FallbackStreak() { return SafePointBelow(Progress().CurrentStreak).value_or(Progress().CurrentStreak); }

}

// ---- The home screen opens ----

void DaviDailyPuzzleController::OnCreate() {
    if (Instance) return SceneObject::Destroy(*this);
    Instance = this;
}

void DaviDailyPuzzleController::OnStart() try {
    if (!Player().DaviDailyPuzzleProgress || !ExperimentHelper::IsDaviDailyPuzzleEnabled()) return DisableStreakProgress();
    FirebaseData::DaviDailyPuzzleProgress& progress = Progress();
    streakProgress->SetActive(progress.HasSeenDaviPreLevelFTUE);
    ShowStreak();
    if (progress.FailedAttemptsOnDay > 0) EnableSadIconState();

    if (progress.StreakChanceDateLimit.empty()) {
        progress.StreakChanceDateLimit = Today().AddDays(1).ToText(DayPattern);
        Save();
    }
    if (progress.LastLevelWonDate.empty()) progress.LastLevelWonDate = Today().AddDays(-1).ToText(DayPattern);
    UpdateStreakTime();
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
    UnbiasedTime::OnTimeUpdate.Add(this, &DaviDailyPuzzleController::OnTimeUpdate);
    isEventTimerOn = lastPuzzleSolvedTime != Today();
    timerText->SetText(RemainingTime(RemainingTimeSpan()));  // the label doesn't wait for the next second
} catch (...) {
    AnalyticsSDK::LogException("DaviDailyPuzzleController.Start");
}

void DaviDailyPuzzleController::OnDisable() {
    sadBar_.Stop();
    for (auto& [label, count] : countTween) count.Stop();
}

void DaviDailyPuzzleController::DisableStreakProgress() { streakProgress->SetActive(false); }

void DaviDailyPuzzleController::ShowStreak() {
    for (const Ref<Text>& label : {currentPuzzleStreakText, currentPuzzleStreakTextFeedIcon}) {
        if (!label) continue;
        countTween[label.Get()].Stop();
        label->SetText(std::to_string(Progress().CurrentStreak));
    }
}

// ---- The time left ----

void DaviDailyPuzzleController::UpdateStreakTime() try {
    streakEndTime = DayOf(Progress().StreakChanceDateLimit);
    lastPuzzleSolvedTime = DayOf(Progress().LastLevelWonDate);
} catch (...) {
    AnalyticsSDK::LogException("DaviDailyPuzzleController.UpdateStreakTime");
}

TimeSpan DaviDailyPuzzleController::RemainingTimeSpan() const { return std::max(streakEndTime - GameClock::Now(), TimeSpan()); }

std::string DaviDailyPuzzleController::RemainingTime(TimeSpan time) {
    const int hours = static_cast<int>(time.TotalHours());
    const std::string rest = fmt::format("{:02}:{:02}", time.Minutes(), time.Seconds());
    return hours < 1 ? rest : fmt::format("{:02}:{}", hours, rest);
}

void DaviDailyPuzzleController::SetTimerText(const std::string& text) {
    timerText->SetText(text);
    OnTimerUpdate(isEventTimerOn, text);
}

void DaviDailyPuzzleController::OnTimeUpdate() try {
    if (!FirebaseConfig::Instance || !FirebaseConfig::Instance->IsGameActivated) return;
    if (isEventTimerOn) {
        const TimeSpan left = RemainingTimeSpan();
        const bool isOver = left == TimeSpan() && streakEndTime != DateTime::Min;
        isEventTimerOn = !isOver;
        SetTimerText(RemainingTime(left));
        if (isOver) EnableStreakBreakState();
    } else if (Progress().CurrentStreak < 1) {
        isEventTimerOn = true;
    } else if (Today() != lastPuzzleSolvedTime) {
        CoinHarvestUI::Instance->ShowHarvestIcon();
        isEventTimerOn = true;
    }
} catch (...) {
    AnalyticsSDK::LogException("DaviDailyPuzzleController.OnTimeUpdate");
}

// ---- The streak is in danger ----

void DaviDailyPuzzleController::EnableSadIconState() try {
    sadStateIconDog->SetActive(true);
    currentPuzzleIcon->SetActive(false);
    if (!sadStateIconProgress) return;
    DisableSadIconState();
    sadStateLoopAnim = Run(LoopSadState());
} catch (...) {
    AnalyticsSDK::LogException("DaviDailyPuzzleController.EnableSadIconState");
}

Task<> DaviDailyPuzzleController::LoopSadState() {
    for (;;) {
        PlayCountdown(currentPuzzleStreakText, Progress().CurrentStreak, FallbackStreak(), CountSeconds);
        sadBar_ = CountTo(this, 0, 1, DrainSeconds, [this](double part) { PlaceSadBar(float(part)); }, Ease::Linear);
        co_await sadBar_;
        PlaceSadBar(0);
        ShowStreak();
        co_await Seconds(RestSeconds);
    }
}

void DaviDailyPuzzleController::PlaceSadBar(float part) {
    sadStateIconProgress->SetPosition({std::lerp(fromX, toX, part), sadStateIconProgress->Position().y, 0});
    sadStateIconProgress->SetSize({std::lerp(fromWidth, toWidth, part), sadStateIconProgress->Size().y});
}

void DaviDailyPuzzleController::DisableSadIconState() {
    sadStateLoopAnim.Stop();
    sadBar_.Stop();
    if (sadStateIconProgress) PlaceSadBar(0);
}

// ---- A day was missed ----

void DaviDailyPuzzleController::EnableStreakBreakState() try {
    sadStateIconDog->SetActive(false);
    currentPuzzleIcon->SetActive(true);
    DisableSadIconState();
    const int before = Progress().CurrentStreak, after = FallbackStreak();
    lossShow_.Stop();
    lossShow_ = Run(ShowLoss(before, after));
    AnalyticsSDK::LogUIViewedEvent(Constants::AnalyticsConstants::Game::STREAK_LOSS,
                                   {.phylum = std::to_string(after), .analyticsClass = std::to_string(before)});
    BreakStreak(after);
} catch (...) {
    AnalyticsSDK::LogException("DaviDailyPuzzleController.EnableStreakBreakState");
}

// A new day begins with the daily bonus and other popups, which would hide the show.
Task<> DaviDailyPuzzleController::ShowLoss(int before, int after) {
    const auto isInView = [] {
        return !ProcessConfig::IsBusy() && StackExtension::IsNullable() && !DashboardAutoOpen::Instance->CheckAnyEventPending();
    };
    do {
        co_await Until(isInView);
        co_await Seconds(0.4);
    } while (!isInView());
    if (streakIconStateAnimator) streakIconStateAnimator->Play(StreakBroken);
    const float duration = streakIconStateAnimator ? streakIconStateAnimator->Length(StreakBroken) : 2;
    for (const Ref<Text>& label : {breakPuzzleStreakText, breakPuzzleStreakAnimText})
        PlayCountdown(label, before, after, duration);
}

void DaviDailyPuzzleController::BreakStreak(int streak) try {
    FirebaseData::DaviDailyPuzzleProgress& progress = Progress();
    streakEndTime = Today().AddDays(1);
    progress.CurrentStreak = streak;
    progress.StreakChanceDateLimit = streakEndTime.ToText(DayPattern);
    progress.LevelStartDate.clear();
    progress.FailedAttemptsOnDay = 0;
    Save();
    isEventTimerOn = true;
    ShowStreak();
} catch (...) {
    AnalyticsSDK::LogException("DaviDailyPuzzleController.BreakStreak");
}

void DaviDailyPuzzleController::PlayCountdown(Ref<Text> label, int from, int to, float duration, bool loop) {
    const auto show = [label](double number) { label->SetText(std::to_string(std::lround(number))); };
    countTween[label.Get()].Stop();
    show(from);
    Tween& count = countTween[label.Get()] = CountTo(this, from, to, duration, show, Ease::Linear);
    if (loop) count.Loops();
}

// ---- Reminders ----

static void Remind(NotificationName name, Localize title, Localize message, int hhmm) {
    using LocalizationData::GetLocalizedString;
    const std::string titleKey(NameOf(title));
    Reminder{name, titleKey.c_str(), GetLocalizedString(title), GetLocalizedString(message),
             Constants::IconIdentifier::APP_ICON_DOG}
        .SendAt(Today().AddDays(1).AddHours(hhmm / 100).AddMinutes(hhmm % 100));
}

void DaviDailyPuzzleController::ScheduleDaviDailyPuzzleNotifications() try {
    using enum Localize;
    constexpr auto Morning = NotificationName::DAVI_DAILY_PUZZLE_MORNING, Evening = NotificationName::DAVI_DAILY_PUZZLE_EVENING;
    constexpr std::pair<Localize, Localize> mornings[] = {
        {DAVI_PUZZLE_NOTIF_MORNING_TITLE_1, DAVI_PUZZLE_NOTIF_MORNING_MESSAGE_1},
        {DAVI_PUZZLE_NOTIF_MORNING_TITLE_2, DAVI_PUZZLE_NOTIF_MORNING_MESSAGE_2},
        {DAVI_PUZZLE_NOTIF_MORNING_TITLE_3, DAVI_PUZZLE_NOTIF_MORNING_MESSAGE_3}};
    for (const NotificationName name : {Morning, Evening}) NotificationConsole::Instance->CancelNotificationsByName(name);
    const size_t copy = static_cast<size_t>(Progress().NotificationCopyIndex) % std::size(mornings);
    Remind(Morning, mornings[copy].first, mornings[copy].second, ExperimentHelper::GetDaviNotifMorningTime());
    Remind(Evening, DAVI_PUZZLE_NOTIF_EVENING_TITLE, DAVI_PUZZLE_NOTIF_EVENING_MESSAGE,
           ExperimentHelper::GetDaviNotifEveningTime());
    Progress().NotificationCopyIndex = static_cast<int>((copy + 1) % std::size(mornings));
    Save();
} catch (...) {
    AnalyticsSDK::LogException("DaviDailyPuzzleController.ScheduleDaviDailyPuzzleNotifications");
}
