#pragma once

#include <string>

#include "engine/scene/Component.h"

class Image;
class Text;

// A reward that rises from a collected day and fades.
class DailyRewards : public Component {
public:
    void SetIcon(const std::string& sprite);
    void SetText(const std::string& text);
    void CollectReward(float PopInTime) { Run(PopRewards(PopInTime)); }
    void CollectSign() { Stamp(Object()); }

    static void Stamp(SceneObject& sign);  // its first child comes down on it while its fade group appears

private:
    Task<> PopRewards(float WaitTill);

    Ref<Image> Icon = InScene("Icon");
    Ref<Text> Count = InScene("Count");
};

// A tip that lists what is in a gift.
struct DailyBonusInfoPopup : Component {
    Ref<SceneObject> InfoPopup = InScene("InfoPopup");
};
