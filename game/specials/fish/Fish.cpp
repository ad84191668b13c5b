#include "game/specials/fish/Fish.h"

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/cards/Flight.h"
#include "game/cards/ThemeManager.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/specials/Specials.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/scroll/ViewArea.h"
#include "game/specials/undo/UndoManager.h"

void Fish::SetUpFishCard(Card& card, FishCardType type) {
    Special::On<Fish>(card).fishCardType = type;
    GameStateHelper::UpdateCardInBoard(card);
}

std::string Fish::Face(bool) const { return ThemeManager::Instance->GetFishCardSprite(fishCardType); }

// ---- It looks for its partner ----

bool Fish::IsReadyToPair() const { return AIManager::IsOpen(*card) && !card->Is(Draped) && !isFishAnimationRunning; }

Ref<Fish> Fish::FirstReady(FishCardType type) {
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards)
        if (const Ref<Fish> fish = card->Get<Fish>(); fish && fish->fishCardType == type && fish->IsReadyToPair()) return fish;
    return nullptr;
}

void Fish::CheckFishCard(bool shouldShake) {
    // Since it turned up, an undo may have covered it again; and on a wide table it may not be in view yet.
    if (!IsReadyToPair() || !card->IsOnTable()) return;
    GameManager& game = *GameManager::Instance;
    const bool isKey = fishCardType == FishCardType::SharkCard;
    if (const Ref<Fish> partner = FirstReady(isKey ? FishCardType::FishCard : FishCardType::SharkCard)) {
        GameManager::HideHints();
        game.Run(isKey ? FishCardAnimation(this, partner) : FishCardAnimation(partner, this));
    } else if (shouldShake) {
        game.LogInvalidMove(card);
        card->Shake(false, true, true);
    }
}

Task<> Fish::CheckLockKeyUnlock() {
    const Unrest::Work searching(IsWaitingForLockAndKey);
    while (card->isFlipAnim) co_await NextFrame();
    co_await Seconds(0.5);
    CheckFishCard(false);
}

bool Fish::TakesTap() {
    if (!RopeManager::IsRopeAnimationWork) CheckFishCard(true);
    return true;
}

// ---- The pair leaves ----

// No piece of track is found under it.
static void LeaveTable(Ref<Card> card) {
    BoardManager::Instance->Map_Cards.Remove(card);
    GameStateHelper::RemoveBoardCard(*card);
}

Task<> Fish::FishCardAnimation(Ref<Fish> shark, Ref<Fish> fish) {
    // An undo that is under way needs its record to the end, and may cover one of the two.
    while (UndoManager::Instance->Is_Undo_Task_Running) co_await NextFrame();
    if (!shark->IsReadyToPair() || !fish->IsReadyToPair()) co_return;
    shark->isFishAnimationRunning = fish->isFishAnimationRunning = true;
    const Unrest::Work leaving(IsFishCardAnimation);
    GameManager& game = *GameManager::Instance;
    BoardManager::Instance->Is_Card_Draw = true;
    UndoManager::Instance->Clear_UndoData();
    game.AddCanvasInCard(shark->card, 21);
    shark->card->Set_Moving_CardIndex();
    co_await NextFrame();
    // The door stands still before the key takes aim.
    while (ViewArea::IsLevelScrolling) co_await NextFrame();

    co_await shark->Fish_Card_Anim(fish->Object().LocalPosition(), fish->Object().Angles());
    shark->BlockerKeyObject->SetActive(false);
    for (const Ref<Fish>& one : {shark, fish}) LeaveTable(one->card);
    fish->SpawnUnlockedFishCard();
    game.Run(FishCardAnimationComplete(shark, fish));
    for (const Ref<Fish>& one : {shark, fish})
        one->card->LogObstacleMoveEvent(Constants::AnalyticsConstants::Obstacle::LOCK_KEY, false, true);
}

static Unrest::Kind keyFlight{"key flight", Unrest::Buttons}, removal{"remover", Unrest::Buttons};

