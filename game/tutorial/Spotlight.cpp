/*
 * Brings objects in front of the shade and remembers how to undo that. Each lift changes the layer
 * and order of a canvas or a line and adds a function with the former values to waysBack_, while
 * Enlarge keeps old scales in enlarged_. PutBack uses up both lists, so a repeated call changes
 * nothing.
 */
#include "game/tutorial/Spotlight.h"

#include <ranges>

#include "engine/motion/Line.h"
#include "engine/ui/Canvas.h"
#include "game/foundation/constants/Layers.h"

static constexpr auto Scenery = "tableLayer";  // behind the cards

void Spotlight::Lift(Ref<SceneObject> object, int order) { LiftToLayer(object, Constants::Layers::DEFAULT, order); }

void Spotlight::LiftToLayer(Ref<SceneObject> object, const char* newLayer, int order) {
    Ref<Canvas> canvas = object->Get<Canvas>();
    if (canvas) {
        waysBack_.push_back([canvas, layer = canvas->Layer(), before = canvas->Order(), lifts = canvas->Lifts()] {
            // The object may have been destroyed while it was lifted.
            if (!canvas) return;
            canvas->SetLayer(layer);
            canvas->SetOrder(before);
            canvas->SetLifts(lifts);
        });
    } else {
        canvas = object->Add<Canvas>();
        waysBack_.push_back([canvas] {
            if (canvas) SceneObject::Destroy(*canvas);
        });
    }
    canvas->SetLayer(newLayer);
    canvas->SetOrder(order);
    canvas->SetLifts(true);
}

void Spotlight::LiftWithParts(Ref<SceneObject> object, int order) {
    // The object's own canvas is left to the last step. Lifted to 101, it has its parts at 102, in
    // front of it.
    for (const Ref<Canvas>& part : object->GetAllBelow<Canvas>())
        if (Ref<SceneObject>(part) != object && part->Layer() != Scenery) Lift(part, order + 1);
    Lift(object, order);
}

void Spotlight::LiftLine(Ref<Line> line, int order) {
    waysBack_.push_back([line, layer = line->layer.Get(), before = line->order.Get()] {
        if (!line) return;
        line->layer = layer;
        line->order = before;
    });
    line->layer = std::string(Constants::Layers::DEFAULT);
    line->order = order;
}

void Spotlight::Enlarge(Ref<SceneObject> object, float by) {
    enlarged_.emplace_back(object, object->Scale());
    object->SetScale(object->Scale() + Vector3{by, by, by});
}

void Spotlight::Shrink() {
    for (const auto& [object, scale] : std::exchange(enlarged_, {}))
        if (object) object->SetScale(scale);
}

void Spotlight::PutBack() {
    Shrink();
    const auto ways = std::exchange(waysBack_, {});
    // Last lift first: an object lifted twice noted its first lifted order the second time, and
    // only backwards does it end with its original one.
    for (const auto& putBack : std::views::reverse(ways)) putBack();
}
