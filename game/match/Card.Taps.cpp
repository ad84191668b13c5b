#include <fmt/format.h>

#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/ads/AdEventTracker.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/dashboard/AnimationData.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AdEvents.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/hud/StreakMeter.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakRewardManager.h"
#include "game/match/TalonCardManipulation.h"
#include "game/match/Unrest.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/PowerUse.h"
#include "game/specials/Specials.h"
#include "game/specials/gem/Shield.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/undo/UndoManager.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"
#include "game/store/StoreUI.h"
#include "game/tutorial/FTUERules.h"
#include "game/tutorial/FirstTimeUserInterface.h"

namespace Words = Constants::AnalyticsConstants;

// ---- Whether a tap counts ----

// When several things hold a tap back, analytics know the first of these.
constexpr std::string_view TapReasons[] = {"IsPopupProcessing",
                                           "IsViewing",
                                           "IsFireCardAnimRunning",
                                           "isFreezrCardAnimCallonce",
                                           "IsWindCardAnimRunning",
                                           "IsWaitingToClearDependendCards",
                                           "Is_Folded",
                                           "IsOutsideOfViewArea",
                                           "Is_Undo_Task_Following",
                                           "Is_Undo_Task_Running",
                                           "Current_Game_State",
                                           "IsColorCardAnimationRunning",
                                           "IsFishCardAnimation",
                                           "IsBlocker",
                                           "IsBombExplodeAnimationRunning",
                                           "IsTrapCardAnimRunning"};

std::string Card::GetTrueFunctionName() const {
    std::vector<std::string_view> holds = Unrest::WhatHolds(Unrest::Taps);
    if (Is_Folded) holds.push_back("Is_Folded");
    if (IsOutsideOfViewArea) holds.push_back("IsOutsideOfViewArea");
    if (Get<Shield>()) holds.push_back("IsBlocker");
    if (holds.empty()) return "";
    const auto first = std::ranges::find_first_of(TapReasons, holds);
    return std::string(first == std::end(TapReasons) ? holds.front() : *first);
}

bool Card::ShouldProcessCardClick(bool isCardClick) {
    std::string reason = GetTrueFunctionName();
    if (isCardClick && !reason.empty())
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EVENT, {.kingdom = "Card_Click",
                                                                               .phylum = "Fail",
                                                                               .analyticsClass = reason,
                                                                               .order = AnalyticsSDK::NowText(),
                                                                               .family = GetCardCode()});
    return reason.empty();
}

// Taps that came while the streak's reward was shown
static void LogBlockedTap(std::optional<std::string> kind) {
    LevelEvents::LogMove(
        Words::Game::BLOCKED,
        {.phylum = Words::Game::STREAK, .analyticsClass = kind, .value3 = GameManager::Instance->Head_Card->GetCardCode()});
}

void Card::LogBlockStreakCardClick() { LogBlockedTap(Words::Game::QUICK_STREAK); }
void Card::LogBlockCardClick() { LogBlockedTap({}); }

void Card::Card_Click() {
    if (!ShouldProcessCardClick(true)) return;
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);

    const BoardManager& board = *BoardManager::Instance;
    const StreakRewardManager& reward = *StreakRewardManager::Instance;
    Ref<SceneObject> place = Object().Parent();
    if (place == board.Map_Parent || IsBalloonCard) {
        int streak = StreakMeter::Instance->Streak;
        if (reward.IsStreakAnimRunning && streak > 0 && streak % 3 == 0)
            LogBlockStreakCardClick();
        else
            Map_Card_Clicked();
    } else if (place == board.Deck_Parent) {
        if (board.Is_Card_Draw || (reward.IsStreakAnimRunning && !reward.IsStreakCoinAnimRunning)) return;
        GameManager::HideHints();
        Deck_Card_Clicked();
    } else if (place == board.Wild_Card_Parent && !board.Is_Card_Draw && !GameManager::Instance->IsMoveBeingApplied) {
        UseWildCard(false);
    }
}

