#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/dashboard/PopupName.h"
#include "game/startup/TriggerName.h"

// The queue of popups that open by themselves on the home screen.
class DashboardAutoOpen : public Component {
public:
    static inline Ref<DashboardAutoOpen> Instance;

    struct Candidate {
        PopupName popupName;
    };
    Shared<Candidate> CurrentEvent;  // the one whose popup is open; may be absent

    void OnTriggerChange(TriggerName /*trigger*/) { NotBuiltYet(); }
    // The popup that the queue opened has closed: the next one may come.
    void OnEventComplete() { NotBuiltYet(); }
};
