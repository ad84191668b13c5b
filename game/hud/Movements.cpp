#include "game/hud/Movements.h"

#include "engine/motion/Tween.h"

static const Ease OutBack2 = Ease(Ease::OutBack).With(2);

void Movements::Click_Anim(Ref<SceneObject> object) {
    ScaleTo(object, 0.95f, 0.15, Ease::InSine).Then([object] { ScaleTo(object, 1, 0.15, Ease::OutSine); });
}

void Movements::Object_Bounce_Anim(Ref<SceneObject> object) {
    ScaleTo(object, 1.4f, 0.15).Then([object] { ScaleTo(object, 1, 0.15, Ease::OutBounce); });
}

void Movements::Object_Scale_Animation(Ref<SceneObject> object) {
    object->SetScale(0);
    object->SetActive(true);
    ScaleTo(object, 1, 0.5, OutBack2);
}

void Movements::Obj_Scale_Down_Anim(Ref<SceneObject> object) {
    ScaleTo(object, 0, 0.5, OutBack2).Then([object] { object->SetActive(false); });
}
