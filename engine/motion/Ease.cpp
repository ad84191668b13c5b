/*
 * Bends the even course of a movement from 0 to 1. Start knows the named shapes in their
 * slow-starting form alone; the call operator fills in the usual strength and period and mirrors
 * Start for the other sides. An ease through points asks a Curve instead, which its copies share
 * and which stays unchanged. Parse and ToText use the same table of names, so a new shape needs
 * its constants, its rows there and a case in Start.
 */
#include "engine/motion/Ease.h"

#include <cmath>
#include <numbers>

#include "engine/data/Json.h"
#include "engine/motion/Curve.h"

// constinit demands that these are set up without running code, so statics elsewhere can use them
// while the program is still starting.
constinit const Ease Ease::Linear{LinearShape, In}, Ease::Flash{FlashShape, In};
constinit const Ease Ease::InSine{Sine, In}, Ease::OutSine{Sine, Out}, Ease::InOutSine{Sine, InOut};
constinit const Ease Ease::InQuad{Quad, In}, Ease::OutQuad{Quad, Out}, Ease::InOutQuad{Quad, InOut};
constinit const Ease Ease::InCubic{Cubic, In}, Ease::OutCubic{Cubic, Out}, Ease::InOutCubic{Cubic, InOut};
constinit const Ease Ease::InQuart{Quart, In}, Ease::OutQuart{Quart, Out}, Ease::InOutQuart{Quart, InOut};
constinit const Ease Ease::InQuint{Quint, In}, Ease::OutQuint{Quint, Out}, Ease::InOutQuint{Quint, InOut};
constinit const Ease Ease::InExpo{Expo, In}, Ease::OutExpo{Expo, Out}, Ease::InOutExpo{Expo, InOut};
constinit const Ease Ease::InCirc{Circ, In}, Ease::OutCirc{Circ, Out}, Ease::InOutCirc{Circ, InOut};
constinit const Ease Ease::InBack{Back, In}, Ease::OutBack{Back, Out}, Ease::InOutBack{Back, InOut};
constinit const Ease Ease::InElastic{Elastic, In}, Ease::OutElastic{Elastic, Out}, Ease::InOutElastic{Elastic, InOut};
constinit const Ease Ease::InBounce{Bounce, In}, Ease::OutBounce{Bounce, Out}, Ease::InOutBounce{Bounce, InOut};

