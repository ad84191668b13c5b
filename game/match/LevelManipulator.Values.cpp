/*
 * Decides which rule gives a card its value when it is turned on the table or drawn from the deck.
 * Table cards go to the manipulator that fits the ease of the level. Drawn cards are settled by a
 * roll against the shares in the karma data or, if the newer way is switched off, by the older
 * rules for each ease. In both ways a roll can also leave the card with the value it has.
 */
#include "game/match/LevelManipulator.h"
#include "engine/data/Random.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/LevelFile.h"
#include "game/match/Easy_LevelManipulator.h"
#include "game/match/GameManager.h"
#include "game/match/Hard_LevelManipulator.h"
#include "game/match/LevelEvents.h"
#include "game/match/Medium_LevelManipulator.h"
#include "game/match/TalonCardManipulation.h"
#include "game/match/ValueRules.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/TalonKarmaData.h"

void LevelManipulator::Map_Card_Manipulation(Ref<Card> card) {
    // The first three levels keep the values their cards came with.
    if (ServerDataConfig::CurrentLevelIndex() <= 3) return;
    // Balloon cards follow an ease of their own, which can differ from that of the level.
    LevelEase ease = card->IsBalloonCard ? BalloonCardsEase : SelectedEase;
    switch (ease) {
        case LevelEase::Easy:
        case LevelEase::EasyMedium: return Easy_LevelManipulator::Instance->Map_Manipulation(ease, card);
        case LevelEase::Medium:
        case LevelEase::MediumHard: return Medium_LevelManipulator::Instance->Map_Manipulation(ease, card);
        case LevelEase::Hard:
        case LevelEase::SuperHard: return Hard_LevelManipulator::Instance->Map_Manipulation(ease, card);
        // With None the card stays as it is.
        default: return;
    }
}

// ---- Drawn cards ----

void LevelManipulator::DeckCardManipulation(Ref<Card> card) {
    TalonCardManipulation& talon = *TalonCardManipulation::Instance;
    // Wild cards have no value to choose, so they leave before the other checks.
    if (card->IsAnyWildCard()) return;
    // A card numbered 0 gets a value that matches nothing, whichever of the two ways is switched
    // on.
    if (card->Card_Number() == 0) return talon.SetNonMatchingCard(card);
    if (!FirebaseData::ShouldUseNewTalonManipulation()) return OldTalonCardManipulator(card);

    auto karma = FirebaseData::GetTalonKarmaData();
    int limit = LevelMapData::Instance->map.data->NonMatchLimit;
    bool isPlusFive = GameManager::Instance->IsPlus5Used;
    int useless = talon.NonMatchCards;
    // The override value means that the level sets no limit. Otherwise a limit of 4 is reached as
    // soon as four useless cards are counted, not at the fifth.
    bool isLimitReached = limit != Constants::LevelJson::NON_MATCH_OVERRIDE && useless >= limit;
    // The ordinary shares apply until the five extra cards are used or the limit is reached;
    // either one is enough to switch to the other shares.
    if (!isPlusFive && !isLimitReached) return TalonCardManipulator(card, karma->OtherCardsModifier);
    LogExtraCardsModifier(isLimitReached, useless);
    TalonCardManipulator(card, karma->ExtraCardsModifier);
}

void LevelManipulator::LogExtraCardsModifier(bool isLimitReached, int useless) {
    namespace Words = Constants::AnalyticsConstants::Game;
    // The change is logged for the first card it affects, and the flag keeps the following cards
    // from repeating it.
    if (logged) return;
    logged = true;
    if (isLimitReached)
        LevelEvents::LogAction(Words::THRESHOLD_REACHED,
                               {.phylum = Words::NON_MATCH_LIMIT, .analyticsClass = std::to_string(useless)});
    // If both reasons hold at once, the limit is the one named.
    LevelEvents::LogAction(
        Words::EXTRA_TALON_MODIFIER,
        {.phylum = Words::ACTIVATED, .analyticsClass = isLimitReached ? Words::NON_MATCH_LIMIT : Words::FIVE_CARDS});
}

