#include "engine/ui/Taps.h"

#include <utility>
#include <vector>

#include "engine/input/Input.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Sight.h"

namespace {

// A finger that moves less than this still taps.
constexpr float dragBegins = 18;

struct Finger {
    bool isAllowed = true, isDown = false;
    long cameDown = -1;  // in which frame
    Vector2 place, start;
    Ref<SceneObject> on;        // what it came down on
    Ref<SceneObject> answerer;  // and who answers there
    std::vector<Ref<Component>> pressed;
    Ref<Component> dragged;
    Ref<SceneObject> cover;
} finger;

bool TakesTaps(const Sight::Thing& thing) {
    if (!thing.taps) return false;
    if (thing.graphic) return thing.graphic->TakesTaps();
    // A button whose picture lets taps through does so as well.
    const Ref<Graphic> picture = thing.object->Get<Graphic>();
    return !picture || picture->TakesTaps();
}

bool IsAt(const SceneObject& object, Vector2 place) {
    // What is seen edge on can't be hit.
    return std::abs(object.World().Flat().Area()) > 0.0001f && object.Area().Contains(object.FromWorld(place));
}

const Sight::Thing* TopmostAt(const Sight& sight, Vector2 place) {
    return sight.FromFront([&](const Sight::Thing& thing) {
        return TakesTaps(thing) && IsAt(*thing.object, place) && sight.IsInMask(thing.mask, place);
    });
}

SceneObject* AnswererFrom(SceneObject* object) {
    while (object && !AnswersTaps(*object)) object = object->Parent().Get();
    return object;
}

Ref<SceneObject> AnswererOf(const Sight::Thing& thing) { return thing.interactable ? AnswererFrom(thing.object) : nullptr; }

// Calls something on the components of the object that are a T, or on the nearest object upwards that has any.
template <class T, class Call>
void CallNearest(SceneObject* object, Call call) {
    for (bool found = false; object && !found; object = object->Parent().Get())
        for (const Component* component : std::vector(object->Components()))
            if (auto* one = dynamic_cast<const T*>(component); one && component->IsOn()) {
                found = true;
                call(const_cast<Component&>(*component), const_cast<T&>(*one));
            }
}

void Release() {
    for (const Ref<Component>& component : std::exchange(finger.pressed, {}))
        if (component) Stage::Guard(*component, "OnRelease", [&] { dynamic_cast<HearsPress&>(*component).OnRelease(); });
}

void EndDrag() {
    if (const Ref<Component> dragged = std::exchange(finger.dragged, nullptr))
        Stage::Guard(*dragged, "OnDragEnd", [&] { dynamic_cast<TakesDrags&>(*dragged).OnDragEnd(finger.place); });
}

void Press() {
    finger.start = finger.place;
    finger.isDown = true;
    finger.cameDown = Clock::Frame();
    const Sight::Thing* thing = TopmostAt(Sight::Look(), finger.place);
    finger.on = thing ? thing->object : nullptr;
    finger.answerer = thing ? AnswererOf(*thing) : nullptr;
    if (!thing || !thing->interactable) return;
    CallNearest<HearsPress>(finger.on.Get(), [](Component& component, HearsPress& hears) {
        finger.pressed.push_back(&component);
        Stage::Guard(component, "OnPress", [&] { hears.OnPress(finger.place); });
    });
}

void Move(Vector2 by) {
    if (!finger.isDown) return;
    if (!finger.dragged && finger.on) {
        const Vector2 way = finger.place - finger.start;
        if (way.Length() < dragBegins) return;
        for (SceneObject* object = finger.on.Get(); object && !finger.dragged; object = object->Parent().Get())
            for (Component* component : object->Components()) {
                auto* taker = dynamic_cast<TakesDrags*>(component);
                if (!taker || !component->IsOn() || !taker->CanDrag(way)) continue;
                finger.dragged = component;
                break;
            }
        if (!finger.dragged) return;
        Release();
        finger.answerer = nullptr;
        Stage::Guard(*finger.dragged, "OnDragStart",
                     [&] { dynamic_cast<TakesDrags&>(*finger.dragged).OnDragStart(finger.start); });
        by = way;
    }
    if (const Ref<Component> dragged = finger.dragged)
        Stage::Guard(*dragged, "OnDrag", [&] { dynamic_cast<TakesDrags&>(*dragged).OnDrag(finger.place, by); });
}

bool Lift() {
    if (!std::exchange(finger.isDown, false)) return false;
    Release();
    EndDrag();
    const Ref<SceneObject> answerer = std::exchange(finger.answerer, nullptr);
    if (!answerer || Taps::At(finger.place) != answerer) return false;
    const Ref<Button> button = answerer->Get<Button>();
    if (button && !button->IsInteractable()) return false;
    for (Component* component : std::vector(answerer->Components()))
        if (component->IsOn() && (RoleOf(*component) & Role::AnswersTaps))
            Stage::Guard(*component, "OnTap", [&] { component->OnTap(); });
    return true;
}

}

void Taps::Allow(bool allowed) {
    if (std::exchange(finger.isAllowed, allowed) == allowed || AreHeard()) return;
    finger.isDown = false;
    finger.answerer = nullptr;
    Release();
    EndDrag();
}

bool Taps::AreAllowed() { return finger.isAllowed; }
void Taps::CoverWith(Ref<SceneObject> window) { finger.cover = std::move(window); }
Ref<SceneObject> Taps::Cover() { return finger.cover; }
bool Taps::AreHeard() { return finger.isAllowed || finger.cover; }
Vector2 Taps::Place() { return finger.place; }
bool Taps::HasComeDown() { return finger.cameDown == Clock::Frame(); }
bool Taps::IsDown() { return finger.isDown; }

Ref<SceneObject> Taps::At(Vector2 place) { return At(place, Sight::Look()); }

Ref<SceneObject> Taps::At(Vector2 place, const Sight& seen) {
    const Sight::Thing* thing = TopmostAt(seen, place);
    return thing ? AnswererOf(*thing) : nullptr;
}

bool Taps::WouldReach(const SceneObject& object, Vector2 place) {
    const Sight::Thing* thing = TopmostAt(Sight::Look(), place);
    const Ref<SceneObject> answerer = thing ? AnswererOf(*thing) : nullptr;
    return answerer && (thing->object->IsBelow(object) || AnswererFrom(const_cast<SceneObject*>(&object)) == answerer.Get());
}

bool Taps::Hear(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    if (event.kind > Kind::Scroll) return false;
    const Vector2 by = event.at - std::exchange(finger.place, event.at);
    if (!AreHeard()) return false;
    switch (event.kind) {
        case Kind::Press: Press(); break;
        case Kind::Move: Move(by); break;
        case Kind::Release: return Lift();
        default:
            if (const Sight::Thing* thing = TopmostAt(Sight::Look(), finger.place); thing && thing->interactable) {
                const Ref<SceneObject> on = thing->object;
                CallNearest<TakesDrags>(on.Get(), [&](Component& component, TakesDrags& taker) {
                    Stage::Guard(component, "OnScroll", [&] { taker.OnScroll(event.by); });
                });
            }
    }
    return false;
}
