#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "game/foundation/Extends.h"

namespace Extends {

void BringChildIntoView(ScrollView& instance, const SceneObject& child, int value) {
    Ui::Arrange();
    const SceneObject& view = instance.Object();
    const Vector2 corner = view.FromWorld(child.ToWorld({child.Area().x, child.Area().Top()}));
    SceneObject& content = *instance.Content();
    const Vector3 before = content.Position();
    content.SetPosition(before + Vector3{view.Area().x + float(value) - corner.x, view.Area().Top() - corner.y, 0});
    const Vector2 position = instance.Position();
    // The view itself moves the content: as far as its ends allow, and only the way it scrolls.
    content.SetPosition(before);
    instance.SetPosition(position);
}

void PlayIfNotPlaying(SoundSource& source) {
    source.Resume();
    if (!source.IsPlaying()) source.Play();
}

void SetAnimateDisable(Ref<SceneObject> object) {
    ScaleTo(object, 0, 0.5).Then([object] { object->Parent()->SetActive(false); });
}

void SortList(List<Ref<SceneObject>>& objects, Vector3 place) {
    std::ranges::stable_sort(objects, {}, [&](const Ref<SceneObject>& one) { return (one->WorldPosition() - place).Length(); });
}

Vector3 DirectionTo(const SceneObject& source, Vector3 destination) {
    const Vector3 way = destination - source.WorldPosition();
    return way.Length() > 1e-05f ? way / way.Length() : Vector3();
}

void RotateToDir(SceneObject& object, Vector3 lookDir, float share) {
    constexpr float ToDegrees = 57.29578f;
    const Vector3 to{std::atan2(-lookDir.y, std::hypot(lookDir.x, lookDir.z)) * ToDegrees,
                     std::atan2(lookDir.x, lookDir.z) * ToDegrees, 0};
    const Vector3 from = object.WorldAngles(), way = to - from;
    const auto shorter = [](float angle) { return std::remainder(angle, 360.0f); };
    object.SetWorldAngles(from + Vector3{shorter(way.x), shorter(way.y), shorter(way.z)} * std::clamp(share, 0.0f, 1.0f));
}

}
