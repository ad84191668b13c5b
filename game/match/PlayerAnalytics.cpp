#include "game/match/PlayerAnalytics.h"

#include <algorithm>

#include "engine/data/DateTime.h"
#include "engine/data/Preferences.h"
#include "game/foundation/Extends.h"
#include "game/foundation/Persist.h"

COMPONENT(PlayerAnalytics);

constexpr auto StartDateKey = "current_user_starting_session_date";
constexpr int BreakDays = 2, ComebackLevels = 2;

void PlayerAnalytics::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

// Without a date it is the earliest there is, so a new player counts as coming back.
static DateTime GetLastSessionStartDate() {
    return DateTime::FromBinary(Extends::LongConversion(Preferences::GetText(StartDateKey))).value_or(DateTime::Now());
}

void PlayerAnalytics::CheckUserSessionData() {
    const DateTime today = DateTime::Today();
    UserComebackDays = std::max(0, (today - GetLastSessionStartDate()).Days());
    if (UserComebackDays >= BreakDays) IsNewSessionManipulation = true;
    Preferences::SetText(StartDateKey, std::to_string(today.ToBinary()));
}

bool PlayerAnalytics::IsNewDayNewSessionManipulationEnable() {
    if (IsNewSessionManipulation && ManipulateLevelCount >= ComebackLevels) {
        IsNewSessionManipulation = false;
        ManipulateLevelCount = 0;
    }
    return IsNewSessionManipulation;
}
