#pragma once

#include <functional>
#include <initializer_list>

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/dashboard/PopupName.h"
#include "game/screens/TriggerName.h"

// The queue of popups that open by themselves on the home screen.
class DashboardAutoOpen : public Component {
public:
    static inline Ref<DashboardAutoOpen> Instance;

    struct Candidate {
        PopupName popupName;
    };
    Shared<Candidate> CurrentEvent;  // the one whose popup is open; may be absent

    static float GetPopupScore(PopupName /*popup*/) { return NotBuiltYet(); }
    void OnTriggerChange(TriggerName /*trigger*/) { NotBuiltYet(); }
    // The popup that the queue opened has closed: the next one may come.
    void OnEventComplete() { NotBuiltYet(); }
    static void GoOn();  // the same, where there may be no queue
    // For a popup that the queue may have opened: GoOn if it has, else nothing.
    static std::function<void()> GoOnIfCurrent(std::initializer_list<PopupName> names);
};
