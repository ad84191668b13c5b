/*
 * Times the hints and places the hand. OnFrame adds up the waiting time and calls ShowHint once it
 * passes HintDelayTime; SetHandPos then asks GetHandPosition for a target and hangs the hand on
 * it. HintRange supplies the delays and can change from frame to frame, as ShouldShowHint picks
 * it. StartHints must come first, since it makes the spare hand without which OnFrame does
 * nothing.
 */
#include "game/tutorial/FirstTimeUserInterface.h"
#include "engine/data/Random.h"
#include "engine/time/Clock.h"
#include "engine/ui/Taps.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/HintConfig.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/BoosterManager.h"
#include "game/specials/fish/Fish.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/windmill/Windmill.h"

// A hand points at a move when the player hasn't touched the screen for a while, or has tapped a card that doesn't match.

namespace Words = Constants::AnalyticsConstants;

static constexpr Vector3 OnExtraCardsButton{70, -70, 0};

// ---- When ----

void FirstTimeUserInterface::StartHints() {
    if (const Shared<HintConfig> config = ExperimentHelper::GetHintConfig())
        HintRange = config->GetHintRangeForLevel(ServerDataConfig::CurrentLevelIndex());
    HintDelayTime = HintRange ? HintRange->firstHintDelayTime : 0;
    // The hand in use becomes a child of cards and can vanish with them. The spare stays under
    // this object, ready for GetHand.
    HandSpare = SceneObject::Clone(*Hand, Object());
}

// More than a question: it also chooses HintRange. A range set for the level comes first, then the
// one for an empty talon, then the default.
bool FirstTimeUserInterface::ShouldShowHint() {
    const int level = ServerDataConfig::CurrentLevelIndex();
    const Shared<HintConfig> config = ExperimentHelper::GetHintConfig();
    const bool isWanted = GameManager::Instance->IsHintEnabled;
    const bool isMandatory = ExperimentHelper::IsMirrorHintMandatory(level) && !DaviDailyPuzzleController::IsDaviPuzzleLevel();
    // The range for an empty talon is dropped on each call and fetched again below while the board
    // still asks for it, so it doesn't outlast its reason.
    if (std::exchange(IsShowingTalonOverHint, false)) HintRange = nullptr;
    if (!HintRange && config && BoardManager::Instance->ShouldShowHint) {
        HintRange = config->GetHintRangeForOutOfTalon(level);
        IsShowingTalonOverHint = true;
    }
    if (!HintRange && config && (isWanted || isMandatory)) HintRange = config->GetDefaultHintRange();
    // A mandatory hint gives true even without a range, but ShowHint then shows nothing.
    return (isWanted && HintRange) || isMandatory;
}

static bool IsPlayersTurn() {
    return GameManager::Instance->Head_Card && BoardManager::Instance->GetMapCardCount() > 0 && !Unrest::Holds(Unrest::Buttons) &&
           !BoosterManager::Instance->Dice_Parent->IsActiveInScene();
}

void FirstTimeUserInterface::OnFrame() {
    if (!HandSpare) return;  // there is no level yet
    // ShouldShowHint stands first so that the range is kept up to date even while play is held.
    // Any of these reasons starts the wait from zero.
    if (!ShouldShowHint() || IsHoldingPlay() || !IsPlayersTurn()) {
        HintTimes = 0;
        return;
    }
    HintTimes += Clock::RealDelta();
    // With a first delay of 5 and a next delay of 10, the hand comes after 5 seconds without a
    // touch and moves on after 10 more. A touch before that starts the count again.
    if (HintTimes > HintDelayTime)
        ShowHint();
    else if (Taps::HasComeDown())
        HintTimes = 0;
}

void FirstTimeUserInterface::ShowHint() {
    if (!HintRange) return;
    HintTimes = 0;
    SetHandPos();
    // Set last, because SetHandPos may end in DisableFtueHand, which puts back the first delay.
    HintDelayTime = HintRange->nextHintDelayTime;
}

void FirstTimeUserInterface::DisableFtueHand() try {
    GetHand()->SetActive(false);
    if (HintRange) HintDelayTime = HintRange->firstHintDelayTime;
} catch (const std::exception& problem) {
    LevelEvents::LogTrouble("DisableFtueHand", problem.what());
}

