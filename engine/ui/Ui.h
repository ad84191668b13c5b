#pragma once

#include <string_view>

#include "engine/scene/Ref.h"

class DrawList;
class SceneObject;
struct InputEvent;

// All that is seen and tapped, as a whole. The frame loop calls it.
namespace Ui {

// Reads what the player did, up to the frame's one tap, and gives it to the objects. Whatever is no finger on the screen
// (the back key, a pause) goes to `other`.
void Tap(void (*other)(const InputEvent&));

// Gathers what is seen, from the back to the front.
void Draw(DrawList& list);

// Has the large pictures of a template drawn before it is shown: see Sprites::AreAllDrawn.
void Prepare(const SceneObject& root);

// Lets the scene fill the screen, and places everything that rows, columns, grids and arcs arrange. Drawing does it by itself.
void Arrange();

// For stories and tests: what is shown under this name ("Popup/CloseBtn" is one below the other) or with this text on it,
// preferably something that can be tapped. None when there is no such thing in sight.
Ref<SceneObject> Find(std::string_view nameOrText);
bool IsVisible(const SceneObject& object);  // drawn, on the screen and not faded out

}
