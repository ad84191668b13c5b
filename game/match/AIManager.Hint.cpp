#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/Ranks.h"
#include "game/specials/drape/Drape.h"
#include "game/specials/mirror/Mirror.h"

List<Ref<Card>> AIManager::GetOpenCardsListAndObstacle(const Card& waste, List<Ref<Card>>& obstacleCards) const {
    obstacleCards.clear();
    List<Ref<Card>> open;
    Ref<Card> mirror;
    bool mayUseMirror = !waste.IsAnyWildCard() && !waste.Is_BlankCard && (IsMatchAvailableInBoard() || GetOpenCardsCount() == 1);
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards) {
        if (!IsOpen(*card)) continue;
        if (card->GetObstacle() != Obstacle::NONE) {
            const Ref<Drape> cloth = card->Get<Drape>();
            const bool isMatch = cloth ? LiftsCloth(waste, cloth->colorCardType) : Fits(waste, *card);
            if (isMatch && !mirror) obstacleCards.Add(card);
        } else if (!card->Is(Odd)) {
            open.Add(card);
        }
        if (mayUseMirror && Mirror::IsAtWork(*card) && !card->IsAnyWildCard()) {
            obstacleCards.Add(card);
            mirror = card;
        }
    }
    if (mirror) {
        open.clear();
        obstacleCards.RemoveWhere([](const Ref<Card>& card) { return !Mirror::IsAtWork(*card); });
    }
    return open;
}

static Ref<Card> InSlot(const List<Ref<Card>>& cards, int slot) {
    return cards.Find([&](const Ref<Card>& card) { return card->Card_Index == slot; });
}

// The later cards of a run that could also be played at once.
List<Ref<Card>> AIManager::GetImmediateMatches(const Card& waste, const List<CardInfo>& run, const List<Ref<Card>>& open) {
    CardInfo head = GetCardInfo(waste);
    List<Ref<Card>> matches;
    for (int i = 1; i < run.Count(); ++i)
        if (DoesCardInfoMatch(head, run[i], Ranks::Below(head.Value)) ||
            DoesCardInfoMatch(head, run[i], Ranks::Above(head.Value)))
            matches.Add(InSlot(open, run[i].Id));
    return matches;
}

// Without a run, a wild card has to do.
static List<Ref<Card>> WildHints(const Card& waste, const List<Ref<Card>>& open) {
    List<Ref<Card>> hints;
    auto add = [&](auto test) {
        for (const Ref<Card>& card : open)
            if (test(*card)) hints.Add(card);
    };
    if (waste.Is_WildCard) {
        add([](const Card& card) { return !card.IsAnyWildCard(); });
        return hints.empty() ? open : hints;
    }
    if (waste.IsColorWildCard) {
        add([&](const Card& card) { return AIManager::Does_Card_Match(card, waste); });
        return hints;
    }
    for (WildCardType color : {WildCardType::Black, WildCardType::Red})
        add([&](const Card& card) {
            return card.IsColorWildCard && card.wildCardType == color && AIManager::Does_Card_Match(card, waste);
        });
    add([](const Card& card) { return card.Is_WildCard; });
    return hints;
}

List<Ref<Card>> AIManager::Get_Hint_Card(const Card& waste, bool shouldFindBestMatch) const {
    List<Ref<Card>> hints;
    List<Ref<Card>> open = GetOpenCardsListAndObstacle(waste, hints);
    int obstacleCount = hints.Count();
    if (shouldFindBestMatch) {
        List<Ref<Card>> byObstacle;
        for (int code = static_cast<int>(Obstacle::UNKNOWN); code >= 0; --code)
            for (const Ref<Card>& card : hints)
                if (static_cast<int>(card->GetObstacle()) == code) byObstacle.Add(card);
        hints = byObstacle;
    }
    if (open.empty()) return hints;

    List<List<CardInfo>> others;
    List<List<CardInfo>> runs = GetPossibleStreaks(waste, open, others);
    if (runs.empty() || waste.Is_BlankCard) {
        hints.AddAll(WildHints(waste, open));
        return hints;
    }
    const List<CardInfo>* longest = &runs[0];
    for (const List<CardInfo>& run : runs) {
        hints.Add(InSlot(open, run[0].Id));
        if (run.Count() > longest->Count()) longest = &run;
        hints.AddAll(GetImmediateMatches(waste, run, open));
    }
    if (shouldFindBestMatch) {
        Ref<Card> best = InSlot(open, (*longest)[0].Id);
        hints.Remove(best);
        hints.Insert(obstacleCount, best);
    }
    return hints;
}

void AIManager::Check_Wild_Card_Suggestion() {
    if (!GameManager::Instance->Head_Card->Is_WildCard) Run(Highlight_Wild_Card());
}

Task<> AIManager::Highlight_Wild_Card() {
    co_await Seconds(0.25);
    Ref<SceneObject> wildCard = BoardManager::Instance->Wild_Card_Parent->Child(0);
    if (BoardManager::Instance->GetMapCardCount() > 0 && !IsMatchAvailableInBoard() && wildCard)
        wildCard->Get<Card>()->Highlight_WildCard(1);
}
