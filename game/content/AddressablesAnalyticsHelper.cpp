#include "game/content/AddressablesAnalyticsHelper.h"

#include "game/content/AddressablesRequestManager.h"
#include "game/content/DownloadReports.h"

namespace AddressablesAnalyticsHelper {

using AnalyticsSDK::GetProperties;

static void Send(const EventProperties& properties) {
    const auto& manager = AddressablesRequestManager::Instance;
    if (!manager || manager->Config.EnableAnalytics) DownloadReports::DevEvent(properties);
}

void LogDownloadStart(const AddressablesRequest& request) {
    Send(GetProperties("AddressablesV2.LogDownloadStart", "DownloadStart", NameOf(request.Priority), request.Identifier,
                       request.Metadata, {}, static_cast<float>(request.DownloadSizeBytes)));
}

void LogQueueEvent(const std::string& eventType, const AddressablesRequest& request, int queueSize, int activeDownloads) {
    Send(GetProperties("AddressablesV2.LogQueueEvent", "Queue", eventType, request.Identifier, request.Metadata, queueSize,
                       static_cast<float>(activeDownloads), NameOf(request.Priority)));
}

void LogDownloadComplete(const AddressablesRequest& request, const Text& errorCode) {
    Send(GetProperties("AddressablesV2.LogDownloadComplete", errorCode ? "DownloadFailure" : "DownloadSuccess",
                       errorCode.value_or("Unknown"), request.Identifier, request.Metadata, errorCode ? 0 : 1,
                       static_cast<float>(request.GetDurationMs()), std::to_string(request.DownloadSizeBytes)));
}

void LogAssetLoad(const AddressablesRequest& request, const Text& errorCode) {
    Send(GetProperties("AddressablesV2.LogAssetLoad", errorCode ? "LoadFailure" : "LoadSuccess",
                       request.IsCached ? "Cached" : "Downloaded", request.Identifier, request.Metadata, request.IsCached ? 1 : 0,
                       static_cast<float>(request.GetDurationMs()), errorCode));
}

void LogCatalogLoad(const std::string& catalogUrl, int64_t durationMs, const Text& errorMessage) {
    Send(GetProperties("AddressablesV2.LogCatalogLoad", errorMessage ? "CatalogLoadFailure" : "CatalogLoadSuccess", catalogUrl,
                       errorMessage, {}, errorMessage ? 0 : 1, static_cast<float>(durationMs)));
}

void LogException(const std::string& context, const Text& address, const Text& metadata) {
    AnalyticsSDK::LogException("Addressables_" + context, address, metadata);
}

}
