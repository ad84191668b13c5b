#include "game/social/leaderboard/GlobalLeaderboardPopup.h"

#include "engine/draw/Picture.h"
#include "engine/time/Clock.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ScrollView.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/social/leaderboard/GlobalLeaderboardController.h"
#include "game/social/leaderboard/GlobalLeaderboardSessionManager.h"
#include "game/social/leaderboard/GlobalLeaderboardUserRow.h"
#include "game/social/leaderboard/LeaderboardRow.h"
#include "game/social/leaderboard/PinnedRow.h"
#include "game/social/profile/ProfileStatsPopup.h"
#include "game/widgets/RecyclingList.h"

COMPONENT(GlobalLeaderboardPopup, ClosePopup, ScrollToTopQuick, ScrollToBottomQuick, OnCurrentUserRowClick,
          OnRewardTipCloseButtonClicked);

using Controller = GlobalLeaderboardController;
using Session = GlobalLeaderboardSessionManager;

constexpr float FadeInTime = 0.15f, FadeOutDelay = 0.5f, FadeOutTime = 0.25f;
constexpr float JumpScrollTime = 0.3f, ScrollToMeDuration = 0.9f;
constexpr float Top = 1, Bottom = 0;

void GlobalLeaderboardPopup::EnsureInitialized() {
    if (std::exchange(_initialized, true)) return;
    Rows->Fill.Add(this, &GlobalLeaderboardPopup::FillRow);
    Rows->Turned.Add(this, &GlobalLeaderboardPopup::OnTurned);
    Rows->View().Moved.Add(this, [this](Vector2) { OnUserScrolled(); });
    HideNavButtonsAtOnce();
}

bool GlobalLeaderboardPopup::IsOpen() const {
    const auto& screens = StackManager::Instance->Stacks;
    return std::ranges::find(screens, Ref(Object())) != screens.end();
}

void GlobalLeaderboardPopup::ClosePopup() try {
    if (!IsOpen()) return;
    AudioManager::Instance->OnButtonClick();
    AudioManager::Instance->OnPopupCloseSound(0);
    Extends::ClosePopup(Object());
    OnRewardTipCloseButtonClicked();
    HideNavButtonsAtOnce();
    DummyRow->Hide();
} catch (...) {
    AnalyticsSDK::LogException("GlobalLeaderboardPopup.ClosePopup");
}

// ---- The rows ----

void GlobalLeaderboardPopup::GlobalLeaderboardUserRowsActivate(bool isActive) { Rows->Object().SetActive(isActive); }

void GlobalLeaderboardPopup::SetDataVirtualized(const GlobalLeaderboardUsers& users) {
    try {
        EnsureInitialized();
        Data.assign(users.begin(), users.begin() + std::clamp(Session::Tuning()->global_leaderboard_size, 0, users.Count()));
        const std::string me = Session::CurrentUserId();
        CurrentUserIndex = me.empty() ? -1 : Data.IndexWhere([&](const auto& user) { return user->uniqueId == me; });
        LastDownloadedPageIndex = FirstVisibleIndex = -1;
        Rows->SetCount(Data.Count());
        SetUpPinnedRow();
    } catch (...) {
        AnalyticsSDK::LogException("GlobalLeaderboardPopup.SetDataVirtualized");
    }
    LoadingSpinnerActivate(false);
}

void GlobalLeaderboardPopup::FillRow(SceneObject& row, int index) try {
    InitializeRow(*row.Get<GlobalLeaderboardUserRow>(), index, [this, index] {
        Controller::LogGlobalLeaderboardViewProfileButtonTapped(index + 1);
        ViewUserProfile(index == CurrentUserIndex, Data[index], index + 1);
    });
} catch (...) {
    AnalyticsSDK::LogException("GlobalLeaderboardPopup.RefreshVisibleRows");
}

