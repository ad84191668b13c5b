/*
 * Leads from a won level to the reward popup. On_Game_Win marks the win and starts
 * DeckCardRewardAnim, which turns the cards left in the talon into coins and then runs
 * GameComplete. That plays title, fireworks and trumpet through Celebrate, sends the wallet flying
 * and ends in OnWalletAnimComplete. The steps are coroutines and tween callbacks that start one
 * another, so one that returns early ends the chain. A tap to skip is a shared flag in
 * ProcessConfig, read again after waits because it can change meanwhile.
 */
#include "game/hud/GameUIManager.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Size.h"
#include "game/hud/BoardLabels.h"
#include "game/hud/CardMatchCoin.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/PlayingUI.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/Wallet.h"
#include "game/hud/WorldUnit.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/specials/davi/DaviPuzzleWin.h"
#include "game/tutorial/FTUERules.h"

namespace States = Constants::ANIMATIONS;

static bool IsSkipped() { return ProcessConfig::Instance->IsTapToSkipClicked; }
static bool IsDogPuzzle() { return DaviDailyPuzzleController::IsDaviPuzzleLevel(); }
static void NoteStep(LevelWinAnimationSequence step) { GameManager::Instance->SetLevelWinAnimationSequence(step); }

// ---- The beginning ----

// Less than behind a popup: the landscape belongs to the party.
void GameUIManager::DimTable() {
    Overlays->Object().SetActive(true);
    FadeTo(Overlays, 0.5f, 0.4).From(0);
}

// A second call while the state is already WIN just gives the input back, so the talon isn't paid
// twice. Input and payment stand outside the try block: if setting up the screen fails, that is
// reported and both still follow.
void GameUIManager::On_Game_Win() {
    GameManager& game = *GameManager::Instance;
    if (game.Current_Game_State == Game_States::WIN) {
        InputController::Instance->EnableInput();
        return;
    }
    try {
        if (LevelMapData::Instance->map.data->IsBalloonBasketLevel && BalloonBasketGameLevelUI::Instance)
            BalloonBasketGameLevelUI::Instance->PlayFlyOffAnimation();
        // GameComplete reads this flag after a failure to learn whether OnGameWin still has to be
        // called, so it must be cleared for each win.
        isOnGameWinCalled = false;
        game.Current_Game_State = Game_States::WIN;
        ProcessConfig::Instance->IsAnimationPlaying = true;
        if (!IsDogPuzzle()) ProcessConfig::Instance->SetCurrentTrigger(TriggerName::LEVEL_WIN);
        if (GiveUpUI) GiveUpUI->SetActive(false);
        UpdateGameState();
        if (!IsDogPuzzle()) OfferToSkip();
        // DimTable fades from fully clear, so running it over a table that is already dim would
        // flash it bright.
        if (!Overlays->Object().IsActive()) DimTable();
    } catch (const std::exception& problem) {
        ReportToDevelopers("On_Game_Win", problem);
    }
    InputController::Instance->EnableInput();
    payingTalon_ = Run(DeckCardRewardAnim());
}

void GameUIManager::OfferToSkip() {
    const PlayingUI& screen = *PlayingUI::Instance;
    screen.TapToSkip->SetActive(true);
    screen.TapToSkipText->SetText(LocalizationData::GetLocalizedString(Localize::TAP_TO_SKIP));
    Ref<Canvas> canvas = screen.TapToSkip->Get<Canvas>();
    if (!canvas) canvas = screen.TapToSkip->Add<Canvas>();
    canvas->SetOrder(31);
}

// ---- Cards left in the talon turn into coins ----

void GameUIManager::PayTalonCard(Ref<Card> card, int value) {
    // Starts the label and the card's motion and waits for neither. With a new card every 0.125
    // seconds and 0.4 seconds of motion, up to four cards rise at a time.
    const Ref<CardMatchCoin> label = BoardLabels::Instance->NewCoinLabel(card->Object().WorldPosition());
    label->DeckCardRewardCoinAnim(value, card->Is_WildCard);
    AudioManager::Instance->Play_CoinAddedClip();
    // The amount moves from CoinsAddedFromClosedDeck to CardBonus, so their sum stays the same. At
    // a value of 15 a wild card books 30 here, while the label was handed 15 and the wild flag.
    const int coins = card->Is_WildCard ? 2 * value : value;
    PlayingScore::Instance->CoinsAddedFromClosedDeck -= coins;
    PlayingScore::Instance->CardBonus += coins;
    if (card->Is_WildCard) label->Object().SetScale(1.5f);

    Ref<FadeGroup> group = card->Get<FadeGroup>();
    if (!group) group = card->Object().Add<FadeGroup>();
    MoveBy(card, {0, 70}, 0.4);
    FadeTo(group, 0, 0.4, Ease::InQuad);
}

