#include "game/attempt/PlayingHandle.h"
#include "engine/ui/Button.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/board/BoardManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/hud/CoinCounter.h"
#include "game/match/GameManager.h"
#include "game/match/Unrest.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/rewards/RewardController.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/rope/RopeManager.h"
#include "game/store/StoreUI.h"

int PlayingHandle::CoinsForAd() { return FirebaseData::GetLevelCostData(ServerDataConfig::CurrentLoadLevelIndex()).RewardAds; }

// ---- The coin store ----

void PlayingHandle::OnCoinButtonClick(bool isButtonClick) {
    if (isButtonClick)
        LogButtonClickEvent(CoinCounter::Instance->CoinButton->Object(), Constants::AnalyticsConstants::Game::COIN);
    const GameManager& level = *GameManager::Instance;
    const BoardManager& board = *BoardManager::Instance;
    const PlayOnOffer& offer = *PlayOnOffer::Instance;
    const auto isShown = [](const Ref<SceneObject>& popup) { return popup && popup->IsActiveInScene(); };
    const bool isBusy = ProcessConfig::IsBusy();
    // The move under way may be the last, and the celebration would come up over the store and take its taps.
    const bool mayBeWon = level.Current_Game_State == Game_States::PLAY &&
                          (level.IsMoveBeingApplied || RopeManager::IsRopeAnimationWork || board.IsLevelComplete());

    if (isBusy || mayBeWon || Unrest::Holds(Unrest::Leaving) || isShown(offer.PlayOnCanvas) ||
        isShown(offer.WantToContinueCanvas)) {
        if (StoreUI::Instance) StoreUI::Instance->StoreEvents.Clear();
        return;
    }
    if (!StoreUI::Instance || (isButtonClick && level.Current_Game_State == Game_States::OVER)) return;
    GameManager::HideHints();
    StoreUI::Instance->ShowStore(isButtonClick);
}
