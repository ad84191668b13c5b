/*
 * Moves, turns, scales, fades and counts things over time. A public function pairs a Property,
 * which reads and writes one trait of a target as four numbers, with a way of changing it; Start
 * binds the two and hands them to TweenState. ChangeTo and its kind set a value outright, while
 * ChangeBy adds a share and leaves room for others. NaN, written as Keep, marks a number that is
 * to stay as it is. ChangeTo looks up its missing start values in Begin, so Begin has to come
 * before Show.
 */
#include <array>
#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/motion/TweenState.h"
#include "engine/ui/Image.h"

namespace {

using Value = std::array<float, 4>;

constexpr Value Numbers(Vector3 v) { return {v.x, v.y, v.z, 0}; }
constexpr Vector3 Vector(const Value& v) { return {v[0], v[1], v[2]}; }
constexpr Value Alike(float n) { return {n, n, n, n}; }

// ---- What can be moved ----

struct Property {
    // The pointer must have been made from exactly the class that the functions cast it back to: a
    // Fading for alpha, a Graphic for color, an Image for fill, a SceneObject for the rest.
    // Through void* nothing corrects the address of a base class.
    Value (*read)(const void* target);
    void (*write)(void* target, const Value& value);
    Value (*start)(float number);  // what a single number means
};

// A value that is read and set with one pair of functions.
template <auto Get, auto Set>
constexpr Property Of(Value (*start)(float)) {
    return {[](const void* target) { return Numbers((static_cast<const SceneObject*>(target)->*Get)()); },
            [](void* target, const Value& value) { (static_cast<SceneObject*>(target)->*Set)(Vector(value)); }, start};
}
// For a place, a single number means x alone.
constexpr Value First(float n) { return {n, Keep, Keep, Keep}; }

// Indexed by the space of a Where, so the order has to match its values. PunchMove uses the first.
constexpr Property places[] = {
    Of<&SceneObject::Position, &SceneObject::SetPosition>(First),
    Of<&SceneObject::LocalPosition, &SceneObject::SetLocalPosition>(First),
    Of<&SceneObject::WorldPosition, &SceneObject::SetWorldPosition>(First),
};
// SetScale has overloads, and the cast picks the one that takes a Vector3.
constexpr Property scale = Of<&SceneObject::Scale, static_cast<void (SceneObject::*)(Vector3)>(&SceneObject::SetScale)>(Alike);
constexpr Property size = {
    [](const void* target) { return Numbers(static_cast<const SceneObject*>(target)->Size()); },
    [](void* target, const Value& value) { static_cast<SceneObject*>(target)->SetSize({value[0], value[1]}); }, Alike};
// Angles read from 0 up to 360, whichever way a thing was turned.
constexpr Property angles = {[](const void* target) { return Numbers(static_cast<const SceneObject*>(target)->Angles()); },
                             [](void* target, const Value& value) {
                                 Value turned = value;
                                 // Whole turns are taken off: -90 becomes 270, and 725 becomes 5.
                                 for (float& angle : turned)
                                     if (angle < 0 || angle >= 360) angle -= 360 * std::floor(angle / 360);
                                 static_cast<SceneObject*>(target)->SetAngles(Vector(turned));
                             },
                             [](float n) -> Value { return {Keep, Keep, n, Keep}; }};
constexpr Property alpha = {[](const void* target) { return Alike(static_cast<const Fading*>(target)->Alpha()); },
                            [](void* target, const Value& value) { static_cast<Fading*>(target)->SetAlpha(value[0]); }, Alike};
// A single number as the start means the alpha and leaves red, green and blue alone.
constexpr Property color = {
    [](const void* target) -> Value {
        const Color now = static_cast<const Graphic*>(target)->Color();
        return {now.r, now.g, now.b, now.a};
    },
    [](void* target, const Value& value) { static_cast<Graphic*>(target)->SetColor({value[0], value[1], value[2], value[3]}); },
    [](float n) -> Value { return {Keep, Keep, Keep, n}; }};
constexpr Property fill = {[](const void* target) { return Alike(static_cast<const Image*>(target)->Amount()); },
                           [](void* target, const Value& value) { static_cast<Image*>(target)->SetAmount(value[0]); }, Alike};

// ---- The ways to move it ----

class PropertyChange : public Change {
public:
    // Start sets both of these; until then nothing here may be called. The property is one of the
    // constants above, so the pointer stays valid.
    void* typed = nullptr;
    const Property* property = nullptr;

