#include "engine/motion/AnimatorChannel.h"

#include "engine/ui/Image.h"

AnimatorChannel::AnimatorChannel(Kind kind, int layer, SceneObject& object, bool isOwn)
    : kind(kind), layer(layer), object(object), isOwnPlace_(isOwn && kind == At) {
    if (kind == Alpha) look = object.Get<FadeGroup>();
    if ((kind == Alpha || kind == Color) && !look) look = object.Get<Graphic>();
    if (kind == Fill || kind == Picture) look = object.Get<Image>();
}

bool AnimatorChannel::IsThere() const { return object && (kind < Color || look); }

AnimatorChannel::Value AnimatorChannel::Read() const {
    const auto numbers = [](Vector3 v) -> Value { return {v.x, v.y, v.z}; };
    switch (kind) {
        case Active: return {static_cast<float>(object->IsActive())};
        case At: return numbers(object->Position());
        case Turn: return numbers(object->Angles());
        case Scale: return numbers(object->Scale());
        case Size: return numbers(object->Size());
        case Alpha: return {look->Alpha()};
        case Fill: return {static_cast<Image&>(*look).Amount()};
        case Color: {
            const ::Color color = static_cast<Graphic&>(*look).Color();
            return {color.r, color.g, color.b, color.a};
        }
        default: return {};
    }
}

void AnimatorChannel::Write(const Value& v) {
    switch (kind) {
        case Active: return object->SetActive(v[0] >= 0.5f);
        case At: return object->SetPosition({v[0], v[1], v[2]});
        case Turn: return object->SetAngles({v[0], v[1], v[2]});
        case Scale: return object->SetScale({v[0], v[1], v[2]});
        case Size: return object->SetSize({v[0], v[1]});
        case Alpha: return look->SetAlpha(v[0]);
        case Fill: return static_cast<Image&>(*look).SetAmount(v[0]);
        case Color: return static_cast<Graphic&>(*look).SetColor({v[0], v[1], v[2], v[3]});
        default: return;
    }
}

void AnimatorChannel::Remember() {
    // Whoever moved the whole thing meanwhile has given it a new place to stand.
    const bool isMoved = isOwnPlace_ && isChanged_ && object->Position() != written_;
    if (isChanged_ && !isMoved) return;
    isChanged_ = true;
    rest_ = Read();
    if (kind == Picture) restPicture_ = static_cast<Image&>(*look).Sprite();
}

void AnimatorChannel::Show(const Curve& curve, float time) {
    Remember();
    Value value = curve.At(time);
    if (kind == At && curve.numbers < 3) value[2] = isOwnPlace_ ? 0 : rest_[2];
    if (kind == Turn && curve.numbers == 1) value = {rest_[0], rest_[1], value[0]};
    if (isOwnPlace_)
        for (size_t i = 0; i < 3; ++i) value[i] += rest_[i];
    Write(value);
    if (isOwnPlace_) written_ = object->Position();
}

void AnimatorChannel::Show(const NameCurve& curve, float time) {
    Remember();
    static_cast<Image&>(*look).SetSprite(curve.At(time));
}

void AnimatorChannel::Restore() {
    if (!isChanged_ || !IsThere()) return;
    if (kind == Picture)
        static_cast<Image&>(*look).SetSprite(restPicture_);
    else if (!isOwnPlace_ || object->Position() == written_)
        Write(rest_);
    isChanged_ = false;
}