void GlobalLeaderboardPopup::SetUpPinnedRow() {
    if (!Data.Has(CurrentUserIndex)) return DummyRow->Hide();
    InitializeRow(*DummyRow->Get<GlobalLeaderboardUserRow>(), CurrentUserIndex,
                  [this] { ViewUserProfile(true, Data[CurrentUserIndex], CurrentUserIndex + 1); });
    DummyRow->StandInFor(Rows, CurrentUserIndex);
}

void GlobalLeaderboardPopup::InitializeRow(GlobalLeaderboardUserRow& row, int index, std::function<void()> onProfileClick) {
    const auto onInteract = [this](const Ref<GlobalLeaderboardUserRow>& withTooltip) {
        Controller::Instance->LastInteractedUserRow = withTooltip;
        RewardTipCloseButton->SetActive(bool(withTooltip));
    };
    const int rank = index + 1;
    row.Initialize(Data[index], rank, index == CurrentUserIndex, rank <= LeaderboardRow::winners, std::move(onProfileClick),
                   onInteract, !_isScrolling);
}

void GlobalLeaderboardPopup::OnTurned() {
    PreviousFirstVisibleIndex = std::exchange(FirstVisibleIndex, Rows->FirstVisibleIndex());
    if (!_isScrolling) RequestPicturesAhead();
}

// Once a page, for the two pages towards which the player scrolls.
void GlobalLeaderboardPopup::RequestPicturesAhead() {
    const int first = FirstVisibleIndex, end = Rows->LastVisibleIndex(), page = CalculatePageIndex(first);
    if (!Session::Instance || std::exchange(LastDownloadedPageIndex, page) == page) return;
    constexpr int Ahead = 2 * VisibleRowCount;
    Session& session = *Session::Instance;
    if (PreviousFirstVisibleIndex < 0 || PreviousFirstVisibleIndex == first)
        session.RequestDownloadsForVisibleRange(first, end, true);
    else if (PreviousFirstVisibleIndex < first)
        session.RequestDownloadsForVisibleRange(end + 1, std::min(end + Ahead, Data.Count() - 1), true);
    else
        session.RequestDownloadsForVisibleRange(std::max(0, first - Ahead), first - 1, false);
}

void GlobalLeaderboardPopup::OnRewardTipCloseButtonClicked() {
    if (Controller::Instance) Controller::Instance->CloseTooltipIfOpen();
    RewardTipCloseButton->SetActive(false);
}

// ---- A player's card ----

void GlobalLeaderboardPopup::ViewUserProfile(bool isCurrentUser, Shared<GlobalLeaderboardUser> user, int rank) try {
    OnRewardTipCloseButtonClicked();
    if (isCurrentUser) return ProfileStatsPopup::Instance->OpenProfileStatsPopup(false);
    Controller::LogGlobalLeaderboardPlayerProfileViewed(rank);
    if (!Session::Instance) return OpenCard(*user, rank, nullptr);
    Session::Instance->RequestImageDownload(user->uniqueId, user->imageUrl, user->GetLook().AvatarID, true,
                                            [self = Ref(this), user, rank](const Shared<Picture>& photo) {
                                                if (self) self->OpenCard(*user, rank, photo);
                                            });
} catch (...) {
    AnalyticsSDK::LogException("GlobalLeaderboardPopup.ViewUserProfile");
}

void GlobalLeaderboardPopup::OpenCard(const GlobalLeaderboardUser& user, int rank, const Shared<Picture>& photo) {
    // The row may have waited for the same photo, and the player may have gone on while it came.
    if (const auto row = Rows->RowOf(rank - 1)) row->Get<GlobalLeaderboardUserRow>()->ShowPhoto(photo);
    if (StackManager::Instance->PeekScreen() != Ref(Object())) return;

    ProfileStatsPopup::Instance->OpenOtherUserProfileStatsPopup({.Look = user.GetLook(),
                                                                 .Photo = photo ? photo->Sprite : "",
                                                                 .Level = std::min(user.currentLevel, INT32_MAX - 1) + 1,
                                                                 .SignUpDate = user.signupDate,
                                                                 .FirstTryWins = user.GetFirstTryWins(),
                                                                 .WeeklyWins = user.GetWeeklyWins(),
                                                                 .DailyStreak = user.dailybonusStreak,
                                                                 .AreasCompleted = std::max(user.currentAreaIndex, 1) - 1,
                                                                 .PodiumFinishes = user.GetLeaderboardWins()});
    photoOnCard_ = photo;
}

