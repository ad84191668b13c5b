#include "game/hud/GameUIManager.h"

#include "engine/data/Preferences.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/PauseMenu.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/ThemeManager.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/foundation/DeviceTypeChecker.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/TalonTray.h"
#include "game/hud/Wallet.h"
#include "game/match/GameManager.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/Popups.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/tutorial/FTUERules.h"

COMPONENT(GameUIManager, CloseMonthlyPassVIPPassPopup);

void GameUIManager::OnCreate() {
    Instance = this;
    Extends::SetOverlays(Overlays);
}

static const Data& Layout() { return *LevelMapData::Instance->map.data; }

void GameUIManager::LevelStart() {
    FitToDevice();
    Preferences::SetInt(StaticData::AutoPopupOnLevelFailed, 0);
    ServerDataConfig::Player().ExtraCardWatchAdsCounts = 0;
    ChooseBackground();
    StreakMeter::Instance->StreakAnimator->Object().SetActive(!DaviDailyPuzzleController::IsDaviPuzzleLevel());
}

void GameUIManager::OnDestroy() {
    if (Instance.Get() == this) Instance = nullptr;
}

// The design is made for a phone. A tablet shows the table larger, and the interface a little smaller beside it.
void GameUIManager::FitToDevice() try {
    if (DeviceTypeChecker::GetDeviceType() != DeviceType::Tablet) return;
    constexpr float scale = 860.0f / 910;
    SceneObject& screen = Game_UI_Canvas->Object();
    const Vector2 size = screen.Size();
    screen.SetScale(scale);
    screen.SetSize({size.x / scale, size.y / scale});
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::GAME_SCREEN,
                                   {.kingdom = Constants::AnalyticsConstants::ITEM_SCALE_DOWN});
} catch (...) {
    AnalyticsSDK::LogException("GameUIManager.Start");
}

void GameUIManager::ChooseBackground() {
    ThemeManager& theme = *ThemeManager::Instance;
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel())
        theme.SetBackground(2);
    else if (GameManager::Instance->IsBonusLevel)
        theme.SetBackground(1);
    else
        theme.SetNewBackground(LevelDifficultyIndicator::GetCurrentLevelDifficulty());
}

// Every tenth started level counts as a step on the player's way.
void GameUIManager::CountLevelStart() {
    const int level = ServerDataConfig::CurrentLevelIndex();
    int& next = ServerDataConfig::Player().CurrentAnalyticsEventsLevelStartedNumber;
    if (level == 20 && next <= 19) next = 20;
    if (level == next) next += 10;
}

Task<> GameUIManager::GameStartAnim() {
    const int level = ServerDataConfig::CurrentLevelIndex();
    const bool isResuming = GameManager::Instance->Current_Game_State == Game_States::RESTORE;
    const bool isDogPuzzle = DaviDailyPuzzleController::IsDaviPuzzleLevel();
    const TalonTray& tray = *TalonTray::Instance;
    tray.DeckDisplay->SetPosition({tray.DeckDisplay->Position().x, -tray.DeckDisplay->Size().y, 0});

    if (level == 1) PauseMenu::Instance->PauseBtn->SetActive(false);
    if (!FTUERules::CheckStreakIsUnlocked(level)) StreakMeter::Instance->Streaks->Object().SetActive(false);
    if (!FTUERules::ShouldShowWallet(level))
        Wallet::Instance->Object().SetActive(false);
    else if (level <= 2)
        Wallet::Instance->Object().SetParent(GameUI_Header->Parent());

    tray.TalonBG->SetSprite(
        ThemeManager::Instance->GetTalonBackground(LevelDifficultyIndicator::GetLevelDifficulty(), isDogPuzzle));
    if (!isResuming) co_await Seconds(0.05);
    CountLevelStart();

    MoveTo(tray.DeckDisplay, {Keep, 35}, 0.5, Ease::Linear);
    if (!isResuming && !isDogPuzzle) {
        AudioManager::Instance->Play_CardEnterClip();
        co_await Seconds(0.5);
    }
    BoardManager::Instance->Card_Generate();
    if (Layout().IsBalloonBasketLevel && Layout().NumberOfBalloonBasketCards > 0 && ServerDataConfig::CurrentLevelAttempts() == 1)
        if (const Ref<BalloonBasketGameLevelUI> basket = BalloonBasketGameLevelUI::GetOrCreateBalloonBasketUI()) basket->Show();
}