namespace {

// SIDES(Sine) makes three rows: InSine, OutSine and InOutSine.
constexpr struct {
    std::string_view name;
    const Ease* ease;
} names[] = {
    {"Linear", &Ease::Linear},
    {"Flash", &Ease::Flash},
#define SIDES(Shape) \
    {"In" #Shape, &Ease::In##Shape}, {"Out" #Shape, &Ease::Out##Shape}, { "InOut" #Shape, &Ease::InOut##Shape }
    SIDES(Sine),
    SIDES(Quad),
    SIDES(Cubic),
    SIDES(Quart),
    SIDES(Quint),
    SIDES(Expo),
    SIDES(Circ),
    SIDES(Back),
    SIDES(Elastic),
    SIDES(Bounce),
#undef SIDES
};

// A ball that falls and bounces lower each time.
float Fall(float part) {
    // Counted in lengths of the first arc, the arcs end at 1, 2, 2.5 and 2.75 and have the value 1
    // there. The second is lowest at 1.5; half a length away it gives 0.5 * 0.5 + 0.75 = 1, so
    // they join without a gap.
    constexpr float first = 1 / 2.75f;
    if (part < first) return part * part / (first * first);
    const float middle = part < 2 * first ? 1.5f : part < 2.5f * first ? 2.25f : 2.625f;
    const float low = part < 2 * first ? 0.75f : part < 2.5f * first ? 0.9375f : 0.984375f;
    const float from = part - middle * first;
    return from * from / (first * first) + low;
}

}

// Both are replaced, so With(2) also puts the period back to the usual one.
Ease Ease::With(float strength, float period) const {
    Ease other = *this;
    other.strength_ = strength;
    other.period_ = period;
    return other;
}

Ease Ease::Through(const std::vector<Vector2>& points, bool smooth) {
    Curve curve;
    curve.smooth = smooth;
    // The points must come in rising order of x, since Curve::At searches the times and divides by
    // their distances.
    for (Vector2 point : points) {
        curve.times.push_back(point.x);
        curve.values.push_back({point.y});
    }
    Ease ease(Points, In);
    ease.curve_ = std::make_shared<const Curve>(std::move(curve));
    return ease;
}

// Takes part from 0 to 1, with strength and period as the call operator prepares them: asin needs
// a strength of at least 1, and the period is a divisor.
float Ease::Start(float part, float strength, float period) const {
    switch (shape_) {
        case Sine: return 1 - std::cos(part * std::numbers::pi_v<float> / 2);
        case Quad: return part * part;
        case Cubic: return part * part * part;
        case Quart: return part * part * part * part;
        case Quint: return part * part * part * part * part;
        // 0.0009765625 is 2 to the power of -10, so the second term brings the start to exactly 0
        // and is gone at 1.
        case Expo: return std::exp2(10 * (part - 1)) - 0.0009765625f * (1 - part);
        case Circ: return 1 - std::sqrt(1 - part * part);
        // Negative while part is below strength / (strength + 1), about 0.63 for 1.70158: that is
        // the run-up.
        case Back: return part * part * ((strength + 1) * part - strength);
        case Elastic: {
            const float turn = 2 * std::numbers::pi_v<float> / period;
            // At part 1 the sine is -1 / strength, so the product comes to 1.
            return -strength * std::exp2(10 * (part - 1)) * std::sin((part - 1) * turn - std::asin(1 / strength));
        }
        case Bounce: return 1 - Fall(1 - part);
        default: return part;
    }
}

float Ease::operator()(float part) const {
    // Goes before the limits below, since the ends of a curve need not be 0 and 1.
    if (shape_ == Points) return curve_->At(part)[0];
    if (part <= 0) return 0;
    if (part >= 1) return 1;
    if (shape_ == FlashShape) {
        // With a strength of 3, a part of 0.5 gives 1.5 ways: half of the second, which leads
        // back, so 0.5. A strength of 0 counts as one way.
        const float ways = std::max(1.0f, std::round(strength_)) * part, way = std::floor(ways);
        return static_cast<int>(way) % 2 == 0 ? ways - way : 1 - (ways - way);
    }
    float strength = strength_, period = period_;
    if (shape_ == Back) strength = (strength ? strength : 1.70158f) * (side_ == InOut ? 1.525f : 1);
    if (shape_ == Elastic) strength = std::max(strength, 1.0f), period = period ? period : side_ == InOut ? 0.45f : 0.3f;
    if (side_ == In) return Start(part, strength, period);
    // The same shape seen from the end: OutQuad at 0.25 is 1 - 0.75 * 0.75 = 0.4375.
    if (side_ == Out) return 1 - Start(1 - part, strength, period);
    // Each half is the shape at half size: InOutQuad gives 0.125 at 0.25 and 0.875 at 0.75.
    return part < 0.5f ? Start(2 * part, strength, period) / 2 : 1 - Start(2 - 2 * part, strength, period) / 2;
}

std::optional<Ease> Ease::Parse(std::string_view text) {
    const std::string_view name = text.substr(0, text.find(' '));
    for (const auto& known : names)
        if (known.name == name) {
            float numbers[2] = {};  // its strength and its period
            // Numbers that are not given stay 0, which means the usual.
            if (ReadNumbers(text.substr(name.size()), numbers) < 0) return std::nullopt;
            return known.ease->With(numbers[0], numbers[1]);
        }
    std::optional<Curve> curve = Curve::Parse(text);
    // A single value would hold for ever, so a movement needs two.
    if (!curve || curve->times.size() < 2) return std::nullopt;
    Ease ease(Points, In);
    ease.curve_ = std::make_shared<const Curve>(std::move(*curve));
    return ease;
}

std::string Ease::ToText() const {
    std::string text;
    if (curve_) {
        for (size_t i = 0; i < curve_->times.size(); ++i)
            text += (i ? " " : "") + Json(curve_->times[i]).Text() + ":" + Json(curve_->values[i][0]).Text();
        return text + (curve_->smooth ? "" : " line");
    }
    // Shape and side are compared and not the address, so an ease made by With still finds its
    // name.
    for (const auto& known : names)
        if (known.ease->shape_ == shape_ && known.ease->side_ == side_) text = known.name;
    if (strength_) text += " " + Json(strength_).Text();
    return period_ ? text + " " + Json(period_).Text() : text;
}

template <>
bool TextValueType<Ease>::Write(const void* value, JsonWriter& to) {
    to.Text += Json(static_cast<const Ease*>(value)->ToText()).Text();
    return true;
}
template <>
bool TextValueType<Ease>::Read(void* value, const Json& from, JsonReader&) {
    std::optional<Ease> ease = Ease::Parse(from.TextView());
    if (ease) *static_cast<Ease*>(value) = *ease;
    return ease.has_value();
}
