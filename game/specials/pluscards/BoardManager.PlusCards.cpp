#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/cards/ThemeManager.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/Layers.h"
#include "game/hud/GameUIManager.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/UndoManager.h"

namespace Order = Constants::SortingOrder;

static std::string Station() { return GameManager::Instance->TrainStationForLog(""); }

void BoardManager::Load_Plus_Card_Data() {
    Plus_Card_Index.clear();
    Plus_Card_Value.clear();
    for (const PlusCard& plus : LevelMapData::Instance->map.data->PlusCards) {
        Plus_Card_Index.Add(plus.index);
        Plus_Card_Value.Add(plus.Value);
    }
    Is_There_Plus_Card_In_Map = !Plus_Card_Index.empty();
}

// ---- A plus card that nothing covers any more turns into talon cards ----

// It can't be played, so none may stay: not from the deal, nor after an undo.
void BoardManager::SendOpenPlusCards() {
    if (GameManager::Instance->IsPlusCardAnimating) return;
    for (const Ref<Card>& card : List(Map_Cards))
        if (card->Is_PlusCard && !card->isColorCard && AIManager::IsOpen(*card) && card->IsOnTable())
            card->Run(card->AddPlusCardsIn());
}

namespace {

// Tells how far the transformation had come when the board was torn down in the middle of it.
struct Progress {
    std::string at = "start";
    ~Progress() {
        if (at != "finished") LevelEvents::LogTrouble("BoardManager.Move_Plus_Card_Anim", at, at);
    }
};

// A draw may cut the way short. The card must come down all the same, or it lies over the top card and takes its taps.
Task<> GlideIntoTalon(Ref<Card> card, double seconds) {
    BoardManager& board = *BoardManager::Instance;
    co_await MoveTo(card, {BoardManager::TalonPlace(board.Deck_Cards.IndexOf(card), board.Deck_Cards.Count()), 0}, seconds);
    if (!card) co_return;
    card->IsLockAnimRunning = false;
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    GameManager::Instance->RemoveCanvasFromWildCard(card);
    board.Run(board.Rearrange_Deck());
}

}

void BoardManager::Add_Plus_Cards_In_Deck(Ref<Card> card) {
    GameManager& game = *GameManager::Instance;
    Is_Card_Draw = true;
    card->Object().SetParent(Plus_Card_Parent);
    if (Ref<Canvas> canvas = card->Get<Canvas>()) canvas->SetLayer(Constants::Layers::DEFAULT);
    Map_Cards.Remove(card);
    game.CollectTrainTrack(card);
    UndoManager::Instance->Push(MoveType::PlusCard, card, 0, game.GetCurrentStreak(), PlayingScore::StreakCount(),
                                PlayingScore::CurrentMistake(), LevelManipulator::Instance->SelectedEase, {},
                                IsCurrentLevelTrainLevel() && card->Determine_To.empty());
    IsWaitingToClearDependendCards = false;

    game.ScrollToLeftmostCard(card);
    Run(Move_Plus_Card_Anim(card));
    card->Check_Depended_Cards(true);
}

Task<> BoardManager::Move_Plus_Card_Anim(Ref<Card> card) {
    std::optional<Unrest::Work> adding(std::in_place, GameManager::IsPlusCardAnimating);
    GameManager& game = *GameManager::Instance;
    Progress progress;
    const double speed = card->shouldSpeedUpCardAnim ? 1.5 : 1;
    const Ref<SceneObject> object = card->Object();
    ZovoraziPlusCards::HideIfShown();

    progress.at = "c1";
    MoveTo(object, {0, 0}, 0.35 / speed);
    const bool isTrack = IsCurrentLevelTrainLevel() && card->Determine_To.empty();
    game.WithholdTracks(isTrack);
    game.AddCanvasInWildCard(object, isTrack ? 51 : object->Get<Canvas>() ? card->Card_Index : 30);
    co_await NextFrame();
    RotateTo(object, Vector3{}, 0.35 / speed);
    ScaleTo(object, 1.5f, 0.175 / speed, Ease::InOutQuad);
    co_await Seconds(0.524 / speed);

    progress.at = "c5";
    RotateBy(object, 360, 0.125 / speed).Loops(4);
    ScaleTo(object, 0, 0.35 / speed).With(this).Then([object] { GameManager::Instance->RemoveCanvasFromCard(object); });
    const int count = card->Plus_Card_Value;
    GameUIManager::Instance->Set_Remaing_Cards_In_Deck(Deck_Cards.Count() + count);

    List<Ref<Card>> added;
    for (int k = 0; k < count; k++) {
        progress.at = fmt::format("c8-{}-{}", k, count);
        Ref<Card> one = NewTalonCard(object->Parent(), GenerateCardIndexValue());
        one->IsLockAnimRunning = true;  // it finds its place by itself
        game.AddCanvasInWildCard(one, 52);
        game.AddCanvasInWildCard(Deck_Parent, Order::DeckParentForCardAnimation);
        co_await NextFrame();
        one->Object().SetPosition({});
        co_await NextFrame();
        added.Add(one);
    }
    // All at once: a level that is left has either the plus card or its cards.
    for (const Ref<Card>& one : added) {
        Set_Card_Parent(one, Deck_Parent);
        InsertIntoTalon(one, Random::Range(0, Deck_Cards.Count()));
    }
    GameStateHelper::RemoveBoardCard(*card);
    game.WithholdTracks(-isTrack);
    co_await ArrangeDeckCards();

    for (int k = 0; k < count; k++) {
        progress.at = fmt::format("c18-{}-{}", k, count);
        Ref<Card> one = added[k];
        ScaleTo(one, 1.5f, 0.175 / speed);
        co_await Seconds(0.175 / speed);
        AudioManager::Instance->Play_CardDrawClip();
        ScaleTo(one, 1, 0.35 / speed);
        Run(GlideIntoTalon(one, 0.35 / speed));
        co_await Seconds(0.1 / speed);
    }

    progress.at = "c22";
    LogBonusCardsAddedToDeck();
    co_await Seconds(0.175 / speed);
    LogPlusCardsAddedToDeck(count);
    game.RemoveCanvasFromWildCard(Deck_Parent);
    co_await NextFrame();
    adding.reset();
    CheckIfAllMapCardsCompleted();
    EnablePlaying();
    progress.at = "finished";
}

