#pragma once

#include <functional>
#include <string>

#include "engine/scene/Ref.h"
#include "game/localization/Localize.h"

class Image;
class SceneObject;

// What the screens of the stamp collection do alike.
namespace StampScreens {

// With their sounds
void Open(Ref<SceneObject> popup, std::function<void()> onComplete = nullptr);
void Close(Ref<SceneObject> popup);

void Dress(const Ref<Image>& image, const std::string& sprite);  // with a season's sprite, if it brings one
std::string Say(Localize text, const std::string& first, const std::string& second = "");

}
