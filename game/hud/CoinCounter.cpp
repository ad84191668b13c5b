/*
 * Shows the player's coins and shifts the counter as the store, the lives and the pause button
 * come and go. The figure changes in two ways: a new score runs TotalCoins to its sum, and a
 * change of the player's coins during play runs Coins there in jumping digits. Both write the same
 * text, and LevelStart gives both the same start. For the store, the counter's canvas is lifted
 * above popups and its button switched off.
 */
#include "game/hud/CoinCounter.h"

#include <algorithm>
#include <cstdlib>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/PauseMenu.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/LivesData.h"
#include "game/rewards/Payment.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

COMPONENT(CoinCounter);

// It stands beside the pause button, in its place while that is gone, or beside the lives.
static constexpr float BesidePause = 226, InPlaceOfPause = 129, BesideLives = 350;

// The listener is kept so that OnDisable can remove it; a disabled counter hears of no score.
void CoinCounter::OnEnable() { scoreListener_ = PlayingScore::OnScoreUpdate.Add(this, &CoinCounter::ScoreUpdated); }
void CoinCounter::OnDisable() { PlayingScore::OnScoreUpdate.Remove(scoreListener_); }

void CoinCounter::LevelStart() {
    TotalCoins = Coins = ServerDataConfig::TotalCoins();
    CoinText->SetText(std::to_string(Coins));
}

// ---- The score has changed ----

void CoinCounter::ScoreUpdated(int CoinCount, int /*StarCount*/, int /*TrophiCount*/) {
    // The old run ends first, and the new one goes on from wherever TotalCoins had got to.
    running_.Stop();
    // Coins still on their way are left out: of 600 with 40 under way it counts to 560, while
    // GameStateManager is told the full 600.
    running_ = CountTo(
        this, TotalCoins, CoinCount - Payment::CoinsOnTheirWay(), 1.25,
        [this](double coins) {
            TotalCoins = int(coins);
            CoinText->SetText(Money::ToMoney(TotalCoins, MoneyFormatSeperator::Comma));
        },
        Ease::InSine);
    GameStateManager::SetTotalCoins(CoinCount);
}

// ---- While the player plays: a quick run of digits up or down to what the player has ----

static int Digits(int number) { return int(std::to_string(std::abs(number)).size()); }

// As many ones as the difference has digits.
int CoinCounter::GetValueToAddInCoins(int target) const {
    // From 100 to 350 the difference is 250, three digits, so the step is 111.
    int step = 0;
    for (int digit = Digits(Coins - target); digit > 0; digit--) step = step * 10 + 1;
    return step;
}

Task<> CoinCounter::CoinTextAnim(bool /*textScale*/) {
    const int target = ServerDataConfig::TotalCoins();
    const auto show = [this](int coins) { CoinText->SetText(Money::ToMoney(coins, MoneyFormatSeperator::Comma)); };
    Tween counting;
    while (Coins != target) {
        // No run from a bare 0 or to a total of 1,000,000 and more: Coins jumps to the target,
        // which also ends the loop.
        if (CoinText->Content() == "0" || Digits(target) > 6) {
            Coins = target;
            show(target);
        } else {
            const int step = GetValueToAddInCoins(target);
            // Coins at 100 with a step of 111 shows 211 on the way up. The figure is off by the
            // step, so the true total has to be shown after the loop.
            const int shown = Coins < target ? Coins + step : Coins - step;
            // Made on the first pass only: this one movement carries Coins to the target, while
            // the loop looks at it every 0.075 seconds.
            if (!counting)
                counting = CountTo(this, Coins, target, 1, [this](double coins) { Coins = int(coins); }, Ease::OutCirc);
            // The step can spill into a seventh digit: 999,989 on the way to 999,999 gets a step
            // of 11 and would show 1,000,000.
            show(Digits(shown) > 6 ? target : shown);
        }
        co_await Seconds(0.075);
        if (GameManager::Instance->Current_Game_State != Game_States::PLAY) co_return;
    }
    show(target);
    // A text that is still moving gets no second punch on top.
    if (IsMoving(&CoinText->Object())) co_return;
    PunchScale(CoinText, {0.05f, 0.05f, 0.05f}, 0.075, 10, 1, Ease::OutQuad).Then([text = CoinText] {
        text->Object().SetScale(1);
    });
}

