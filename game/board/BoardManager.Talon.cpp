#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/board/SpeedHandles.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/foundation/constants/Layers.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/TalonTray.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/Specials.h"
#include "game/specials/freeze/FireCard.h"
#include "game/specials/freeze/Fires.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"
#include "game/specials/windmill/Windmill.h"
#include "game/tutorial/FirstTimeUserInterface.h"

static bool IsTalonGrowing() {
    return std::ranges::any_of(BoardManager::Instance->Deck_Cards,
                               [](const Ref<Card>& card) { return card->IsLockAnimRunning || card->isCardBeingAddedToTalon; });
}
static const Unrest::Kind newTalonCard{"new talon card", Unrest::Judgement, IsTalonGrowing};

// ---- The waste pile grows and shrinks ----

void BoardManager::ProcessHeadCard(Ref<Card> card, bool shouldRemove) {
    if (!shouldRemove) {
        Current_Cards.Add(card);
        GameStateHelper::AddHeadCard(*card, false);
        OnCardAddedToHead();
        return;
    }
    Current_Cards.Remove(card);
    GameStateManager::RemoveLastHeadCard();
    // An interrupted level remembers the top of the pile only.
    if (Current_Cards.Count() >= ShownWasteCards)
        GameStateHelper::AddHeadCard(*Current_Cards[Current_Cards.Count() - ShownWasteCards], true);
    OnCardRemovedFromHead();
}

void BoardManager::HandleCardAddedToHead() {
    if (Current_Cards.Count() > ShownWasteCards) Run(HideLowestWasteCard());
}

Task<> BoardManager::HideLowestWasteCard() {
    co_await Seconds(0.35);
    const auto isShown = [](const Ref<Card>& card) { return card->Object().IsActive(); };
    const auto lowest = [&] { return Current_Cards.Find(isShown); };
    // Switched off in its flight, it would never land, and undo and the offer would wait for it for ever.
    while (lowest() && std::ranges::count(ProcessConfig::Instance->MovingCards, Ref<SceneObject>(lowest()->Object())) > 0)
        co_await Seconds(0.1);
    // The pile may have shrunk meanwhile: a lock or a cloth takes its top card, and undo gives it back.
    if (std::ranges::count_if(Current_Cards, isShown) > ShownWasteCards) lowest()->Object().SetActive(false);
}

void BoardManager::HandleCardRemovedFromHead() {
    for (int i = Current_Cards.Count() - 1; i >= 0; i--)
        if (!Current_Cards[i]->Object().IsActive()) {
            Current_Cards[i]->Object().SetActive(true);
            return;
        }
}

void BoardManager::HideCurrentCardAndShadow() {
    Current_Card_Parent->SetActive(false);
    CurrentCardShadow->SetActive(false);
}

// ---- A draw ----

Task<> BoardManager::Card_Draw_Anim() {
    if (Deck_Cards.empty()) co_return;
    GameManager& game = *GameManager::Instance;
    const bool isResuming = GameManager::IsResuming();
    game.isDeckCardClick = true;
    Is_Card_Draw = true;
    FirstTimeUserInterface::Instance->HideTip2();
    StreakMeter::Instance->BreakStreak();

    Ref<Card> card = Deck_Cards.back();
    Deck_Cards.RemoveAt(Deck_Cards.Count() - 1);
    GameStateHelper::RemoveTalonCard(*card);
    ProcessHeadCard(card, false);
    card->Shadow->SetEnabled(false);
    TalonTray::Instance->DeckResize(Deck_Cards.Count());
    card->Card_Img->SetTakesTaps(false);
    game.Head_Card = card;
    // Nothing may be played on them.
    if (card->Get<FireCard>()) ProcessConfig::Instance->IsViewing = true;
    std::optional<InputLock> quiet;
    if (card->isWindMillCard) quiet.emplace();
    AIManager::Instance->Calculate_Posible_Streak();
    Set_Card_Parent(card, Current_Card_Parent);
    if (!isResuming) co_await NextFrame();

    const double seconds = isResuming ? 0 : SpeedHandles::FlipCard;
    const Ref<SceneObject> object = card->Object();
    RotateTo(object, Vector3{-30, -90, 10}, seconds, Ease::InSine);
    co_await MoveTo(object, {object->Position().x / 2, 25}, seconds, Ease::InSine);
    card->SetCardSprite(false);
    object->SetAngles({30, 90, -10});
    MoveTo(object, {0, 0}, seconds * 1.165, Ease::OutSine);
    RotateTo(object, Vector3{}, seconds * 1.165, Ease::OutSine).With(this).Then([this, card] { EndDraw(card); });

    Specials::OnWasteCard();
    FollowDraw();
    if (GameManager::Instance->OnlyWildCardsOnTable()) GameManager::Instance->Run(GameManager::Instance->AutoPlayWildCards());
}

