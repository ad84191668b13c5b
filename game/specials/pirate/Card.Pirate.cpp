#include "game/cards/Card.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "game/board/BoardManager.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/SpecialTip.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/pirate/PirateCardHandle.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/UndoManager.h"

namespace {

bool IsPlayerHeldUp() { return ProcessConfig::Instance->InBombProcess(false); }
bool MustWait() { return IsPlayerHeldUp() || BoardManager::Instance->PlaceOfPirateLoot() < 0; }

bool IsTalonChanging() {
    const UndoManager& undo = *UndoManager::Instance;
    const GameManager& game = *GameManager::Instance;
    return undo.Is_Undo_Task_Running || undo.Is_Undo_Task_Following || game.IsPlusCardAnimating || game.isDeckCardClick;
}

void DropTimer(const Card& card) {
    GameManager::Instance->PirateCardTween.RemoveWhere(
        [&](const Shared<PirateHandles>& pirate) { return pirate->PirateCardHandles.Get() == &card; });
}

Task<> FlyOff(Ref<Card> loot) {
    GameManager& game = *GameManager::Instance;
    BoardManager& board = *BoardManager::Instance;
    Stop(loot);
    game.AddCanvasInWildCard(loot, 50);
    co_await NextFrame();
    const auto isGone = std::make_shared<bool>(false);
    co_await loot->RemoveDeckCard(loot->Object().LocalPosition() + Vector3{-100, -500, 0}, loot->Object().Angles(),
                                  [isGone] { *isGone = true; });
    co_await Until([isGone] { return *isGone; });
    game.RemoveCanvasFromWildCard(loot);
    co_await NextFrame();
    loot->Object().SetActive(false);
    if (!Bombs::Instance->IsBombAnimationRunning && !board.IsLevelComplete()) ProcessConfig::Instance->IsAnimationPlaying = false;
    board.RearrangeDecks();
}

}

// ---- He comes, and goes ----

void Card::UndoPirate() {
    if (!PirateCard) {
        PirateCard = Wear("Specials/Pirate");
        PirateCardHandle = PirateCard->Get<::PirateCardHandle>();
        PirateCardImage = PirateCardHandle->TargetImage;
    }
    IsPirateCardDisable = false;
    PirateCard->SetActive(true);
    PirateCardImage->SetAmount(0);
    PirateCardHandle->CompletedAction.Clear();
    PirateCardHandle->CompletedAction.Add(this, [this] { PirateRoutine = Run(PirateCardActivate(PirateCard)); });
    PirateCardHandle->Open();
}

void Card::DisablePirateCard() {
    if (!PirateCardHandle) return;
    IsPirateCardDisable = true;
    ActivatePirateCard = nullptr;
    PirateRoutine.Stop();
    PirateCardHandle->Close();
    DropTimer(*this);
}

// ---- His time runs ----

void Card::StartPirate() {
    // One that is being activated, or strikes, starts again by himself.
    if (Is_Folded || !IsOnTable() || PirateRoutine || !PirateCardHandle->CompletedAction.IsEmpty()) return;
    IsPirateCardDisable = false;
    PirateRoutine = Run(PirateCardActivate(PirateCard));
}

Task<> Card::PirateCardActivate(Ref<SceneObject> pirate) {
    if (PirateCardHandle->TimeTweener) co_return;
    co_await Seconds(0.25);
    if (IsPirateCardDisable) co_return;
    pirate->SetActive(true);
    PirateCardImage->SetAmount(0);
    PirateCardHandle->IdleStop();
    if (IsOutsideOfViewArea) co_return;
    if (BoardManager::Instance->Current_Cards.empty())
        ActivatePirateCard = [this] { ActivePirateCard(); };
    else
        ActivePirateCard();
}

void Card::ActivePirateCard() {
    const int seconds = FirebaseData::ConstantData()->PirateCardTime;
    const auto follow = [this, seconds] {
        ::PirateCardHandle& pirate = *PirateCardHandle;
        // The slicer and the windmill take cards without playing them.
        if (!IsOnTable() || !Object().IsActive()) return DisablePirateCard();
        if (MustWait()) return GameManager::Instance->PirateCardStop();
        SpecialTip::ShowOnce("IsPirateCardIntroduced", "Specials/PirateTip", this);
        const double elapsed = pirate.TimeTweener.Elapsed();
        if (elapsed <= seconds / 2.0) return pirate.IdleStop();
        pirate.IdleAnimation();
        pirate.Skeleton->SetSpeed(static_cast<float>(elapsed / 10 * 1.25));
    };
    const auto strike = [this] {
        PirateCardHandle->CompletedAction.Add(this, [this] { PirateRoutine = Run(OnPirateLoopComplete()); });
        PirateCardHandle->AttackAnimation();
        PirateCardImage->SetAmount(0);
    };
    PirateCardHandle->TimeTweener.Stop();
    PirateCardHandle->TimeTweener = FillTo(PirateCardImage, 1, seconds, Ease::Linear).After(0.1).Each(follow).Then(strike);
    PirateCardHandle->Resume();
    DropTimer(*this);
    GameManager::Instance->PirateCardTween.Add(MakeShared<PirateHandles>(this, PirateCardHandle->TimeTweener));
}

Task<> Card::CheckPirateTweenStatus() {
    do co_await Seconds(0.25);
    while (MustWait());
    GameManager::Instance->PirateCardStart();
}

// ---- He steals ----

Task<> Card::OnPirateLoopComplete() {
    BoardManager& board = *BoardManager::Instance;
    while (IsPlayerHeldUp() || IsTalonChanging()) co_await NextFrame();
    DropTimer(*this);
    if (const int place = board.PlaceOfPirateLoot(); place >= 0) {
        ProcessConfig::Instance->IsAnimationPlaying = true;
        const Ref<Card> loot = board.TakeFromTalon(place);
        UndoManager::Instance->CheckPlusCardDecks();
        board.Run(FlyOff(loot));
        if (board.Deck_Cards.empty()) {
            ZovoraziPlusCards::Instance->OnShow(false);
            if (!GameManager::Instance->IsBonusLevel) GameUIManager::Instance->Show_End_Game_UI();
        }
    }
    co_await PirateCardActivate(PirateCard);
}
