#pragma once

#include "engine/scene/Component.h"
#include "game/localization/Localize.h"

class Choice;
class Text;

// The popup that says where stars come from: from the star counter, or because a task costs more than there are.
class EarnStars : public Component {
public:
    static inline Ref<EarnStars> Instance;

    void OnStarButtonClick();
    void OnNotEnoughStarButtonClick();
    void OnStarContiueButtonClick();

private:
    void OnCreate() override { Instance = this; }

    void Open(Localize header, const char* picture);

    Ref<SceneObject> Popup = InScene("EarnStars");
    Ref<Text> EarnStarHeaderText = InScene("EarnStars/Ribbon/Title");
    Ref<Choice> EarnStarCenterImage = InScene("EarnStarCenterImage");
};
