#include "game/hud/GameUIManager.h"
#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "game/cards/CardsManager.h"

// Cards further right than this are still out of view. Those with two ranks are larger.
void GameUIManager::SetScrollableClamp() {
    float card = Templates::Find(CardsManager::Instance->Card_Template.Get())->Size().x;
    Clamp_x = RightBorder->Position().x - card / 1.5f + 30;
    DoubleValueClamp_x = Clamp_x - 0.175f * card;
    // They have faded if an earlier table of a train was wide too.
    for (const Ref<SceneObject>& border : {LeftBorder, RightBorder}) border->Get<FadeGroup>()->SetAlpha(1);
}

void GameUIManager::StartArrowsAnimation() { LeftBorder->Get<Animator>()->Reset(); }
