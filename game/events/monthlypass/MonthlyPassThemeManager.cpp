/*
 * Decides which theme belongs to a month and keeps the two that are worn, the current one and the
 * XL one. SetThemeAsync maps the month to a theme, gets it from the cache, the game's own files or
 * a download, and hands it to Wear, which tells the listeners. Each request takes a new number, by
 * which one that was overtaken during a wait knows to stop. The getters answer at once and fall
 * back on the default theme, or on null where the caller has to choose.
 */
#include "game/events/monthlypass/MonthlyPassThemeManager.h"

#include "engine/content/Strings.h"
#include "engine/content/Translations.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/events/monthlypass/MonthlyPassDownloadManager.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/NetworkData.h"

COMPONENT(MonthlyPassThemeManager);

using enum MonthlyPassTheme;
using Theme = MonthlyPassThemeManager::Theme;

static void ReportNotFound(const char* where, MonthlyPassTheme theme) {
    AnalyticsSDK::LogException(std::runtime_error("Theme Not Found"), where, NameOf(theme));
}

void MonthlyPassThemeManager::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

MonthlyPassTheme MonthlyPassThemeManager::GetPassTheme(int month) {
    static const List<MonthlyPassTheme> ThemeMonthMap{MasqueradeBall, ValentinesBall, GrandBall, GoofyBall,
                                                      GrandBall,      CruiseBall,     GrandBall, DiscoBall,
                                                      GrandBall,      Halloween,      GrandBall, WinterBall};
    // Whatever lies above 12 reads the first entry: in December the next month is 13, which gives
    // MasqueradeBall, while 12 itself reads entry 11, WinterBall.
    return ThemeMonthMap[month < 13 ? month - 1 : 0];
}

// ---- What is at hand ----

Theme MonthlyPassThemeManager::ReadBuiltIn(MonthlyPassTheme theme) {
    static const Translations texts;
    const Json record = Json::Parse(FileHandler::ReadFileFromResources("Themes/" + NameOf(theme)));
    return MakeShared<MonthlyPassThemeSO>(FromJson<MonthlyPassThemeSO>(texts.Into(record)));
}

Theme MonthlyPassThemeManager::GetDefaultTheme() {
    // Read on the first call and shared from then on. If reading throws, the static stays unset
    // and the next call tries again.
    static const Theme defaultThemeSO = ReadBuiltIn(defaultTheme);
    return defaultThemeSO;
}

Theme MonthlyPassThemeManager::CurrentThemeSO() {
    return Instance && Instance->currentThemeSO ? Instance->currentThemeSO : GetDefaultTheme();
}
Theme MonthlyPassThemeManager::XLCurrentThemeSO() { return Instance ? Instance->xlCurrentThemeSO : nullptr; }

// Looks without downloading. A cached theme goes before the built-in one, even for the default
// theme, and null means that it would have to be fetched.
Theme MonthlyPassThemeManager::AtHand(MonthlyPassTheme theme) const {
    if (const auto& downloads = MonthlyPassDownloadManager::Instance)
        if (const Theme loaded = downloads->GetCachedTheme(theme)) return loaded;
    return theme == defaultTheme ? GetDefaultTheme() : nullptr;
}

Theme MonthlyPassThemeManager::GetTheme(MonthlyPassTheme theme) const {
    if (const Theme found = AtHand(theme)) return found;
    ReportNotFound("GetTheme", theme);
    return GetDefaultTheme();
}

// Reminders name a pass weeks before its theme is loaded, so the game knows all names by itself.
std::string MonthlyPassThemeManager::PassNameOf(int month) {
    // Callers may pass 13. The name comes from the theme if that is at hand, otherwise from the
    // game's strings, for October under "monthly_pass/Halloween".
    const MonthlyPassTheme theme = GetPassTheme(month);
    const Theme loaded = Instance ? Instance->AtHand(theme) : nullptr;
    return loaded ? loaded->HeaderTitle.GetLocalizedString() : Strings::Find("monthly_pass/" + NameOf(theme));
}

std::string MonthlyPassThemeManager::GetCurrentPassName() { return PassNameOf(DateTime::Now().Month()); }
std::string MonthlyPassThemeManager::GetNextPassName() { return PassNameOf(DateTime::Now().Month() + 1); }

// ---- Loading ----

Task<Theme> MonthlyPassThemeManager::GetThemeAsync(MonthlyPassTheme theme) {
    Theme loaded = AtHand(theme);
    if (const auto& downloads = MonthlyPassDownloadManager::Instance; !loaded && downloads)
        loaded = co_await downloads->DownloadAndLoadThemeAsync(theme, nullptr, true);
    // Without a connection a missing theme is no surprise, so it is reported only when the server
    // can be reached. The caller gets the default theme either way.
    if (!loaded && NetworkData::CanReachServer()) ReportNotFound("GetThemeAsync", theme);
    co_return loaded ? loaded : GetDefaultTheme();
}

// The XL version has a hall of its own, but is still the same ball.
static Theme WithNameAndGemOf(const MonthlyPassThemeSO& month, MonthlyPassThemeSO xl) {
    // The XL record came in by value, so these changes don't touch the shared one that it was
    // copied from.
    xl.Gem = month.Gem;
    xl.HeaderTitle = month.HeaderTitle;
    xl.GemImage = month.GemImage;
    xl.GemMask = month.GemMask;
    xl.EventStartContentImage = month.EventStartContentImage;
    xl.EventStartContentText = month.EventStartContentText;
    xl.EventEndContentImage = month.EventEndContentImage;
    xl.EventEndContentText = month.EventEndContentText;
    return MakeShared<MonthlyPassThemeSO>(std::move(xl));
}

// Both themes are in place before the event fires, so a listener can read either. The month's
// theme must not be null.
void MonthlyPassThemeManager::Wear(const Theme& month, const MonthlyPassThemeSO& xl) {
    xlCurrentThemeSO = WithNameAndGemOf(*month, xl);
    currentThemeSO = isXLVersion_ ? xlCurrentThemeSO : month;
    OnThemeChanged();
}

Task<> MonthlyPassThemeManager::SetThemeAsync(int month, bool isXLVersion) {
    // If request 2 starts while request 1 waits, request 1 finds 1 != 2 after its last wait and
    // neither saves nor wears the theme it loaded.
    const int request = ++themeRequestId;
    isXLVersion_ = isXLVersion;
    try {
        const MonthlyPassTheme theme = GetPassTheme(month);
        const Theme xl = co_await GetThemeAsync(XLEvent);
        // A theme that is at hand skips this, so the default one doesn't show in between.
        if (!AtHand(theme)) Wear(GetDefaultTheme(), *xl);  // until it has come
        const Theme loaded = co_await GetThemeAsync(theme);
        if (request != themeRequestId) co_return;
        // The enum's number is saved, so renumbering the themes would change what a stored value
        // means.
        Preferences::SetInt(Constants::PlayerPrefsKeys::MONLTY_PASS_THEME, static_cast<int>(theme));
        currentTheme = theme;
        Wear(loaded, *xl);
    } catch (...) {
        AnalyticsSDK::LogException("MonthlyPassThemeManager.SetThemeAsync");
        // A failed request that was overtaken leaves the theme to the newer one.
        if (request == themeRequestId) currentThemeSO = GetDefaultTheme();
    }
}

// A download that begins after the home screen has asked for the XL version must not take that away.
Task<> MonthlyPassThemeManager::Init() {
    if (Instance) co_await Instance->SetThemeAsync(DateTime::Now().Month(), Instance->isXLVersion_);
}
