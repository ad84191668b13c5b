#include <functional>

#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/LostLevel.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/StreakMeter.h"
#include "game/playerdata/UserType.h"
#include "game/screens/InputLock.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/rope/Ropes.h"

namespace {

void FallAll(const List<Ref<Card>>& cards) {
    for (const Ref<Card>& card : cards)
        if (card && card->Object().IsActive()) card->FallCard();
}

// Soon after the cards began to fall, the player learns what can be done about it.
Task<> HandOver() {
    co_await InputLock::For(0.55);
    co_await InputLock::AllEnded();
    LostLevel::Instance->OnGameOver();
    PlayingHandle::Instance->UpdateLevelRetriesCount();
}

}

void BoardManager::Remove() {
    // A rope that can't be cut must not keep the player in a level that is over.
    const List<Ref<RopeManager>> ropes = Ropes::Instance->RopeDateList;
    for (const Ref<RopeManager>& rope : ropes) {
        try {
            rope->DestoryRop();
        } catch (...) {
            AnalyticsSDK::LogException("BoardManager.Remove", "c2");
        }
    }
    Run(RemoveCards());
}

Task<> BoardManager::RemoveCards() {
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) {
        if (PlayingHandle::Instance) PlayingHandle::Instance->Run(HandOver());
        co_return;
    }

    // One part that fails keeps none of the others on the table.
    const auto attempt = [](const char* step, const std::function<void()>& clear) {
        try {
            clear();
        } catch (const std::exception& problem) {
            AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                           {.kingdom = "BoardManager.RemoveCards",
                                            .phylum = "Exception",
                                            .analyticsClass = problem.what(),
                                            .order = step,
                                            .family = NameOf(CurrentUserType)});
        }
    };
    attempt("FallMapCards", [this] { FallAll(Initial_Map_Cards); });
    co_await Seconds(0.001);
    attempt("KiteBlockerLevel", [] { KiteBlockerManager::Instance->FlyOffAll(); });
    attempt("BalloonBasketUI.PlayFlyOff", [] {
        if (LevelMapData::Instance->map.data->IsBalloonBasketLevel && BalloonBasketGameLevelUI::Instance)
            BalloonBasketGameLevelUI::Instance->PlayFlyOffAnimation();
    });
    attempt("FallDeckCards", [this] { FallAll(Deck_Cards); });
    attempt("FallCurrentCards", [this] {
        CurrentCardShadow->SetActive(false);
        FallAll(Current_Cards);
    });
    attempt("FadeStreaksAndFooter", [] {
        for (Ref<FadeGroup> group : {StreakMeter::Instance->Streaks, GameUIManager::Instance->GameUI_Footer})
            if (group) FadeTo(group, 0, 0.1, Ease::InSine);
    });
    if (Unrest::Holds(Unrest::Offers)) co_await Seconds(0.5);
    PlayingHandle::Instance->Run(HandOver());
}

void BoardManager::OnDestroy() {
    if (Instance.Get() == this) Instance = nullptr;
    LogLevelScreenClosedEvent();
    AnalyticsSDK::ShouldUseCurrentLevel = true;
    for (const List<Ref<Card>>* cards : {&Initial_Map_Cards, &Map_Cards, &Deck_Cards})
        for (const Ref<Card>& card : *cards)
            if (card) SceneObject::Destroy(card->Object());

    namespace Pools = Constants::PoolKeys;
    if (!ObjectPoolManager::Instance) return;
    for (const char* key : {Pools::PARTICLE_LOCK_UNLOCK, Pools::PARTICLE_FREEZE_UNLOCK, Pools::PARTICLE_BOMB_BLAST,
                            Pools::PARTICLE_SUIT_EXPLODE, Pools::PARTICLE_SUIT_EXPLODE_1, Pools::CARD_MATCH_COINS})
        ObjectPoolManager::Instance->ClearPool(key);
}
