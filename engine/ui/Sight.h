#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/draw/Geometry.h"

class DrawList;
class FadeGroup;
class Graphic;
class Mask;
class SceneObject;

// What a component is for the screen; the same for all of its class.
namespace Role {
enum { Draws = 1, Fades = 2, Lifts = 4, Masks = 8, HasArea = 16, AnswersTaps = 32, IsLoose = 64, IsEffect = 128 };
}
class Component;
int RoleOf(const Component& component);
bool AnswersTaps(const SceneObject& object);  // by itself, with one of its components

// All that is drawn or takes taps, from the back to the front. It holds until the scene changes, and only then the next look
// walks over the whole scene again.
class Sight {
public:
    struct Thing {
        SceneObject* object;
        Graphic* graphic;  // none: the area of a button or of something that is dragged
        float alpha;       // of all groups around it
        int fade, mask;    // the innermost; -1: none
        bool interactable, taps;
    };

    static Sight& Look();

    template <class Call>
    void FromBack(Call call) const {
        for (const auto& lot : order_)
            for (const Thing& thing : lot->things) call(thing);
    }
    // The first from the front for which `call` holds.
    template <class Call>
    const Thing* FromFront(Call call) const {
        for (auto lot = order_.rbegin(); lot != order_.rend(); ++lot)
            for (auto thing = (*lot)->things.rbegin(); thing != (*lot)->things.rend(); ++thing)
                if (call(*thing)) return &*thing;
        return nullptr;
    }

    bool IsInMask(int mask, Vector2 place) const;
    void SetMask(DrawList& list, int& current, int mask) const;  // ends and begins what lies between the two

private:
    struct Lot {
        int layer, order;
        std::vector<Thing> things;
    };
    struct Mask {
        const ::Mask* mask;
        int outer, depth;
    };
    // Groups often fade or flicker, which is no reason to walk.
    struct Fade {
        const FadeGroup* group;
        int outer;
        float own, all;  // all: with those around it
    };
    // What else a component wants for itself and the things below.
    struct Wish {
        bool interactable = true, taps = true;
        int layer = -1, order = 0;  // -1: that of the things around it
        bool operator==(const Wish&) const = default;
    };
    struct Around;

    static Wish WishOf(const Component& component);
    const Wish& Hear(const Component& component);
    bool HasChanged() const;
    void FollowFades();
    void Walk(SceneObject& object, Around around);
    Lot& LotOf(int layer, int order);
    void BeginMasks(DrawList& list, int from, int to) const;  // `from` lies around `to`

    std::vector<std::unique_ptr<Lot>> order_;  // from the back
    std::vector<Mask> masks_;
    std::vector<Fade> fades_;
    std::vector<std::pair<const Component*, Wish>> wishes_;
    long changes_ = -1;
    int styles_ = -1;
};
