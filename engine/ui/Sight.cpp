/*
 * Keeps a flat list of what is drawn or can be touched, sorted into lots by layer and order, from
 * back to front. Look hands out one shared list: while the scene stands still it only refreshes
 * alphas, otherwise it clears everything and walks both roots again. The walk carries what
 * surrounds an object down the tree and notes fades and masks in vectors, where things refer to
 * them by index. Those indices hold only until the next walk.
 */
#include "engine/ui/Sight.h"

#include <algorithm>
#include <unordered_map>

#include "engine/draw/DrawList.h"
#include "engine/motion/Effect.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Styles.h"

int RoleOf(const Component& component) {
    static std::unordered_map<const ComponentType*, int> roles;
    // A new entry starts at 0, so the casts below run once for each class and later calls only
    // look it up. One class can have several roles.
    const auto [entry, isNew] = roles.try_emplace(&component.Type());
    if (!isNew) return entry->second;
    int& role = entry->second;
    if (dynamic_cast<const Graphic*>(&component)) role |= Role::Draws;
    if (dynamic_cast<const FadeGroup*>(&component)) role |= Role::Fades;
    if (dynamic_cast<const Canvas*>(&component)) role |= Role::Lifts;
    if (dynamic_cast<const ::Mask*>(&component)) role |= Role::Masks;
    if (dynamic_cast<const Button*>(&component) || dynamic_cast<const TakesDrags*>(&component)) role |= Role::HasArea;
    if (dynamic_cast<const Loose*>(&component)) role |= Role::IsLoose;
    if (dynamic_cast<const Effect*>(&component)) role |= Role::IsEffect;
    if (component.Type().answers & ComponentType::Tap) role |= Role::AnswersTaps;
    return role;
}

bool AnswersTaps(const SceneObject& object) {
    return std::ranges::any_of(object.Components(), [](const Component* component) {
        return component->IsOn() && (RoleOf(*component) & Role::AnswersTaps);
    });
}

// What the things above an object do to it.
struct Sight::Around {
    Lot* lot;
    float alpha = 1;
    int fade = -1, mask = -1;
    bool interactable = true, taps = true;
};

Sight::Wish Sight::WishOf(const Component& component) {
    const int role = RoleOf(component);
    if (role & Role::Fades) {
        const auto& group = static_cast<const FadeGroup&>(component);
        return {.interactable = group.IsInteractable(), .taps = group.TakesTaps()};
    }
    if (role & Role::Lifts) {
        const auto& canvas = static_cast<const Canvas&>(component);
        return canvas.Lifts() ? Wish{.layer = Styles::Layer(canvas.Layer()), .order = canvas.Order()} : Wish();
    }
    // Walk asks this only for effects that also draw, besides the two kinds above, so the cast to
    // Graphic holds.
    const auto& effect = static_cast<const Graphic&>(component);
    const std::string* layer = effect.OwnLayer();
    return layer ? Wish{.layer = Styles::Layer(*layer), .order = effect.OwnOrder()} : Wish();
}

// The reference points into wishes_ and holds only until the next call, which may move the
// vector's contents.
const Sight::Wish& Sight::Hear(const Component& component) { return wishes_.emplace_back(&component, WishOf(component)).second; }

bool Sight::HasChanged() const {
    // The stage's counter is compared first, so the stored pointers below are followed only while
    // it is unchanged. A fade from 0.4 to 0.7 needs no walk, but one to or from 0 does, because
    // the walk leaves out what is invisible.
    return changes_ != Stage::Changes() || styles_ != Styles::Version() ||
           std::ranges::any_of(wishes_, [](const auto& heard) { return WishOf(*heard.first) != heard.second; }) ||
           std::ranges::any_of(fades_, [](const Fade& fade) { return (fade.group->Alpha() > 0) != (fade.own > 0); });
}

void Sight::FollowFades() {
    if (std::ranges::all_of(fades_, [](const Fade& fade) { return fade.group->Alpha() == fade.own; })) return;
    for (Fade& fade : fades_) {
        fade.own = fade.group->Alpha();
        // Walk notes outer groups before inner ones, so the outer product is already new here: 0.5
        // around 0.4 gives 0.2.
        fade.all = fade.outer < 0 ? fade.own : fades_[size_t(fade.outer)].all * fade.own;
    }
    for (const auto& lot : order_)
        for (Thing& thing : lot->things)
            if (thing.fade >= 0) thing.alpha = fades_[size_t(thing.fade)].all;
}

Sight& Sight::Look() {
    static Sight sight;
    if (!sight.HasChanged()) {
        sight.FollowFades();
        return sight;
    }
    sight.changes_ = Stage::Changes();
    sight.styles_ = Styles::Version();
    sight.wishes_.clear();
    sight.masks_.clear();
    sight.fades_.clear();
    // Lots are kept, with their room, for the next time; those that nobody used go.
    std::erase_if(sight.order_, [](const auto& lot) { return lot->things.empty(); });
    // Emptied only after the unused lots were erased; the other way round, every lot would look
    // unused.
    for (const auto& lot : sight.order_) lot->things.clear();
    // Both roots start in the same lot, so within it the kept objects come after those of the
    // scene and lie in front.
    for (SceneObject* root : {&Stage::Scene(), &Stage::Kept()})
        sight.Walk(*root, {.lot = &sight.LotOf(Styles::Layer("Default"), 0)});
    return sight;
}

