/*
 * Shows and books the coins of a level. Matched cards pass through Card_Match_Coin, which adds to
 * the score, tells the wallet what to await and sends up a label from a pool. A change in the
 * player's total reaches the listener at the end, which stops the running CoinTextAnim before it
 * starts another, so that two runs don't write Coins by turns. Level_Complete draws what the level
 * pays and SaveLevelData adds it to the score; callouts praise streaks and special cards.
 */
#include <cstdlib>

#include "engine/content/Templates.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/board/BoardManager.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/hud/CardMatchCoin.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/TextCallout.h"
#include "game/hud/Wallet.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"

// ---- Labels over cards ----

void GameUIManager::CreateCardMatchCoinPool() {
    // Without the pool the labels still come, since NewCoinLabel then makes each one from the
    // template.
    if (!ObjectPoolManager::Instance) {
        Log::Error("ObjectPoolManager.Instance is still null. CardMatchCoin pool will not be created.");
        return;
    }
    const Ref<SceneObject> label = Templates::Find(Card_Match_Coin_Template.Get());
    if (!label) return;
    ObjectPoolManager::Instance->CreatePool(Constants::PoolKeys::CARD_MATCH_COINS, label, 3, 30);
    ObjectPoolManager::Instance->PreWarmPool(Constants::PoolKeys::CARD_MATCH_COINS);
}

Ref<CardMatchCoin> GameUIManager::NewCoinLabel(Vector3 position) {
    Ref<SceneObject> label;
    if (ObjectPoolManager::Instance)
        label = ObjectPoolManager::Instance->GetFromPool(Constants::PoolKeys::CARD_MATCH_COINS, Card_Match_Coin_Parent);
    if (!label) label = Templates::Make(Card_Match_Coin_Template.Get(), Card_Match_Coin_Parent);
    label->SetWorldPosition(position);
    return label->Get<CardMatchCoin>();
}

void GameUIManager::Card_Match_Coin(Vector3 position, int value, std::function<void(int, bool)> done) {
    // With nothing to pay, done is still called, so a caller that waits for it goes on.
    if (value < 1) {
        if (done) done(value, true);
        return;
    }
    // CardBonus takes the single value, the wallet and the label the doubled one: 5 in a bonus
    // level books 5 here and hands on 10.
    PlayingScore::Instance->CardBonus += value;
    constexpr int BonusLevelMultiplier = 2;
    if (GameManager::Instance->IsBonusLevel) value *= BonusLevelMultiplier;
    Wallet->Await(value);
    NewCoinLabel(position)->CoinAnim(value, std::move(done));
}

// ---- The coin counter: a quick run of digits up or down to what the player has ----

static int Digits(int number) { return int(std::to_string(std::abs(number)).size()); }

// As many ones as the difference has digits.
int GameUIManager::GetValueToAddInCoins(int target) const {
    // From 950 to 1200 the difference of 250 has three digits, which gives 111. Equal values would
    // give 1, not 0, so the caller has to stop at the target itself.
    int step = 0;
    for (int digit = Digits(Coins - target); digit > 0; digit--) step = step * 10 + 1;
    return step;
}

// A tween moves Coins over one second, while the loop writes the text every 0.075 seconds, one
// step ahead of Coins: at 950 on the way to 1200 it shows 1061. If the text reads 0 or the target
// has more than six digits, the total is written at once, without a run.
Task<> GameUIManager::CoinTextAnim(bool /*textScale*/) {
    const int target = ServerDataConfig::TotalCoins();
    const Ref<Text> text = PlayingUI::Instance->CoinText;
    const auto show = [text](int coins) { text->SetText(Money::ToMoney(coins, MoneyFormatSeperator::Comma)); };
    Tween counting;
    while (Coins != target) {
        if (text->Content() == "0" || Digits(target) > 6) {
            Coins = target;
            show(target);
        } else {
            const int step = GetValueToAddInCoins(target);
            const int shown = Coins < target ? Coins + step : Coins - step;
            if (!counting)
                counting = CountTo(this, Coins, target, 1, [this](double coins) { Coins = int(coins); }, Ease::OutCirc);
            show(Digits(shown) > 6 ? target : shown);
        }
        co_await Seconds(0.075);
        if (GameManager::Instance->Current_Game_State != Game_States::PLAY) co_return;
    }
    // A step can pass the target, as 11 does when 10 are missing, so the exact total is written
    // last.
    show(target);
    if (IsMoving(&text->Object())) co_return;
    PunchScale(text, {0.05f, 0.05f, 0.05f}, 0.075, 10, 1, Ease::OutQuad).Then([text] { text->Object().SetScale(1); });
}

// ---- What a level is meant to pay, in two parts ----

int GameUIManager::Get_Credits(int target) const {
    const int streaks = StreakMeter::Instance->Streak_Total;
    const auto between = [target](float from, float to) { return int(Random::Between(from * target, to * target)); };
    if (streaks < 0) return between(0.03f, 0.20f);
    if (streaks == 0) return between(0.20f, 0.35f);
    return streaks == 1 ? between(0.35f, 0.55f) : between(0.55f, 0.75f);
}

void GameUIManager::Level_Complete(bool isWon) {
    // With an entry fee of 100 the target lies between 105 and 135. At 120 and one streak, 42 to
    // 66 coins are credits and the rest is Level_Cleared_Coins, so the two parts of a win add up
    // to the target. A loss sets the credits alone.
    const int target = int(Random::Between(1.05f * Entry_Fee, 1.35f * Entry_Fee));
    Credit_Collected_Coins = Get_Credits(target);
    if (isWon) Level_Cleared_Coins = target - Credit_Collected_Coins;
}

void GameUIManager::SaveLevelData() { PlayingScore::Instance->AddCoins(Credit_Collected_Coins + Level_Cleared_Coins); }

// ---- Praise ----

Ref<TextCallout> GameUIManager::NewCallout(Vector3 position) {
    if (TextCallout) TextCallout->StopAnimation();
    const Ref<SceneObject> callout = Templates::Make(TextCalloutTemplate.Get(), BoardManager::Instance->Map_Parent);
    callout->SetWorldPosition(position);
    // The member TextCallout hides the type of the same name, hence the leading colons.
    TextCallout = callout->Get<::TextCallout>();
    return TextCallout;
}

void GameUIManager::ShowStreakTextCallout(Vector3 position, int streak) {
    if (streak > 2) NewCallout(position)->ShowStreakAnimation(streak);
}

// In the middle of the screen
void GameUIManager::ShowDiceTextCallout() { NewCallout(Object().WorldPosition())->ShowLuckyAnimation(); }
void GameUIManager::ShowCrumpledTextCallout() { NewCallout(Object().WorldPosition())->ShowSharpAniamtion(); }
void GameUIManager::ShowWindmillTextCallout() { NewCallout(Object().WorldPosition())->ShowBreezyAniamtion(); }

ENLIST(ServerConfig::OnCoinsUpdated, [](bool textScale) {
    const Ref<GameUIManager>& level = GameUIManager::Instance;
    if (!level) return;
    level->coinUpdate.Stop();
    if (GameManager::Instance->Current_Game_State == Game_States::PLAY)
        level->coinUpdate = ServerConfig::Instance->Run(level->CoinTextAnim(textScale));
});
