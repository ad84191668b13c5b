#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/scene/Component.h"

// One attempt at a level: starts it, afresh or where it was interrupted, counts it when it is lost, and reports what happens in
// it.
class PlayingHandle : public Component {
public:
    using Action = std::function<void()>;

    static inline Ref<PlayingHandle> Instance;

    bool IsLevelFailed = false;
    // Whoever watched one of these sees no other ad at the end of the level.
    bool HasWatchedRewardedAd = false;
    bool HasWatchedPlus3Ad = false;

    void LevelStart();  // the level scene calls it

    // The layout loader calls it for a level that goes on: the counters are as they were.
    void RestoreGameState();
    // Runs the action after this many seconds of real time.
    void SetEvent(Action action, float Secounds);
    // "Level 12", or "Round 3" in the league. `showPrevious`: of the level that was just won.
    std::string GetLevelHeaderText(bool showPrevious) const;

    // ---- The level is lost: PlayingHandle.Lost.cpp ----

    void Lose();  // the cards fall, and then the level-failed popup opens
    void AfterBombBlast();
    void UpdateLevelRetriesCount();  // once for an attempt, by whichever way it is lost
    // Takes part in the climb of Ziraza's castle, which a lost level ends.
    static bool IsClimbingCastle();
    // Tells the train race how the level ended, if there is one. `tag`: for a failure.
    static void NotifyTrainRace(void (*notify)(), const char* tag);

    // ---- Coins, bought or for an ad: PlayingHandle.Coins.cpp ----

    static int CoinsForAd();
    void OnCoinButtonClick(bool isButtonClick);

    // ---- Analytics: PlayingHandle.Analytics.cpp ----

    void LogLevelStartEvent();
    void LogLevelPrepEvent();
    void LogLevelObstacle(const std::string& obstacleName, const std::string& cardCode, std::optional<std::string> extraInfo = {},
                          int value = -1);
    void LogSpecialSpawn(int extraCardCount);
    void LogGiveUpEvent();
    void LogLevelWinEvent();
    void LogLevelLostEvent();
    void LogDaviLevelLoseEvent();
    void LogLevelBuyEconomy(int levelCost);
    void LogButtonClickEvent(const SceneObject& buttonObject, const std::string& ButtonName);
    void LogGameStatusEvent();
    void LogThreeCardsAdButtonClickEvent();
    void LogThreeCardsRewardGrantedEvent();
    void LogGameOverUIViewed();

private:
    void OnCreate() override;
    void OnDestroy() override;

    bool isRetryCounted_ = false;
};
