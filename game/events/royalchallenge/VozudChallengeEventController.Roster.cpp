#include <algorithm>

#include "game/events/royalchallenge/BotSimulation.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/events/royalchallenge/VozudChallengeManager.h"

using namespace Challenge;
using Controller = VozudChallengeEventController;

Controller::Roster Controller::HeldRoster() {
    const Roster roster = VozudChallengeManager::Instance ? VozudChallengeManager::Instance->VozudChallengeData : nullptr;
    return roster && !roster->uniqueId.empty() ? roster : nullptr;
}

void Controller::SetRoster(Roster roster) {
    VozudChallengeManager::Instance->UpdateVozudChallengeData(std::move(roster));
    if (Instance && Instance->IsOn() && Instance->eventUI) Instance->ShowEventUI();
}

Controller::Roster Controller::GetVozudChallengeData() {
    const Roster roster = HeldRoster();
    if (roster) BotSimulation::SyncBotScoresFromV3Progress(*roster);
    return roster;
}

int Controller::GetCurrentTrophies() { return PendingTrophies() >= 1 ? PendingTrophies() : TotalTrophies(); }

int Controller::GetTotalTrophies() {
    const Roster roster = HeldRoster();
    if (TotalTrophies() != 0 || !roster || !roster->users.Has(roster->currentPosition - 1)) return TotalTrophies();
    return roster->users[roster->currentPosition - 1].baseTrophies;
}

std::optional<std::string> Controller::GetLeaderboardWinUsers(const List<VozudChallengeUser>& users) try {
    std::string winners;
    for (int rank = 1; IsUserRewardEligible(rank); rank++)
        winners += fmt::format("r{0}_{1}:{2};", rank, users[rank - 1].uniqueId, users[rank - 1].baseTrophies);
    return winners;
} catch (...) {
    AnalyticsSDK::LogException("GetLeaderboardWinUsers", std::to_string(users.Count()));
    return {};
}

// ---- Ranking ----

bool Controller::CompareUsersForRank(const VozudChallengeUser& a, const VozudChallengeUser& b) {
    if (a.baseTrophies != b.baseTrophies) return a.baseTrophies > b.baseTrophies;
    return a.IsThePlayer() != b.IsThePlayer() ? a.IsThePlayer() : a.uniqueId < b.uniqueId;
}

void Controller::Rank(VozudChallengeData& roster) {
    std::ranges::sort(roster.users, CompareUsersForRank);
    if (const int own = roster.OwnIndex(); own >= 0) roster.currentPosition = own + 1;
}

void Controller::EnsureRosterSorted() try {
    if (const Roster roster = HeldRoster()) Rank(*roster);
} catch (...) {
    AnalyticsSDK::LogException("VozudChallengeEventController.EnsureRosterSorted");
}

int Controller::FindNewIndex(const VozudChallengeUser& user) {
    const List<VozudChallengeUser>& users = HeldRoster()->users;
    const auto isAhead = [&](const VozudChallengeUser& other) { return other.baseTrophies > user.baseTrophies; };
    return int(std::ranges::find_if_not(users, isAhead) - users.begin());
}

void Controller::UpdateUser(const VozudChallengeUser& user) {
    List<VozudChallengeUser>& users = HeldRoster()->users;
    users[users.IndexWhere([&](const VozudChallengeUser& one) { return one.uniqueId == user.uniqueId; })] = user;
    VozudChallengeManager::Instance->SaveVozudChallengeData();
}

// The entry keeps its place in the list: the board moves it when it shows the climb.
void Controller::UpdateUserWithLocalData() {
    const Roster roster = HeldRoster();
    if (!roster || roster->OwnIndex() < 0) return;
    VozudChallengeUser& own = roster->users[roster->OwnIndex()];
    own.baseTrophies = TotalTrophies();
    const int before = std::exchange(roster->currentPosition, FindNewIndex(own) + 1);
    if (V3().IsActive) {
        if (roster->currentPosition != before) roster->previousPosition = V3().PreviousPosition = before;
        V3().CurrentPosition = roster->currentPosition;
    }
    SetRoster(roster);
}

void Controller::UpdateVozudChallengeData(int index) {
    const Roster roster = HeldRoster();
    const VozudChallengeUser own = roster->users[roster->OwnIndex()];
    roster->users.RemoveAt(roster->OwnIndex());
    roster->users.Insert(index, own);
    roster->currentPosition = roster->previousPosition = index + 1;
    VozudChallengeManager::Instance->SaveVozudChallengeData();
}
