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

// While it lasts the game is busy with a reward. However it ends, the input is on afterwards.
class RewardShowTime {
public:
    RewardShowTime();
    RewardShowTime(const RewardShowTime&) = delete;
    ~RewardShowTime();

    void LockInput() const;
};