// ---- On the table ----

static void PushUndo(MoveType move, Ref<Card> card, int coins) {
    UndoManager::Instance->Push(move, card, coins, StreakMeter::Instance->GetCurrentStreak(), PlayingScore::StreakCount(),
                                PlayingScore::CurrentMistake(), LevelManipulator::Instance->SelectedEase);
}

void Card::Map_Card_Clicked() {
    if (Specials().Find([](const Ref<Special>& special) { return special->TakesTap(); })) return;
    GameManager::Instance->Check_Card(this, false);
}

void Card::AutoplayTableCard() { Map_Card_Clicked(); }

// ---- In the talon ----

// Has the difficulty choose the value of the card about to be drawn, unless the level or the card's kind does. The answer is the
// kind of match it chose.
static std::string ChooseDrawnValue(Card& card) {
    if (!card.HasLayoutValue && !card.Is_Revealed && !card.IsAnyWildCard() && !card.Is(Tool) &&
        card.Object().Parent() == BoardManager::Instance->Deck_Parent) {
        LevelManipulator::Instance->DeckCardManipulation(card);
        return TalonCardManipulation::Instance->lastCardMatchType;
    }
    if (card.IsAnyWildCard() || card.isWindMillCard) TalonCardManipulation::Instance->ResetKarmaCount(0);
    return "";
}

void Card::Deck_Card_Clicked() {
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    if (board.Deck_Parent->Child(board.Deck_Parent->ChildCount() - 1) != Ref(Object())) return;
    bool isRopeFlying = std::ranges::any_of(ProcessConfig::Instance->MovingCards, [](const Ref<SceneObject>& moving) {
        Ref<Card> card = moving ? moving->Get<Card>() : nullptr;
        return card && card->IsRope;
    });
    const bool isPartnerToFollow =
        RopeManager::IsRopeAnimationWork && game.Head_Card->IsRope && !game.Head_Card->IsSecondCardMove;
    if (isRopeFlying || isPartnerToFollow || board.GetMapCardCount() < 1 || game.IsMoveBeingApplied) return;

    if (Is(Tool)) {
        UndoManager::Instance->Clear_UndoData();
    } else {
        PushUndo(MoveType::TalonDraw, this, 0);
        if (board.Deck_Cards.Count() > 1 || !ExperimentHelper::IsNoBuyInEconomyAssigned()) {
            AIManager::Instance->Check_Match_Posibilities(*game.Head_Card);
            AIManager::Instance->Check_Match_ColorCard_Posibilities(*game.Head_Card);
        }
    }
    Specials::OnMove(1);
    Specials::OnCardPlayed();

    LogTalonCardRevealed(ChooseDrawnValue(*this), false);
    game.MoveUsed();
    Is_Revealed = true;
    LevelManipulator::Instance->Is_Streak_Reached = false;
    board.Run(board.Card_Draw_Anim());
}

void Card::AutoOpenTalonCard() {
    LogTalonCardRevealed(ChooseDrawnValue(*this), true);
    BoardManager::Instance->Run(BoardManager::Instance->Card_Draw_Anim());
}

Task<> Card::RemoveDeckCard(Vector3 targetPosition, Vector3 /*targetRotation*/, Action action) {
    Jump(this, InParent(targetPosition), 350, 1, 1.75).Then(std::move(action));
    float turn = Object().Position().x < 0 ? 360 : -360;
    for (const Ref<Image>& part : {Card_Img, Shadow}) RotateBy(part, turn, 1.25, Ease::OutQuad);
    co_await NextFrame();
}

// ---- In the wild slot ----

void Card::UseWildCard(bool shouldOverrideWild) {
    GameManager::HideHints();
    Run(Draw_Wild_Card_Clicked(true, shouldOverrideWild));
}

