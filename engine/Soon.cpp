// Until the interface and the movements are there. Weak, so that the real ones take their place by themselves.
#include "engine/motion/Tween.h"
#include "engine/ui/Styles.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Ui.h"

#define SOON __attribute__((weak))
SOON void Motion::Advance() {}
SOON void Ui::Tap(void (*)(const InputEvent&)) {}
SOON void Ui::Draw(DrawList&) {}
SOON Ref<SceneObject> Ui::Find(std::string_view) { return nullptr; }
SOON bool Ui::IsVisible(const SceneObject&) { return true; }
SOON void Styles::Load(const std::filesystem::path&) {}
SOON bool Taps::AreAllowed() { return true; }
SOON bool Taps::WouldReach(const SceneObject&, Vector2) { return true; }
SOON Ref<SceneObject> Taps::At(Vector2) { return nullptr; }
