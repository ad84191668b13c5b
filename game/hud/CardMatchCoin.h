#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "game/foundation/pools/IPoolable.h"

class FadeGroup;
class Text;

// The coins that a card pays: a label that rises over a played card, or over one that was left in the talon when the level was
// won.
class CardMatchCoin : public Component, public IPoolable {
public:
    Ref<Text> Coin_Txt = InScene("Coin_Txt");
    Ref<FadeGroup> canvasGroup = InScene("Face");
    Ref<SceneObject> Coin = InScene("Coin");
    Ref<SceneObject> TrailParticle = InScene("TrailParticle");

    void CoinAnim(int value, std::function<void(int, bool)> done);
    void DeckCardRewardCoinAnim(int value, bool isWildCard);
    void ReturnToPool();

private:
    void OnRetrievedFromPool() override;
    void OnReturnedToPool() override {}

    void OnDeckCardCoinAnimComplete(int value);
    Task<> SetMove(float delay, std::function<void()> done);
    void PayAtOnce(int value);
};