// Pays from the end of the talon to its start, each card worth one step more than the one before;
// a wild card pays double without changing the step. With a start of 10, a step of 5 and a wild
// card as second of three, the cards pay 10, 30 and 20, together 60.
Task<> GameUIManager::DeckCardRewardAnim() {
    // A streak reward can bring extra cards, so the talon is read after its animation has ended.
    co_await Until([] { return !StreakRewardManager::Instance->isStreakAnimRunning(); });
    const List<Ref<Card>> talon = BoardManager::Instance ? BoardManager::Instance->Deck_Cards : List<Ref<Card>>();
    const FirebaseData::LevelCostData& economy = FirebaseData::GetLevelCostData(ServerDataConfig::LastLevelWonIndex());
    int value = economy.GetxRemainingCardRewardsStartValue();
    const int step = economy.GetxRemainingCardRewardsIncrementValue();
    const int before = Wallet->walletValue;
    int coins = 0;
    NoteStep(LevelWinAnimationSequence::TALON_TO_CLUTCH);

    // Starting at -1 passes over the loop and its log entry, for the dog puzzle as for an empty
    // talon.
    for (int i = IsDogPuzzle() ? -1 : talon.Count() - 1; i >= 0; i--) {
        // Read once per card, so that payment, error name and pause agree. After a tap the
        // remaining cards go straight into the wallet, without labels or pauses.
        const bool isSkipped = IsSkipped();
        try {
            const int paid = talon[i]->Is_WildCard ? 2 * value : value;
            if (isSkipped)
                Wallet->IncrementCoins(paid);
            else
                PayTalonCard(talon[i], value);
            coins += paid;
        } catch (const std::exception& problem) {
            ReportToDevelopers(isSkipped ? "DeckCardRewardAnimTapToSkip" : "DeckCardRewardAnim", problem);
            break;
        }
        value += step;
        if (i == 0) LogTalonRewardEconomy(coins, coins + before);
        if (!isSkipped) co_await Seconds(i == 0 ? 1 : 0.125);
    }
    if (!IsSkipped()) Run(GameComplete());
}

// ---- The title, fireworks, and the popup ----

Task<> GameUIManager::GameComplete() {
    // A failure must not stop the way to the popup. OnGameWin is called here unless Celebrate got
    // that far, and the bounce leads on to OnWalletAnimComplete as usual.
    try {
        co_await Celebrate();
    } catch (const std::exception& problem) {
        ReportToDevelopers("GameComplete", problem);
        if (!isOnGameWinCalled) PlayingHandle::Instance->OnGameWin();
        BounceWalletAnimation();
    }
}

// Sleeps between steps and gives up at the next check if the player tapped meanwhile. Without a
// skip, counted from the start, the fireworks come after 1.2 seconds, the trumpet after 2.2,
// OnGameWin after 2.3 and the wallet after 4.3.
Task<> GameUIManager::Celebrate() {
    if (IsSkipped()) co_return;
    const PlayingUI& screen = *PlayingUI::Instance;
    AudioManager& audio = *AudioManager::Instance;
    try {
        CoinCounter::Instance->OnCoinInStore(false);
        for (const Ref<FadeGroup>& part : {StreakMeter::Instance->Streaks, GameUI_Footer}) FadeTo(part, 0, 0.1, Ease::InSine);
        BoardManager::Instance->HideCurrentCardAndShadow();
        ShowLevelWinTextAnimation();
    } catch (const std::exception& problem) {
        ReportToDevelopers("GameComplete1", problem);
        if (!IsDogPuzzle()) {
            OnLevelComplete();
            PlayingHandle::Instance->OnGameWin();
        }
    }
    // The dog puzzle ends here with its map and deck hidden; level bonus, fireworks and wallet
    // flight are for the other levels.
    if (IsDogPuzzle()) {
        if (IsSkipped()) co_return;
        audio.PlayVictorySound();
        BoardManager::Instance->Map_Parent->SetActive(false);
        BoardManager::Instance->Deck_Parent->SetActive(false);
        co_return;
    }
    co_await Seconds(0.1);

    if (IsSkipped()) co_return;
    PlayingScore::Instance->LevelBonus = int(FirebaseData::GetLevelRewards(ServerDataConfig::LastLevelWonIndex()));
    if (GiveUpUI) GiveUpUI->SetActive(false);
    Game_UI_Canvas->Object().SetActive(false);
    OnLevelComplete();
    co_await Seconds(1.1);

    if (IsSkipped()) co_return;
    audio.PlayVictorySound();
    if (screen.LevelWinCompletedFireWork) screen.LevelWinCompletedFireWork->SetActive(true);
    NoteStep(LevelWinAnimationSequence::FIREWORKS);
    co_await Seconds(1);

    if (IsSkipped()) co_return;
    audio.Play_GameWinClip();
    if (FirebaseData::ConstantData()->ShouldShowKingInWinAnimation) screen.LevelWinCompletedKingAnimation->SetActive(true);
    audio.PlayTrumpetSound();
    TrumpetAnim->SetActive(true);
    NoteStep(LevelWinAnimationSequence::SHOW_LEVEL_REWARD_POPUP);
    co_await Seconds(0.1);

    if (IsSkipped()) co_return;
    // Set before the call, not after: should OnGameWin itself throw, GameComplete won't call it a
    // second time.
    isOnGameWinCalled = true;
    PlayingHandle::Instance->OnGameWin();
    co_await Seconds(1.7);

    TrumpetAnim->SetActive(false);
    NoteStep(LevelWinAnimationSequence::STAR_APPEAR);
    co_await Seconds(0.3);

    // Where the wallet isn't shown there is nothing to fly, so the step that follows the flight
    // runs at once.
    if (!FTUERules::ShouldShowWallet(ServerDataConfig::CurrentLevelIndex()))
        Run(OnWalletAnimComplete());
    else if (!IsSkipped())
        FlyWallet();
}

