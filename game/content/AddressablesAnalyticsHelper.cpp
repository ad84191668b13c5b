/*
 * Turns the stages of a request into analytics events that share one field layout, with the
 * identifier in order and the caller's tag in family. The events pass through Send, which applies
 * the config's switch, while LogException goes straight to the SDK. The outcome is read from
 * whether an error text was given, not from the request's Status.
 */
#include "game/content/AddressablesAnalyticsHelper.h"

#include "game/content/AddressablesRequestManager.h"
#include "game/content/DownloadReports.h"

namespace AddressablesAnalyticsHelper {

static void Send(const EventProperties& properties) {
    // Without a manager there is no config to ask, and the event goes out.
    const auto& manager = AddressablesRequestManager::Instance;
    if (!manager || manager->Config.EnableAnalytics) DownloadReports::DevEvent(properties);
}

void LogDownloadStart(const AddressablesRequest& request) {
    // A float holds each whole number only up to 16,777,216, so larger sizes may be rounded;
    // LogDownloadComplete sends the size as text, digit for digit.
    Send({.kingdom = "AddressablesV2.LogDownloadStart",
          .phylum = "DownloadStart",
          .analyticsClass = NameOf(request.Priority),
          .order = request.Identifier,
          .family = request.Metadata,
          .value2 = static_cast<float>(request.DownloadSizeBytes)});
}

void LogQueueEvent(const std::string& eventType, const AddressablesRequest& request, int queueSize, int activeDownloads) {
    Send({.kingdom = "AddressablesV2.LogQueueEvent",
          .phylum = "Queue",
          .analyticsClass = eventType,
          .order = request.Identifier,
          .family = request.Metadata,
          .value = queueSize,
          .value2 = static_cast<float>(activeDownloads),
          .value3 = NameOf(request.Priority)});
}

void LogDownloadComplete(const AddressablesRequest& request, const Text& errorCode) {
    // A success has no code, so its class reads "Unknown" beside the phylum "DownloadSuccess" and
    // a value of 1.
    Send({.kingdom = "AddressablesV2.LogDownloadComplete",
          .phylum = errorCode ? "DownloadFailure" : "DownloadSuccess",
          .analyticsClass = errorCode.value_or("Unknown"),
          .order = request.Identifier,
          .family = request.Metadata,
          .value = errorCode ? 0 : 1,
          .value2 = static_cast<float>(request.GetDurationMs()),
          .value3 = std::to_string(request.DownloadSizeBytes)});
}

void LogAssetLoad(const AddressablesRequest& request, const Text& errorCode) {
    // Here value tells whether the asset was cached, not whether the load succeeded: a cached
    // asset that fails to load still sends 1, under "LoadFailure".
    Send({.kingdom = "AddressablesV2.LogAssetLoad",
          .phylum = errorCode ? "LoadFailure" : "LoadSuccess",
          .analyticsClass = request.IsCached ? "Cached" : "Downloaded",
          .order = request.Identifier,
          .family = request.Metadata,
          .value = request.IsCached ? 1 : 0,
          .value2 = static_cast<float>(request.GetDurationMs()),
          .value3 = errorCode});
}

void LogCatalogLoad(const std::string& catalogUrl, int64_t durationMs, const Text& errorMessage) {
    Send({.kingdom = "AddressablesV2.LogCatalogLoad",
          .phylum = errorMessage ? "CatalogLoadFailure" : "CatalogLoadSuccess",
          .analyticsClass = catalogUrl,
          .order = errorMessage,
          .value = errorMessage ? 0 : 1,
          .value2 = static_cast<float>(durationMs)});
}

void LogException(const std::string& context, const Text& address, const Text& metadata) {
    AnalyticsSDK::LogException("Addressables_" + context, address, metadata);
}

}
