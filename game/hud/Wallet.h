#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Text;

// The coins won in the running level.
class Wallet : public Component {
public:
    static inline Ref<Wallet> Instance;

    int walletValue = 0;
    Ref<Text> Wallet_Coin_Txt = Maybe("Wallet_Coin_Txt");

    bool GetIsWalletEmpty() const { return walletValue == 0; }
    void AddCoins(int /*value*/, bool /*shouldAnimate*/) { NotBuiltYet(); }

private:
    void OnCreate() override { Instance = this; }
};