// ---- The level's wallet flies into that of the popup ----

void GameUIManager::FlyWallet() try {
    Wallet->Wallet_Coin_Txt->Object().SetActive(true);
    NoteStep(LevelWinAnimationSequence::CLUTCH_TO_POPUP);
    const Ref<SceneObject> wallet = Wallet->Object();
    const Vector3 way = WalletTarget->WorldPosition() - wallet->WorldPosition() + Vector3{0, 3 * WorldUnit, 0};
    // Two moves with opposite vertical offsets start together, the upward or downward parts partly
    // cancelling out. For a way.y of 10 they are -21.8 and 31.25, together 9.45, so the wallet
    // comes close to the aimed height, and BounceWalletAnimation then sets it exactly on the
    // target.
    MoveBy(wallet, InWorld({way.x, -2.18f * way.y, 0}), 0.4).With(this).Then([this] {
        if (IsSkipped()) return;
        AudioManager::Instance->PlayStarTrasferToRewardSound();
        BounceWalletAnimation();
    });
    MoveBy(wallet, InWorld({0, 3.125f * way.y, 0}), 0.3);
    ScaleTo(wallet, Constants::Size::WALLET_ANIM_SCALE, 0.4);
} catch (const std::exception& problem) {
    ReportToDevelopers("GameComplete", problem);
    BounceWalletAnimation();
}

void GameUIManager::BounceWalletAnimation() {
    if (IsSkipped()) return;
    // The way on to OnWalletAnimComplete, taken at the end of the sequence, or right away if
    // building it fails.
    const auto count = [this] { Run(OnWalletAnimComplete()); };
    try {
        const Ref<SceneObject> wallet = Wallet->Object();
        const Vector3 target = WalletTarget->WorldPosition();
        const auto to = [&](float up) {
            return MoveTo(wallet, InWorld(target + Vector3{0, up * WorldUnit, 0}), 0.15, Ease::OutCubic);
        };
        // Three steps of 0.15 seconds, 0.45 in all: 0.7 units below the target while stretched
        // wide, 0.5 above it back at the flight's scale, then onto it. A Join runs beside the
        // Append before it.
        Sequence()
            .Append(to(-0.7f))
            .Join(ScaleTo(wallet, Vector3{1.35f, 1.15f, 1}, 0.15))
            .Append(to(0.5f))
            .Join(ScaleTo(wallet, Constants::Size::WALLET_ANIM_SCALE, 0.15))
            .Append(to(0))
            .With(this)
            .Then(count);
    } catch (const std::exception& problem) {
        ReportToDevelopers("BounceWalletAnimation", problem);
        count();
    }
}

// ---- The title says how the level was won ----

void GameUIManager::ShowLevelWinTextAnimation() {
    if (IsSkipped()) return;
    PlayingUI::Instance->LevelWinCompletedTextAnimation->SetActive(true);
    NoteStep(LevelWinAnimationSequence::TALON_TO_TEXT);
    if (IsDogPuzzle())
        _gameWinType = DaviPuzzleWin::Instance->DaviPuzzleWinTextAnim();
    else
        ShowWinTitle(true);
}

