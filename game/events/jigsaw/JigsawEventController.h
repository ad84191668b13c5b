#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/events/jigsaw/JigsawEventPopup.h"

struct JigsawThemeDetails;
struct JigsawPuzzleEventUserProgress;

// The jigsaw event on the home screen.
class JigsawEventController : public Component {
public:
    static inline Ref<JigsawEventController> Instance;

    Ref<JigsawEventPopup> jigsawEventPopup;
    Shared<JigsawThemeDetails> GetCurrentThemeDetails() const { return NotBuiltYet(); }  // none while no event runs

    Shared<JigsawPuzzleEventUserProgress> GetUserEventProgress() const { return NotBuiltYet(); }
    void SetEventUI() { NotBuiltYet(); }
    std::string GetNextEventStartDate() const { return NotBuiltYet(); }
};
