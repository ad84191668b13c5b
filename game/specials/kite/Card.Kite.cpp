#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/cards/Card.h"
#include "game/cards/Flight.h"
#include "game/device/AudioManager.h"
#include "game/match/GameManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/kite/KiteObject.h"

Vector2 Card::KitePlace() const {
    const Ref<KiteObject>& kite = GameManager::Instance->CurrentSelectedKite;
    return kite ? Object().Parent()->FromWorld(Vector2(kite->Object().WorldPosition())) : Vector2();
}

// The card whirls past the kite, cuts its string, and drops onto the waste pile.
Task<> Card::MoveCardMatchingWithKiteAnim() {
    const Vector2 start(Object().Position());
    Vector2 cut = KitePlace();
    if (const Ref<KiteObject>& kite = GameManager::Instance->CurrentSelectedKite)
        cut.x += kite->Object().Size().x * (kite->Object().Parent()->Position().x < 0 ? 1 : -1);
    ProcessConfig::Instance->MovingCards.push_back(Object());  // a lock or a cloth waits for it to land
    CardStartAngelPos = Object().Angles();
    GameManager::Instance->RemoveCanvasFromWildCard(Object());
    Run(FlipAnimationDone_CheckIsRopeCard());

    const Ref<SceneObject> parts[] = {Card_Img->Object(), Shadow->Object()};
    const float whirl = (cut.x > start.x ? -1 : 1) * (std::abs(cut.x - start.x) > 25 ? 600 : 300);
    for (const Ref<SceneObject>& part : parts) {
        RotateBy(part, whirl, 0.55, Ease::OutQuad);
        ScaleTo(part, 0.8f, 0.55);
    }
    AudioManager::Instance->Run(AudioManager::Instance->PlayKiteCutSound());

    bool hasCut = false;
    for (Flight way{Move_Speed * 1.05f}; way.Advance();) {
        if (way.part >= 0.5f && !std::exchange(hasCut, true))
            for (const Ref<SceneObject>& part : parts) {
                Stop(part);
                RotateTo(part, Object().Position().x < 0 ? -360.0f : 360.0f, 0.35, Ease::OutQuad).Then([part] {
                    part->SetAngles({});
                });
                ScaleTo(part, 1, 0.35);
            }
        Object().SetPosition(hasCut ? Flight::OnGreatCircle(cut, {}, way.part * 2 - 1)
                                    : Flight::OnGreatCircle(start, cut, way.part * 2));
        co_await EndOfFrame();
    }

    IsCardKiteClearingCard = false;
    KiteBlockerManager::Instance->AllKiteBlockersFlyOffWhenBoardIsEmpty();
    ComeToRest({});
    Run(Land(nullptr));
}
