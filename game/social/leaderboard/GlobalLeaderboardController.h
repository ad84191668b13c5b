#pragma once

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

class Button;
class GlobalLeaderboardPopup;
class GlobalLeaderboardUserRow;
struct GlobalLeaderboardUser;

// The home screen's door to the leaderboard of all players: its icon, a fresh list when one is due, and the popup, which is made
// when it opens and destroyed when it closes.
class GlobalLeaderboardController : public Component {
public:
    static inline Ref<GlobalLeaderboardController> Instance;

    void SetEventUI();
    void ClosePopup();

    Ref<GlobalLeaderboardUserRow> LastInteractedUserRow;  // the one whose tooltip is open
    bool CloseTooltipIfOpen();

    static void LogGlobalLeaderboardPlayerProfileViewed(int rank);
    static void LogGlobalLeaderboardWeeklyWinsTooltipTriggered(int rank);
    static void LogGlobalLeaderboardViewProfileButtonTapped(int rank);

private:
    void OnCreate() override { Instance = this; }
    void OnStart() override;

    static bool ShouldRefreshGlobalLeaderboard();
    static Task<> TryRefreshGlobalLeaderboardAsync();

    Task<> OnIconClick();
    bool InstantiateLazyPopup();
    void OpenNoInternetPopup();
    static Shared<GlobalLeaderboardUser> BuildCurrentUserSnapshot();
    void LogFirstTimeQualificationIfNeeded();

    Ref<Button> FeatureIconButton = InScene("GlobalLeaderboardIcon");
    Ref<GlobalLeaderboardPopup> _featurePopup;
};