Ref<Card> BoardManager::NewTalonCard(Ref<SceneObject> parent, int value) {
    Ref<Card> card = CardsManager::Instance->GetReusableCard(parent);
    card->Object().SetLocalPosition({});
    card->Object().SetAngles({});
    card->Shadow->SetEnabled(true);
    card->Card_Img->SetTakesTaps(true);
    card->SetCardData(value, 0, 0, 0, 0, 0);
    return card;
}

// ---- Cards that the player bought or earned come below all others ----

// Whoever asked for them has held the play.
static void EndBatch() {
    GameUIManager::Instance->IsPlusFiveCardsAdding = false;
    InputController::Instance->EnableInput();
    BoardManager::Instance->EnablePlaying();
}

void BoardManager::AddCards(int Counts) {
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

Task<> BoardManager::Extra_5_Cards_Anim(int Counts) {
    if (Unrest::Holds(Unrest::Offers)) co_return EndBatch();
    GameUIManager::Instance->Set_Remaing_Cards_In_Deck(Deck_Cards.Count() + Counts);
    ZovoraziPlusCards::Instance->OnHide();
    GameUIManager::Instance->Hide_End_Game_UI();
    co_await Seconds(0.5);
    if (ExperimentHelper::IsNoBuyInEconomyAssigned())
        co_await AddCardsInDeck(Counts);
    else
        co_await AddCardsInDeckOldAnimation(Counts);
    co_await Seconds(0.7);
    LogPlus5AddedToDeck();
    EndBatch();
    RearrangeDecks();
}

// From a stack with a ribbon beside the talon.
Task<> BoardManager::AddCardsInDeck(int numberOfCards) {
    GameManager& game = *GameManager::Instance;
    ProcessConfig::Instance->IsAnimationPlaying = true;
    Plus5Parent->SetSprite(ThemeManager::Instance->Get_Card_Back());
    Plus5RibbonText->SetText(fmt::format("+{}", numberOfCards));
    CheckIndexes(numberOfCards);
    const List<int> values = GetIndexes(numberOfCards);
    ScaleTo(Plus5Parent, 1, 0.175);
    co_await Seconds(0.375);
    Plus5RibbonAnimator->Play("+5_ribbonfall");
    co_await Seconds(0.125);

    for (int value : values) {
        Ref<Card> card = NewTalonCard(Deck_Parent, value);
        card->Object().SetWorldPosition(Plus5Parent->Object().WorldPosition());
        game.AddCanvasInWildCard(card, 50);
        game.AddCanvasInWildCard(Deck_Parent, Order::DeckParentForCardAnimation);
        Deck_Cards.Insert(0, card);
        card->Object().SetFirst();
        co_await NextFrame();
        GameStateHelper::InsertCardInTalon(0, *card, true);
        if (!GameManager::IsResuming()) AudioManager::Instance->Play_CardDrawClip();
        card->Run(card->Splin_Anim({TalonPlace(0, Deck_Cards.Count()), 0}));
        ScaleTo(Plus5Parent, 0.85f, 0.1);
        co_await Seconds(0.1);
        ScaleTo(Plus5Parent, 1, 0.1);
        co_await Seconds(0.1);
    }
    co_await Seconds(0.175);
    ScaleTo(Plus5Parent, 0, 0.175);
    ProcessConfig::Instance->IsAnimationPlaying = false;
    game.RemoveCanvasFromWildCard(Deck_Parent);
    co_await NextFrame();
}

// One by one from below, onto the top of the talon.
Task<> BoardManager::AddCardsInDeckOldAnimation(int numberOfCards) {
    const List<int> values = GetIndexes(numberOfCards);
    for (int i = 0; i < numberOfCards; i++) {
        Ref<Card> card = CardsManager::Instance->GetCard(Bottom_Deck_Card_Parent);
        co_await NextFrame();
        card->Object().SetPosition({0, -70, 0});
        Set_Card_Parent(card, Deck_Parent);
        co_await NextFrame();
        card->Object().SetScale(0);
        Deck_Cards.Add(card);
        card->SetCardData(values[i], 0, 0, 0, 0, 0);
        MoveTo(card, {TalonPlace(i, numberOfCards), 0}, 0.7, Ease::InOutBack);
        RotateTo(card, Vector3{}, 0.7);
        ScaleTo(card, 1, 0.3);
        AudioManager::Instance->Play_CardDrawClip();
        GameStateHelper::AddCardInTalon(*card);
        co_await Seconds(0.1);
    }
    co_await Seconds(0.7);
}

// ---- Analytics ----

void BoardManager::LogPlus5AddedToDeck() {
    LevelEvents::LogAction("power_move", {.phylum = "five_cards", .analyticsClass = "add_card", .value3 = Station()});
}

void BoardManager::LogBonusCardsAddedToDeck() {
    LevelEvents::LogAction("bonus_move", {.phylum = "remove_card", .value3 = Station()});
}

void BoardManager::LogPlusCardsAddedToDeck(int totalCards) {
    LevelEvents::LogAction("special_spawn",
                           {.phylum = "plus_card", .analyticsClass = "add_card", .value = totalCards, .value3 = Station()});
}
