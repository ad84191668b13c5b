#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Payment;
struct MovieNightPack;

// The movie night event on the home screen.
class MovieNightEventController : public Component {
public:
    static inline Ref<MovieNightEventController> Instance;

    // Opens the popup and plays the claim of a pack that is paid and counted already; tells whether it has opened.
    bool ShowRecoveredPack(const MovieNightPack& /*pack*/, const Payment& /*paid*/) { return NotBuiltYet(); }
    void OnCloseButtonClick() { NotBuiltYet(); }
    void OnCloseMovienNightEventEndedPopup() { NotBuiltYet(); }
    void SetEventUI() { NotBuiltYet(); }
};
