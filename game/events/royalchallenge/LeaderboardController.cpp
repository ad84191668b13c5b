#include "game/events/royalchallenge/LeaderboardController.h"

#include "engine/motion/Animator.h"
#include "game/device/AudioManager.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/events/royalchallenge/LeaderboardConfig.h"
#include "game/events/royalchallenge/Popups.h"
#include "game/events/royalchallenge/VozudChallengeV3ExperimentHelper.h"
#include "game/foundation/Stopwatch.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/record/Profile.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/PopupManager.h"
#include "game/screens/Popups.h"
#include "game/social/board/GroupBoard.h"
#include "game/social/board/LeaderboardUserReward.h"
#include "game/social/board/LeaderboardUserRow.h"
#include "game/social/signin/LoginConfig.h"

using namespace Challenge;
namespace Words = Constants::AnalyticsConstants;
using Controller = VozudChallengeEventController;

COMPONENT(LeaderboardController, OnCloseLeaderboardClick, OnTapAnywhereClick);

ENLIST(Closing::Ways, {"LeaderBoard", Closing::WhenShown, [](const Ref<SceneObject>&) {
                           const Ref<LeaderboardController>& board = LeaderboardController::Instance;
                           if (board->ShouldCloseLeaderboardPopup()) board->ClosePopupInHeirarchy(nullptr, false);
                       }});

namespace {

constexpr int RowsInView = 6;
constexpr double SecondsPerRow = 0.08;

bool IsOnline(const VozudChallengeUser& user) {
    if (user.IsThePlayer()) return NetworkData::IsOnline();
    return user.isBot && V3().IsActive ? VozudChallengeV3ExperimentHelper::IsBotOnlineNow(user.uniqueId)
                                       : user.ShouldShowOnline();
}

List<Competitor> CompetitorsOf(const VozudChallengeData& roster) {
    List<Competitor> competitors;
    for (int index = 0, own = roster.OwnIndex(); index < roster.users.Count(); index++) {
        const VozudChallengeUser& user = roster.users[index];
        competitors.Add({user.uniqueId, user.GetLook(), user.imageUrl, user.GetTrophies(), index == own,
                         roster.isCompleted ? std::nullopt : std::optional(IsOnline(user))});
    }
    return competitors;
}

// Without the server, standings that are old or should be final aren't shown.
bool AreStandingsUnknown(const Controller::Roster& roster) {
    const Controller& challenge = *Controller::Instance;
    if (!roster || !challenge.GetVozudChallengeEvent()) return true;
    if (NetworkData::IsOnline()) return false;
    const DateTime fetched = ReadTimestamp(PREVIOUS_FETCH_TIME, *challenge.GetVozudChallengeEvent());
    const bool isStale = fetched.AddMinutes(Constants::Time::LEADERBOARD_NO_INTERNET_THRESHOLD) < EventClock::UtcNow();
    return (isStale && !roster->isCompleted) || challenge.IsEventTimerCompleted();
}

}

// ---- Loading ----

// None when it fails, which is reported.
Task<Ref<SceneObject>> LeaderboardController::InstantiateLazyPopup(std::string path) {
    co_return (co_await PopupLazyLoader::LoadWhileBusy(path, Object(), "LeaderboardController.InstantiateLazyPopup")).Content;
}

Task<bool> LeaderboardController::EnsurePopupLoaded() try {
    if (_popupMapper) co_return true;
    const Ref<SceneObject> popup = co_await InstantiateLazyPopup(LeaderboardPopupMapper::Path);
    if (!popup) co_return false;
    _popupMapper = popup->Get<LeaderboardPopupMapper>();
    WireBoard();
    if (PopupManager::Instance) PopupManager::Instance->RegisterLazyInstance(popup);
    co_return true;
} catch (...) {
    AnalyticsSDK::LogException("LeaderboardController.EnsurePopupLoaded");
    co_return false;
}

// ---- Opening ----

bool LeaderboardController::IsOpen() const { return _popupMapper && _popupMapper->Object().IsActive(); }

void LeaderboardController::OpenLeaderboardWithData(bool isRewardClaimed, OnOpen onOpen, bool autoOpen) {
    _openLeaderboardRoutine.Stop();
    _openLeaderboardRoutine = Run(Open(isRewardClaimed, std::move(onOpen), autoOpen));
}

