#include "game/win/Celebration.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/attempt/OutOfMoves.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/Size.h"
#include "game/hud/BoardLabels.h"
#include "game/hud/CardMatchCoin.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/Wallet.h"
#include "game/localization/Localize.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/specials/davi/DaviPuzzleWin.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/train/TrainLevel.h"
#include "game/store/StoreUI.h"
#include "game/tutorial/FTUERules.h"
#include "game/win/LevelWin.h"
#include "game/win/WinPopup.h"

COMPONENT(Celebration, OnTapToSkipClick);

namespace States = Constants::ANIMATIONS;
namespace Words = Constants::AnalyticsConstants;
using enum LevelWinAnimationSequence;

static bool IsSkipped() { return ProcessConfig::Instance->IsTapToSkipClicked; }
static bool IsDogPuzzle() { return DaviDailyPuzzleController::IsDaviPuzzleLevel(); }
static bool IsKingShown() { return FirebaseData::ConstantData()->ShouldShowKingInWinAnimation; }

std::optional<std::string> Celebration::GetLevelWinAnimationOrder() const {
    if (levelWinAnimationSequence == NONE) return {};
    return std::to_string(static_cast<int>(levelWinAnimationSequence));
}

// ---- The last card lands ----

// Above the celebration
static void LiftWallet() {
    const Ref<Canvas> canvas = Wallet::Instance->Get<Canvas>();
    canvas->SetLayer(Constants::Layers::UI);
    canvas->SetOrder(Constants::SortingOrder::WalletAfterWin);
}

Task<> Celebration::OnGameComplete(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    const bool isTrainLevel = TrainLevel::IsCurrentLevelTrainLevel();
    while (StoreUI::IsVisited()) co_await NextFrame();
    const InputLock quiet;
    ProcessConfig::Instance->IsTapToSkipClicked = false;
    if (IsDogPuzzle()) DaviPuzzleWin::Instance->RecordDaviWin();

    if (card) {
        if (!isTrainLevel) co_await card->Move_Last_Card_Anim();
        board.Run(board.MoveLayerOfTalonCards());  // before the shade falls
        LiftWallet();
        DimTable();
        co_await NextFrame();
        if (!isTrainLevel) {
            if (card->LastCard) card->LastCard->SetActive(true);
            Run(InactiveLastCard(card));
        }
    }
    isOn_.emplace();
    OutOfMoves::Instance->End_Game_Btn->SetInteractable(false);
    LevelWin::Instance->UpdateGameState();

    const auto areCardsOnTheWay = []() -> bool { return Plus::IsPlusCardAnimating; };
    co_await LevelEvents::WaitWhile(areCardsOnTheWay, 8, [](const std::string& waited) {
        LevelEvents::LogTrouble("Card_Match_Anim", "plus card animation running", waited, 1);
    });
    co_await Seconds(isTrainLevel ? 0.7 : 1.7);
    PlayingScore::Instance->SaveLevelData();
    PlayingHandle::NotifyTrainRace(TrainRaceLogic::OnLevelWin, "GameManager.NotifyTrainRaceLevelWin");
    On_Game_Win();
}

// Its mark goes out after a while.
Task<> Celebration::InactiveLastCard(Ref<Card> card) {
    co_await Seconds(2);
    if (card->LastCard) card->LastCard->SetActive(false);
}

// Less than behind a popup: the landscape belongs to the party.
void Celebration::DimTable() {
    const Ref<Image>& shade = GameUIManager::Instance->Overlays;
    shade->Object().SetActive(true);
    FadeTo(shade, 0.5f, 0.4).From(0);
}

void Celebration::On_Game_Win() {
    GameManager& game = *GameManager::Instance;
    if (game.Current_Game_State == Game_States::WIN) return;
    try {
        if (LevelMapData::Instance->map.data->IsBalloonBasketLevel && BalloonBasketGameLevelUI::Instance)
            BalloonBasketGameLevelUI::Instance->PlayFlyOffAnimation();
        game.Current_Game_State = Game_States::WIN;
        isOn_.emplace();
        if (!IsDogPuzzle()) ProcessConfig::Instance->SetCurrentTrigger(TriggerName::LEVEL_WIN);
        LevelWin::Instance->UpdateGameState();
        if (!IsDogPuzzle()) OfferTap(Localize::TAP_TO_SKIP);
        if (!GameUIManager::Instance->Overlays->Object().IsActive()) DimTable();
    } catch (const std::exception& problem) {
        ReportToDevelopers("On_Game_Win", problem);
    }
    payingTalon_ = Run(DeckCardRewardAnim());
}

// ---- Cards left in the talon turn into coins ----

void Celebration::PayTalonCard(Ref<Card> card, int value) {
    const Ref<CardMatchCoin> label = BoardLabels::Instance->NewCoinLabel(card->Object().WorldPosition());
    label->DeckCardRewardCoinAnim(value, card->Is_WildCard);
    AudioManager::Instance->Play_CoinAddedClip();
    const int coins = card->Is_WildCard ? 2 * value : value;
    PlayingScore::Instance->CoinsAddedFromClosedDeck -= coins;
    PlayingScore::Instance->CardBonus += coins;
    if (card->Is_WildCard) label->Object().SetScale(1.5f);

    Ref<FadeGroup> group = card->Get<FadeGroup>();
    if (!group) group = card->Object().Add<FadeGroup>();
    MoveBy(card, {0, 70}, 0.4);
    FadeTo(group, 0, 0.4, Ease::InQuad);
}

