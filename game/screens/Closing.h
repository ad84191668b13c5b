#pragma once

#include <string_view>
#include <type_traits>

#include "engine/scene/SceneObject.h"
#include "game/foundation/Enlist.h"

// How screens close when the player goes back. A screen is known by its tag, and its feature tells the rest in its own folder:
//   ENLIST(Closing::Ways, {"BadgeEquip", Closing::WhenShown, Closing::By<&BadgeEquipPopup::OnOverlayClick>});
namespace Closing {

enum Condition { Always, WhenShown };

struct Way {
    std::string_view tag;
    Condition condition;
    void (*close)(const Ref<SceneObject>& screen);
};

// A popup that several scenes show has a way in each of them; all are asked.
struct AllWays {
    void Add(const Way& way);
    void Close(const Ref<SceneObject>& screen) const;
};
inline AllWays Ways;

// ---- What most ways are made of ----

void Click();
void CloseSound(float delay = 0.1f);
void ClickAndCloseSound();
void CloseWithSound(const Ref<SceneObject>& screen);  // all that most popups need
// Takes it off the stack, also from beneath another. False for a second tap, while it closes.
bool Pop(const Ref<SceneObject>& screen);

template <class Feature, class Result, class... Values>
Feature* OwnerOf(Result (Feature::*)(Values...));

// An operation of a feature that may be absent.
template <auto Operation, auto... Values>
void Call() {
    using Feature = std::remove_pointer_t<decltype(OwnerOf(Operation))>;
    if (Feature::Instance) (Feature::Instance.Get()->*Operation)(Values...);
}
// The same, as a way to close a screen. A feature without an Instance is the screen's own component.
template <auto Operation, auto... Values>
void By(const Ref<SceneObject>& screen) {
    using Feature = std::remove_pointer_t<decltype(OwnerOf(Operation))>;
    if constexpr (requires { Feature::Instance; })
        Call<Operation, Values...>();
    else
        ((*screen->Get<Feature>()).*Operation)(Values...);
}

}
