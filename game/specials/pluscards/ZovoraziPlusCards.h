#pragma once

#include "engine/scene/Component.h"

class Image;
class PowerBadge;
class ToastAppear;

// The button on the empty talon that gives five more cards: from the player's stock, for coins at a rising price, or free on a
// bonus level. Beside it three cards are offered for an ad. Who plays without buy-in gets both from a popup instead.
class ZovoraziPlusCards : public Component {
public:
    static inline Ref<ZovoraziPlusCards> Instance;

    Ref<SceneObject> PlusCards = InScene("+5_Btn");  // on a bonus level, that level's own
    Ref<SceneObject> WatchAdExtraCards = InScene("WatchAdExtraCards");
    Ref<PowerBadge> Badge = InScene("PlusCardsBadge");

    static int CurrentCost();
    static int CurrentCount();

    void LevelStart();  // the level scene calls it
    void OnShow(bool isFtue);
    void OnHide();
    static void HideIfShown();  // with the button that ends the level, which goes on

    void SetCost();
    void SetCostAndCount();  // after the player got some
    void SetCounter(bool IsEnoughCount);

    // Adds the cards and has them paid; who can't pay is shown the coin store first.
    void OnPlusCardButtonClick();
    void ShowNoAdsAvailableToastForExtraCards();

private:
    void OnCreate() override;

    void Pay();
    void BuyCoins();
    void OnStoreClosed();
    Task<> ShowAgainSoon();

    Ref<SceneObject> BonusLevelPlusCards = InScene("BonusLevelPlusCards");
    Ref<Image> Picture = InScene("+5_Btn/Picture");
    Ref<ToastAppear> NoAdsAvailableToast = InScene("NoAdsAvailableToast");
};