Task<> Celebration::DeckCardRewardAnim() {
    co_await Until([] { return !StreakRewardManager::Instance->isStreakAnimRunning(); });
    const List<Ref<Card>> talon = BoardManager::Instance ? BoardManager::Instance->Deck_Cards : List<Ref<Card>>();
    const FirebaseData::LevelCostData& economy = FirebaseData::GetLevelCostData(ServerDataConfig::LastLevelWonIndex());
    int value = economy.GetxRemainingCardRewardsStartValue();
    const int step = economy.GetxRemainingCardRewardsIncrementValue();
    const int before = Wallet::Instance->walletValue;
    int coins = 0;
    levelWinAnimationSequence = TALON_TO_CLUTCH;

    for (int i = IsDogPuzzle() ? -1 : talon.Count() - 1; i >= 0; i--) {
        const bool isSkipped = IsSkipped();
        try {
            const int paid = talon[i]->Is_WildCard ? 2 * value : value;
            if (isSkipped)
                Wallet::Instance->IncrementCoins(paid);
            else
                PayTalonCard(talon[i], value);
            coins += paid;
        } catch (const std::exception& problem) {
            ReportToDevelopers(isSkipped ? "DeckCardRewardAnimTapToSkip" : "DeckCardRewardAnim", problem);
            break;
        }
        value += step;
        if (i == 0) LevelWin::LogTalonRewardEconomy(coins, coins + before);
        if (!isSkipped) co_await Seconds(i == 0 ? 1 : 0.125);
    }
    if (!IsSkipped()) Run(GameComplete());
}

// ---- The title, fireworks, trumpets and the king, and the popup ----

Task<> Celebration::GameComplete() {
    try {
        co_await Celebrate();
    } catch (const std::exception& problem) {
        ReportToDevelopers("GameComplete", problem);
        WinPopup::Instance->OnGameWin();
        WinPopup::Instance->BounceWalletAnimation();
    }
}

Task<> Celebration::Celebrate() {
    if (IsSkipped()) co_return;
    const GameUIManager& screen = *GameUIManager::Instance;
    AudioManager& audio = *AudioManager::Instance;
    WinPopup& popup = *WinPopup::Instance;
    try {
        CoinCounter::Instance->OnCoinInStore(false);
        for (const Ref<FadeGroup>& part : {StreakMeter::Instance->Streaks, screen.GameUI_Footer})
            FadeTo(part, 0, 0.1, Ease::InSine);
        BoardManager::Instance->HideCurrentCardAndShadow();
        ShowLevelWinTextAnimation();
    } catch (const std::exception& problem) {
        ReportToDevelopers("GameComplete1", problem);
        if (!IsDogPuzzle()) {
            LevelWin::Instance->OnLevelComplete();
            popup.OnGameWin();
        }
    }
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
    screen.Game_UI_Canvas->Object().SetActive(false);
    LevelWin::Instance->OnLevelComplete();
    co_await Seconds(1.1);

    if (IsSkipped()) co_return;
    audio.PlayVictorySound();
    LevelWinCompletedFireWork->SetActive(true);
    levelWinAnimationSequence = FIREWORKS;
    co_await Seconds(1);

    if (IsSkipped()) co_return;
    audio.Play_GameWinClip();
    if (IsKingShown()) LevelWinCompletedKingAnimator->Object().SetActive(true);
    audio.PlayTrumpetSound();
    TrumpetAnim->SetActive(true);
    levelWinAnimationSequence = SHOW_LEVEL_REWARD_POPUP;
    co_await Seconds(0.1);

    if (IsSkipped()) co_return;
    popup.OnGameWin();
    co_await Seconds(1.7);

    TrumpetAnim->SetActive(false);
    levelWinAnimationSequence = STAR_APPEAR;
    co_await Seconds(0.3);
    popup.ReceiveWallet();
}

// ---- The title says how the level was won ----

void Celebration::ShowLevelWinTextAnimation() {
    if (IsSkipped()) return;
    LevelWinCompletedTextAnimation->SetActive(true);
    levelWinAnimationSequence = TALON_TO_TEXT;
    if (IsDogPuzzle())
        _gameWinType = DaviPuzzleWin::Instance->DaviPuzzleWinTextAnim();
    else
        ShowLevelWinText(true);
}

GameWinType Celebration::ChooseWinType() const {
    namespace Size = Constants::Size;
    const int talonLeft = BoardManager::Instance->Deck_Cards.Count();
    if (GameManager::Instance->IsBonusLevel) return GameWinType::JACKPOT;
    if (talonLeft >= Size::BIG_WIN_CARDS_MARGIN || !FTUERules::HasTalonCard(ServerDataConfig::LastLevelWonIndex()))
        return GameWinType::VOZUD;
    if (talonLeft > Size::TIGHT_WIN_CARDS_MARGIN)
        return PlayingScore::CurrentMistake() <= Size::ACCURATE_WIN_MISTAKE_ALLOWED ? GameWinType::FLAWLESS : GameWinType::SUPER;
    return GameManager::Instance->Plus5CardCount < 1 ? GameWinType::THRILLING : GameWinType::SUPER;
}

void Celebration::ShowLevelWinText(bool isAnimated) {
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

void Celebration::ShakeTitle() {
    const auto shake = [](const Ref<SceneObject>& title, const char* trigger) {
        if (!title->IsActive()) return false;
        title->Get<Animator>()->SetTrigger(trigger);
        return true;
    };
    shake(JackpotWinAnim, States::JACKPOT_SHAKE);
    shake(VozudWinAnim, States::VOZUD_SHAKE) || shake(SuperWinAnim, States::SUPER_SHAKE) ||
        shake(FlawlessWinAnim, States::FLAWLESS_SHAKE) || shake(ThrillingWinAnim, States::THRILLING_SHAKE);
}
