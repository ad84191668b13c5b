#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

class TrainRaceCooldownPopup;
class TrainRaceDashboardIcon;
class TrainRaceEntryPopup;
class TrainRaceHowToPlayScreen;
class TrainRacePopup;
class TrainRaceRewardChestAnimation;
struct TrainRaceStationConfig;

// The only way to a screen of the train race. Their templates are downloaded; they are made below this object and destroy
// themselves when they close.
class TrainRaceUIController : public Component {
public:
    Ref<TrainRaceDashboardIcon> eventIcon = InScene("TrainRacePlace");
    void UpdateEventIcon();

    // Lets the player wait for the download, or give up: false.
    Task<bool> EnsureTrainRaceAssets();

    // Each is over when its screen is shown; false when it can't be, or is being opened already.
    Task<bool> OpenEntryPopup(int stageIndex, bool fromAutoOpen);
    Task<bool> OpenCooldownPopup();
    Task<bool> OpenHowToPlay(Shared<TrainRaceStationConfig> station, bool isLastStation);
    Task<bool> OpenRacePopup(int stageIndex, bool fromAutoOpen = false, bool fromEntryPopup = false);
    void RefreshRaceTracks();
    bool IsOpening() const;

    // These are over when their screen has gone. The reward is paid also when there is no chest to show.
    Task<> OpenRacePopupWin(int stageIndex);
    Task<> PlayRewardChest(int stageIndex);

private:
    template <class Screen>
    Task<bool> OpenPopup(Ref<Screen>* cached, std::string address, std::string operation, int stationIndex,
                         std::function<void(Screen&)> initialize);
    template <class Screen>
    Task<> Make(Ref<Screen>* cached, std::string address);
    Task<> PrewarmRewardChest(int stageIndex);

    Setting<std::string> entryPopupTemplate{"entryPopup"}, cooldownPopupTemplate{"cooldownPopup"}, howToPlayTemplate{"howToPlay"},
        racePopupTemplate{"racePopup"}, rewardChestTemplate{"rewardChest"};

    Ref<TrainRaceEntryPopup> entryPopup_;
    Ref<TrainRaceCooldownPopup> cooldownPopup_;
    Ref<TrainRaceHowToPlayScreen> howToPlay_;
    Ref<TrainRacePopup> racePopup_;
    Ref<TrainRaceRewardChestAnimation> rewardChest_;
    std::map<std::string, bool> popupLoadsInProgress_;  // by operation
};
