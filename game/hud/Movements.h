#pragma once

#include "engine/scene/Ref.h"

class SceneObject;

// Small movements for anything on the level screen.
namespace Movements {

void Click_Anim(Ref<SceneObject> object);              // pressed like a button
void Object_Bounce_Anim(Ref<SceneObject> object);      // something was added to it
void Object_Scale_Animation(Ref<SceneObject> object);  // pops in
void Obj_Scale_Down_Anim(Ref<SceneObject> object);     // pops out

}
