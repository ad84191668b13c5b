/*
 * Puts short-lived labels over the table and ties the coin labels to the payment. A played card's
 * reward goes through Card_Match_Coin, which books the bonus, announces the sum to the wallet and
 * starts a CardMatchCoin; once that label has grown, the callback pays the wallet and logs the
 * move. Coin labels come from the pool that LevelStart sets up, or straight from the template when
 * the pool gives none. Callouts are made afresh, and one is held at a time.
 */
#include "game/hud/BoardLabels.h"

#include "engine/content/Templates.h"
#include "engine/data/Log.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/hud/CardMatchCoin.h"
#include "game/hud/TextCallout.h"
#include "game/hud/Wallet.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"

COMPONENT(BoardLabels);

void BoardLabels::LevelStart() {
    if (!ObjectPoolManager::Instance) {
        Log::Error("ObjectPoolManager.Instance is still null. CardMatchCoin pool will not be created.");
        return;
    }
    const Ref<SceneObject> label = Templates::Find(Card_Match_Coin_Template.Get());
    if (!label) return;
    ObjectPoolManager::Instance->CreatePool(Constants::PoolKeys::CARD_MATCH_COINS, label, 3, 30);
    ObjectPoolManager::Instance->PreWarmPool(Constants::PoolKeys::CARD_MATCH_COINS);
}

// ---- Coins ----

void BoardLabels::ShowCardClickRewardAnim(Ref<Card> currentCard) {
    Card_Match_Coin(currentCard->Object().WorldPosition(), PlayingScore::GetCardMatchCoinCount(0),
                    [currentCard](int coins, bool shouldAnimate) {
                        // Zero pays nothing but is still logged as a move; a negative count does
                        // neither.
                        if (coins > 0) Wallet::Instance->Receive(coins, shouldAnimate);
                        if (coins >= 0) GameManager::Instance->LogValidMoveEconomy(currentCard, coins);
                    });
}

void BoardLabels::Card_Match_Coin(Vector3 position, int value, std::function<void(int, bool)> done) {
    // Nothing to show: the callback hears at once, with the value as it came, so it has to cope
    // with zero and less.
    if (value < 1) {
        if (done) done(value, true);
        return;
    }
    // Booked before the doubling: 5 coins on a bonus level add 5 to CardBonus, while 10 go to the
    // wallet, the label and the callback.
    PlayingScore::Instance->CardBonus += value;
    constexpr int BonusLevelMultiplier = 2;
    if (GameManager::Instance->IsBonusLevel) value *= BonusLevelMultiplier;
    Wallet::Instance->Await(value);
    NewCoinLabel(position)->CoinAnim(value, std::move(done));
}

Ref<CardMatchCoin> BoardLabels::NewCoinLabel(Vector3 position) {
    Ref<SceneObject> label;
    if (ObjectPoolManager::Instance)
        label = ObjectPoolManager::Instance->GetFromPool(Constants::PoolKeys::CARD_MATCH_COINS, Card_Match_Coin_Parent);
    if (!label) label = Templates::Make(Card_Match_Coin_Template.Get(), Card_Match_Coin_Parent);
    label->SetWorldPosition(position);
    return label->Get<CardMatchCoin>();
}

// ---- Praise ----

Ref<TextCallout> BoardLabels::NewCallout(Vector3 position) {
    // Stopped before the reference is overwritten, as it can't be reached from here afterwards.
    if (TextCallout) TextCallout->StopAnimation();
    const Ref<SceneObject> callout = Templates::Make(TextCalloutTemplate.Get(), BoardManager::Instance->Map_Parent);
    callout->SetWorldPosition(position);
    TextCallout = callout->Get<::TextCallout>();
    return TextCallout;
}

void BoardLabels::ShowStreakTextCallout(Vector3 position, int streak) {
    // Streaks of 1 and 2 pass without praise; the first callout comes at 3.
    if (streak > 2) NewCallout(position)->ShowStreakAnimation(streak);
}

// In the middle of the screen
void BoardLabels::ShowDiceTextCallout() { NewCallout(Object().WorldPosition())->ShowLuckyAnimation(); }
void BoardLabels::ShowCrumpledTextCallout() { NewCallout(Object().WorldPosition())->ShowSharpAniamtion(); }
void BoardLabels::ShowWindmillTextCallout() { NewCallout(Object().WorldPosition())->ShowBreezyAniamtion(); }
