#include "game/meta/lives/LivesFeature.h"

#include <algorithm>

#include "game/ads/AdEventTracker.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/NotificationConsole.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Notifications.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/Reminder.h"
#include "game/meta/lives/NoLivesPopup.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(LivesFeature, OnAddLivesButtonClick);

using Constants::Size::MAX_LIVES;
using LocalizationData::GetLocalizedString;

static constexpr int FirstLevelThatCostsALife = 3;

static TimeSpan RegenTime() { return TimeSpan::FromMinutes(ExperimentHelper::LivesRegenTime()); }

// At home the offer ends by itself when the player can play again, and when there is nothing left to fill.
static void CloseOfferAtHome() {
    const Ref<LivesFeature>& lives = LivesFeature::Instance;
    if (ProcessConfig::IsDashboardSceneActive() && lives && lives->NoLivesPopup_)
        lives->NoLivesPopup_->OnNoLivesPopupCloseAction();
}

TimeSpan LivesFeature::TimeTillRegenTimeForLives() try {
    ServerDataConfig::LivesData& stock = *ServerDataConfig::Data()->LivesData;
    DateTime& anchor = stock.LastTimeLivesDecreasedFromMaxTimeStamp;
    const int64_t interval = RegenTime().Ticks;
    const int64_t intervals = GameClock::Since(anchor).Ticks / interval;

    if (intervals >= 1 && stock.Lives < MAX_LIVES) {
        const bool hadNone = stock.Lives == 0;
        const int grown = static_cast<int>(std::min<int64_t>(intervals, MAX_LIVES - stock.Lives));
        IncrementLives(grown);
        anchor = (anchor.ToUtc() + TimeSpan(grown * interval)).ToLocal();
        if (hadNone || stock.Lives == MAX_LIVES) CloseOfferAtHome();
    }

    const int64_t passed = GameClock::Since(anchor).Ticks, begun = passed % interval;
    return TimeSpan(intervals >= 1 && begun == 0 ? 0 : interval - begun);
} catch (...) {
    AnalyticsSDK::LogException("TimeTillRegenTimeForLives");
    return {};
}

void LivesFeature::IncrementLives(int IncrementValue) try {
    if (!ExperimentHelper::IsLivesApplicable()) return;
    int& lives = ServerDataConfig::GetLivesData()->Lives;
    lives = std::clamp(lives + IncrementValue, 0, MAX_LIVES);
} catch (...) {
    AnalyticsSDK::LogException("IncrementLives");
}

void LivesFeature::DecrementLives() try {
    // An attempt that costs nothing is settled as well, or it would cost a life later.
    if (const auto& attempt = ServerDataConfig::Data()->CurrentData) attempt->LifeDecrementedOnLevelLose = true;
    if (!ExperimentHelper::IsLivesApplicable()) return;
    ServerDataConfig::LivesData& stock = *ServerDataConfig::GetLivesData();
    if (stock.IsInfiniteLivesActivated || ServerDataConfig::CurrentLevelIndex() < FirstLevelThatCostsALife) return;

    if (stock.Lives >= MAX_LIVES) stock.LastTimeLivesDecreasedFromMaxTimeStamp = GameClock::Now();
    stock.Lives = std::clamp(stock.Lives - 1, 0, MAX_LIVES);
    if (stock.Lives == 0) LogLifeExhaustEvent();
    ScheduleNotificationsForLives();

    // A full counter has stopped looking at the stock.
    if (!Instance) return;
    Instance->SubscribeTimeUpdateForLives();
    Instance->OnTimeUpdateForLives();
} catch (...) {
    AnalyticsSDK::LogException("DecrementLives");
}

static void Remind(NotificationName name, const char* titleKey, Localize title, Localize message, TimeSpan after) {
    NotificationConsole::Instance->CancelNotificationsByName(name);
    Reminder{name, titleKey, GetLocalizedString(title), GetLocalizedString(message), Constants::IconIdentifier::APP_ICON}.SendAt(
        GameClock::Now() + after);
}

void LivesFeature::ScheduleNotificationsForLives() try {
    if (!ExperimentHelper::IsLivesApplicable()) return;
    const TimeSpan next = TimeTillRegenTimeForLives();
    const int lives = ServerDataConfig::GetLivesData()->Lives;
    if (lives == 0)
        Remind(NotificationName::MIN_LIVES, "SINGLE_LIVES_NOTIFICATION_TITLE", Localize::SINGLE_LIVES_NOTIFICATION_TITLE,
               Localize::SINGLE_LIVES_NOTIFICATION_MESSAGE, next);
    if (lives != MAX_LIVES)
        Remind(NotificationName::MAX_LIVES, "LIVES_FULL_NOTIFICATION_TITLE", Localize::LIVES_FULL_NOTIFICATION_TITLE,
               Localize::LIVES_FULL_NOTIFICATION_MESSAGE, TimeSpan((MAX_LIVES - lives - 1) * RegenTime().Ticks) + next);
} catch (...) {
    AnalyticsSDK::LogException("ScheduleNotificationsForLives");
}

void LivesFeature::LogLifeExhaustEvent() {
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Constants::AnalyticsEvents::LIFE_EXHAUST,
        AnalyticsSDK::InLevel({.analyticsClass = std::to_string(ServerDataConfig::CurrentAreaUnlockedIndex())}));
    AdEventTracker::TrackEnergyDepleted();
}