// Shares of 0.4, 0.3 and 0.2 become the bounds 40, 70 and 90. A roll of 35 then gives a useless
// card, 65 a random match and 85 the best match, while 95 changes nothing.
void LevelManipulator::TalonCardManipulator(Ref<Card> card, const FirebaseData::TalonModifier& modifier) {
    TalonCardManipulation& talon = *TalonCardManipulation::Instance;
    // Cut off in full precision: a share of 0.29, which is stored a little lower, counts as 28.
    auto percent = [](double share) { return static_cast<int>(share * 100); };
    int useless = percent(modifier.NonMatchProbability);
    int useful = useless + percent(modifier.RandomMatchProbability);
    int best = useful + percent(modifier.BestMatchProbability);

    // The upper end is excluded, so the roll runs from 1 to 100 and a share of 0 can't be hit.
    int roll = Random::Range(1, 101);
    if (roll <= useless) {
        talon.SetNonMatchingCard(card);
    } else if (roll <= useful) {
        talon.SetRandomMatchingCard(card, 0);
        // The flag tells a best match from a random one; a useless card or a roll above all bounds
        // leaves it at its earlier value.
        talon.isKarmaRoll = false;
    } else if (roll <= best) {
        talon.SetBestMatchingCard(card, 0);
        talon.isKarmaRoll = true;
    }
}

// The first card has shares of its own, and neither the limit nor the five extra cards count here.
void LevelManipulator::FirstTalonCardManipulation(Ref<Card> card) {
    if (card->Card_Number() == 0)
        TalonCardManipulation::Instance->SetNonMatchingCard(card);
    else
        TalonCardManipulator(card, FirebaseData::GetTalonKarmaData()->FirstCardModifier);
}

// ---- Drawn cards, the older way ----

void LevelManipulator::OldTalonCardManipulator(Ref<Card> card) {
    if (ServerDataConfig::CurrentLevelIndex() <= 1) return;
    // The five extra cards come before the ease, so the usual deck rules don't touch a card drawn
    // after them.
    if (GameManager::Instance->IsPlus5Used) return ManipulationForPlus5(card);
    switch (SelectedEase) {
        case LevelEase::Easy:
        case LevelEase::EasyMedium: return Easy_LevelManipulator::Instance->Deck_Manipulation(card);
        case LevelEase::Medium:
        case LevelEase::MediumHard: return Medium_LevelManipulator::Instance->Deck_Manipulation(card);
        case LevelEase::Hard:
        case LevelEase::SuperHard: return Hard_LevelManipulator::Instance->Deck_Manipulation(card);
        default: return;
    }
}

// Each test draws anew, so a second test applies to what the first left over. On Medium, 6 of the
// 20 numbers leave rest 2 and make the card useless, which is 30%; 7 of 20 then make it useful,
// 35% of the remaining 70% or 24.5%. The other 45.5% keep their value.
void LevelManipulator::ManipulationForPlus5(Ref<Card> card) {
    // Whether a new draw from 0 to 19 leaves this rest.
    auto draws = [](int rest, int divisor) { return Random::Range(0, 20) % divisor == rest; };
    // The count matters for the two easy grades alone: the first help there can at most be useful,
    // later ones can also be the best.
    bool isFirstHelp = GameManager::Instance->Plus5CardCount <= 1;

    switch (SelectedEase) {
        case LevelEase::Easy:
        case LevelEase::EasyMedium:
            if (isFirstHelp) {
                // Easy succeeds with the 10 even numbers of 20, EasyMedium with 7 of 20.
                if (SelectedEase == LevelEase::Easy ? draws(0, 2) : draws(1, 3)) Drawn::Useful(card);
            } else if (draws(2, 3)) {
                Drawn::Best(card);
            } else if (draws(1, 3)) {
                Drawn::Useful(card);
            }
            break;
        case LevelEase::Medium:
            if (draws(2, 3))
                Drawn::Useless(card);
            else if (draws(1, 3))
                Drawn::Useful(card);
            break;
        case LevelEase::MediumHard:
            // Divisor 4 leaves 5 of 20 numbers for each rest, so 25% turn useless and a quarter of
            // the others, 18.75%, useful.
            if (draws(2, 4))
                Drawn::Useless(card);
            else if (draws(1, 4))
                Drawn::Useful(card);
            break;
        case LevelEase::Hard:
            // The rests are the other way round than on Medium: rest 1 has 7 numbers and rest 2
            // has 6, so useless rises to 35% and useful falls to 19.5%.
            if (draws(1, 3))
                Drawn::Useless(card);
            else if (draws(2, 3))
                Drawn::Useful(card);
            break;
        case LevelEase::SuperHard:
            // Half the cards turn useless, and 4 of 20 numbers make one of the others useful, 10%
            // in all.
            if (draws(1, 2))
                Drawn::Useless(card);
            else if (draws(4, 5))
                Drawn::Useful(card);
            break;
        default: break;
    }
}