void GameUIManager::ShowLevelWinText() { ShowWinTitle(false); }

// The first rule that fits decides, so a bonus level is a jackpot however many cards are left. If
// the margins were 10 and 3, a talon of 12 would give VOZUD, one of 6 FLAWLESS or SUPER by
// mistakes, and one of 2 THRILLING, or SUPER if Plus5CardCount is at least 1. The talon must still
// hold its unused cards when this is asked.
GameWinType GameUIManager::ChooseWinType() const {
    namespace Size = Constants::Size;
    const int talonLeft = BoardManager::Instance->Deck_Cards.Count();
    if (GameManager::Instance->IsBonusLevel) return GameWinType::JACKPOT;
    if (talonLeft >= Size::BIG_WIN_CARDS_MARGIN || !FTUERules::HasTalonCard(ServerDataConfig::LastLevelWonIndex()))
        return GameWinType::VOZUD;
    if (talonLeft > Size::TIGHT_WIN_CARDS_MARGIN)
        return PlayingScore::CurrentMistake() <= Size::ACCURATE_WIN_MISTAKE_ALLOWED ? GameWinType::FLAWLESS : GameWinType::SUPER;
    return GameManager::Instance->Plus5CardCount < 1 ? GameWinType::THRILLING : GameWinType::SUPER;
}

void GameUIManager::ShowWinTitle(bool isAnimated) {
    _gameWinType = ChooseWinType();
    const auto show = [isAnimated](const Ref<SceneObject>& title, const char* animated, const char* idle) {
        title->SetActive(true);
        title->Get<Animator>()->Play(isAnimated ? animated : idle);
    };
    switch (_gameWinType) {
        case GameWinType::JACKPOT: return show(JackpotWinAnim, States::JACKPOT_WIN_ANIM, States::JACKPOT_WIN_ANIM_IDLE);
        case GameWinType::FLAWLESS: return show(FlawlessWinAnim, States::FLAWLESS_WIN_ANIM, States::FLAWLESS_WIN_ANIM_IDLE);
        case GameWinType::SUPER: return show(SuperWinAnim, States::SUPER_WIN_ANIM, States::SUPER_WIN_ANIM_IDLE);
        case GameWinType::THRILLING: return show(ThrillingWinAnim, States::THRILLING_WIN_ANIM, States::THRILLING_WIN_ANIM_IDLE);
        default: return show(VozudWinAnim, States::VOZUD_WIN_ANIM, States::VOZUD_WIN_ANIM_IDLE);
    }
}

// ---- What the wallet earned, for analytics ----

GameUIManager::WonLevel GameUIManager::GetWonLevel() {
    if (IsDogPuzzle())
        return {std::to_string(ServerDataConfig::CurrentDaviLevelIndex()),
                std::to_string(ServerDataConfig::CurrentDaviLevelAttempts())};
    return {std::to_string(ServerDataConfig::LastLevelWonIndex()), std::to_string(ServerDataConfig::LastLevelWonAttemptsCount())};
}

// Both rewards go out as the same event and differ in the first property. For the talon,
// walletValue is the balance after the reward: 200 before and 60 earned is logged as 260.
static void LogEarned(const char* kingdom, int coinsEarned, int walletValue) {
    const auto [level, attempts] = GameUIManager::GetWonLevel();
    VezavOrerezAnalytics::LogEconomyWithEocFallback(
        Constants::AnalyticsEvents::LEVEL_WIN, "clutch", "earn",
        AnalyticsSDK::GetProperties(kingdom, {}, {}, level, attempts, coinsEarned, float(coinsEarned), {}, walletValue));
}

void GameUIManager::LogTalonRewardEconomy(int coinsEarned, int walletValue) {
    LogEarned("talon_reward", coinsEarned, walletValue);
}
void GameUIManager::LogLevelRewardEconomy(int coinsEarned, int walletValue) {
    LogEarned("level_reward", coinsEarned, walletValue);
}

// ---- Cards that jump across the screen while the player looks at the popup ----

Task<> GameUIManager::GameWinAnim() {
    const PlayingUI& screen = *PlayingUI::Instance;
    // The title stands for 3.75 seconds, and the cards start 0.2 seconds after it has gone.
    co_await Seconds(3.75);
    screen.LevelWinCompletedTextAnimation->SetActive(false);
    if (FirebaseData::ConstantData()->ShouldShowKingInWinAnimation) screen.LevelWinCompletedKingAnimation->SetActive(false);
    co_await Seconds(0.2);
    PlayingHandle::Instance->StartJumpingCards();
}
