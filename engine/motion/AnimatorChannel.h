#pragma once

#include <array>
#include <string>

#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"

class Fading;

// One thing that an animator's states change on one object, and how it was before.
class AnimatorChannel {
public:
    enum Kind { Active, At, Turn, Scale, Size, Color, Alpha, Fill, Picture };

    AnimatorChannel(Kind kind, int layer, SceneObject& object, bool isOwn);

    Kind kind;
    int layer;
    Ref<SceneObject> object;
    Ref<Fading> look;  // what has the colour, the alpha or the picture

    bool IsThere() const;
    void Show(const Curve& curve, float time);
    void Show(const NameCurve& curve, float time);
    void Restore();
    void SetRest(const std::string& picture) { restPicture_ = picture; }

private:
    using Value = Curve::Value;
    Value Read() const;
    void Write(const Value& value);
    void Remember();

    bool isOwnPlace_;
    bool isChanged_ = false;
    Value rest_{};
    std::string restPicture_;
    Vector3 written_;
};
