#include "game/specials/davi/DaviPuzzleWin.h"

#include "engine/data/Random.h"
#include "engine/time/Wait.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/PlayingHandle.h"
#include "game/events/davi/AffectionMeterController.h"
#include "game/events/davi/PuzzleDay.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/localization/LocalizationData.h"
#include "game/specials/davi/DaviPath.h"

COMPONENT(DaviPuzzleWin);

GameWinType DaviPuzzleWin::DaviPuzzleWinTextAnim() {
    using enum GameWinType;
    const std::pair<GameWinType, Ref<SceneObject>> titles[] = {
        {PAWSOME, PawsomeWinAnim}, {BELOVED, BelovedWinAnim}, {CHERISHED, CherishedWinAnim}};
    const auto& [type, title] = titles[Random::Range(0, 3)];
    try {
        const PlayingUI& screen = *PlayingUI::Instance;
        CoinCounter::Instance->CoinButton->Object().SetActive(false);
        screen.NoAdsToggleObject->SetActive(false);
        GameUIManager::Instance->End_Game_Btn->Object().SetActive(false);
        screen.LevelWinCompletedTextAnimation->SetActive(true);
        title->SetActive(true);
    } catch (...) {
        AnalyticsSDK::LogException("GameUIManager.DaviPuzzleWinTextAnim");
    }
    Run(ContinueDaviWinFlow());
    return type;
}

Task<> DaviPuzzleWin::ContinueDaviWinFlow() {
    co_await Seconds(2);
    PlayingHandle::Instance->OnTapToSkipClick();
}

static void OfferToLeave() {
    GameUIManager::Instance->IsDogAffectionShown = true;
    PlayingUI::Instance->TapToSkip->SetActive(true);
    PlayingUI::Instance->TapToSkipText->SetText(LocalizationData::GetLocalizedString(Localize::TAP_TO_CONTINUE));
}

void DaviPuzzleWin::ShowAffectionMeter() try {
    const DaviPath& path = *DaviPath::Instance;
    path.dogAnim->SetLifts(true);  // above what the meter dims
    AffectionMeterOverlay->SetActive(true);
    AffectionMeterObject->SetActive(true);
    LogDaviStreakIncrease();
    AffectionMeter->HeartAnimationSync(path.dogRect->Child(0), OfferToLeave);
} catch (...) {
    AnalyticsSDK::LogException("BoardManager.ShowAffectionMeter");
    OfferToLeave();
}

void DaviPuzzleWin::LogDaviStreakIncrease() try {
    const int streak = Davi::Progress().CurrentStreak;
    AnalyticsSDK::LogUIViewedEvent("streak_increase", std::to_string(streak),
                                   std::to_string(Davi::SafePointBelow(streak).value_or(0)),
                                   std::to_string(Davi::SafePointAbove(streak).value_or(0)));
} catch (...) {
    AnalyticsSDK::LogException("LogDaviStreakIncrease");
}
