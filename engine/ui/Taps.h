#pragma once

#include "engine/draw/Geometry.h"
#include "engine/scene/Ref.h"

class SceneObject;
class Sight;
struct InputEvent;

// Components can derive from these to hear more of the player's finger than OnTap tells.

struct HearsPress {
    virtual void OnPress(Vector2 place) = 0;  // the finger comes down on its object or on something below it
    virtual void OnRelease() {}               // it leaves, wherever it is then, or the press became a drag
};

// The nearest one upwards gets the drag. Places are in design units.
struct TakesDrags {
    virtual bool CanDrag(Vector2 /*by*/) { return true; }  // no: whoever stands above is asked
    virtual void OnDragStart(Vector2 /*from*/) {}
    virtual void OnDrag(Vector2 place, Vector2 by) = 0;
    virtual void OnDragEnd(Vector2 /*place*/) {}
    virtual void OnScroll(Vector2 /*by*/) {}  // the wheel
};

// The player's finger on the screen. Each tap goes to the topmost thing that takes taps, and there to the nearest object
// upwards that answers: by a Button, or by a component's OnTap.
// What takes taps: buttons, whatever is dragged, pictures on an object that answers taps, and pictures with taps="yes".
namespace Taps {

void Allow(bool allowed);  // the game-wide lock: while taps aren't allowed, no finger reaches anything
bool AreAllowed();
// A window over the game that isn't the game's: as long as it exists, taps are heard whatever the lock says.
void CoverWith(Ref<SceneObject> window);
Ref<SceneObject> Cover();
bool AreHeard();  // allowed, or covered

Vector2 Place();  // where the finger is, or was last
bool IsDown();
bool HasComeDown();  // in this frame

// The object that would answer a tap there; none when nothing does.
Ref<SceneObject> At(Vector2 place);
Ref<SceneObject> At(Vector2 place, const Sight& seen);  // for many places at once
// Whether a tap there would reach the object, something below it, or what answers for it, as a button does for its words.
bool WouldReach(const SceneObject& object, Vector2 place);

// One thing that the player did. True when it was a tap: a frame takes no more than one.
bool Hear(const InputEvent& event);

}
