#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/screens/Animating.h"
#include "game/screens/InputLock.h"

class Button;
class Text;

// "Tap to collect": the whole screen is the button, for as long as it asks. Its template is Rewards/TapPrompt.
class TapPrompt : public Component {
public:
    // Waits for one tap, or for Answer.
    Task<> Ask(std::string words);
    void Answer();

private:
    Ref<Button> TapOpenButton = InScene("TapOpenButton");
    Ref<Text> TapText = InScene("TapText");
    bool isAsking_ = false;
};

// While it lasts the game is busy with a screen of rewards, which may wait for the player as long as they like. No tap is heard
// but those for which it asks (TapWanted).
class RewardShowTime {
public:
    static bool IsOn();

    RewardShowTime();
    RewardShowTime(const RewardShowTime&) = delete;
    ~RewardShowTime();

private:
    const InputLock quiet_;
    const Animating busy_;
};
