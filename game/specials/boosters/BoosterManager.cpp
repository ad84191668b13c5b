#include "game/specials/boosters/BoosterManager.h"

#include "engine/content/Templates.h"
#include "engine/motion/Sequence.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/hud/WorldUnit.h"

COMPONENT(BoosterManager);

void BoosterManager::Thunder_Booster() { Run(OnBoosterAnimationComplete()); }

Task<> BoosterManager::ThunderAnim(bool callPanda) {
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards)
        if (card->Object().IsActive() && !card->Is_Folded && !card->IsOutsideOfViewArea) Run(CardThunderHitAnim(card));
    co_await Seconds(1.25);
    if (callPanda) Thunder_Booster();
}

static void ShakeCard(Ref<SceneObject> card) {
    const auto to = [&, x = card->Position().x](float step, double seconds) {
        return MoveTo(card, {x + step * WorldUnit, Keep}, seconds);
    };
    Sequence().Append(to(1, 0.125)).Append(to(1, 0.125)).Append(to(-1, 0.25)).Append(to(0, 0.125));
}

Task<> BoosterManager::CardThunderHitAnim(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    const Ref<SceneObject> thunder = Templates::Make(ThunderTemplate.Get(), ThunderParent);
    const Ref<SceneObject> field = Templates::Make(ElectricFieldTemplate.Get(), ThunderParent);
    for (const Ref<SceneObject>& effect : {thunder, field}) effect->SetWorldPosition(card->Object().WorldPosition());
    ShakeCard(card);
    co_await Seconds(1);

    SceneObject::Destroy(thunder);
    ScaleTo(card, 0, 0.5);
    ScaleTo(field, 0, 0.5);
    board.TakeOffTable(card, board.Map_Parent->Parent());
    card->Check_Depended_Cards(true);
    co_await Seconds(0.5);
    SceneObject::Destroy(field);
}
