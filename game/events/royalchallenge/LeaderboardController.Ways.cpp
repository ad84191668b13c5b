#include "game/events/royalchallenge/LeaderboardController.h"
#include "game/dashboard/DashboardUI.h"
#include "game/events/EventAnalytics.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/events/royalchallenge/Popups.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/screens/Closing.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/social/board/GroupBoard.h"
#include "game/social/board/LeaderboardUserRow.h"
#include "game/social/profile/ProfileStatsPopup.h"
#include "game/social/signin/FBLogin.h"
#include "game/social/signin/GoogleLogin.h"
#include "game/social/signin/LoginConfig.h"

// Where the board leads: to the rules, to the players' cards, and to signing in.

using namespace Challenge;
using namespace Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
using Controller = VozudChallengeEventController;

COMPONENT(LeaderboardController, OnInfoButtonClick, OpenLeaderboardInfoPopup, FacebookLogin, GoogleLogin);

static Shared<VozudChallengeEvent> Definition() { return Controller::Instance->GetVozudChallengeEvent(); }

static std::optional<int> Position() {
    const Controller::Roster roster = Controller::HeldRoster();
    return roster ? std::optional(roster->currentPosition) : std::nullopt;
}

// ---- The rules ----

Task<bool> LeaderboardController::EnsureInfoPopupLoaded() {
    _infoPopupMapper = co_await PopupLazyLoader::Ensure(_infoPopupMapper, LeaderboardMOTD::Path, Object(),
                                                        "LeaderboardController.InstantiateLazyPopup");
    co_return bool(_infoPopupMapper);
}

Task<> LeaderboardController::OpenIntroduction() {
    if (!co_await EnsureInfoPopupLoaded()) co_return;
    co_await _infoPopupMapper->Open(false);
    AnalyticsSDK::LogUIViewedEvent(_infoPopupMapper->Object(), {.phylum = IdOf(Definition()),
                                                                .order = std::to_string(ServerDataConfig::CurrentLevelIndex()),
                                                                .family = StartOf(Definition()),
                                                                .value = Position()});
}

void LeaderboardController::OnInfoButtonClick() {
    if (ProcessConfig::IsBusy()) return;
    Closing::Click();
    AnalyticsSDK::LogActivityEvent(UI_ACTION, {.kingdom = Words::ScreenName::EVENT_INFO,
                                               .phylum = IdOf(Definition()),
                                               .analyticsClass = VOZUD_CHALLENGE,
                                               .family = std::to_string(Controller::GetTotalTrophies()),
                                               .value = Position(),
                                               .value3 = Words::BUTTON_CLICK});
    Run(OpenLeaderboardMOTD(true));
}

// Tells whether the rules can take the board's place now.
Task<bool> LeaderboardController::LeaveBoardForRules() {
    if (!co_await EnsureInfoPopupLoaded() || !IsOpen() || closing_ || !ShouldCloseLeaderboardPopup()) co_return false;
    CloseTooltipIfOpen();
    ClosePopupInHeirarchy(nullptr, false);
    co_await closing_;
    co_return true;
}

Task<> LeaderboardController::OpenLeaderboardMOTD(bool shouldClosePreviousPopup) {
    Task<bool> preparing = shouldClosePreviousPopup ? LeaveBoardForRules() : EnsureInfoPopupLoaded();
    if (!co_await std::move(preparing)) co_return;
    co_await _infoPopupMapper->Open(false);
    if (const auto event = Definition()) EventAnalytics::LogEventInfoViewViewedWithMilestone(*event, Position());
}

Task<> LeaderboardController::OpenLeaderboardInfoPopup() {
    if (ProcessConfig::IsBusy() || Controller::Instance->IsEventTimerCompleted()) co_return;
    Closing::Click();
    if (!co_await LeaveBoardForRules()) co_return;
    DashboardUI::Instance->FadeOut(true);
    co_await _infoPopupMapper->Open(true);
}

// ---- The rows ----

void LeaderboardController::WireBoard() {
    GroupBoard& board = *_popupMapper->Board;
    board.IsEligibleForReward = [](int rank) {
        return Controller::IsUserRewardEligible(rank) || (Definition() && Definition()->ParticipationRewardsAllowed == 1);
    };
    board.RewardsOf = [](int rank) {
        return RewardsOf(Definition() ? Definition()->GetLeaderboardReward(rank) : VozudChallengeEvent::Items());
    };
    board.OnAvatarTap = [this](const LeaderboardUserRow& row) { return OnAvatarTap(row); };
    board.OnViewProfile = [this](const Competitor& competitor, const std::string& photo) { ViewUserProfile(competitor, photo); };
}

static std::optional<VozudChallengeUser> EntryOf(const Competitor& competitor) {
    const Controller::Roster roster = Controller::HeldRoster();
    const VozudChallengeUser* user = roster ? roster->Find(competitor.Id) : nullptr;
    return user ? std::optional(*user) : std::nullopt;
}

bool LeaderboardController::OnAvatarTap(const LeaderboardUserRow& row) const {
    const auto user = EntryOf(row.user);
    const char* kind = row.user.IsCurrentUser ? Words::PlayerType::SELF
                       : user && user->isBot  ? Words::PlayerType::BOT
                                              : Words::PlayerType::PLAYER;
    AnalyticsSDK::LogActivityEvent(UI_ACTION, {.kingdom = Constants::AnalyticsConstants::Home::PROFILE_ICON,
                                               .phylum = IdOf(Definition()),
                                               .analyticsClass = VOZUD_CHALLENGE,
                                               .order = kind,
                                               .family = std::to_string(Controller::GetTotalTrophies()),
                                               .value = row.userRank,
                                               .value2 = float(Position().value_or(0)),
                                               .value3 = row.user.Id});
    return row.user.IsCurrentUser || Config().CanViewOtherUserProfile;
}

void LeaderboardController::ViewUserProfile(const Competitor& competitor, const std::string& photo) {
    // The player may have gone on while the photo came.
    if (!IsOpen() || closing_ || StackManager::Instance->PeekScreen() != Ref(_popupMapper->Object())) return;
    CloseTooltipIfOpen();
    if (competitor.IsCurrentUser) return ProfileStatsPopup::Instance->OpenProfileStatsPopup(false);
    if (const auto user = EntryOf(competitor))
        ProfileStatsPopup::Instance->OpenOtherUserProfileStatsPopup({.Look = user->GetLook(),
                                                                     .Photo = photo,
                                                                     .Level = user->currentLevelIndex,
                                                                     .SignUpDate = user->signupDate,
                                                                     .FirstTryWins = user->firstTryWins,
                                                                     .WeeklyWins = user->weeklyWins,
                                                                     .DailyStreak = user->dailybonusStreak,
                                                                     .AreasCompleted = std::max(user->currentAreaIndex, 1) - 1,
                                                                     .PodiumFinishes = user->leaderboardWins});
}

// ---- Signing in ----

void LeaderboardController::FacebookLogin() {
    SignIn([] { FBLogin::LogIn(true); });
}

void LeaderboardController::GoogleLogin() { SignIn(::GoogleLogin::OnSignIn); }

void LeaderboardController::SignIn(void (*withProvider)()) {
    if (ProcessConfig::IsBusy()) return;
    withProvider();
    LoginConfig::isLoginTriedFromLeaderboard = true;
}

void LeaderboardController::OpenLeaderboardToEditProfile() {
    const auto showOwnCard = [this](const VozudChallengeUser* user) {
        if (user) ViewUserProfile({.IsCurrentUser = true}, "");
    };
    OpenLeaderboardWithData(State().IsRewardCollected, showOwnCard, true);
}
