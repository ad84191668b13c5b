#pragma once

#include "game/ads/AdController.h"

// The second ad network, "Devore". It loads the next ad by itself when one has gone.
class XMediatorController : public AdController {
public:
    static inline Ref<XMediatorController> Instance;

    XMediatorController();
    const std::string& Unit(AdKind kind) const override;

    void RefreshConsent();  // the player has been to the privacy options
    void RefreshUserProperties();
    void TrackPurchase(double amount, const std::string& currency, const std::string& sku, const std::string& name);

private:
    void OnCreate() override;
    void StartService() override;
    static Ads::Privacy BuildConsentInfo();
    void ForgetLoads() override;

    void TrackOpportunity(AdKind kind, const std::string& adSpace) override;
    AdAnalyticsLogger::Origin OriginOfLoad(const Ads::Ad& ad) const override { return {ad.Network, ad.CreativeId, ""}; }
    std::string FormatOf(AdKind kind, const Ads::Ad&) const override { return TypeOf(kind); }
    void LogLoadFailed(AdKind kind, const Ads::Error& error) const override;
    void LogRevenue(AdKind kind, const Ads::Ad& ad) override;
    void LogClicked(AdKind kind, const Ads::Ad& ad) const override;
    void LogClosed(AdKind kind, const Ads::Ad& ad) const override;
    void AfterDisplayFailed(AdKind kind, const Ads::Error& error, const std::string& tag) override;

    Ads::Ad lastImpression_[2];  // of each kind: only with it does this network tell where an ad came from
};
