#include "game/attempt/PlayingHandle.h"

#include <fmt/format.h>

#include "engine/time/After.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/LevelMapData.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/hud/Wallet.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

COMPONENT(PlayingHandle, OnCoinButtonClick);

void PlayingHandle::OnCreate() {
    if (Instance) {
        SceneObject::Destroy(Object());
        return;
    }
    Instance = this;
}

void PlayingHandle::OnDestroy() {
    if (Instance.Get() != this) return;
    AdManager::OnUserEarnedRewardEvent.Clear();
    AdManager::OnAdClosedEvent.Clear();
}

void PlayingHandle::LevelStart() {
    ServerDataConfig::DidLastPlayedLevelFail = false;

    int segment = -1;
    if (GameManager::Instance->Current_Game_State == Game_States::RESTORE)
        segment = GameStateManager::GetData()->TrainLevelSegmentIndex;
    // Whoever opens a dog's puzzle has loaded it from the puzzle's own file.
    if (!DaviDailyPuzzleController::IsDaviPuzzleLevel())
        LevelMapData::Instance->LoadMapData(ServerDataConfig::CurrentLoadLevelIndex(), segment);

    LogLevelStartEvent();
    GameStateManager::SetLevelIndex(ServerDataConfig::CurrentLevelIndex());
    if (ZovoraziBoosters::Instance) ZovoraziBoosters::Instance->StartNoAdsTimer();
}

void PlayingHandle::RestoreGameState() try {
    const Shared<GameStateData> saved = GameStateManager::GetData();
    GameManager& level = *GameManager::Instance;

    if (Wallet::Instance) Wallet::Instance->AddCoins(saved->WalletCoinCount, false);

    const int boosters = saved->MonthlyPassAutoPopupPowerUpsAndBoostersCount;
    ProcessConfig::Instance->MonthlyPassAutoPopupPowerUpsAndBoostersCount = boosters;
    GameStateManager::SetMonthlyPassAutoPopupPowerUpsAndBoostersCount(boosters);
    GameStateManager::SetPowerUsedCount(level.Power_Used_Count = saved->PowerUsedCount);
    level.IsPlus5Used = saved->IsPlus5Used == 1;
    GameStateManager::SetIsPlus5Used(saved->IsPlus5Used);
    GameStateManager::SetExtra3CardAdWatchedCount(level.Extra3CardAdWatchedCount = saved->Extra3CardAdWatchedCount);
    level.SetMoveNumber(saved->MoveNumber);
    GameStateManager::SetMoveNumber(saved->MoveNumber);
    GameStateManager::SetPlus5CardCount(level.Plus5CardCount = saved->Plus5CardCount);
    GameStateManager::SetUsedUndoCount(level.UndoCount = saved->UsedUndoCount);
    GameStateManager::SetUsedWildCardCount(level.WildCardCount = saved->UsedWildCardCount);
    level.SetInvalidMoveNumber(saved->InvalidMoveCount);
    GameStateManager::SetInvalidMoveCount(saved->InvalidMoveCount);
    TrainRaceLogic::RestoreInLevelTicketBuffer(saved->TrainRaceTicketBuffer);
} catch (...) {
    AnalyticsSDK::LogException("RestoreGameState");
}

void PlayingHandle::SetEvent(Action action, float Secounds) { Run(After(Secounds, std::move(action))); }

std::string PlayingHandle::GetLevelHeaderText(bool showPrevious) const try {
    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    const bool isInLeague = events && events->VezavOrerez && events->VezavOrerez->HasUserJoined;
    const int number = isInLeague ? ServerDataConfig::CurrentVezavOrerezRoundIndex() : ServerDataConfig::CurrentLevelIndex();
    // No round follows one that was won after the league's end.
    const bool hasMovedOn = showPrevious && !ServerDataConfig::IsVezavOrerezCycleOver();
    return fmt::format("{} {}", LocalizationData::GetLocalizedString(isInLeague ? Localize::ROUND_TEXT : Localize::LEVEL_TEXT),
                       number - hasMovedOn);
} catch (...) {
    AnalyticsSDK::LogException("PlayingHandle.GetLevelHeaderText");
    return "";
}