Task<> Fish::Fish_Card_Anim(Vector3 targetpos, Vector3 targetrot) {
    const Unrest::Work flying(keyFlight);
    BlockerKeyObject = Templates::Make("Specials/Key", Object());
    const Ref<Image> face = card->Card_Img, shadow = card->Shadow;
    const Vector2 start(Object().Position());
    const Vector2 control(Card::GetAnchor(start)), end{targetpos.x, targetpos.y + 100};
    const float turn = start.x < 0 ? -360 : 360;
    RotateBy(shadow, turn, 0.49);
    RotateBy(face, turn, 0.49).With(this).Then([=, this] {
        for (const Ref<SceneObject>& part : {Ref<SceneObject>(Object()), Ref<SceneObject>(face), Ref<SceneObject>(shadow)})
            RotateTo(part, targetrot, 0.2);
        FadeTo(shadow, 0, 0.35);
        FadeTo(face, 0, 0.35).With(this).Then([this] { card->CardMask->SetActive(false); });
        BlockerKeyObject->SetActive(true);
    });
    card->Run(card->Scale_Animation(face, 1.3f));
    card->Run(card->Scale_Animation(shadow, 1.3f));
    card->LiftShadow(0.21);
    for (Flight way{card->Move_Speed * 1.125f, 0.0245f}; way.Advance();) {
        Object().SetPosition(Flight::OnCurve(start, control, end, way.part));
        co_await EndOfFrame();
    }
    Stop(Ref<SceneObject>(Object()));
    shadow->SetEnabled(false);
    Object().SetPosition(end);
}

static Task<> DestroyAfter(Ref<SceneObject> effect, double seconds) {
    co_await Seconds(seconds);
    SceneObject::Destroy(effect);
}

void Fish::SpawnUnlockedFishCard() {
    GameManager::Instance->Run(DestroyAfter(Templates::Make("Specials/DoorUnlock", Object()), 2));
}

Task<> Fish::FishCardAnimationComplete(Ref<Fish> shark, Ref<Fish> fish) {
    std::optional<Unrest::Work> leaving(std::in_place, IsFishCardAnimation);
    BoardManager& board = *BoardManager::Instance;
    const Ref<SceneObject> discarded = GameManager::Instance->DiscardedCardsParent;
    ScaleTo(shark, 0, 0.2, Ease::InExpo);
    co_await Seconds(0.3);
    shark->Object().SetParent(discarded);
    co_await RealSeconds(1.05);

    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    const bool isLastPair = IsFishCardAnimation.Count() == 1;
    ScaleTo(fish, 0, 0.1, Ease::InExpo).With(&board).Then([&board] {
        // What the pair uncovered may hold the talon in its turn.
        if (!IsFishCardAnimation && !Plus::IsPlusCardAnimating && !ViewArea::IsLevelScrolling) board.Is_Card_Draw = false;
    });
    fish->Object().SetParent(discarded);
    for (const Ref<Fish>& one : {shark, fish}) one->card->Check_Depended_Cards(true);
    if (!isLastPair) co_return;
    co_await Seconds(0.05);
    if (IsFishCardAnimation.Count() > 1) co_return;  // what they uncovered is a pair again
    leaving.reset();
    board.SettleTable();  // at once, or the player might seem out of moves before a wide table scrolls on
}

// ---- With the remover, each of them leaves by itself ----

void Fish::OnTurnsUp() {
    if (Preferences::GetInt(StaticData::FishRemoverSelect) != 1) return;
    BoardManager::Instance->Is_Card_Draw = true;
    GameManager::Instance->Run(RemoveFishCard(this));
}

Task<> Fish::RemoveFishCard(Ref<Fish> fish) {
    co_await Seconds(1);
    const Ref<Card> card = fish->card;
    if (card->Is_Folded) co_return;
    GameManager::Instance->RemoveCanvasFromCard(card);
    co_await NextFrame();
    if (std::exchange(fish->isFishAnimationRunning, true)) co_return;  // it has found a partner meanwhile

    BoardManager& board = *BoardManager::Instance;
    AudioManager::Instance->Play_CardUnlockClip();
    std::optional<Unrest::Work> leaving(std::in_place, removal);
    UndoManager::Instance->Clear_UndoData();
    const Ref<SceneObject> puff = Bombs::Instance->BombDefuseParticle;
    if (puff) {
        puff->SetWorldPosition(card->Object().WorldPosition());
        puff->SetActive(true);
    }
    Specials::OnCardPlayed();
    co_await Seconds(0.05);

    LeaveTable(card);
    card->Object().SetParent(board.Map_Parent->Parent());
    card->Object().SetActive(false);
    card->Check_Depended_Cards(true);
    board.Is_Card_Draw = false;
    co_await Seconds(0.5);

    if (puff) puff->SetActive(false);
    leaving.reset();
    board.SettleTable();
}
