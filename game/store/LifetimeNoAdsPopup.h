#pragma once

#include "game/store/Offer.h"

// Sells a game without ads at its usual price, to a player who taps the switch in a level.
class LifetimeNoAdsPopup : public Offer {
public:
    LifetimeNoAdsPopup();

    void Open() { OpenOfferPopup(false); }
    void BuyPack() override;
    std::string GetOfferId() const override;

private:
    void OnPopupViewed(const SceneObject& popup) override;
};