ENLIST(ServerConfig::OnCoinsUpdated, [](bool textScale) {
    const Ref<CoinCounter>& counter = CoinCounter::Instance;
    if (!counter) return;
    // Before the state is checked: a new total ends the old run even outside play, and two runs
    // never write the text in turn.
    counter->coinUpdate.Stop();
    if (GameManager::Instance->Current_Game_State == Game_States::PLAY)
        counter->coinUpdate = ServerConfig::Instance->Run(counter->CoinTextAnim(textScale));
});

// ---- In front of popups ----

void CoinCounter::SetCoinToDefault() { CoinCanvas->SetOrder(5); }
void CoinCounter::SetCoinToOverride() { CoinCanvas->SetOrder(1); }

static void ShowLives() {
    using LocalizationData::GetLocalizedString;
    LivesFeature& lives = *LivesFeature::Instance;
    lives.LivesHUD->SetActive(true);
    if (const Ref<Canvas> canvas = lives.LivesHUD->Get<Canvas>()) canvas->SetLayer(Constants::Layers::UI);
    // Endless lives need neither a number nor a countdown.
    if (ZovoraziBoosters::Instance && ZovoraziBoosters::Instance->IsInfiniteLivesTimerOn()) return;
    if (lives.LivesHUDInfiniteIconObject) lives.LivesHUDInfiniteIconObject->SetActive(false);
    lives.LivesHUDLivesText->Object().SetActive(true);
    // Lives beyond MAX_LIVES show as MAX_LIVES, with the "full" text in place of the time until
    // the next one.
    const int count = std::min(ServerDataConfig::GetLivesData()->Lives, int(Constants::Size::MAX_LIVES));
    lives.LivesHUDTimerText->SetText(count < Constants::Size::MAX_LIVES
                                         ? Extensions::FormatTimeSpan(lives.TimeTillRegenTimeForLives())
                                         : GetLocalizedString(Localize::LIFE_FULL_TEXT));
    lives.LivesHUDLivesText->SetText(std::to_string(count));
}

static bool AreLivesShown() {
    return LivesFeature::Instance && LivesFeature::Instance->LivesHUD && LivesFeature::Instance->LivesHUD->IsActive();
}

// Popups lie less than so many steps above the counter's own place.
static constexpr int AbovePopups = 26;

void CoinCounter::OnCoinInStore(bool ShouldShowLivesHUD) {
    // Comes first because the place chosen below depends on whether the lives are shown: x is 350
    // beside them, 129 otherwise.
    if (ShouldShowLivesHUD && ExperimentHelper::IsLivesApplicable() && !DaviDailyPuzzleController::IsDaviPuzzleLevel())
        ShowLives();
    // A button switched off means the canvas is already lifted: a second call must not turn an
    // order of 5 into 57 instead of 31.
    if (!CoinButton->IsInteractable()) return;
    CoinCanvas->SetOrder(CoinCanvas->Order() + AbovePopups);
    CoinPurchaseIcon->SetActive(false);
    CoinButton->SetInteractable(false);
    FadeTo(PauseMenu::Instance->pauseBtnCanvashGroup, 0, 0.25);
    MoveTo(CoinButton, {AreLivesShown() ? BesideLives : InPlaceOfPause, Keep}, 0.25);
}

void CoinCounter::CloseCoinInStore() {
    // The button still works, so nothing was lifted and there is nothing to lower.
    if (CoinButton->IsInteractable()) return;
    CoinCanvas->SetOrder(CoinCanvas->Order() - AbovePopups);
    if (AreLivesShown()) {
        MoveTo(CoinButton, {BesideLives, Keep}, 0.25);
        return;
    }
    // Shrunk before it is shown, so that it doesn't appear at full size for a moment before
    // growing.
    CoinPurchaseIcon->SetScale(0);
    CoinPurchaseIcon->SetActive(true);
    ScaleTo(CoinPurchaseIcon, 1, 0.5, Ease::OutBack);
    CoinButton->SetInteractable(true);
    PauseMenu::Instance->ShowPauseButton(true);
}

// Only the place changes, to x 129 or 226; the canvas order and the button stay as they are.
void CoinCounter::StandInForPause(bool isPauseGone) {
    MoveTo(CoinButton, {isPauseGone ? InPlaceOfPause : BesidePause, Keep}, 0.25);
}
