#include "game/specials/drape/Drapes.h"

#include "engine/motion/Curve.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Trail.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/OutOfMoves.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ParticlePoolHelper.h"
#include "game/hud/WorldUnit.h"
#include "game/match/GameManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/Specials.h"
#include "game/specials/drape/Drape.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/rope/Ropes.h"
#include "game/specials/undo/UndoManager.h"

COMPONENT(Drapes);

void Drapes::OnCreate() {
    Instance = this;
    BoardManager::CreateParticlePool(Constants::PoolKeys::PARTICLE_SUIT_EXPLODE, SuitExplode);
    BoardManager::CreateParticlePool(Constants::PoolKeys::PARTICLE_SUIT_EXPLODE_1, SuitExplode1);
}

Task<> Drapes::On_Color_Card_Match(Ref<Card> card) {
    const Unrest::Work lifting(IsColorCardAnimationRunning);
    GameManager::Instance->RemoveCanvasFromCard(card);
    co_await NextFrame();
    BoardManager::Instance->Is_Card_Draw = true;
    AudioManager::Instance->Play_CardUnlockClip();
    GameManager::HideHints();
    co_await ColorCardClickAnim_WithHeadCard(card);
}

// The waste card sweeps over the cloth, takes it along, and flies off the screen.
Task<> Drapes::ColorCardClickAnim_WithHeadCard(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    UndoManager::Instance->Clear_UndoData();
    co_await board.WasteCardAtRest();
    const GameStateManager::Clone before;  // the waste card and the cloth are gone, or neither
    board.Is_Card_Draw = true;
    const float x = card->Object().WorldPosition().x / WorldUnit;
    targetPosition = x >= 5 ? Vector3{-50, 70, 30} : Vector3{50, 90, 30};
    const Ref<SceneObject> waste = game.Head_Card->Object();
    board.HideShadowOfLastWasteCard();
    game.AddCanvasInWildCard(waste, 27);
    co_await NextFrame();

    SceneObject& trail = ColorCardTrail->Object();
    trail.SetWorldPosition(waste->WorldPosition());
    trail.SetActive(true);
    RotateTo(waste, Vector3{0, x <= 0 ? -70.0f : 70.0f, 0}, 0.3);
    ScaleTo(waste, 0.5f, 1);
    Run(GoByTheRoute(card));
    co_await Seconds(0.2);

    const bool hasTwoSuits = card->Get<Drape>()->colorCardType > ColorCardTypes::Clubs;
    PlaySuitExplosion(*card);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    const Running lifted = Run(Drape::DisableColorCard(card, [=, this] { CountClothMove(card, hasTwoSuits); }));
    co_await Seconds(0.7);

    trail.SetActive(false);
    waste->SetActive(false);
    if (board.ConsumeWasteCard()) board.EnablePlaying();
    KiteBlockerManager::Instance->AllKiteBlockersFlyOffWhenBoardIsEmpty();  // it may be tied to a card under a cloud
    co_await lifted;
}

Task<> Drapes::GoByTheRoute(Ref<Card> card) {
    constexpr float SpeedModifier = 2;
    const Ref<SceneObject> waste = GameManager::Instance->Head_Card->Object();
    const Vector3 start = waste->WorldPosition(), cloth = card->Object().WorldPosition(), end = targetPosition * WorldUnit;
    float bend = CalculateX((cloth.x - start.x) / WorldUnit);
    bend += bend > 0 ? 2 : -2;
    const Vector3 below = cloth + Vector3{-bend, -5, 0} * WorldUnit, above = cloth + Vector3{-bend, 5, 0} * WorldUnit;

    for (float t = 0; t < 1;) {
        t += Clock::Delta() * SpeedModifier;
        const float u = 1 - t;
        const Vector3 place = start * (u * u * u) + below * (3 * u * u * t) + above * (3 * u * t * t) + end * (t * t * t);
        waste->SetWorldPosition(place);
        ColorCardTrail->Object().SetWorldPosition(place);
        co_await EndOfFrame();
    }
}

void Drapes::PlaySuitExplosion(const Card& card) {
    const ColorCardTypes cloth = card.Get<Drape>()->colorCardType;
    const bool isRed =
        cloth == ColorCardTypes::Diamonds || cloth == ColorCardTypes::Hearts || cloth == ColorCardTypes::DiamondsandHearts;
    const std::string& colors = isRed ? RedSuitGradient : BlackSuitGradient;
    const Vector3 place = card.Object().WorldPosition();
    const auto play = [&](const char* pool, const Ref<SceneObject>& pattern) {
        if (ParticlePoolHelper::PlayAndReturn(pool, place, nullptr, 3, colors)) return;
        const Ref<SceneObject> effect = SceneObject::Clone(*pattern);
        effect->GetBelow<Particles>()->colors = Curve::Parse(colors).value_or(Curve());
        effect->SetWorldPosition(place);
        effect->SetActive(true);
        ProcessConfig::Instance->SetEvent([effect] { SceneObject::Destroy(effect); }, 3);
    };
    play(Constants::PoolKeys::PARTICLE_SUIT_EXPLODE, SuitExplode);
    play(Constants::PoolKeys::PARTICLE_SUIT_EXPLODE_1, SuitExplode1);
}

void Drapes::CountClothMove(Ref<Card> card, bool hasTwoSuits) {
    namespace Names = Constants::AnalyticsConstants::Obstacle;
    GameManager& game = *GameManager::Instance;
    game.MoveUsed();
    Specials::OnMove(1);
    SetObstacleAfterRemoveColorCard(card);
    if (!game.IsBonusLevel) OutOfMoves::Instance->Show_End_Game_UI();
    card->LogObstacleMoveEvent(hasTwoSuits ? Names::COLOUR_DRAPE : Names::COLOUR_SUIT_DRAPE, true, false, game.moveNumber);
}

void Drapes::SetObstacleAfterRemoveColorCard(Ref<Card> card) {
    Specials::DealShown(*card);
    if (!card->Is(Unturned)) card->SetCardSprite(false);  // what lies on it may have a face of its own
    card->Tell(&Special::OnTurnsUp);
    card->Tell(&Special::OnFaceUp);
    card->ValidateCardNumber("SetObstacleAfterRemoveColorCard");
    if (!card->IsColorWildCard) card->ValidateCardSuit("SetObstacleAfterRemoveColorCard");
    if (!card->IsRope) return;
    if (Ropes::isBothRopeCardInMapCard(*card))
        card->ropeManager->Run(card->ropeManager->ActiveOrDisactive_CurrentRopeCards(0.05f));
    else
        card->IsRope = false;
}