// ---- The buttons that lead to the ends ----

void GlobalLeaderboardPopup::OnUserScrolled() {
    OnRewardTipCloseButtonClicked();
    lastScrolledAt_ = Clock::RealNow();
    FadeNavButtons(true);
}

void GlobalLeaderboardPopup::OnFrame() {
    if (Clock::RealNow() - lastScrolledAt_ >= FadeOutDelay) FadeNavButtons(false);
}

void GlobalLeaderboardPopup::FadeNavButtons(bool areShown) {
    if (std::exchange(areNavButtonsShown_, areShown) == areShown) return;
    Stop(NavButtonsGroup);
    if (areShown) NavButtonsGroup->SetTakesTaps(true);
    FadeTo(NavButtonsGroup, areShown ? 1 : 0, areShown ? FadeInTime : FadeOutTime).RealTime().Then([this, areShown] {
        NavButtonsGroup->SetTakesTaps(areShown);
    });
}

void GlobalLeaderboardPopup::HideNavButtonsAtOnce() {
    areNavButtonsShown_ = false;
    Stop(NavButtonsGroup);
    NavButtonsGroup->SetAlpha(0);
    NavButtonsGroup->SetTakesTaps(false);
}

// ---- Scrolling by itself ----

void GlobalLeaderboardPopup::ScrollToTopQuick() { JumpScrollTo(Top); }
void GlobalLeaderboardPopup::ScrollToBottomQuick() { JumpScrollTo(Bottom); }

void GlobalLeaderboardPopup::JumpScrollTo(float target) try {
    const auto tick = [] { HapticManager::TriggerHaptic(HapticManager::HapticType::Light); };
    AudioManager::Instance->OnButtonClick();
    OnUserScrolled();
    tick();
    Sweep(target, JumpScrollTime, Ease::OutCubic, tick);
} catch (...) {
    AnalyticsSDK::LogException("GlobalLeaderboardPopup.JumpScrollTo");
}

void GlobalLeaderboardPopup::OnCurrentUserRowClick() {
    AudioManager::Instance->OnButtonClick();
    ScrollToIndexCentered(CurrentUserIndex, ScrollToMeDuration);
}

Task<> GlobalLeaderboardPopup::ScrollToCurrentUserOnOpen() {
    co_await NextFrame();
    ScrollToIndexCentered(CurrentUserIndex, ScrollToMeDuration);
}

void GlobalLeaderboardPopup::ScrollToIndexCentered(int index, float duration) try {
    const bool canScroll = Data.Count() > Rows->VisibleRowCount();
    if (Data.Has(index) && canScroll) Sweep(Rows->PositionCentering(index), duration, Ease::InOutCubic);
} catch (...) {
    AnalyticsSDK::LogException("GlobalLeaderboardPopup.ScrollToIndexCentered");
}

// The rows that rush by ask for no photos; those at which it stops do.
void GlobalLeaderboardPopup::Sweep(float target, float duration, Ease ease, std::function<void()> onArrived) {
    _isScrolling = true;
    LastDownloadedPageIndex = -1;
    AudioManager::Instance->Play_TreasureBoxSwooshClip();
    ScrollTween.Stop();
    const auto moveTo = [this](double position) { Rows->View().SetPositionY(float(position)); };
    ScrollTween = CountTo(this, Rows->View().Position().y, target, duration, moveTo, ease).RealTime().Then([=, this] {
        moveTo(target);
        _isScrolling = false;
        Rows->Refill();
        if (onArrived) onArrived();
    });
}
