/*
 * Declares the reports an ad controller makes about an ad, from the request through loading and
 * showing to the close. The methods are static, except for the pair that measures how long an ad
 * lasted: SetAdStartTime stores the moment and LogAdClosedEvent reads it. That pair has to be
 * called on the same object, which holds one start time and so can measure one ad at a time.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>

// What became of an ad, as the game's analytics hear it.
class AdAnalyticsLogger {
public:
    // Where an ad came from
    struct Origin {
        std::string sourceId, instanceId, mediationGroupName;
    };
    // Value is in whole units of CurrencyCode, so 0.0123 with "USD" is a little over one cent.
    struct AdValue {
        double Value = 0;
        std::string CurrencyCode, Precision;
    };
    using Words = const std::string&;

    static void LogUserAdRequestedEvent(Words adUnit);
    static void LogUserAdUnfilledEvent(Words adUnit);
    static void LogAdSkippedEvent(Words adUnit, Words reason);
    static void LogAdSkippedEventV2(Words adUnit, Words reason, Words configType, std::optional<int> classValue = {});

    static void LogAdCacheRequestedEvent(Words adUnit, Words privacyOptionsRequirementStatus, Words consentStatus,
                                         Words calledFrom);
    static void LogAdCacheCompletedEvent(Words adUnit, const Origin& origin);
    static void LogAdCacheFailedEvent(Words adUnit, int errorCode, Words errorCause);
    // Told from the overload above by the number of arguments: six instead of three.
    static void LogAdCacheFailedEvent(Words adUnit, int errorCode, Words instanceName, Words sourceId, Words networkName,
                                      Words mediationGroupName);

    void SetAdStartTime();
    // `value` is the revenue in millionths.
    static void LogAdWatchedEvent(Words adUnit, const Origin& origin, Words precision, std::optional<int64_t> value,
                                  Words currencyCode);
    static void LogAppsFlyerAdRevenue(Words adSourceName, Words mediationNetworkType, const AdValue& adValue, Words adUnitID,
                                      Words adType);
    static void LogAdClickedEvent(Words adUnit, const Origin& origin, double duration);
    void LogAdClosedEvent(Words adUnit, const Origin& origin, double revenue) const;

    static void LogNoAdsThresholdReached();
    static void LogAvialableRamInDevice(int availableRam);
    static void LogAdMemorySnapshot(int availableRam, Words phase, Words adType);

private:
    // Stays 0 until SetAdStartTime is called, and each later call overwrites it.
    int64_t adStartTime = 0;  // Unix milliseconds
};
