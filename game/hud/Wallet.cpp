#include "game/hud/Wallet.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/attempt/GameStateManager.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/Animations.h"

namespace States = Constants::ANIMATIONS;

COMPONENT(Wallet, OnWalletClick);

// That of the win popup comes to life later, while coins still fly to the level's.
void Wallet::OnCreate() {
    if (!Instance) Instance = this;
}

void Wallet::Note() const { GameStateManager::SetWalletCoinCount(WithAwaited()); }

void Wallet::SetWalletValue(int value) {
    walletValue = value;
    Note();
}

void Wallet::Await(int value) {
    awaited_ += value;
    Note();
}

void Wallet::IncrementCoins(int value) { SetWalletValue(walletValue + value); }

void Wallet::AddCoins(int value, bool shouldAnimate) {
    IncrementCoins(value);
    Wallet_Coin_Txt->SetText(std::to_string(walletValue));
    if (shouldAnimate && Object().IsActiveInScene()) WalletAnimator->Play(States::WALLET_FILL, 0);
    ShowWallet();
}

void Wallet::Receive(int value, bool shouldAnimate) {
    awaited_ -= value;
    AddCoins(value, shouldAnimate);
}

void Wallet::IncrementCoinsWithAnimation(int value, float seconds) {
    Wallet_Coin_Txt->SetText(std::to_string(walletValue));
    Wallet_Coin_Txt->Object().SetActive(true);
    if (WalletAnimator) WalletAnimator->Play(States::WALLET_FILL_STREAK, 0);
    // Others may pay in meanwhile.
    CountTo(
        this, 0, value, seconds,
        [this, paid = 0](double now) mutable {
            walletValue += int(now) - paid;
            awaited_ -= int(now) - paid;
            paid = int(now);
            Wallet_Coin_Txt->SetText(std::to_string(walletValue));
        },
        Ease::InSine)
        .Then([this] {
            if (WalletAnimator) WalletAnimator->Play(States::WALLET_IDLE_FILLED);
            ShowWallet();
            Note();
        });
}

void Wallet::ShowWallet() {
    showing_.Stop();
    if (Object().IsActiveInScene()) showing_ = Run(HideWhenStill());
}

Task<> Wallet::HideWhenStill() {
    std::string shown;
    do {
        shown = Wallet_Coin_Txt->Content();
        Wallet_Coin_Txt->Object().SetActive(true);
        co_await RealSeconds(1);
    } while (shown != Wallet_Coin_Txt->Content());
    Wallet_Coin_Txt->Object().SetActive(false);
}

void Wallet::OnWalletClick() {
    AudioManager::Instance->OnButtonClick();
    ShowWallet();
}
