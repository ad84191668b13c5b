#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

// What the popups of the train race share. One that has the queue's turn gives it back when it is gone, however that comes.
class TrainRaceScreen : public Component {
public:
    virtual void Show();
    bool IsClosing() const { return isClosing_; }

protected:
    void Close(std::function<void()> afterwards = nullptr);               // once; then it is destroyed
    void FollowTimer(std::function<void(const std::string& text)> show);  // now and every second, until it closes
    static std::string StationLabel(int stageIndex);
    static void MarkEndPopupSeen();

    void OnDestroy() override;

    bool hasTurn_ = false;

private:
    bool isClosing_ = false;
};
