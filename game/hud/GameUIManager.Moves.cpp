#include "game/hud/GameUIManager.h"
#include "engine/motion/Tween.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"

static const Ease OutBack2 = Ease(Ease::OutBack).With(2);

// Whatever moved when the button was pressed, afterwards the game isn't busy with it any more.
void GameUIManager::Click_Anim(Ref<SceneObject> object) {
    ScaleTo(object, 0.95f, 0.15, Ease::InSine).Begin([] { ProcessConfig::Instance->IsAnimationPlaying = false; }).Then([object] {
        ScaleTo(object, 1, 0.15, Ease::OutSine).Then([] { ProcessConfig::Instance->IsAnimationPlaying = false; });
    });
}

void GameUIManager::Object_Bounce_Anim(Ref<SceneObject> object) {
    ScaleTo(object, 1.4f, 0.15).Then([object] { ScaleTo(object, 1, 0.15, Ease::OutBounce); });
}

void GameUIManager::Object_Scale_Animation(Ref<SceneObject> object) {
    object->SetScale(0);
    object->SetActive(true);
    ScaleTo(object, 1, 0.5, OutBack2);
}

void GameUIManager::Obj_Scale_Down_Anim(Ref<SceneObject> object) {
    ScaleTo(object, 0, 0.5, OutBack2).Then([object] { object->SetActive(false); });
}

void GameUIManager::UI_Scale_Y_Animation(Ref<SceneObject> object) { Extends::OpenPopup(object); }
void GameUIManager::UI_Scale_Y_Down_Anim(Ref<SceneObject> object) { Extends::ClosePopup(object, true); }