// The windmill blows at once; any other card leaves a talon to be put in order, or an empty one.
void BoardManager::FollowDraw() {
    if (GameManager::Instance->Head_Card->isWindMillCard && Windmill::Instance->ActivateWindCard()) return;
    Run(Rearrange_Deck_Anim());
    Run(CheckDeckCards());
}

void BoardManager::EndDraw(Ref<Card> card) {
    GameManager::Instance->isDeckCardClick = false;
    if (card->Get<FireCard>())
        Fires::Instance->Run(Fires::Instance->CheckAndUnlockFreezeCard());
    else
        EnablePlaying();
    CurrentCardShadow->SetActive(!card->Is_BlankCard);
    if (Current_Cards.Count() == 1) PunchScale(card, {0.1f, 0.1f, 0}, 0.25, 5, 0.2f);
}

// ---- The wild card beside the talon ----

Task<> BoardManager::Draw_Wild_Card_Anim(Ref<Card> card) {
    Is_Card_Draw = true;
    Set_Card_Parent(card, Current_Card_Parent);
    ProcessHeadCard(card, false);
    card->Shadow->SetEnabled(false);
    GameManager::Instance->Head_Card = card;
    Specials::OnWasteCard();
    card->Card_Img->SetTakesTaps(false);
    card->Run(card->Move_Card_Anim(
        [this] {
            try {
                LevelManipulator::Instance->OnWildCardMistakeManipulate();
                ZovoraziWildCard::Instance->OnSpawnWildCard();
            } catch (...) {
                AnalyticsSDK::LogException("BoardManager.Draw_Wild_Card_Anim");
            }
            EnablePlaying();
            GameManager::Instance->iswildCardClick = false;
        },
        true));
    co_await NextFrame();
}

bool BoardManager::IsLastCardIsWild() const { return !Current_Cards.empty() && Current_Cards.back()->Is_WildCard; }

// ---- A new card for the talon ----

Ref<Card> BoardManager::NewTalonCard(Ref<SceneObject> parent, int value) {
    Ref<Card> card = CardsManager::Instance->GetReusableCard(parent);
    card->Object().SetLocalPosition({});
    card->Object().SetAngles({});
    card->Shadow->SetEnabled(true);
    card->Card_Img->SetTakesTaps(true);
    card->SetCardData(value, 0, 0, 0, 0, 0);
    return card;
}

void BoardManager::InsertIntoTalon(Ref<Card> card, int place) {
    place = std::clamp(place, 0, Deck_Cards.Count());
    Deck_Cards.Insert(place, card);
    card->Object().SetParent(Deck_Parent);
    card->Object().SetPlace(place);
    GameStateHelper::InsertCardInTalon(place, *card, false);
}

Ref<Card> BoardManager::TakeFromTalon(int place) {
    const Ref<Card> card = Deck_Cards[place];
    Deck_Cards.RemoveAt(place);
    GameStateHelper::RemoveTalonCardFromIndex(place);
    card->Object().SetParent(GameManager::Instance->DiscardedCardsParent);
    card->DisableCard();
    TalonTray::Instance->DeckResize(Deck_Cards.Count());
    return card;
}

// ---- The talon lies in a fan: each card a little further left than the one above it ----

Task<> BoardManager::Rearrange_Deck_Anim() {
    if (Deck_Cards.empty() || TalonTray::Instance->IsPlusFiveCardsAdding) {
        co_await NextFrame();
        co_return;
    }
    for (int i = Deck_Cards.Count() - 1; i >= 0; i--) {
        Stop(Deck_Cards[i]);
        MoveTo(Deck_Cards[i], {TalonPlace(i, Deck_Cards.Count()), 0}, 0.075, Ease::OutSine);
    }
}

Task<> BoardManager::Rearrange_Deck(std::function<void()> action) {
    while (IsRearranging) co_await Seconds(0.5);
    {
        Hold busy(IsRearranging);
        const int count = Deck_Cards.Count();
        for (int i = 0; i < count && i < Deck_Cards.Count(); i++) {
            Ref<Card> card = Deck_Cards[i];
            if (!card->IsLockAnimRunning && !card->isCardBeingAddedToTalon)
                MoveTo(card, {TalonPlace(i, Deck_Cards.Count()), 0}, 0.01);
            co_await Seconds(0.005);
        }
    }
    if (action) action();
}

Task<> BoardManager::ArrangeDeckCards() {
    while (IsRearranging) co_await Seconds(0.1);
    int place = 0;
    for (SceneObject* child : Deck_Parent->Children()) {
        Ref<Card> card = child->Get<Card>();
        if (!card || place >= Deck_Cards.Count()) break;
        Deck_Cards[place++] = card;
    }
}

Task<> BoardManager::MoveLayerOfTalonCards() {
    for (Ref<SceneObject> pile : {Deck_Parent, Current_Card_Parent}) {
        GameManager::Instance->AddCanvasInWildCard(pile, Constants::SortingOrder::DeckParentForWinAnimation);
        co_await NextFrame();
    }
}
