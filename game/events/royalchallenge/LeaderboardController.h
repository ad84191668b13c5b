#pragma once

#include <functional>
#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class LeaderboardMOTD;
class LeaderboardUserRow;
class Payment;
struct Competitor;
struct LeaderboardPopupMapper;
struct LeaderboardRewardItem;
struct Reward;
struct VozudChallengeUser;

// The board of the vozud challenge, and the popups around it. Each is loaded when it is needed.
class LeaderboardController : public Component {
public:
    static inline Ref<LeaderboardController> Instance;

    // ---- The board: LeaderboardController.cpp ----

    using OnOpen = std::function<void(const VozudChallengeUser*)>;  // when it is at rest; none without standings
    void OpenLeaderboardWithData(bool isRewardClaimed, OnOpen onOpen, bool autoOpen);

    bool ShouldCloseLeaderboardPopup() const;  // not past a prize that waits
    void OnCloseLeaderboardClick();
    void OnTapAnywhereClick();
    // An open tooltip goes first; with `isClick` nothing else does.
    void ClosePopupInHeirarchy(std::function<void()> action, bool isClick);
    void CloseAllPopups(std::function<void()> action);
    bool CloseTooltipIfOpen();

    // ---- Where it leads: LeaderboardController.Ways.cpp ----

    Task<> OpenIntroduction();  // for a player who hasn't joined
    void OnInfoButtonClick();
    Task<> OpenLeaderboardMOTD(bool shouldClosePreviousPopup);
    Task<> OpenLeaderboardInfoPopup();  // the rules, one by one

    void FacebookLogin();
    void GoogleLogin();
    void OpenLeaderboardToEditProfile();  // after a sign-in that began on the board

    // ---- Rewards: LeaderboardController.Rewards.cpp ----

    Task<> ShowLeaderboardStartReward();
    Task<> OnClickClaimButton();
    // Pays them with the mark, and tells analytics.
    static Payment AddRewardToUserAccount(const List<LeaderboardRewardItem>& items, const std::function<void()>& mark);

private:
    void OnCreate() override { Instance = this; }

    Task<bool> EnsurePopupLoaded();
    Task<bool> EnsureInfoPopupLoaded();
    Task<bool> LeaveBoardForRules();
    Task<Ref<SceneObject>> InstantiateLazyPopup(std::string path);
    void WireBoard();

    Task<> Open(bool isRewardClaimed, OnOpen onOpen, bool autoOpen);
    Task<> SettleRoster();
    Task<> OpenLeaderboard(bool isRewardClaimed, OnOpen onOpen);
    Task<> RevealRows(bool isClimbComing);
    Task<> MoveUserRankUp(int targetIndex, int currentIndex);
    void ShowLeaderboardCompletedUI(int rank, bool isRewardClaimed);
    void Cheer();
    Task<> CloseLeaderboard(std::function<void()> action);
    bool IsOpen() const;

    bool OnAvatarTap(const LeaderboardUserRow& row) const;
    void ViewUserProfile(const Competitor& competitor, const std::string& photo);
    void SignIn(void (*withProvider)());

    static List<Reward> RewardsOf(const List<LeaderboardRewardItem>& items);
    void HideLeaderboardStartReward();
    Task<> GiveLeaderboardReward();

    Ref<LeaderboardPopupMapper> _popupMapper;  // destroyed when it closes
    Ref<LeaderboardMOTD> _infoPopupMapper;
    Ref<SceneObject> eventStartRewardScreen;

    Running _openLeaderboardRoutine, closing_;
    bool claimClicked = false;
    bool isPresentingPrize_ = false;
};
