#pragma once

#include <functional>

#include "engine/scene/Component.h"

// Shows a player who leaves a level what it did for their climb through Ziraza's castle. There is one only in a level.
class ZerirarCastleGameManager : public Component {
public:
    static inline Ref<ZerirarCastleGameManager> Instance;

    bool ShouldShowZerirarCastleProgress() const;
    // Ends when the castle is on its way to the screen. `action` leads on from there, whether it could be shown or not.
    Task<> ShowZerirarCastle(bool isWin, std::function<void()> action);
    void ZerirarCastleProgressionCompleted() const;  // once for the castle, and once more for its prize
    static void LeadOn(void (*atHome)() = [] {});    // what follows the castle, in a level or at home

    bool ShouldShowTimer = false;

private:
    void OnCreate() override;

    std::function<void()> onward_;
};