// The play goes on once coins were bought.
static void BuyCoinsForWildCard(Ref<Card> card, bool shouldOverrideWild) {
    card->LogWildCardUsed(Words::PowerUp::COIN_PURCHASE_FAIL, {});
    AnimationData::OnMouseDown(ZovoraziWildCard::Instance->WildCardParent, [card, shouldOverrideWild] {
        if (!StoreUI::Instance) return card->Shake(false, true, true);
        StoreUI& store = *StoreUI::Instance;
        store.StoreEvents.Clear();
        store.StoreEvents.Add(card.Get(),
                              [card, shouldOverrideWild] { card->Run(card->Draw_Wild_Card_Clicked(false, shouldOverrideWild)); });
        PlayingHandle::Instance->OnCoinButtonClick(false);
    });
}

Task<> Card::Draw_Wild_Card_Clicked(bool shouldOpenStore, bool shouldOverrideWild) {
    int step = 0;
    try {
        BoardManager& board = *BoardManager::Instance;
        GameManager& game = *GameManager::Instance;
        ZovoraziWildCard& slot = *ZovoraziWildCard::Instance;
        if (LevelMapData::Instance->map.data->IsRopeLevel && RopeManager::IsRopeAnimationWork) co_return;
        if (board.IsLastCardIsWild() && !shouldOverrideWild) {
            Shake(false, true, true);
            co_return;
        }
        if (board.GetMapCardCount() < 1) co_return;

        ++step;
        int level = ServerDataConfig::CurrentLevelIndex();
        int price = slot.CurrentCost(), owned = slot.CurrentCount();
        bool isFree = owned > 0 || FTUERules::ShouldShowWildCardFTUE(level);
        // A quick player reaches the next card while it still grows, before its price is on it.
        if (!isFree && !shouldOverrideWild && !slot.IsCardSpawn) co_return;
        if (!isFree && ServerDataConfig::TotalCoins() < price) {
            if (shouldOpenStore) BuyCoinsForWildCard(this, shouldOverrideWild);
            co_return;
        }

        ++step;
        const GameStateManager::Clone before;
        game.iswildCardClick = true;
        Stop(this);
        SetCardSprite(false);  // it may have been turning to call for attention
        FirstTimeUserInterface::Instance->HideTip4();
        game.MoveUsed();
        Is_Draw_Wild = true;

        ++step;
        ++board.LevelPlayData->NumberOfWildCardsUsed;
        const char* source = isFree ? Words::PowerUp::INVENTORY : Words::PowerUp::COIN_PURCHASE;
        LogWildCardUsed(source, game.moveNumber);
        if (isFree)
            LogWildCardUsedEconomy(source, Words::Game::WILD, 0, owned - 1);
        else
            LogWildCardUsedEconomy(source, Words::Rewards::COINS, price, ServerDataConfig::TotalCoins() - price);
        AdEventTracker::TrackUseProp(Constants::AdEvents::PropNames::WILDCARD);

        ++step;
        AudioManager::Instance->Play_CardMatchClip(1);
        Object().SetParent(board.Wild_Card_Parent->Parent());
        co_await NextFrame();

        ++step;
        slot.ResetCard();
        GameStateManager::SetPowerUsedCount(++game.Power_Used_Count);
        PowerUse::CountForMonthlyPass();

        ++step;
        PushUndo(MoveType::WildCard, this, 0);
        if (owned > 0)
            slot.SetCurrentCount(owned - 1);
        else if (!isFree)
            PlayingScore::Instance->DeductCoins(price);
        if (level > 10 && owned < 1) slot.SetCost(true);

        ++step;
        board.Run(board.Draw_Wild_Card_Anim(this));
        if (GameManager::Instance->OnlyWildCardsOnTable()) GameManager::Instance->Run(GameManager::Instance->AutoPlayWildCards());
    } catch (...) {
        AnalyticsSDK::LogException("Card.Draw_Wild_Card_Clicked", step == 0 ? "start" : "c" + std::to_string(step));
    }
}
