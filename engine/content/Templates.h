#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

// Screens, popups and all their pieces, as written in content/templates/. A template's path there, without ".xml", is its name.
//
// Placement attributes:  at="x y"  size="w h"  turn="degrees"  scale="1.2"  pivot and anchor in words or numbers
//   anchor: left right top bottom in any order, "fill" stretches over what the words leave open ("fill", "top fill", "left
//   fill"); or numbers: "0.25 1" for a point, "0 0.5 1 0.5" from one point to another. Middle unless said; so is the pivot. A
//   stretched object's size is added to the stretch: anchor="fill" size="-40 -40" leaves 20 units at each side.
// Variables:  takes="title, look=go, size=900 600" stands on the root: {title} must be given, the others have a value without it.
//   An attribute whose {...} comes out empty is as good as not written. Placement attributes that a template doesn't take go to
//   its root.
// Settings:  an attribute of the component; yes and no are as good as true and false. A list takes the elements of its name.
namespace Templates {

// The loaded template: an inactive tree outside any scene. None when it is missing or broken, which is reported once.
Ref<SceneObject> Find(std::string_view path);

// A clone of it, below `parent` or in the scene.
Ref<SceneObject> Make(std::string_view path, Ref<SceneObject> parent = nullptr);

// A clone of it in place of the scene that is shown. When there is none, that scene stays.
Ref<SceneObject> MakeScene(std::string_view path);

// The same in two steps, for two frames: a clone that stands on the shelf takes the scene's place later.
void ShowScene(SceneObject& scene);

bool Exists(std::string_view path);  // without loading it
void Unload(std::string_view path);  // it is read again when it is needed next
void UnloadAll();
std::vector<std::string> All();  // sorted
std::vector<std::string> AllLoaded();

}
