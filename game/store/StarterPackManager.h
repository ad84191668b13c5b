#pragma once

#include "game/store/Offer.h"

// The pack for new players: on offer for some days from their sign-up, and shown by itself to those who play enough in a day.
class StarterPackManager : public Offer {
public:
    static inline Ref<StarterPackManager> Instance;

    StarterPackManager();

    static std::optional<DateTime> GetSignUpDate();  // local time
    static bool IsOfferWindowActive();
    static bool ShouldShowOfferPopup();
    static void IncrementLevelPlayed();  // one was won
    std::string GetOfferId() const override;

    static void OnPurchaseSuccess();  // in any scene

private:
    void OnCreate() override { Instance = this; }
    void OnStart() override;
    void OnAutoOpen() override;
    TimeSpan TimeLeft() const override;
    void OnOfferWindowTimerUpdate();
};
