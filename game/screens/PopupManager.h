#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Makes the popups of the home screen when they are first needed, and destroys them when they close.
class PopupManager : public Component {
public:
    static inline Ref<PopupManager> Instance;

    bool IsLazyPopup(const Ref<SceneObject>& /*popup*/) const { return NotBuiltYet(); }
    void DestroyLazyPopup(Ref<SceneObject> /*popup*/) { NotBuiltYet(); }
};