    void StartAt(const Value& start) override { Set(start); }
    // Goes through the virtual StartAt, so that ChangeTo also remembers a start given as one
    // number.
    void StartAt(float start) override { StartAt(property->start(start)); }

protected:
    Value Now() const { return property->read(typed); }
    // Reads afresh each time and replaces only the numbers that are not NaN. So RotateTo with one
    // angle moves z and lets something else turn x and y meanwhile.
    void Set(const Value& value) {
        Value now = Now();
        for (size_t i = 0; i < now.size(); ++i)
            if (!std::isnan(value[i])) now[i] = value[i];
        property->write(typed, now);
    }
};

// from_ is NaN where no start was given. to_ may be shifted by whole turns, and end_ keeps the
// target as it was asked for.
class ChangeTo : public PropertyChange {
public:
    explicit ChangeTo(const Value& to) : from_(Alike(Keep)), to_(to), end_(to) {}

    void StartAt(const Value& start) override {
        // Kept for Begin, which fills in only what is still NaN, and shown at once.
        from_ = start;
        Set(start);
    }
    void Begin() override {
        // Read here and not when the change is made, so it sets out from wherever the target is by
        // then.
        const Value now = Now();
        for (size_t i = 0; i < now.size(); ++i)
            if (std::isnan(from_[i])) from_[i] = now[i];
        // Compared by address: only the constant angles is a matter of turning.
        if (property == &angles)
            for (size_t i = 0; i < 3; ++i) TakeTheShorterWay(from_[i], to_[i]);
    }
    // The end is set from end_, so neither rounding nor a shifted angle remains.
    void Show(float part) override { Set(part == 1 ? end_ : Between(part)); }

protected:
    Value Between(float part) const {
        Value value;
        for (size_t i = 0; i < value.size(); ++i) value[i] = Lerp(from_[i], to_[i], part);
        return value;
    }

private:
    // From 350 to 10 becomes -10 to 10, a turn of 20 and not of 340; from 0 to 270 becomes 0 to
    // -90. A target of 360 or more either way is left alone, so that full turns can be asked for.
    // A NaN fails each comparison and passes through unchanged.
    static void TakeTheShorterWay(float& from, float& to) {
        from -= 360 * std::round(from / 360);
        if (std::abs(to) >= 360) return;
        while (to - from > 180) to -= 360;
        while (to - from < -180) to += 360;
    }

