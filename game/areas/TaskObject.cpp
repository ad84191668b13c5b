#include "game/areas/TaskObject.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/areas/Area.h"
#include "game/areas/TaskController.h"
#include "game/device/AudioManager.h"
#include "game/localization/AreaTexts.h"

COMPONENT(TaskObject, OnSetupButtonClick, ShowTaskLoadedAnimation, CheckCompleteTask, DisableObject);

void TaskObject::Show(const Area& area, int task) {
    _taskNum = task;
    RequireStars = area.Animations[task].RequireStar;
    _imgObj->SetSprite(area.Animations[task].Icon);
    _txtDescription->SetText(LocalizationData::GetAreaDescription(area.AreaID, task));
    _txtGemAmount->SetText(std::to_string(RequireStars));
}

void TaskObject::OnSetupButtonClick() {
    if (!IsDone()) TaskController::Instance->Buy(*this);
}

void TaskObject::ShowAsDone() {
    _btnGetTaskComplete->SetInteractable(false);
    _taskremainingbutton->SetActive(false);
    _taskcompletebutton->SetActive(true);
    AudioManager::Instance->OnPopupOpenSound(0);
    AudioManager::Instance->Play_RightTickSignInTastPopUpClip();
}

Task<> TaskObject::ShowTaskLoadedAnimation() {
    co_await FillTo(imageTickObj, 1, 0.5).After(0.5);
    TickObjParticle->SetActive(true);
}

void TaskObject::CheckCompleteTask() { Get<Animator>()->SetTrigger("IsClose"); }

void TaskObject::DisableObject() {
    TaskController::Instance->ExitCheck();
    SceneObject::Destroy(Object());
}
