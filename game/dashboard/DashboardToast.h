#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

class Text;

// The one short message that floats over the home screen, for three seconds. It gives way at once to any popup.
class DashboardToast : public Component {
public:
    static inline Ref<DashboardToast> Instance;

    // For the caller to run. `onComplete` follows when the message has gone, also when another took its place.
    Task<> Show(std::string message, std::function<void()> onComplete = nullptr);
    // For what a popup has to say itself: only the next popup drives it away.
    Task<> ShowAbovePopups(std::string message);
    void Hide();
    bool IsShown() const;

private:
    void OnCreate() override;
    Task<> Display(std::string message, bool givesWay);

    Ref<SceneObject> Bubble = InScene("Bubble");
    Ref<Text> toast = InScene("Bubble/Text");
    Setting<Vector2> UnderPopups{"UnderPopups"};  // where the bubble stands then
    int messages_ = 0;                            // so far; only the latest may hide the bubble
};