// ---- Where ----

Ref<SceneObject> FirstTimeUserInterface::GetHand() {
    // The old spare becomes the hand, and a copy of it the new spare, so there is one in reserve
    // again.
    if (!Hand) Hand = std::exchange(HandSpare, SceneObject::Clone(*HandSpare, Object()));
    return Hand;
}

void FirstTimeUserInterface::SetHandPos() {
    const GameManager& game = *GameManager::Instance;
    const BoardManager& board = *BoardManager::Instance;
    const bool isTableFree = StackExtension::IsNullable() && !Fish::IsFishCardAnimation && !Windmill::IsWindCardAnimRunning;
    // The hand stays as it is while play is stopped, a popup is open or one of these animations
    // runs.
    if (game.Current_Game_State != Game_States::PLAY || !isTableFree) return;
    const Ref<SceneObject> target = GetHandPosition(game.Head_Card);
    if (!target) return DisableFtueHand();

    const Ref<Card> card = target->Get<Card>();
    // Only the card the hand points at keeps its mark.
    if (board.ActiveGhostCard && board.ActiveGhostCard != card) board.ActiveGhostCard->HideRecommendedCardUI();
    const Ref<SceneObject> hand = GetHand();
    // The new parent brings its own scale and angle, so the hand's local values are set afresh
    // below instead of carrying over.
    hand->SetParent(target, false);
    hand->SetScale(1);
    hand->SetAngles({});
    hand->SetLocalPosition(card ? HandOffset.Get() : OnExtraCardsButton);
    hand->SetActive(true);

    // A card on the table is logged with the head card, one from the deck with the number of cards
    // left. The button for extra cards isn't logged and doesn't raise gameAssistCount.
    if (card && card->IsOnTable()) {
        if (board.ActiveGhostCard != card) card->ShowRecommendedCardUI();
        LogGameAssist(Words::Game::TABLE, *card, {}, game.Head_Card->GetCardCode());
    } else if (card) {
        LogGameAssist(Words::Game::TALON, *card, board.GetMapCardCount(), {});
    }
}

// For one waste card, hint after hint goes through all cards that can be played on it.
Ref<SceneObject> FirstTimeUserInterface::GetHandPosition(Ref<Card> waste) {
    const BoardManager& board = *BoardManager::Instance;
    const bool onlyTheBest = HintRange && HintRange->prioritiseBestMatch;
    const List<Ref<Card>> playable = AIManager::Instance->Get_Hint_Card(*waste, onlyTheBest);
    if (waste == HintForHeadCard && !playable.empty()) {
        // Three playable cards and a random start at 1 give 1, 2, 0, 1. A new waste card draws a
        // new start.
        HintCardIndex = (HintCardIndex + 1) % playable.Count();
        if (board.ActiveGhostCard) board.ActiveGhostCard->HideRecommendedCardUI();
    } else {
        HintForHeadCard = waste;
        HintCardIndex = Random::Range(0, playable.Count());
    }

    // With onlyTheBest the first card is taken each time, and the index turns without effect.
    if (!playable.empty()) return playable[onlyTheBest ? 0 : HintCardIndex];
    // Without a playable card the hand goes to the last card of the deck, unless DrawTip is
    // showing, then to the extra cards if they are on offer. Otherwise the empty result makes
    // SetHandPos hide the hand.
    if (!board.Deck_Cards.empty() && !DrawTip->IsActive()) return board.Deck_Cards.back();
    const Ref<SceneObject>& moreCards = ZovoraziPlusCards::Instance->PlusCards;
    return moreCards->IsActive() ? moreCards : nullptr;
}

void FirstTimeUserInterface::LogGameAssist(const char* type, const Card& assisted, std::optional<int> cardsLeft,
                                           std::optional<std::string> headCard) {
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Constants::AnalyticsEvents::GAME_ASSIST,
        AnalyticsSDK::InLevel(
            {.kingdom = type, .analyticsClass = std::move(headCard), .value = cardsLeft, .value3 = assisted.GetCardCode()}));
    ++gameAssistCount;
}
