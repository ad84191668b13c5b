#pragma once

#include "engine/scene/Component.h"

class Animator;
class Button;
class Text;

// The coins won in the running level. It shows how many for a moment after each change, and when the player taps it. The win
// popup has a wallet of its own, into which these are counted.
class Wallet : public Component {
public:
    static inline Ref<Wallet> Instance;  // that of the level

    int walletValue = 0;  // also noted for an interrupted level whenever it changes
    Ref<Text> Wallet_Coin_Txt = Maybe("Wallet_Coin_Txt");
    Ref<Animator> WalletAnimator = Maybe("WalletAnimator");

    void AddCoins(int value, bool shouldAnimate);                // an undo takes some back
    void IncrementCoins(int value);                              // unseen
    void Await(int value);                                       // they are on their way: an interrupted level has them already
    void Receive(int value, bool shouldAnimate);                 // awaited ones arrive
    void IncrementCoinsWithAnimation(int value, float seconds);  // the same, one by one
    int WithAwaited() const { return walletValue + awaited_; }
    void SetWalletValue(int value);
    int GetWalletValue() const { return walletValue; }
    bool GetIsWalletEmpty() const { return walletValue == 0; }

    void ShowWallet();
    void OnWalletClick();

private:
    void OnCreate() override;
    Task<> HideWhenStill();
    void Note() const;

    Running showing_;
    int awaited_ = 0;
};
