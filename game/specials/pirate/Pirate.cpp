#include "game/specials/pirate/Pirate.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "game/attempt/OutOfMoves.h"
#include "game/board/BoardManager.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/SpecialTip.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/pirate/PirateCardHandle.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/UndoManager.h"

// ---- He comes, and goes ----

void Pirate::UndoPirate() {
    if (!PirateCardHandle) PirateCardHandle = card->Wear("Specials/Pirate")->Get<::PirateCardHandle>();
    PirateRoutine.Stop();
    PirateCardHandle->Object().SetActive(true);
    PirateRoutine = Run(PirateCardActivate());
}

void Pirate::DisablePirateCard() {
    if (!PirateCardHandle) return;
    PirateRoutine.Stop();
    PirateCardHandle->Close();
}

Task<> Pirate::PirateCardActivate() {
    PirateCardHandle->TargetImage->SetAmount(0);
    co_await PirateCardHandle->Open();
    // On a wide table he may still be out of view, and at the start there is no waste card yet.
    co_await Until([this] { return !card->IsOutsideOfViewArea && !BoardManager::Instance->Current_Cards.empty(); });
    while (true) {
        co_await Seconds(0.35);
        co_await ActivePirateCard();
        PirateCardHandle->TargetImage->SetAmount(0);
        co_await PirateCardHandle->AttackAnimation();
        co_await OnPirateLoopComplete();
    }
}

// ---- His time runs ----

// The windmill is worth nothing to a pirate, and without its fire a frozen card could never be played.
static int PlaceOfPirateLoot() {
    return BoardManager::Instance->Deck_Cards.IndexWhere([](const Ref<Card>& card) { return !card->Is(Tool); });
}

// The windmill and the slicer take his card along without playing it.
bool Pirate::IsHeldUp() const { return !card->IsOnTable() || ProcessConfig::Instance->InBombProcess(false); }

Task<> Pirate::ActivePirateCard() {
    const auto mustWait = [this] { return IsHeldUp() || PlaceOfPirateLoot() < 0; };
    ::PirateCardHandle& pirate = *PirateCardHandle;
    const float seconds = FirebaseData::ConstantData()->PirateCardTime;
    for (float elapsed = 0; elapsed < seconds; elapsed += Clock::Delta()) {
        if (mustWait()) {
            pirate.IdleStop();
            do co_await Seconds(0.25);
            while (mustWait());
        }
        SpecialTip::ShowOnce("IsPirateCardIntroduced", "Specials/PirateTip", card);
        pirate.TargetImage->SetAmount(elapsed / seconds);
        if (elapsed <= seconds / 2)
            pirate.IdleStop();
        else
            pirate.IdleAnimation(elapsed / 10 * 1.25f);
        co_await NextFrame();
    }
}

// ---- He steals ----

static bool IsTalonChanging() {
    const UndoManager& undo = *UndoManager::Instance;
    const GameManager& game = *GameManager::Instance;
    return undo.Is_Undo_Task_Running || undo.Is_Undo_Task_Following || Plus::IsPlusCardAnimating || game.isDeckCardClick;
}

static Unrest::Kind theft{"theft", Unrest::Buttons};

static Task<> FlyOff(Ref<Card> loot) {
    const Unrest::Work stealing(theft);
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
    board.RearrangeDecks();
}

Task<> Pirate::OnPirateLoopComplete() {
    BoardManager& board = *BoardManager::Instance;
    while (IsHeldUp() || IsTalonChanging()) co_await NextFrame();
    const int place = PlaceOfPirateLoot();
    if (place < 0) co_return;
    const Ref<Card> loot = board.TakeFromTalon(place);
    UndoManager::Instance->CheckPlusCardDecks();
    board.Run(FlyOff(loot));
    if (!board.Deck_Cards.empty()) co_return;
    ZovoraziPlusCards::Instance->OnShow(false);
    if (!GameManager::Instance->IsBonusLevel) OutOfMoves::Instance->Show_End_Game_UI();
}
