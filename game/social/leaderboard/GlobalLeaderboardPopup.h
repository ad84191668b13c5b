#pragma once

#include <functional>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "game/social/leaderboard/GlobalLeaderboardUser.h"

class FadeGroup;
class GlobalLeaderboardUserRow;
class Picture;
class PinnedRow;
class RecyclingList;

// The global leaderboard as a list that opens at its top. The player's own row stays in sight, and while the list moves, two
// buttons lead to its ends.
class GlobalLeaderboardPopup : public Component {
public:
    static constexpr int VisibleRowCount = 6;  // a page, for which photos are asked at once

    Ref<RecyclingList> Rows = InScene("List");

    void EnsureInitialized();
    void GlobalLeaderboardUserRowsActivate(bool isActive);
    void LoadingSpinnerActivate(bool isActive) { LoadingSpinner->SetActive(isActive); }
    void SetDataVirtualized(const GlobalLeaderboardUsers& users);
    bool IsOpen() const;  // and not on its way out
    void ClosePopup();

    void ScrollToTopQuick();
    void ScrollToBottomQuick();
    void OnCurrentUserRowClick();
    Task<> ScrollToCurrentUserOnOpen();
    void OnRewardTipCloseButtonClicked();

    void ViewUserProfile(bool isCurrentUser, Shared<GlobalLeaderboardUser> user, int rank);
    static int CalculatePageIndex(int startIndex) { return startIndex / VisibleRowCount; }

private:
    void OnStart() override { EnsureInitialized(); }
    void OnFrame() override;

    void FillRow(SceneObject& row, int index);
    void InitializeRow(GlobalLeaderboardUserRow& row, int index, std::function<void()> onProfileClick);
    void SetUpPinnedRow();
    void OnTurned();
    void RequestPicturesAhead();
    void OpenCard(const GlobalLeaderboardUser& user, int rank, const Shared<Picture>& photo);

    void OnUserScrolled();
    void FadeNavButtons(bool areShown);
    void HideNavButtonsAtOnce();
    void JumpScrollTo(float target);
    void ScrollToIndexCentered(int index, float duration);
    void Sweep(float target, float duration, Ease ease, std::function<void()> onArrived = nullptr);

    Ref<SceneObject> LoadingSpinner = InScene("LoadingSpinner"), RewardTipCloseButton = InScene("RewardTipCloseButton");
    Ref<FadeGroup> NavButtonsGroup = InScene("NavButtons");
    Ref<PinnedRow> DummyRow = InScene("OwnRow");

    GlobalLeaderboardUsers Data;
    int CurrentUserIndex = -1;
    int FirstVisibleIndex = -1, PreviousFirstVisibleIndex = -1, LastDownloadedPageIndex = -1;
    bool _initialized = false, _isScrolling = false, areNavButtonsShown_ = false;
    double lastScrolledAt_ = 0;  // in real time
    Tween ScrollTween;
    Shared<Picture> photoOnCard_;
};
