#pragma once

#include "game/store/TimedOffer.h"

// Offers a pack for a while to a player who is short of coins, or to whom the server has pushed it. A pause follows each offer.
class DynamicVozudOfferManager : public TimedOffer {
public:
    static inline Ref<DynamicVozudOfferManager> Instance;

    DynamicVozudOfferManager();

    bool ShouldShowOfferPopup() const;
    bool ShouldShowReminder() const;
    void OpenByQueue();
    std::string GetOfferId() const override;
    static bool IsCooldownRunning();
    static int GetDaysSinceSignUp();  // -1 when that isn't known

    static void OnPurchaseSuccess();  // of any vozud pack, in any scene

private:
    static const Terms terms;

    void OnCreate() override;
    void OnAutoOpen() override;
    void OnExpired() override;
    static void StoreCooldownTime();
};