Task<> LeaderboardController::Open(bool isRewardClaimed, OnOpen onOpen, bool autoOpen) {
    const Stopwatch opening;
    const bool isFirst = !_popupMapper;
    if (!co_await EnsurePopupLoaded()) co_return;
    const int64_t loadMs = opening.Milliseconds();

    const LeaderboardPopupMapper& popup = *_popupMapper;
    const bool isRunning = !Controller::Instance->IsEventTimerCompleted();
    popup.LoadingSpinner->SetActive(true);
    popup.InfoButton->SetActive(isRunning);
    popup.SignIn->SetActive(isRunning && ServerDataConfig::GetLoginMode() == ServerDataConfig::LoginType::Guest);
    popup.Hint->SetActive(isRunning && !popup.SignIn->IsActive());
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    Extends::OpenPopup(popup.Object(), [=, screen = Ref(popup.Object()), event = Controller::Instance->GetVozudChallengeEvent()] {
        const int64_t totalMs = opening.Milliseconds();
        PopupLazyLoader::LogPopupLoadPerf(isFirst ? "vozud_challenge" : "vozud_challenge_reopen", totalMs, loadMs, 0,
                                          fmt::format("open:{0}", totalMs - loadMs), "LeaderboardController");
        if (screen)
            AnalyticsSDK::LogUIViewedEvent(*screen, {.phylum = IdOf(event),
                                                     .analyticsClass = autoOpen ? Words::AUTO : Words::MANUAL,
                                                     .order = std::to_string(ServerDataConfig::CurrentLevelIndex()),
                                                     .family = StartOf(event)});
    });
    popup.KingAndDogAnimator->Object().SetActive(!isRewardClaimed);

    // The server's answer is taken in even when the board has closed by then.
    const Running settling = Run(SettleRoster());
    co_await settling;
    if (IsOpen()) co_await OpenLeaderboard(isRewardClaimed, std::move(onOpen));
}

Task<> LeaderboardController::SettleRoster() {
    const Ref<Controller> challenge = Controller::Instance;
    const Controller::Roster roster = Controller::HeldRoster();
    const bool isRunning = RunningProgress() && !State().IsCompleted;
    if (challenge->IsCompletionDue(RunningProgress()))
        co_await challenge->Complete();
    else if (isRunning || !roster || !roster->isCompleted)
        co_await challenge->Fetch(true);
}

Task<> LeaderboardController::OpenLeaderboard(bool isRewardClaimed, OnOpen onOpen) {
    Controller::Instance->eventUI->LBJewelNotif->SetActive(false);
    LoginConfig::isLoginTriedFromLeaderboard = false;
    if (V3().IsActive) Controller::EnsureRosterSorted();
    const Controller::Roster roster = Controller::GetVozudChallengeData();
    if (roster && roster->isCompleted) {
        ShowLeaderboardCompletedUI(roster->currentPosition, isRewardClaimed);
        co_await EndOfFrame();
    }
    _popupMapper->LoadingSpinner->SetActive(false);
    if (AreStandingsUnknown(roster)) {
        _popupMapper->Board->Clear();
        _popupMapper->LeaderboardNoInternet->Initialize();
        co_return onOpen ? onOpen(nullptr) : void();
    }
    _popupMapper->LeaderboardNoInternet->Hide();

    // One who has climbed is shown where they were, and rises from there.
    const int position = roster->currentPosition, seen = roster->previousPosition;
    const bool hasClimbed = position >= 1 && position < seen && seen <= roster->users.Count() && roster->OwnIndex() >= 0;
    _popupMapper->Board->Fill(GroupBoard::WithOwnAt(CompetitorsOf(*roster), (hasClimbed ? seen : position) - 1),
                              "LeaderboardController.OpenLeaderboard.Initialize");
    if (hasClimbed && seen > RowsInView) {
        co_await Seconds(0.15);
        _popupMapper->Board->PreScrollToCenter(seen - 1);
    }
    co_await RevealRows(hasClimbed);
    co_await Seconds(0.25);
    if (hasClimbed) co_await MoveUserRankUp(position - 1, seen - 1);
    if (onOpen) onOpen(roster->users.Has(position - 1) ? &roster->users[position - 1] : nullptr);
}

