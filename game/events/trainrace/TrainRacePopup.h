#pragma once

#include "engine/data/List.h"
#include "game/events/trainrace/TrainRaceScreen.h"

class Text;
class Tooltip;
class TrainRaceTrack;

// The race for one station: the trains roll from where the player last saw them, and the leader gets the marker. After a win that
// marker flies into the chest; after a loss the chest leaves.
class TrainRacePopup : public TrainRaceScreen {
public:
    void Initialize(int stageIndex, bool fromAutoOpen, bool fromEntryPopup);
    void Show() override;
    // After Show. It calls the first when the trains are in, the second to have the chest come in over it, and then closes.
    void PlayWinSequence(std::function<void()> onPrewarm, std::function<void()> onChestComes);
    void RefreshTracks();

    void OnCloseClicked();
    void OnInfoClicked();
    void OnRewardChestClicked();
    void OnTapAnywhereToCloseTooltip();
    void OnLoseContinueClicked();

private:
    enum class State { Progress, Win, Loss };
    struct Roll {
        int From, To;
    };

    void OnEnable() override;
    void OnDisable() override;

    void ApplyChestBannerCopy(bool isLoss);
    void SetChromeVisible(bool isVisible);
    void BuildTracks(bool useLastViewedAsFrom);
    Task<> AnimateProgressIntoView();
    float StartRolls();
    void ApplyLeaderPositionMarker();
    void OpenHowToPlay();
    void FillTooltipDataForChest();
    void HideTooltip();
    void ClosePopup();

    // ---- Its two ends: TrainRacePopup.Ends.cpp ----
    Task<> AutoAdvanceWinSequence(std::function<void()> onPrewarm);
    Task<> PlayPositionMarkerHitChestRoutine();
    Task<> GiveWayToChest();
    Task<> RevealLossPresentation();

    Setting<float> chestSlideOutDistance{"chestSlideOutDistance", 1200}, chestSlideOutDuration{"chestSlideOutDuration", 0.4f},
        chestSlideOutPullOvershoot{"chestSlideOutPullOvershoot", 0.6f};
    Setting<float> winSequenceDuration{"winSequenceDuration", 0.7f}, positionMarkerHitScale{"positionMarkerHitScale", 2},
        positionMarkerScaleDuration{"positionMarkerScaleDuration", 0.3f},
        positionMarkerTravelDuration{"positionMarkerTravelDuration", 0.35f}, chestHitPunchScale{"chestHitPunchScale", 1.2f},
        chestHitPunchDuration{"chestHitPunchDuration", 0.3f};

    Refs<TrainRaceTrack> tracks = InScene("Tracks/*");  // the player's is the first
    Ref<SceneObject> closeButton = InScene("CloseBtn"), infoButton = InScene("InfoBtn"),
                     tapToContinueButton = InScene("TapToContinueBtn"), loseContinueButton = InScene("OkButton"),
                     tapAnywhereButton = InScene("TapAnywhere");
    Ref<Text> timerLabel = InScene("TimerLabel"), stationLabel = InScene("StationLabel"),
              chestDescriptionLabel = InScene("ChestDescription"), chestTicketsLabel = InScene("ChestTickets"),
              loseLabel = InScene("LoseLabel");
    Ref<SceneObject> chestParent = InScene("ChestParent"), chestParticles = InScene("ChestParticles"),
                     winChestTarget = InScene("Chest"), winOverlayRoot = InScene("WinOverlay"),
                     winPositionMarker = InScene("WinMarker");
    Ref<Tooltip> rewardChestTooltip = InScene("ChestTooltip");
    Ref<SceneObject> rewardChestTooltipPanel = InScene("FirstRow"), rewardChestTooltipPanelSecondary = InScene("SecondRow");

    State state_ = State::Progress;
    int stageIndex_ = -1, ticketTarget_ = 1;
    bool cameByItself_ = false, fromEntryPopup_ = false, leaderMarkerShown_ = false;
    List<Roll> rolls_;  // of each racer; empty when no train has to move
    Running animateIn_, winAutoAdvance_;
    std::function<void()> onChestComes_;
};
