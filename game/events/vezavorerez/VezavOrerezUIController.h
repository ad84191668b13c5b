#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "game/rewards/Payment.h"

class Image;
class LeaderboardFinalRewardMapper;
class VezavOrerezButtonController;
class VezavOrerezEventJoinPopup;
class VezavOrerezPopup;
enum class VezavOrerezButtonState;
struct VezavOrerezLeaderboardData;

// What the home screen shows of the league: its icon in the place of the castle's tasks, and its popups. They are downloads; a
// task that needs one tells whether it could be had, and has reported it if not.
class VezavOrerezUIController : public Component {
public:
    // ---- The icon ----

    Ref<VezavOrerezButtonController> EventIconButtonController;
    Task<> SpawnEventIconButton();
    void DespawnEventIconButton();
    void RemoveEventIconAndShowAreaButton();
    void SetDashboardMode(bool isNormalMode);
    void UpdateDoviDadedeButtonState(VezavOrerezButtonState state);
    void UpdateEventIconUI();  // the rank, and whether the player has seen it
    static void RefreshDashboardLevelHeader();
    static void ResolveAreaButtonContent(bool canProgressToNewArea);

    // ---- The invitation ----

    Task<bool> OpenEventJoinPopup(std::string entryPoint);
    void SetEventJoinPopupLoading(bool show);
    void HideEventJoinPopup();
    void CloseEventJoinPopup(std::function<void()> onComplete);  // at once when there is none

    // ---- The standings ----

    Task<bool> OpenLeaderboardPopup(std::string entryPoint, std::string previousScreen);
    bool CloseLeaderboardPopup();  // tells whether it was open
    void OnLeaderboardFetchFailed();
    void CloseTooltipIfOpen();

    // Asks until the device has a connection, or the player gives up.
    static void ShowNoInternetPopupWithRetry(std::function<void()> onInternetRestored, std::function<void()> onClose);

    // Ends when all has landed, or when the screen fails: before or after the tap that claims.
    Task<> ShowEndOfCycleRewardScreen(List<Reward> rewards, Ref<Image> claimGiftboxFromPopup,
                                      std::function<Payment()> onTapClaimConfirmed);
    void TellOfPrize();  // that is paid without its screen

private:
    void OnStart() override;
    void OnLeaderboardDataRefreshed(const VezavOrerezLeaderboardData& data);
    template <class View>
    Task<Ref<View>> SpawnEventTemplate(std::string address, Ref<SceneObject> parent, const char* caller, const char* lack);
    Task<bool> EnsureFinalRewardLoaded();

    Setting<std::string> eventIconTemplate{"eventIconTemplate", "VezavOrerez/Icon"};
    Setting<std::string> eventJoinPopupTemplate{"eventJoinPopupTemplate", "VezavOrerez/JoinPopup"};
    Setting<std::string> eventLeaderboardPopupTemplate{"eventLeaderboardPopupTemplate", "VezavOrerez/LeaderboardPopup"};
    Ref<SceneObject> eventIconSpawnPoint = InScene("VezavOrerezPlace"), areaIconContainer = InScene("AreaPlace");

    Ref<VezavOrerezEventJoinPopup> eventJoinPopup;
    Ref<VezavOrerezPopup> eventLeaderboardPopup;
    Ref<LeaderboardFinalRewardMapper> _finalRewardMapper;
    bool isSpawningEventIcon = false, isSpawningLeaderboard = false;
};
