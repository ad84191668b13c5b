#pragma once

#include <string>

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/events/monthlypass/MonthlyPassTheme.h"

struct MonthlyPassThemeSO;

// Knows which theme the pass wears now, and lives as long as the app. Whatever can't be had, or not yet, is the default theme,
// which comes with the game. Only the tasks may download.
class MonthlyPassThemeManager : public Component {
public:
    static inline Ref<MonthlyPassThemeManager> Instance;
    using Theme = Shared<MonthlyPassThemeSO>;

    static constexpr MonthlyPassTheme defaultTheme = MonthlyPassTheme::GrandBall;
    static constexpr int DefaultThemeMonth = 3;
    static MonthlyPassTheme GetPassTheme(int month);  // 13 is January again; throws below 1

    static Task<> Init();                               // the theme of the device's month
    Task<> SetThemeAsync(int month, bool isXLVersion);  // of several that overlap, only the last counts
    Task<Theme> GetThemeAsync(MonthlyPassTheme theme);
    Event<> OnThemeChanged;

    static Theme CurrentThemeSO();    // the XL one while that runs
    static Theme XLCurrentThemeSO();  // with the month's gem and name; none before a theme was set
    MonthlyPassTheme GetCurrentTheme() const { return currentTheme; }  // the month's, also during XL
    Theme GetTheme(MonthlyPassTheme theme) const;
    static Theme GetDefaultTheme();
    static Theme ReadBuiltIn(MonthlyPassTheme theme);  // throws when it isn't

    static std::string GetCurrentPassName();
    static std::string GetNextPassName();

private:
    void OnCreate() override;
    Theme AtHand(MonthlyPassTheme theme) const;
    void Wear(const Theme& month, const MonthlyPassThemeSO& xl);
    static std::string PassNameOf(int month);

    MonthlyPassTheme currentTheme = defaultTheme;
    Theme currentThemeSO, xlCurrentThemeSO;
    int themeRequestId = 0;
    bool isXLVersion_ = false;  // as last asked for
};
