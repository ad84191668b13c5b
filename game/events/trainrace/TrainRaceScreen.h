#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

// What the popups of the train race share.
class TrainRaceScreen : public Component {
public:
    virtual void Show();
    bool IsClosing() const { return isClosing_; }

protected:
    void Close(std::function<void()> afterwards = nullptr);               // once; then it is destroyed
    void FollowTimer(std::function<void(const std::string& text)> show);  // now and every second, until it closes
    static std::string StationLabel(int stageIndex);
    static void MarkEndPopupSeen();

private:
    bool isClosing_ = false;
};
