#include "game/specials/lock/TrapLock.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/OutOfMoves.h"
#include "game/board/BoardManager.h"
#include "game/cards/Special.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ParticlePoolHelper.h"
#include "game/match/GameManager.h"
#include "game/specials/lock/Locks.h"

void TrapLock::Lock_Card(Card& card) {
    TrapLock& lock = Special::On<TrapLock>(card);
    if (lock.Lock && lock.Lock->IsActive()) return;
    if (!card.Is_Folded && !card.Is(Draped)) {
        lock.Show();
        FadeTo(lock.LockImage, 1, 0.5).From(0.0f);
    }
    GameStateHelper::UpdateCardInBoard(card);
}

void TrapLock::Show() {
    if (!Lock) {
        Lock = card->Wear("Specials/Lock");
        LockImage = Lock->Get<Image>();
    }
    Lock->SetActive(true);
}

void TrapLock::OnTurnsDown() {
    if (LockImage)
        FadeTo(LockImage, 0, 0.25).With(this).Then([lock = Ref(this)] {
            lock->LockImage->SetColor(Color::White);
            lock->Lock->SetActive(false);
        });
}

void TrapLock::CardUnlock() {
    GameManager& game = *GameManager::Instance;
    game.LogValidMoveEconomy(card, 0);
    Locks::StandStill(*card);
    BoardManager::Instance->HideShadowOfLastWasteCard();
    SceneObject::Destroy(Lock);
    TakeOff();
    if (!game.IsBonusLevel) OutOfMoves::Instance->Show_End_Game_UI();
}

void TrapLock::LockUnlockParticle(Ref<SceneObject> parent) try {
    ParticlePoolHelper::PlayAndReturn(Constants::PoolKeys::PARTICLE_LOCK_UNLOCK, parent->WorldPosition(), parent, 2);
} catch (...) {
    AnalyticsSDK::LogException("Card.LockUnlockParticle.Pool");
}

Task<> TrapLock::Leave(std::function<void()> finishMove) {
    Locks::Instance->Open(card, finishMove);
    co_return;
}
