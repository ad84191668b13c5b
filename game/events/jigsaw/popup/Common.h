#pragma once

#include <fmt/format.h>

#include <functional>

#include "game/events/jigsaw/JigsawEventController.h"
#include "game/localization/LocalizationData.h"

class Animator;

// What all of the jigsaw's screens say again and again.
namespace JigsawScreens {

inline JigsawEventController& Jigsaw() { return *JigsawEventController::Instance; }

inline void Show(const Ref<SceneObject>& object, bool isShown = true) { object->SetActive(isShown); }
template <std::derived_from<Component> Widget>
void Show(const Ref<Widget>& widget, bool isShown = true) {
    widget->Object().SetActive(isShown);
}
void Hide(const auto&... widgets) { (Show(widgets, false), ...); }

std::string Words(Localize text, const auto&... values) {
    return fmt::format(fmt::runtime(LocalizationData::GetLocalizedString(text)), values...);
}
// A title that begins with `xlTag` in an XL run, and names the week
std::string WeekTitle(Localize text, const char* xlTag);

void PlayToast(const Ref<Animator>& toast);

}
