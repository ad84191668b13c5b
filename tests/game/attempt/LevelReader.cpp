#include "tests/game/attempt/LevelReader.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <vector>

#include "engine/time/Clock.h"
#include "engine/time/Running.h"
#include "engine/time/Wait.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/GivingUp.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/ObstacleType.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/foundation/constants/Animations.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/TalonTray.h"
#include "game/hud/Wallet.h"
#include "game/match/GameManager.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardManager.h"
#include "game/match/TalonCardManipulation.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/specials/basket/BalloonView.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/freeze/FireCard.h"
#include "game/specials/kite/CloudPatchObject.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/kite/KiteObject.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/train/TrainLevel.h"
#include "game/win/LevelWin.h"

namespace {

// ---- The level as it lies on the table ----

HeadCard OnPile(const Card& card) {
    return {GameStateHelper::GetCardType(card), GameStateHelper::GetCardTypeValue(card), card.Card_Number(), card.Card_Type,
            card.Card_Index};
}

TalonCard InTalon(const Card& card) {
    return {card.Object().Id(), GameStateHelper::GetCardType(card), card.Card_Number(), card.Card_Type, card.HasLayoutValue,
            card.Is_Revealed};
}

BoardCard OnTable(const Card& card) {
    return {card.Object().Id(),
            GameStateHelper::GetObstacalType(card),
            GameStateHelper::GetObstacalValue(card),
            GameStateHelper::GetObstacalState(card),
            card.Card_Number(),
            card.Card_Type,
            card.Card_Index,
            card.Is_Revealed || !card.Is_Folded};
}

void ReadCards(GameStateData& state, const GameStateData& noted) {
    const BoardManager& board = *BoardManager::Instance;
    const List<Ref<Card>>& pile = board.Current_Cards;
    // Fire and windmill leave the pile by themselves, and push none of the five out.
    const bool leaves = !pile.empty() && (pile.back()->Get<FireCard>() || pile.back()->isWindMillCard);
    for (int i = std::max(0, pile.Count() - BoardManager::ShownWasteCards - leaves); i < pile.Count(); i++)
        state.HeadCards.Add(OnPile(*pile[i]));
    for (const Ref<Card>& card : board.Deck_Cards) state.TalonCards.Add(InTalon(*card));
    for (const Ref<Card>& card : board.Map_Cards)
        if (card->Object().IsActive()) state.BoardCards.Add(OnTable(*card));

    // Until its cards have come, a plus card still counts as lying on the table, and its piece of track isn't collected.
    int tracks = TrainLevel::Instance->NumberOfTracksCollectedForCurrentSegment;
    if (Plus::IsPlusCardAnimating)
        for (SceneObject* object : board.Plus_Card_Parent->Children()) {
            const Ref<Card> card = object->Get<Card>();
            const auto isIt = [object](const BoardCard& one) { return one.Id == object->Id(); };
            if (!card || std::ranges::none_of(noted.BoardCards, isIt)) continue;
            state.BoardCards.Add(OnTable(*card));
            tracks -= TrainLevel::GivesTrack(*card);
        }
    state.TrainLevelTotalTracksCollected = std::max(tracks, 0);
}

void ReadBasket(BallonBasketInfo& info) {
    info.State = BoardManager::Instance->LevelPlayData->HasUserAchievedBalloonBasketReward;
    const Ref<BalloonBasketGameLevelUI>& basket = BalloonBasketGameLevelUI::Instance;
    if (!basket || !basket->isActive) return;
    for (int i = 0; i < std::min(LevelMapData::Instance->map.data->NumberOfBalloonBasketCards, basket->Balloons.Count()); i++) {
        const BalloonView& balloon = *basket->Balloons[i];
        const Card& card = *balloon.Card1;
        info.BallonBasketCards.Add({balloon.Object().Id(), GameStateHelper::GetCardType(card), card.Card_Number(), card.Card_Type,
                                    card.BalloonCardIndex, true, !balloon.Object().IsActive() || balloon.Bursting});
    }
}

void ReadStreak(StreakInfo& streak, const StreakInfo& noted) {
    const StreakMeter& meter = *StreakMeter::Instance;
    const StreakRewardManager& rewards = *StreakRewardManager::Instance;
    // A full meter has given its reward by now, and shows it until the next one moves up.
    const bool isGiven =
        meter.isStreakIconAnimationRunning && meter.currentStreakLongAnimation != Constants::StreakAnimations::NewRewardAnim;
    const StreakReward& reward = *(isGiven ? rewards.Next_Reward : rewards.Current_Reward)->Get<StreakReward>();
    // The meter alone can't tell a full run that has just paid from a quick player's next one.
    const bool isFull = meter.Streak >= StreakMeter::Streak_Reward_At;
    if (isFull) streak = noted;
    streak.RewardType = reward.ID;
    streak.RewardQuantity = reward.Value;
    if (isFull) return;

    const int run = meter.Streak + meter.pendingExtraStreaks;
    streak.ItemCount = std::min(run, StreakMeter::Streak_Reward_At);
    int* const items[] = {&streak.Item1, &streak.Item2, &streak.Item3, &streak.Item4, &streak.Item5};
    for (int i = 0; i < streak.ItemCount; i++) *items[i] = meter.StreakIconIndex[meter.StreakIconIndex.Count() - run + i];
}

GameStateData Read(const GameStateData& noted) {
    const GameManager& game = *GameManager::Instance;
    GameStateData state;
    state.LevelIndex = ServerDataConfig::CurrentLevelIndex();
    state.WalletCoinCount = Wallet::Instance->WithAwaited();
    state.MonthlyPassAutoPopupPowerUpsAndBoostersCount = ProcessConfig::Instance->MonthlyPassAutoPopupPowerUpsAndBoostersCount;
    state.PowerUsedCount = game.Power_Used_Count;
    state.IsPlus5Used = game.IsPlus5Used;
    state.Extra3CardAdWatchedCount = game.Extra3CardAdWatchedCount;
    state.MoveNumber = game.moveNumber;
    state.Plus5CardCount = game.Plus5CardCount;
    state.UsedUndoCount = game.UndoCount;
    state.UsedWildCardCount = game.WildCardCount;
    state.InvalidMoveCount = game.invalidMoveCount;
    state.NonMatchCards = TalonCardManipulation::Instance->NonMatchCards;
    state.TrainRaceTicketBuffer = TrainRaceLogic::InLevelTicketsCollected();
    state.TrainLevelSegmentIndex = TrainLevel::Instance->CurrentTrainSegment;
    ReadStreak(state.Streak, noted.Streak);
    ReadCards(state, noted);
    ReadBasket(state.BallonBasketInfo);
    for (const Ref<CloudPatchObject>& cloud : KiteBlockerManager::Instance->KiteBlockersInGame) {
        KitCloudInfo info{cloud->Data.Index, {}};
        for (const Ref<KiteObject>& kite : cloud->KiteObjects) info.KiteIds.Add(kite->Data.Index);
        state.KiteCloudInfo.Add(info);
    }
    return state;
}

// ---- Both side by side ----

using Row = std::array<int, 7>;  // a card's numbers, in the order of its record

struct Field {
    const char* name;
    std::vector<Row> rows;
};

// All that the player would find again. Not so what is there for reports alone (TotalCoins, UndoCount, WildCardCount), and what
// is noted once and never changes.
std::vector<Field> FieldsOf(const GameStateData& state) {
    std::vector<Field> fields;
    const auto add = [&](const char* name, Row numbers) { fields.push_back({name, {numbers}}); };
    const auto addAll = [&](const char* name, const auto& cards, auto row) {
        std::vector<Row>& rows = fields.emplace_back(name).rows;
        rows.reserve(cards.size());
        for (const auto& card : cards) rows.push_back(row(card));
    };
#define ADD(Name) add(#Name, {static_cast<int>(state.Name)})
    ADD(LevelIndex), ADD(WalletCoinCount), ADD(TrainLevelSegmentIndex), ADD(TrainLevelTotalTracksCollected);
    ADD(MonthlyPassAutoPopupPowerUpsAndBoostersCount), ADD(PowerUsedCount), ADD(IsPlus5Used), ADD(Extra3CardAdWatchedCount);
    ADD(MoveNumber), ADD(Plus5CardCount), ADD(UsedUndoCount), ADD(UsedWildCardCount), ADD(InvalidMoveCount), ADD(NonMatchCards);
    ADD(TrainRaceTicketBuffer), ADD(BallonBasketInfo.State);
#undef ADD
    const StreakInfo& streak = state.Streak;
    add("Streak's reward", {streak.RewardType, streak.RewardQuantity});
    add("Streak's items", {streak.ItemCount, streak.Item1, streak.Item2, streak.Item3, streak.Item4, streak.Item5});
    addAll("HeadCards", state.HeadCards, [](const HeadCard& card) {
        return Row{card.CardType, card.CardTypeValue, card.CardNumber, card.CardSuitType, card.CardIndex};
    });
    // Bought cards are noted before they come.
    if (!TalonTray::Instance->IsPlusFiveCardsAdding)
        addAll("TalonCards", state.TalonCards, [](const TalonCard& card) {
            return Row{card.Id, card.CardType, card.CardNumber, card.CardSuitType, card.CardIndex, card.IsRevealed};
        });
    addAll("BoardCards", state.BoardCards, [](const BoardCard& card) {
        const bool isTied = card.ObstacleType == static_cast<int>(ObstacleType::ROPE_CARD);  // anew, as the layout says
        return Row{card.CardIndex,     isTied ? 0 : card.ObstacleType,
                   card.ObstacleValue, card.ObstacleState,
                   card.CardNumber,    card.CardSuitType,
                   card.IsRevealed};
    });
    std::ranges::sort(fields.back().rows);
    addAll("BallonBasketCards", state.BallonBasketInfo.BallonBasketCards, [](const BallonBasketCard& card) {
        return Row{card.Id, card.CardType, card.CardNumber, card.CardSuitType, card.CardIndex, card.IsUsed};
    });
    std::vector<Row>& kites = fields.emplace_back("KiteCloudInfo").rows;
    for (const KitCloudInfo& cloud : state.KiteCloudInfo) {
        kites.push_back({cloud.CloudId, -1});
        for (const int kite : cloud.KiteIds) kites.push_back({cloud.CloudId, kite});
    }
    std::ranges::sort(kites);
    return fields;
}

// Those that the other side hasn't; all of them when only their order differs.
std::string Odd(const std::vector<Row>& rows, const std::vector<Row>& others) {
    std::vector<Row> odd;
    std::ranges::copy_if(rows, std::back_inserter(odd), [&](const Row& row) { return !std::ranges::count(others, row); });
    return fmt::format("{}", odd.empty() ? rows : odd);
}

// False once they differ.
bool Compare(const GameStateData& noted) {
    const std::vector<Field> kept = FieldsOf(noted), read = FieldsOf(Read(noted));
    std::string differences;
    for (size_t i = 0; i < kept.size(); i++)
        if (kept[i].rows != read[i].rows)
            differences += fmt::format("\n{}: kept {}, read {}", kept[i].name, Odd(kept[i].rows, read[i].rows),
                                       Odd(read[i].rows, kept[i].rows));
    if (differences.empty()) return true;
    ADD_FAILURE() << "At " << Clock::Now() << " s an interrupted level would differ:" << differences
                  << "\nunder way:" << Unrest::Names();
    return false;
}

// A level that is over isn't taken up again, and between two tables of a train the next one comes whole.
bool MayBeLeft() {
    return BoardManager::Instance && GameManager::Instance && GameManager::Instance->Current_Game_State != Game_States::OVER &&
           !LevelWin::Instance->isOnLevelCompleteCalled && !Bombs::Instance->IsBombExplodeAnimationRunning &&
           !GivingUp::Instance->isUserLost && !TrainLevel::Instance->IsBetweenSegments;
}

Task<> Watch() {
    for (bool isRight = true; isRight; co_await EndOfFrame())
        if (const GameStateData* noted = GameStateManager::Noted(); noted && MayBeLeft()) isRight = Compare(*noted);
}

}

void WatchInterruptedLevel() { Start(Watch()); }
