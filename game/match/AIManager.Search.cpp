#include "game/match/AIManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/PlayingScore.h"
#include "game/match/Unrest.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/specials/EffectsManager.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/specials/drape/Drape.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/train/TrainLevel.h"
#include "game/tutorial/FirstTimeUserInterface.h"

static bool IsActive(const Card& card) { return card.Object().IsActiveInScene(); }

bool AIManager::IsOpen(const Card& card) { return IsActive(card) && !card.Is_Folded && !card.IsOutsideOfViewArea; }

bool AIManager::IsHeldByObstacle(const Card& card) { return card.Is(Held); }

template <class Test>
static List<Ref<Card>> TableCards(Test test) {
    List<Ref<Card>> cards;
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards)
        if (test(*card)) cards.Add(card);
    return cards;
}

// ---- What can be played on the waste card ----

static bool CanBePlayedOn(const Card& waste, const Card& card, bool mayHaveCloth) {
    const Ref<Drape> cloth = card.Get<Drape>();
    return mayHaveCloth && cloth ? AIManager::LiftsCloth(waste, cloth->colorCardType) : AIManager::Fits(waste, card);
}

static void KeepMatching(List<Ref<Card>>& cards, const Card& waste, bool mayHaveCloth) {
    if (waste.Is_WildCard) return;
    cards.RemoveWhere([&](const Ref<Card>& card) {
        const bool isBare = !card->Is(Draped);  // a cloth can be lifted whatever it hides
        return (isBare && (card->Is_WildCard || card->Get<Plus>())) || !CanBePlayedOn(waste, *card, mayHaveCloth);
    });
}

List<Ref<Card>> AIManager::Get_Matching_Cards(const Card& waste) const {
    List<Ref<Card>> cards = TableCards([](const Card& card) { return IsOpen(card) && !IsHeldByObstacle(card); });
    KeepMatching(cards, waste, true);
    return cards;
}

List<Ref<Card>> AIManager::Get_Matching_Balloon_Cards(const Card& waste) const {
    if (!BalloonBasketGameLevelUI::Instance) return {};
    List<Ref<Card>> cards = BalloonBasketGameLevelUI::Instance->GetActiveBalloonCards();
    KeepMatching(cards, waste, false);
    return cards;
}

List<Ref<Card>> AIManager::Get_Matching_Color_Cards(const Card& waste) const {
    return TableCards([&](const Card& card) {
        const Ref<Drape> cloth = card.Get<Drape>();
        return IsOpen(card) && cloth && Does_Color_Card_Match(waste.Card_Type, cloth->colorCardType);
    });
}

bool AIManager::IsMatchAvailableInBoard() const { return is_head_card_Match_with_map_card(*GameManager::Instance->Head_Card); }

bool AIManager::is_head_card_Match_with_map_card(const Card& waste) const { return !Get_Matching_Cards(waste).empty(); }

bool AIManager::IsWildCardAvailableInBoard() const {
    return !TableCards([](const Card& card) {
                return IsOpen(card) && !IsHeldByObstacle(card) && !card.Is(Draped) && card.Is_WildCard;
            }).empty();
}

// ---- A draw that missed a match ----

// Who draws past a match may want to take it back.
void AIManager::ShowUndoTutorial() const {
    if (!ServerDataConfig::Player().IsUndoActivated && !Unrest::Holds(Unrest::Offers))
        FirstTimeUserInterface::Instance->ShowFTUE(FTUENames::UNDO_CARD);
}

bool AIManager::Check_Match_Posibilities(const Card& waste) {
    List<Ref<Card>> missed = Get_Matching_Cards(waste);
    missed.AddAll(Get_Matching_Balloon_Cards(waste));
    if (missed.empty()) {
        if (!waste.IsAnyWildCard() && GetOpenCardsCount() == 1) Mirror::ShakeActiveMirrorCards();
        AudioManager::Instance->Play_CardDrawClip();
        return false;
    }
    if (!waste.IsAnyWildCard()) missed.AddAll(TableCards([](const Card& card) { return Mirror::IsAtWork(card); }));
    ShowUndoTutorial();

    std::string codes;
    for (const Ref<Card>& card : missed) {
        if (card->Is_WildCard || card->Is(Draped)) continue;
        if (codes.empty()) {
            EffectsManager::PlayWrongMoveEffects();
            PlayingScore::Instance->AddMistake();
        } else {
            codes += ",";
        }
        card->Highlight_Card();
        codes += card->GetCardCode();
    }
    LogInvalidMoveFeedback(codes);
    return true;
}

void AIManager::LogInvalidMoveFeedback(const std::string& codes) const {
    namespace Words = Constants::AnalyticsConstants::Game;
    LevelEvents::LogAction(Words::INVALID_FEEDBACK, {.phylum = Words::TALON, .value3 = TrainLevel::TrainStationForLog(codes)});
}

void AIManager::Check_Match_ColorCard_Posibilities(const Card& waste) {
    List<Ref<Card>> missed = Get_Matching_Color_Cards(waste);
    if (missed.empty()) return;
    ShowUndoTutorial();
    for (const Ref<Card>& card : missed) card->Highlight_Card();
    EffectsManager::PlayWrongMoveEffects();
}

// ---- Counts, for the offers at the end of the talon ----

int AIManager::GetOpenCardsCount() const { return TableCards(IsOpen).Count(); }

int AIManager::GetClosedCardsCount() const {
    return TableCards([](const Card& card) { return IsActive(card) && !IsOpen(card); }).Count();
}

bool AIManager::CanCardBeUsedForPossibleStreaks(const Card& card) { return !card.Is(Odd) && !card.Is(EndsRuns); }

List<Ref<Card>> AIManager::GetOpenCardsAtPlayOn(int& obstacleCards) const {
    List<Ref<Card>> cards = TableCards(IsOpen);
    obstacleCards = cards.RemoveWhere([](const Ref<Card>& card) { return !CanCardBeUsedForPossibleStreaks(*card); });
    return cards;
}

int AIManager::GetOpenThreadsCount(const Card& waste) const {
    int obstacleCards = 0;
    List<Ref<Card>> cards = GetOpenCardsAtPlayOn(obstacleCards);
    if (cards.empty()) return obstacleCards;
    List<List<CardInfo>> others;
    int streaks = GetPossibleStreaks(waste, cards, others).Count();
    return obstacleCards + streaks + others.Count();
}
