#pragma once

#include "game/store/TimedOffer.h"

// A game without ads, at a discount for a limited time, for a player who has just sat through some. It begins at home; a level
// has one too, for its switch.
class NoAdsOfferManager : public TimedOffer {
public:
    static inline Ref<NoAdsOfferManager> Instance;

    NoAdsOfferManager();

    bool ShouldShowReminder();  // true once for each offer
    void OpenByQueue();
    std::string GetOfferId() const override;

    static void OnPurchaseSuccess();  // of either product without ads, in any scene

private:
    static const Terms terms;

    void OnCreate() override { Instance = this; }
    void OnAutoOpen() override;
    void OnExpired() override;
};
