#include "game/specials/pluscards/AddedCards.h"

#include <fmt/format.h>

#include "engine/data/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/OutOfMoves.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/cards/ThemeManager.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Layers.h"
#include "game/hud/TalonTray.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/screens/InputLock.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/train/TrainLevel.h"

COMPONENT(AddedCards);

namespace Order = Constants::SortingOrder;
namespace Words = Constants::AnalyticsConstants;

// Whoever asked for them has held the play.
static void EndBatch() {
    TalonTray::Instance->IsPlusFiveCardsAdding = false;
    BoardManager::Instance->EnablePlaying();
}

void AddedCards::AddCards(int Counts) {
    try {
        LevelManipulator::Instance->Manipulate_Draw_Card = true;
        GameManager::Instance->IsPlus5Used = true;
        GameStateManager::SetIsPlus5Used(1);
        if (Unrest::Holds(Unrest::Offers)) return EndBatch();

        // The interrupted level knows of them before they have arrived.
        List<Ref<Card>>& pool = CardsManager::Instance->All_Cards;
        if (pool.Count() < Counts) CardsManager::Instance->GenerateCard(Counts);
        for (int i = 0; i < Counts; i++) {
            if (pool[i]->Card_Number() == 0) pool[i]->SetCardData(Random::Range(1, 52), 0, 0, 0, 0, 0);
            GameStateHelper::InsertCardInTalon(0, *pool[i], false);
        }
    } catch (...) {
        AnalyticsSDK::LogException("AddCards");
    }
    Run(Extra_5_Cards_Anim(Counts));
}

Task<> AddedCards::Extra_5_Cards_Anim(int Counts) {
    if (Unrest::Holds(Unrest::Offers)) co_return EndBatch();
    const InputLock quiet;
    BoardManager& board = *BoardManager::Instance;
    TalonTray::Instance->DeckResize(board.Deck_Cards.Count() + Counts);
    ZovoraziPlusCards::Instance->OnHide();
    OutOfMoves::Instance->Hide_End_Game_UI();
    co_await Seconds(0.5);
    if (ExperimentHelper::IsNoBuyInEconomyAssigned())
        co_await AddCardsInDeck(Counts);
    else
        co_await AddCardsInDeckOldAnimation(Counts);
    // A plus card may have taken one of those that were announced.
    GameStateHelper::NoteTalon(board.Deck_Cards);
    co_await Seconds(0.7);
    LogPlus5AddedToDeck();
    EndBatch();
    board.RearrangeDecks();
}

// From a stack with a ribbon beside the talon.
Task<> AddedCards::AddCardsInDeck(int numberOfCards) {
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    Plus5Parent->SetSprite(ThemeManager::Instance->Get_Card_Back());
    Plus5RibbonText->SetText(fmt::format("+{}", numberOfCards));
    board.CheckIndexes(numberOfCards);
    const List<int> values = board.GetIndexes(numberOfCards);
    ScaleTo(Plus5Parent, 1, 0.175);
    co_await Seconds(0.375);
    Plus5RibbonAnimator->Play(Constants::ANIMATIONS::PLUS_5_RIBBON_FALL);
    co_await Seconds(0.125);

    for (int value : values) {
        Ref<Card> card = board.NewTalonCard(board.Deck_Parent, value);
        card->Object().SetWorldPosition(Plus5Parent->Object().WorldPosition());
        game.AddCanvasInWildCard(card, 50);
        game.AddCanvasInWildCard(board.Deck_Parent, Order::DeckParentForCardAnimation);
        board.Deck_Cards.Insert(0, card);
        card->Object().SetFirst();
        co_await NextFrame();
        GameStateHelper::InsertCardInTalon(0, *card, true);
        if (!GameManager::IsResuming()) AudioManager::Instance->Play_CardDrawClip();
        card->Run(card->Splin_Anim({BoardManager::TalonPlace(0, board.Deck_Cards.Count()), 0}));
        ScaleTo(Plus5Parent, 0.85f, 0.1);
        co_await Seconds(0.1);
        ScaleTo(Plus5Parent, 1, 0.1);
        co_await Seconds(0.1);
    }
    co_await Seconds(0.175);
    ScaleTo(Plus5Parent, 0, 0.175);
    game.RemoveCanvasFromWildCard(board.Deck_Parent);
    co_await NextFrame();
}

// One by one from below, onto the top of the talon.
Task<> AddedCards::AddCardsInDeckOldAnimation(int numberOfCards) {
    BoardManager& board = *BoardManager::Instance;
    const List<int> values = board.GetIndexes(numberOfCards);
    for (int i = 0; i < numberOfCards; i++) {
        Ref<Card> card = CardsManager::Instance->GetCard(board.Bottom_Deck_Card_Parent);
        co_await NextFrame();
        card->Object().SetPosition({0, -70, 0});
        board.Set_Card_Parent(card, board.Deck_Parent);
        co_await NextFrame();
        card->Object().SetScale(0);
        board.Deck_Cards.Add(card);
        card->SetCardData(values[i], 0, 0, 0, 0, 0);
        MoveTo(card, {BoardManager::TalonPlace(i, numberOfCards), 0}, 0.7, Ease::InOutBack);
        RotateTo(card, Vector3{}, 0.7);
        ScaleTo(card, 1, 0.3);
        AudioManager::Instance->Play_CardDrawClip();
        GameStateHelper::AddCardInTalon(*card);
        co_await Seconds(0.1);
    }
    co_await Seconds(0.7);
}

// ---- Analytics ----

void AddedCards::LogPlus5AddedToDeck() {
    LevelEvents::LogAction(Words::Game::POWER_MOVE, {.phylum = Words::Game::FIVE_CARDS,
                                                     .analyticsClass = Words::Game::ADD_CARD,
                                                     .value3 = TrainLevel::TrainStationForLog("")});
}
