#include "engine/ui/Sight.h"

#include <algorithm>
#include <unordered_map>

#include "engine/draw/DrawList.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Styles.h"

int RoleOf(const Component& component) {
    static std::unordered_map<const ComponentType*, int> roles;
    const auto [entry, isNew] = roles.try_emplace(&component.Type());
    if (!isNew) return entry->second;
    int& role = entry->second;
    if (dynamic_cast<const Graphic*>(&component)) role |= Role::Draws;
    if (dynamic_cast<const FadeGroup*>(&component)) role |= Role::Fades;
    if (dynamic_cast<const Canvas*>(&component)) role |= Role::Lifts;
    if (dynamic_cast<const ::Mask*>(&component)) role |= Role::Masks;
    if (dynamic_cast<const Button*>(&component) || dynamic_cast<const TakesDrags*>(&component)) role |= Role::HasArea;
    if (dynamic_cast<const Loose*>(&component)) role |= Role::IsLoose;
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
    int mask = -1;
    bool interactable = true, taps = true;
};

Sight& Sight::Look() {
    static Sight sight;
    sight.masks_.clear();
    // Lots are kept, with their room, for the next time; those that nobody used go.
    std::erase_if(sight.order_, [](const auto& lot) { return lot->things.empty(); });
    for (const auto& lot : sight.order_) lot->things.clear();
    for (SceneObject* root : {&Stage::Scene(), &Stage::Kept()})
        sight.Walk(*root, {.lot = &sight.LotOf(Styles::Layer("Default"), 0)});
    return sight;
}

Sight::Lot& Sight::LotOf(int layer, int order) {
    const auto place = std::lower_bound(order_.begin(), order_.end(), std::pair(layer, order),
                                        [](const auto& lot, const auto& at) { return std::pair(lot->layer, lot->order) < at; });
    if (place != order_.end() && (*place)->layer == layer && (*place)->order == order) return **place;
    return **order_.insert(place, std::make_unique<Lot>(layer, order));
}

void Sight::Walk(SceneObject& object, Around around) {
    const auto& components = object.Components();
    int roles = 0;
    for (const Component* component : components)
        if (component->IsOn()) roles |= RoleOf(*component);

    if (roles & (Role::Fades | Role::Lifts | Role::Masks))
        for (const Component* component : components) {
            if (!component->IsOn()) continue;
            const int role = RoleOf(*component);
            if (role & Role::Fades) {
                const auto& group = static_cast<const FadeGroup&>(*component);
                around.alpha *= group.Alpha();
                around.interactable &= group.IsInteractable();
                around.taps &= group.TakesTaps();
            } else if (role & Role::Lifts) {
                const auto& canvas = static_cast<const Canvas&>(*component);
                if (!canvas.Lifts()) continue;
                around.lot = &LotOf(Styles::Layer(canvas.Layer()), canvas.Order());
                around.mask = -1;
            } else if (role & Role::Masks) {
                const int depth = around.mask < 0 ? 1 : masks_[size_t(around.mask)].depth + 1;
                masks_.push_back({&object, static_cast<const ::Mask&>(*component).Radius(), around.mask, depth});
                around.mask = int(masks_.size()) - 1;
            }
        }
    if (around.alpha <= 0) return;

    const auto add = [&](Lot& lot, Graphic* graphic) {
        lot.things.push_back({&object, graphic, around.alpha, around.mask, around.interactable, around.taps});
    };
    if (roles & Role::HasArea) add(*around.lot, nullptr);
    if (roles & Role::Draws)
        for (Component* component : components) {
            if (!component->IsOn() || !(RoleOf(*component) & Role::Draws)) continue;
            auto* graphic = static_cast<Graphic*>(component);
            const std::string* layer = graphic->OwnLayer();
            add(layer ? LotOf(Styles::Layer(*layer), graphic->OwnOrder()) : *around.lot, graphic);
        }
    for (SceneObject* child : object.Children())
        if (child->IsActive()) Walk(*child, around);
}

bool Sight::IsInMask(int mask, Vector2 place) const {
    for (; mask >= 0; mask = masks_[size_t(mask)].outer) {
        const SceneObject& object = *masks_[size_t(mask)].object;
        if (!object.Area().Contains(object.FromWorld(place))) return false;
    }
    return true;
}

void Sight::SetMask(DrawList& list, int& current, int mask) const {
    const auto depth = [&](int of) { return of < 0 ? 0 : masks_[size_t(of)].depth; };
    int common = mask;
    while (common != current)
        if (depth(common) > depth(current)) {
            common = masks_[size_t(common)].outer;
        } else {
            list.EndClip();
            current = masks_[size_t(current)].outer;
        }
    std::vector<int> inner;
    for (int one = mask; one != common; one = masks_[size_t(one)].outer) inner.push_back(one);
    for (auto one = inner.rbegin(); one != inner.rend(); ++one) {
        const Mask& begun = masks_[size_t(*one)];
        list.Clip(begun.object->World().Flat(), begun.object->Area(), begun.radius);
    }
    current = mask;
}
