#pragma once

#include "game/ads/AdController.h"

// The first ad network. The game loads each of its ads itself.
class AppLovinController : public AdController {
public:
    static inline Ref<AppLovinController> Instance;

    AppLovinController();
    const std::string& Unit(AdKind kind) const override;

    static bool GetDoNotSell();
    void RefreshDoNotSellFromCmp();  // the player has been to the privacy options
    void SetDataProcessingForCCPA();

private:
    void OnCreate() override;
    void StartService() override;
    void OnStarted() override;
    void ApplyConsentToAppLovin();
    void RefreshMetaDataProcessingOptions(bool doNotSell);

    AdAnalyticsLogger::Origin OriginOfLoad(const Ads::Ad& ad) const override;
    std::string FormatOf(AdKind, const Ads::Ad& ad) const override { return ad.Format; }
    void LogLoadFailed(AdKind kind, const Ads::Error& error) const override;
    void LogRevenue(AdKind kind, const Ads::Ad& ad) override;
    void LogClicked(AdKind kind, const Ads::Ad& ad) const override;
    void LogClosed(AdKind kind, const Ads::Ad& ad) const override;

    void AfterDisplayFailed(AdKind kind, const Ads::Error& error, const std::string& tag) override;
    void AfterCleanup(AdKind kind) override;
};
