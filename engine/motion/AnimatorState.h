#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/motion/Curve.h"

// What a template says of an animator; see Animator.

struct AnimatorKey {
    std::string Of;
    Curve Active, At, Turn, Scale, Size, Color, Alpha, Fill;
    NameCurve Sprite;
    FIELDS((Of, Key("of")), (Active, Key("active")), (At, Key("at")), (Turn, Key("turn")), (Scale, Key("scale")),
           (Size, Key("size")), (Color, Key("color")), (Alpha, Key("alpha")), (Fill, Key("fill")), (Sprite, Key("sprite")))
};

struct AnimatorEvent {
    float At = 0;
    std::string Call;
    FIELDS((At, Key("at")), (Call, Key("call")))
};

struct AnimatorState {
    std::string Name, On, Next;
    float Time = 0;
    bool Loop = false;
    int Layer = 0;
    List<AnimatorKey> Keys;
    List<AnimatorEvent> Events;
    FIELDS((Name, Key("name")), (Time, Key("time")), (Loop, Key("loop")), (Layer, Key("layer")), (On, Key("on")),
           (Next, Key("next")), (Keys, Key("key")), (Events, Key("event")))

    float Length() const;
};

struct AnimatorWear {
    std::string Of, Sprite;
    FIELDS((Of, Key("of")), (Sprite, Key("sprite")))
};

struct AnimatorSkin {
    std::string Name;
    List<AnimatorWear> Wears;
    FIELDS((Name, Key("name")), (Wears, Key("wear")))
};