    Value from_, to_, end_;
};

class Arcs : public ChangeTo {
public:
    Arcs(const Value& to, float power, int jumps) : ChangeTo(to), power_(power), jumps_(std::max(1, jumps)) {}
    void Show(float part) override {
        if (part == 1) return ChangeTo::Show(part);
        // The whole part of jump counts the jumps done, and the rest says how far the present one
        // is. With two jumps, a part of 0.25 is the middle of the first.
        const float jump = part * jumps_, risen = jump - std::floor(jump);
        Value value = Between(part);
        // 4 * risen * (1 - risen) is 0 at both ends of a jump and 1 in its middle, so power is the
        // height above the straight way.
        value[1] += 4 * power_ * risen * (1 - risen);
        Set(value);
    }

private:
    float power_;
    int jumps_;
};

class Flight : public PropertyChange {
public:
    explicit Flight(Path path) : path_(std::move(path)) {}
    // The path alone gives the place, so where the target stood before does not matter.
    void Show(float part) override { Set(Numbers(path_.Along(part))); }

private:
    Path path_;
};

// Adds to whatever else moves the same, and takes back nothing but its own share.
class ChangeBy : public PropertyChange {
public:
    void Begin() override { start_ = written_ = Now(); }

protected:
    // The offset is the whole share so far, not a step since the last call. It is written without
    // the NaN check of Set, so it must hold real numbers.
    void Add(const Value& offset) {
        Value now = Now();
        for (size_t i = 0; i < now.size(); ++i) {
            // Counted from the start while nothing else interferes, so that no rounding adds up.
            if (now[i] != written_[i]) start_[i] = now[i] - added_[i];
            now[i] = start_[i] + offset[i];
        }
        added_ = offset;
        property->write(typed, now);
        // Read back, as the target may keep another number than was written: an angle of 370 is
        // set as 10. Compared with 370, the next call would take that for a foreign movement.
        written_ = Now();
    }

private:
    Value start_{}, written_{}, added_{};
};

class Relative : public ChangeBy {
public:
    explicit Relative(const Value& by) : by_(by) {
        // Keep means no change here, which for an offset is 0.
        for (float& number : by_)
            if (std::isnan(number)) number = 0;
    }
    void Show(float part) override {
        Value offset;
        for (size_t i = 0; i < offset.size(); ++i) offset[i] = by_[i] * part;
        Add(offset);
    }

private:
    Value by_;
};

// 10 a second for 0.25 seconds give 2.5, rounded to 3. At least 2 are needed: with one swing,
// Punch would go from rest to rest and show nothing.
float Swings(int aSecond, double seconds) { return std::max(2.0f, std::round(aSecond * static_cast<float>(seconds))); }

// From one side to the other and back to rest, each swing weaker than the last and a little longer.
class Punch : public ChangeBy {
public:
    Punch(Vector3 by, float swings, float elasticity, Ease ease)
        : by_(Numbers(by)), swings_(swings), elasticity_(elasticity), ease_(std::move(ease)) {}
    void Show(float part) override {
        // The swings take 1, 2, 3 ... shares of the time.
        const float shares = part * swings_ * (swings_ + 1) / 2;
        // Swing n begins after n * (n + 1) / 2 shares, and this solves that for n. With 3 swings
        // there are 6 shares; at half the time 3 have passed, (5 - 1) / 2 = 2, and so the third
        // swing begins.
        const float swing = std::floor((std::sqrt(1 + 8 * shares) - 1) / 2);
        const float into = (shares - swing * (swing + 1) / 2) / (swing + 1);
        // The ease shapes each swing by itself. Rounding in the root can put into slightly outside
        // 0 to 1, hence the clamp.
        const float out = Lerp(Turn(swing), Turn(swing + 1), ease_(std::clamp(into, 0.0f, 1.0f)));
        Value offset;
        // An exact 0 at the end takes back the whole share.
        for (size_t i = 0; i < offset.size(); ++i) offset[i] = part >= 1 ? 0 : by_[i] * out;
        Add(offset);
    }

private:
    // Where it turns around after so many swings.
    float Turn(float swing) const {
        // Rest before the first swing and after the last. With 3 swings it turns at 1, then at
        // -2/3 of the elasticity, then stops at 0.
        if (swing < 1 || swing >= swings_) return 0;
        const float far = 1 - (swing - 1) / swings_;
        return std::fmod(swing, 2.0f) == 1 ? far : -elasticity_ * far;
    }

    Value by_;
    float swings_, elasticity_;
    Ease ease_;
};

class Count : public Change {
public:
    Count(double from, double to, std::function<void(double)> each) : from_(from), to_(to), each_(std::move(each)) {}
    // At the end it passes on to_ itself, as the sum might miss it by rounding.
    void Show(float part) override { each_(part == 1 ? to_ : from_ + (to_ - from_) * part); }

private:
    double from_, to_;
    std::function<void(double)> each_;
};

template <class Way, class Target>
Tween Start(const Ref<Target>& target, const Property& property, double seconds, const Ease& ease, Way way) {
    // The pointer is taken as Target, so the Ref a public function asks for has to be of the class
    // its property casts to.
    way.typed = &*target;
    way.target = target;
    way.property = &property;
    return Tween(TweenState::New(std::make_unique<Way>(std::move(way)), seconds, ease));
}

}

