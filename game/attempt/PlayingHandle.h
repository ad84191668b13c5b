#pragma once

#include <functional>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// A level attempt: from its start to its end, with all offers to go on.
class PlayingHandle : public Component {
public:
    static inline Ref<PlayingHandle> Instance;

    void LevelStart();
    void RestoreGameState() { NotBuiltYet(); }
    void CloseBoosterInfoClick() { NotBuiltYet(); }
    void OnCoinButtonClick(bool /*isPurchaseButton*/) { NotBuiltYet(); }
    void AfterBombBlast() { NotBuiltYet(); }
    void UpdateLevelRetriesCount() { NotBuiltYet(); }
    void LogLevelPrepEvent() { NotBuiltYet(); }
    // Runs the action after this many seconds of real time.
    void SetEvent(std::function<void()> action, float Secounds);
    void OnGameOver() { NotBuiltYet(); }

private:
    void OnCreate() override { Instance = this; }
};
