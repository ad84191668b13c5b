#pragma once

#include "engine/scene/Component.h"

class Text;

// Tells a player who has finished the week that it goes on in XL.
class JigsawXlPopup : public Component {
public:
    void OnPlayButtonClick();

private:
    void OnCreate() override;
    void OnEnable() override;
    void TimerHandler(bool isRunning, std::string text);

    Ref<Text> timerText = InScene("Timer/Time"), puzzleTitleText = InScene("WeekTitle");
};
