#include "game/foundation/Extends.h"
#include "engine/sound/Sound.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"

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

}
