#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class Text;

// A bubble that pops up, and leaves at the player's next touch or after a while. It stands on kit/Tooltip, which starts hidden
// and may hold anything in place of words.
//   seconds  how long it stays untouched; 0: for ever
//   below    stands below what it points at, where what is above must stay readable
class Tooltip : public Component {
public:
    Event<> Closed;

    void SetWords(std::string keyOrWords);
    // Stands above the object with its tail on it, on the other side where there is no room, and never beyond the screen's sides.
    void PointAt(const SceneObject& target);

    void Show();
    void Hide();
    void Toggle();  // for the button that calls it: the touch that has just closed it doesn't open it again
    bool IsShown() const { return isShown_; }

private:
    void OnLateFrame() override;
    void OnDisable() override;

    Ref<Text> Words = InScene("Words");
    Ref<SceneObject> Tail = InScene("Tail");
    Setting<float> seconds_{"seconds", 3};
    Setting<bool> below_{"below"};

    std::optional<Vector2> largest_;  // as the template made it
    bool isShown_ = false;
    double shownAt_ = 0;  // in real time
    double touchedAt_ = -1;
};
