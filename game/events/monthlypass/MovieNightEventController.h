#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The movie night event on the home screen.
class MovieNightEventController : public Component {
public:
    static inline Ref<MovieNightEventController> Instance;

    void OnCloseButtonClick() { NotBuiltYet(); }
    void OnCloseMovienNightEventEndedPopup() { NotBuiltYet(); }
    void SetEventUI() { NotBuiltYet(); }
};
