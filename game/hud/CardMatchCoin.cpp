/*
 * Animates a coin label in one of two ways and then gives it back. CoinAnim rises, reports to its
 * callback and fades, leaving the payment to the caller. DeckCardRewardCoinAnim pays the wallet
 * itself, after a rise and a flight towards it, or at once when the player skips. Both end in
 * ReturnToPool, and OnRetrievedFromPool undoes what they changed before the label is used again.
 */
#include "game/hud/CardMatchCoin.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/foundation/pools/ResettableHierarchy.h"
#include "game/hud/Wallet.h"
#include "game/hud/WorldUnit.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(CardMatchCoin);

// Asked anew at each stage, as the player may tap while the label is under way.
static bool IsSkipping() { return ProcessConfig::Instance->IsTapToSkipClicked; }

void CardMatchCoin::CoinAnim(int value, std::function<void(int, bool)> done) {
    Coin->SetActive(false);
    Coin_Txt->SetText(value == 0 ? "" : fmt::format("<sprite index=0>{}", value));
    // Both movements start together: the callback comes after 0.5 seconds, when the growing ends;
    // the rise ends at 0.75, within the fade, and after 1 second the label goes back.
    MoveTo(Object(), {Keep, Object().Position().y + 50}, 0.75, Ease::OutQuad);
    ScaleTo(Object(), 1.25f, 0.5).Then([this, value, done] {
        if (done) done(value, true);
        FadeTo(canvasGroup, 0, 0.5).Then([this] { ReturnToPool(); });
    });
}

void CardMatchCoin::PayAtOnce(int value) {
    if (Wallet::Instance) Wallet::Instance->IncrementCoins(value);
    ReturnToPool();
}

void CardMatchCoin::DeckCardRewardCoinAnim(int value, bool isWildCard) {
    // A wild card with a value of 20 reads "+20 x 2" and pays 40.
    const int coins = isWildCard ? 2 * value : value;
    Object().SetScale(1);
    Coin_Txt->SetText(fmt::format("+{}{}", value, isWildCard ? " x 2" : " "));
    Coin->SetActive(true);
    if (IsSkipping()) return PayAtOnce(coins);
    MoveTo(Object(), {Keep, Object().Position().y + 150}, 0.25).Then([this, coins] {
        if (IsSkipping()) return PayAtOnce(coins);
        OnDeckCardCoinAnimComplete(coins);
        FadeTo(Coin_Txt, 0, 0.5);
    });
}

void CardMatchCoin::OnDeckCardCoinAnimComplete(int value) {
    TrailParticle->SetActive(true);
    Run(SetMove(0, [this, value] {
        if (IsSkipping()) return PayAtOnce(value);
        if (Wallet::Instance) Wallet::Instance->AddCoins(value, true);
        ReturnToPool();
    }));
}

// Two movements at once carry it in an arc towards the wallet.
Task<> CardMatchCoin::SetMove(float delay, std::function<void()> done) {
    // With no flight to make, done is called right away; it checks skipping and the wallet for
    // itself.
    if (IsSkipping() || !Wallet::Instance) {
        done();
        co_return;
    }
    TrailParticle->SetActive(true);
    Stop(Coin);
    const Vector3 from = Coin->WorldPosition(), to = Wallet::Instance->Object().WorldPosition();
    const float dx = from.x - to.x, dy = from.y - to.y;
    // A distance of 40 world units gives 1 second: the first movement takes 0.5 and the second
    // 0.54. The end of the first pays and returns the label, which stops the second.
    const float seconds = 0.025f * std::hypot(dx, dy, from.z - to.z) / WorldUnit;
    MoveBy(Object(), {5 * dx, -1.5f * dy, 0}, seconds * 0.5f).After(delay).RealTime().Then([done] {
        HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
        done();
        AudioManager::Instance->Play_CoinCollectFromTreasureBoxClip();
    });
    // dx points from the wallet to the coin, so this one pulls back sideways what the first pushes
    // away.
    MoveBy(Object(), {-5.95f * dx, dy / 2.8f, 0}, seconds * 0.54f).After(delay).RealTime();
    co_await NextFrame();
}

void CardMatchCoin::ReturnToPool() {
    // Before the label is handed back: a movement left running would act on it in its next use.
    StopAllBelow(Object());
    StopTasks();
    TrailParticle->SetActive(false);
    const Ref<ResettableHierarchy> memory = Get<ResettableHierarchy>();
    // Without a pool key the label doesn't belong to a pool and is destroyed.
    if (memory && !memory->PoolKey().empty() && ObjectPoolManager::Instance)
        ObjectPoolManager::Instance->ReturnToPool(memory->PoolKey(), Object());
    else
        SceneObject::Destroy(Object());
}

void CardMatchCoin::OnRetrievedFromPool() {
    canvasGroup->SetAlpha(1);
    Coin_Txt->SetAlpha(1);
    Object().SetScale(1);
    Object().SetAngles({});
}
