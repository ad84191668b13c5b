#include "game/cards/SplineMove.h"

#include "engine/data/Random.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "game/cards/Flight.h"
#include "game/device/AudioManager.h"
#include "game/match/StreakRewardManager.h"
#include "game/specials/undo/UndoManager.h"

COMPONENT(SplineMove);

void SplineMove::OnEnable() {
    if (EndPoint) Run(Fly());
}

Task<> SplineMove::Fly() {
    Move_Speed = Random::Between(1, 1.6f);
    Object().SetLocalPosition({static_cast<float>(Random::Range(-7, 7)), static_cast<float>(Random::Range(-3, 3)), 0});
    const Vector2 start(Object().WorldPosition()), end(EndPoint->WorldPosition());
    const Vector2 control{(start.x + end.x) / 2, start.y - Random::Between(15, 30)};
    for (Flight way{Move_Speed, 0.035f}; way.Advance();) {
        Object().SetWorldPosition(Flight::OnCurve(start, control, end, way.part));
        co_await EndOfFrame();
    }
    if (IsMoving(EndPoint) || UndoManager::Instance->Is_Undo_Task_Running) co_return;
    if (StreakRewardManager::Instance->CoinBlast_PS) StreakRewardManager::Instance->CoinBlast_PS->Play();
    PunchScale(EndPoint, {-0.2f, -0.2f, -0.2f}, 0.1, 5, 0.5f).Then([target = EndPoint] {
        AudioManager::Instance->Play_CoinCollectFromTreasureBoxClip();
        target->SetScale(1);
    });
}
