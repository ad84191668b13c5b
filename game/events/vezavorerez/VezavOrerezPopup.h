#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"

class Animator;
class GroupBoard;
class LeaderboardUserReward;
struct VezavOrerezLeaderboardData;

// The standings of the player's group in the league. It replays a climb that they haven't seen yet, and at the end of the week it
// has their prize.
class VezavOrerezPopup : public Component {
public:
    std::string previousScreen;  // for analytics

    void FillData(const VezavOrerezLeaderboardData& data);  // nothing while it is hidden
    void ShowFetchFailed();
    void CloseTooltipIfOpen();

    void OnCloseButtonClick();
    void OnClaimButtonClick();
    void OnContinueButtonClick();

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void ClearRows();
    Task<> PopulateRoutine(VezavOrerezLeaderboardData data);
    Task<> RevealRows();
    Task<> MoveUserRankUp(int targetIndex, int currentIndex);
    void ApplyCompletedStateUI(bool isEventComplete);
    int FinalRank() const;

    Ref<GroupBoard> board_ = InScene("Standings");
    Ref<SceneObject> closeButton = InScene("CloseBtn"), claimButton = InScene("ClaimBtn"),
                     continueButton = InScene("ContinueBtn");
    Ref<SceneObject> noInternetPanel = InScene("NoInternetPanel"), loadingSpinner = InScene("LoadingSpinner");
    Ref<SceneObject> whileRunning_ = InScene("WhileRunning");
    Ref<LeaderboardUserReward> eventCompletedCard = InScene("Result");
    Ref<Animator> knight_ = InScene("Knight");

    Running populateRoutine;
    std::optional<double> resultsRenderTime;
    bool leaderboardViewLogged = false;
};