// Finds or inserts the lot at its sorted place. The layer counts before the order: layer 1 with
// order 5 lies behind layer 2 with order -3. Lots are held by pointer, so one that Walk is still
// using stays where it is when another is inserted.
Sight::Lot& Sight::LotOf(int layer, int order) {
    const auto place = std::lower_bound(order_.begin(), order_.end(), std::pair(layer, order),
                                        [](const auto& lot, const auto& at) { return std::pair(lot->layer, lot->order) < at; });
    if (place != order_.end() && (*place)->layer == layer && (*place)->order == order) return **place;
    return **order_.insert(place, std::make_unique<Lot>(layer, order));
}

// `around` is a copy, so what an object adds reaches its children but not its siblings.
void Sight::Walk(SceneObject& object, Around around) {
    const auto& components = object.Components();
    int roles = 0;
    for (const Component* component : components)
        if (component->IsOn()) roles |= RoleOf(*component);

    // Groups, canvases and masks are handled before anything is added, so they also affect
    // graphics that stand before them on the same object.
    if (roles & (Role::Fades | Role::Lifts | Role::Masks))
        for (const Component* component : components) {
            if (!component->IsOn()) continue;
            const int role = RoleOf(*component);
            if (role & (Role::Fades | Role::Lifts)) {
                const Wish& wish = Hear(*component);
                if (role & Role::Fades) {
                    const auto& group = static_cast<const FadeGroup&>(*component);
                    around.alpha *= group.Alpha();
                    fades_.emplace_back(&group, around.fade, group.Alpha(), around.alpha);
                    around.fade = int(fades_.size()) - 1;
                }
                around.interactable &= wish.interactable;
                around.taps &= wish.taps;
                if (wish.layer < 0) continue;
                around.lot = &LotOf(wish.layer, wish.order);
                // A lifted object leaves the masks around it, but keeps their alpha and taps. A
                // mask that follows on the same object applies again.
                around.mask = -1;
            } else if (role & Role::Masks) {
                const int depth = around.mask < 0 ? 1 : masks_[size_t(around.mask)].depth + 1;
                masks_.push_back({static_cast<const ::Mask*>(component), around.mask, depth});
                around.mask = int(masks_.size()) - 1;
            }
        }
    // Comes after the group was noted in fades_, so HasChanged can tell when it becomes visible
    // again.
    if (around.alpha <= 0) return;

    const auto add = [&](Lot& lot, Graphic* graphic) {
        lot.things.emplace_back(&object, graphic, around.alpha, around.fade, around.mask, around.interactable, around.taps);
    };
    // Added before the object's own graphics and its children, so within the same lot a search
    // from the front meets those first.
    if (roles & Role::HasArea) add(*around.lot, nullptr);
    if (roles & Role::Draws)
        for (Component* component : components) {
            const int role = RoleOf(*component);
            if (!component->IsOn() || !(role & Role::Draws)) continue;
            const Wish wish = role & Role::IsEffect ? Hear(*component) : Wish();
            add(wish.layer < 0 ? *around.lot : LotOf(wish.layer, wish.order), static_cast<Graphic*>(component));
        }
    for (SceneObject* child : object.Children())
        if (child->IsActive()) Walk(*child, around);
}

bool Sight::IsInMask(int mask, Vector2 place) const {
    // Climbs from the innermost mask outwards; the place has to lie in every one. Without a mask
    // it is inside.
    for (; mask >= 0; mask = masks_[size_t(mask)].outer) {
        const SceneObject& object = masks_[size_t(mask)].mask->Object();
        if (!object.Area().Contains(object.FromWorld(place))) return false;
    }
    return true;
}

void Sight::BeginMasks(DrawList& list, int from, int to) const {
    if (to == from) return;
    const auto& [mask, outer, depth] = masks_[size_t(to)];
    // The outer masks begin first, so that clips are nested as the objects are.
    BeginMasks(list, from, outer);
    list.Clip(mask->Object().World().Flat(), mask->Object().Area(), mask->Radius());
}

void Sight::SetMask(DrawList& list, int& current, int mask) const {
    const auto depth = [&](int of) { return of < 0 ? 0 : masks_[size_t(of)].depth; };
    int common = mask;
    // Climbs from both sides to the nearest mask they share, ending clips on the way. From B to C,
    // both inside A, B is ended, A stays, and only C is begun.
    while (common != current)
        if (depth(common) > depth(current)) {
            common = masks_[size_t(common)].outer;
        } else {
            list.EndClip();
            current = masks_[size_t(current)].outer;
        }
    BeginMasks(list, common, mask);
    current = mask;
}