// One by one around the player, all others at once.
Task<> LeaderboardController::RevealRows(bool isClimbComing) {
    const Ref<GroupBoard> board = _popupMapper->Board;
    const int own = board->currentUserIndex;
    for (int index = 0; index < board->userRows.Count(); index++) {
        if (!isClimbComing && own >= RowsInView && (index == RowsInView || index == own)) {
            board->ShowPinnedRow();
            co_await Seconds(SecondsPerRow);
        }
        board->userRows[index]->EnableRow();
        if (index >= own - RowsInView && index < own + RowsInView) co_await Seconds(SecondsPerRow);
    }
}

Task<> LeaderboardController::MoveUserRankUp(int targetIndex, int currentIndex) try {
    if (!co_await _popupMapper->Board->MoveUserRankUp(targetIndex, currentIndex)) co_return;
    Cheer();
    // Bots and answers go on meanwhile: only a position that still holds counts as seen.
    if (const Controller::Roster roster = Controller::HeldRoster(); roster && roster->currentPosition == targetIndex + 1)
        Controller::UpdateVozudChallengeData(targetIndex);
} catch (...) {
    AnalyticsSDK::LogException("LeaderboardController.MoveUserRankUp");
}

void LeaderboardController::Cheer() {
    _popupMapper->King->Play("Cheers");
    _popupMapper->Dog->Play("Cheers");
}

void LeaderboardController::ShowLeaderboardCompletedUI(int rank, bool isRewardClaimed) {
    const LeaderboardPopupMapper& popup = *_popupMapper;
    for (const Ref<SceneObject>& ofTheRace : {popup.InfoButton, popup.Prize, popup.SignIn, popup.Hint})
        ofTheRace->SetActive(false);
    popup.CloseButton->SetActive(isRewardClaimed);
    popup.Farewell->SetActive(isRewardClaimed);
    popup.ClaimButton->SetActive(!isRewardClaimed);
    popup.UserRewardData->Initialize(rank, isRewardClaimed);
    if (isRewardClaimed || !Controller::IsUserRewardEligible(rank)) return;
    AudioManager::Instance->PlayKingTrumpetSound();
    Cheer();
}

// ---- Closing ----

bool LeaderboardController::ShouldCloseLeaderboardPopup() const {
    return !_popupMapper || !_popupMapper->ClaimButton->IsActive() || claimClicked;
}

bool LeaderboardController::CloseTooltipIfOpen() { return _popupMapper && _popupMapper->Board->CloseTooltipIfOpen(); }

void LeaderboardController::OnCloseLeaderboardClick() {
    Closing::Click();
    CloseTooltipIfOpen();
    if (ShouldCloseLeaderboardPopup()) ClosePopupInHeirarchy(nullptr, false);
}

void LeaderboardController::OnTapAnywhereClick() {
    Closing::Click();
    ClosePopupInHeirarchy(nullptr, true);
}

void LeaderboardController::CloseAllPopups(std::function<void()> action) {
    Closing::CloseSound(0.15f);
    ClosePopupInHeirarchy(std::move(action), false);
}

void LeaderboardController::ClosePopupInHeirarchy(std::function<void()> action, bool isClick) try {
    if (CloseTooltipIfOpen() || isClick || !IsOpen()) return action ? action() : void();
    if (closing_) return;
    closing_ = Run(CloseLeaderboard(std::move(action)));
} catch (...) {
    ReportFailure("ClosePopupInHeirarchy");
}

Task<> LeaderboardController::CloseLeaderboard(std::function<void()> action) {
    _openLeaderboardRoutine.Stop();
    {
        const InputLock quiet;
        _popupMapper->KingAndDogAnimator->Play(Constants::ANIMATIONS::KING_AND_DOG_EXIT);
        co_await Seconds(0.13);
        Closing::CloseSound(0.15f);
        co_await Extends::ClosePopup(_popupMapper->Object());
    }
    Controller::Instance->RefreshLeaderboardIconRank();
    if (action) action();
    claimClicked = false;
}
