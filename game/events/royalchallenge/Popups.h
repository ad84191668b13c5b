#pragma once

#include "engine/data/List.h"
#include "game/rewards/Payment.h"
#include "game/screens/PopupLazyLoader.h"

class Animator;
class GroupBoard;
class LeaderboardUserReward;
class PlayerLook;
class Text;

// The countdown of the challenge, on any of its popups.
class LeaderboardTimer : public Component {
private:
    void OnEnable() override;
    void OnDisable() override;
    void TimerHandler(bool isRunning, const std::string& time);

    Ref<Text> timerText = InScene("Time");
    Ref<Animator> timerClockAnimator = InScene("Clock");
};

// Stands in for the list when the standings can't be had: the player alone.
class LeaderboardNoInternet : public Component {
public:
    void Initialize();
    void Hide() { Object().SetActive(false); }

private:
    Ref<PlayerLook> player_ = InScene("Player");
    Ref<Text> tropiesCountText = InScene("Score");
};

struct LeaderboardPopupMapper : PopupMapper {
    static constexpr auto Path = "Popups/VozudChallenge/LeaderboardPopup";

    Ref<GroupBoard> Board = InScene("Standings");
    Ref<SceneObject> LoadingSpinner = InScene("LoadingSpinner");
    Ref<::LeaderboardNoInternet> LeaderboardNoInternet = InScene("NoInternetPanel");
    Ref<Animator> KingAndDogAnimator = InScene("KingAndDog"), King = InScene("King"), Dog = InScene("Dog");
    Ref<SceneObject> InfoButton = InScene("InfoButton"), Prize = InScene("Prize"), SignIn = InScene("SignIn"),
                     Hint = InScene("Hint");
    Ref<SceneObject> ClaimButton = InScene("ClaimBtn"), CloseButton = InScene("CloseBtn"), Farewell = InScene("Farewell");
    Ref<LeaderboardUserReward> UserRewardData = InScene("Result");
};

// What the challenge is, in three pictures: before the player has joined, and behind the board's info button.
class LeaderboardMOTD : public PopupMapper {
public:
    static constexpr auto Path = "Popups/VozudChallenge/LeaderboardInfoPopup";

    // `asLesson`: the pictures come one by one, and the only way on is back to the board.
    Task<> Open(bool asLesson);
    void OnPlayButtonClick();
    void OnCloseButtonClick();

private:
    Task<> HowToPlayscreenAnim();
    void LogPlayButtonClickedEvent() const;

    Refs<SceneObject> LeaderboardInfoObjects = InScene("Steps/*");
    Ref<SceneObject> playButton = InScene("PlayButton"), continueButton_ = InScene("ContinueButton");
    bool isLesson_ = false;
};

// The present for joining. It is paid already; a tap sends it home.
class LeaderboardEntryReward : public PopupMapper {
public:
    static constexpr auto Path = "Popups/VozudChallenge/LeaderboardEntryReward";

    Task<> Present(Payment paid);
    void OnClaimButtonClick();

private:
    Ref<class RewardCell> reward = InScene("Reward");
    Ref<Animator> popupAnimator = InScene("Panel");
    bool isClaimButtonClicked = false;
};
