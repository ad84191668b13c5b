#include "game/board/BoardManager.h"

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/NavigationManager.h"
#include "game/attempt/GameStateManager.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/events/EventManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/match/LevelManipulator.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(BoardManager);

namespace Keys = Constants::PlayerPrefsKeys;

void BoardManager::OnCreate() {
    Instance = this;
    ProcessConfig::Instance->ResetProcess();
}

void BoardManager::LevelStart() {
    isLevelLoaded = false;
    if (walletObject) walletObject->SetActive(!DaviDailyPuzzleController::IsDaviPuzzleLevel());
    StartLevelPlayData();
    ProcessConfig::Instance->MonthlyPassAutoPopupPowerUpsAndBoostersCount = 0;
    GameStateManager::SetMonthlyPassAutoPopupPowerUpsAndBoostersCount(0);
    LevelManipulator::Instance->SetLevelMode();
    NavigationManager::ClearStackExceptTop();
    lastRevealedCards.clear();
    OnCardAddedToHead.Add(this, &BoardManager::HandleCardAddedToHead);
    OnCardRemovedFromHead.Add(this, &BoardManager::HandleCardRemovedFromHead);
}

// An interrupted level goes on with what it had given so far.
void BoardManager::StartLevelPlayData() {
    LevelPlayData = MakeShared<UserLevelPlayData>();
    if (Preferences::GetInt(Keys::GAME_STATE_SAVE_SUCCESS) == 1 && GameStateManager::IsGameStateValid()) {
        isRestoring = true;
        try {
            FromJson(Preferences::GetText(Keys::GAME_END_PROGRESS_FOR_SAVE_STATE), *LevelPlayData);
        } catch (const BadJson&) {
            AnalyticsSDK::LogException("BoardManager.StartLevelPlayData");
            LevelPlayData = MakeShared<UserLevelPlayData>();
        }
        return;
    }
    LevelPlayData->Is2xPowerActivated = Preferences::GetInt(Keys::IS_2X_INFINITE) == 1;
    LevelPlayData->NumberOfPuzzlePieceReward = EventManager::Instance && EventManager::Instance->IsJigsawPuzzlePlayed();
}

void BoardManager::CreateParticlePool(const char* key, Ref<SceneObject> pattern) {
    if (!pattern || !ObjectPoolManager::Instance) return;
    ObjectPoolManager::Instance->CreatePool(key, pattern, Constants::PoolSizes::PARTICLE_INITIAL_SIZE,
                                            Constants::PoolSizes::PARTICLE_MAX_SIZE);
    ObjectPoolManager::Instance->PreWarmPool(key, Constants::PoolSizes::PARTICLE_PREWARM);
}

void BoardManager::Set_Card_Parent(Ref<Card> card, Ref<SceneObject> parent) {
    card->Object().SetParent(parent);
    if (card->IsBalloonCard)
        ScaleTo(card, 1, 0.75, Ease::OutBack);
    else
        card->Object().SetScale(1);
}

void BoardManager::MoveCardsToInitialMap() {
    for (int i = Current_Cards.Count() - 1, place = 0; i >= 0; i--, place++) {
        Ref<Card> card = Current_Cards[i];
        if (!card) return;
        if (place < ShownWasteCards) {
            card->Object().SetActive(true);
        } else {
            card->Object().SetParent(CardsManager::Instance->Initial_Card_Parent);
            Current_Cards.RemoveAt(i);
        }
    }
}
