#include "game/foundation/Extends.h"
#include "engine/sound/Sound.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"

namespace Extends {

void BringChildIntoView(ScrollView& instance, const SceneObject& child, int value) {
    Ui::Arrange();
    instance.Content()->SetLocalPosition({value - child.LocalPosition().x, -child.LocalPosition().y, 0});
    const Vector2 position = instance.Position();
    instance.SetPosition({std::clamp(position.x, 0.0f, 1.0f), std::clamp(position.y, 0.0f, 1.0f)});
}

void PlayIfNotPlaying(SoundSource& source) {
    if (!source.IsPlaying()) source.Play();
}

}
