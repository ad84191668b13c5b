#pragma once

#include <functional>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Offers lives to a player who has none left.
class NoLivesPopup : public Component {
public:
    Ref<SceneObject> NoLivesPopupObject;

    void OnNoLivesPopupCloseAction(std::function<void()> /*action*/) { NotBuiltYet(); }
};