Tween MoveTo(Ref<SceneObject> target, Where to, double seconds, Ease ease) {
    return Start(target, places[to.space], seconds, ease, ChangeTo(Numbers(to.at)));
}
Tween MoveBy(Ref<SceneObject> target, Where by, double seconds, Ease ease) {
    return Start(target, places[by.space], seconds, ease, Relative(Numbers(by.at)));
}
Tween Follow(Ref<SceneObject> target, Path path, double seconds, Ease ease) {
    // Chosen before the path is moved away in the next line.
    const Property& place = places[path.inWorld ? Where::InWorld : Where::FromAnchor];
    return Start(target, place, seconds, ease, Flight(std::move(path)));
}
Tween Jump(Ref<SceneObject> target, Where to, float power, int jumps, double seconds, Ease ease) {
    return Start(target, places[to.space], seconds, ease, Arcs(Numbers(to.at), power, jumps));
}

Tween ScaleTo(Ref<SceneObject> target, Vector3 to, double seconds, Ease ease) {
    return Start(target, scale, seconds, ease, ChangeTo(Numbers(to)));
}
Tween ScaleTo(Ref<SceneObject> target, float to, double seconds, Ease ease) {
    return Start(target, scale, seconds, ease, ChangeTo(Alike(to)));
}
Tween SizeTo(Ref<SceneObject> target, Vector2 to, double seconds, Ease ease) {
    return Start(target, size, seconds, ease, ChangeTo(Numbers(to)));
}

Tween RotateTo(Ref<SceneObject> target, float angle, double seconds, Ease ease) {
    // Only z turns; x and y are kept.
    return Start(target, angles, seconds, ease, ChangeTo({Keep, Keep, angle, Keep}));
}
Tween RotateTo(Ref<SceneObject> target, Vector3 to, double seconds, Ease ease) {
    return Start(target, angles, seconds, ease, ChangeTo(Numbers(to)));
}
Tween RotateBy(Ref<SceneObject> target, float angle, double seconds, Ease ease) {
    return Start(target, angles, seconds, ease, Relative({0, 0, angle, 0}));
}
Tween RotateBy(Ref<SceneObject> target, Vector3 by, double seconds, Ease ease) {
    return Start(target, angles, seconds, ease, Relative(Numbers(by)));
}

Tween FadeTo(Ref<Fading> target, float to, double seconds, Ease ease) {
    return Start(target, alpha, seconds, ease, ChangeTo(Alike(to)));
}
Tween ColorTo(Ref<Graphic> target, Color to, double seconds, Ease ease) {
    return Start(target, color, seconds, ease, ChangeTo({to.r, to.g, to.b, to.a}));
}
Tween FillTo(Ref<Image> target, float to, double seconds, Ease ease) {
    return Start(target, fill, seconds, ease, ChangeTo(Alike(to)));
}

Tween CountTo(Ref<Component> owner, double from, double to, double seconds, std::function<void(double)> each, Ease ease,
              Tween::Here here) {
    // Does without Start, as a count has no property: its numbers go to the given function, and
    // the owner is only named as the target.
    auto count = std::make_unique<Count>(from, to, std::move(each));
    count->target = Ref<Component>(&*owner);
    TweenState& state = TweenState::New(std::move(count), seconds, ease);
    state.from = here;
    return Tween(state);
}

Tween PunchMove(Ref<SceneObject> target, Vector3 by, double seconds, int swings, float elasticity, Ease ease) {
    // The tween itself runs evenly, because Punch divides the time among its swings; the given
    // ease works within each of them.
    return Start(target, places[0], seconds, Ease::Linear, Punch(by, Swings(swings, seconds), elasticity, std::move(ease)));
}
Tween PunchScale(Ref<SceneObject> target, Vector3 by, double seconds, int swings, float elasticity, Ease ease) {
    return Start(target, scale, seconds, Ease::Linear, Punch(by, Swings(swings, seconds), elasticity, std::move(ease)));
}
Tween PunchRotate(Ref<SceneObject> target, Vector3 by, double seconds, int swings, float elasticity, Ease ease) {
    return Start(target, angles, seconds, Ease::Linear, Punch(by, Swings(swings, seconds), elasticity, std::move(ease)));
}
