#pragma once

#include <string>

#include "engine/scene/Component.h"

class Button;
class Text;

// "Tap to collect": the whole screen is the button, for as long as it asks. Its template is Rewards/TapPrompt.
class TapPrompt : public Component {
public:
    // Turns the input on and waits for one tap, or for Answer.
    Task<> Ask(std::string words);
    void Answer();

private:
    Ref<Button> TapOpenButton = InScene("TapOpenButton");
    Ref<Text> TapText = InScene("TapText");
    bool isAsking_ = false;
};

// While it lasts the game is busy with a screen of rewards, which may wait for the player as long as they like. However it ends,
// the input is on afterwards.
class RewardShowTime {
public:
    static bool IsOn();

    RewardShowTime();
    RewardShowTime(const RewardShowTime&) = delete;
    ~RewardShowTime();

    void LockInput() const;
};
