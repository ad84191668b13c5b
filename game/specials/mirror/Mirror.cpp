#include "game/specials/mirror/Mirror.h"

#include "engine/motion/Animator.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/cards/Special.h"
#include "game/cards/ThemeManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/hud/StreakMeter.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/specials/Specials.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/undo/UndoManager.h"

namespace Animations = Constants::ANIMATIONS;

bool Mirror::IsAtWork(const Card& card) {
    const Ref<Mirror> mirror = card.Get<Mirror>();
    return mirror && mirror->isMirrorCardActivated;
}

std::string Mirror::Face(bool isKnown) const {
    const ThemeManager& theme = *ThemeManager::Instance;
    if (!isKnown) return theme.GetplainCardForMirror();
    return card->IsAnyWildCard() ? theme.GetWildCardForMirror() : "";
}

// ---- It shows the waste card ----

void Mirror::EnableMirrorCard() {
    SceneObject::Destroy(MirrorCard);
    MirrorCard = card->Wear("Specials/Mirror");
    MirrorCardAnimator = MirrorCard->Get<Animator>();
    isMirrorCardActivated = true;
    isMirrorFixed = false;
    CopyWasteCard();
    DrawChangeMirrorCards();
}

void Mirror::OnFaceUp() {
    EnableMirrorCard();
    card->SetCardSprite(true);
}

void Mirror::CopyWasteCard() {
    if (const Ref<Card>& waste = GameManager::Instance->Head_Card; !waste->Is_BlankCard) {
        card->Card_Type = waste->Card_Type;
        card->Is_WildCard = waste->Is_WildCard;
        card->IsColorWildCard = waste->IsColorWildCard;
        card->wildCardType = waste->wildCardType;
        card->SetCard_Number(waste->Card_Number());
    }
    GameStateHelper::UpdateCardInBoard(*card);
}

void Mirror::DisableMirrorCard() {
    if (MirrorCardAnimator) MirrorCardAnimator->Play(Animations::MIRROR_CARD_DISAPPEAR);
    isMirrorCardActivated = false;
    // It was wild only in the glass; wild cards would never turn face down or up again.
    if (card->IsAnyWildCard()) {
        card->Is_WildCard = card->IsColorWildCard = false;
        card->wildCardType = WildCardType::Regular;
        card->Card_Type = 0;
        card->SetCard_Number(1);
    }
    GameStateHelper::UpdateCardInBoard(*card);
}

// ---- A tap ----

bool Mirror::TakesTap() {
    if (!isMirrorCardActivated) return false;
    GameManager& game = *GameManager::Instance;
    if (card->IsAnyWildCard() || game.Head_Card->Is_BlankCard) {
        game.LogInvalidMove(card);
        card->Shake(false, true, true);
    } else if (!RopeManager::IsRopeAnimationWork && !game.IsMoveBeingApplied) {
        BecomeWasteCard();
    }
    return true;
}

void Mirror::BecomeWasteCard() {
    GameManager& game = *GameManager::Instance;
    GameManager::HideHints();
    UndoManager::Instance->Push(MoveType::Mirror, card, PlayingScore::GetCardMatchCoinCount(1),
                                StreakMeter::Instance->GetCurrentStreak(), PlayingScore::StreakCount(),
                                PlayingScore::CurrentMistake(), LevelManipulator::Instance->SelectedEase);
    isMirrorFixed = true;
    DisableMirrorCard();
    game.MoveUsed();
    Specials::OnMove(1);
    card->LogObstacleMoveEvent(Constants::AnalyticsConstants::Obstacle::MIRROR_CARD, true, false, game.moveNumber);
    CopyWasteCard();
    card->SetCardSprite(true);
    game.CheckForLastMove();  // what the waste card fitted may just have stepped away from it
}

// ---- All of them ----

static List<Ref<Mirror>> OnTheTable() {
    List<Ref<Mirror>> mirrors;
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards)
        if (const Ref<Mirror> mirror = card->Get<Mirror>()) mirrors.Add(mirror);
    return mirrors;
}

// They follow when the new waste card has landed.
static Task<> ChangeMirrorcardSprite(void (*follow)(Mirror&)) {
    co_await Seconds(GameManager::Instance->isDeckCardClick ? 0.4 : 0.7);
    const Ref<Card> waste = GameManager::Instance->Head_Card;
    if (!waste || waste->Is(Tool) || waste->Is_BlankCard) co_return;
    for (const Ref<Mirror>& mirror : OnTheTable()) follow(*mirror);
}

void Mirror::Follow() {
    if (!isMirrorCardActivated || card->Is(Draped)) return;
    CopyWasteCard();
    card->SetCardSprite(true);
    MirrorCardAnimator->Play(Animations::CHANGE_MIRROR_CARD, 0);
}

void Mirror::DrawChangeMirrorCards() {
    if (!OnTheTable().empty()) BoardManager::Instance->Run(ChangeMirrorcardSprite([](Mirror& mirror) { mirror.Follow(); }));
}

void Mirror::ShakeActiveMirrorCards() {
    for (const Ref<Mirror>& mirror : OnTheTable())
        if (mirror->isMirrorCardActivated) mirror->card->Shake(true, true, true);
}
