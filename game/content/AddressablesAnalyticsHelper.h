#pragma once

#include <cstdint>
#include <string>

#include "game/analytics/AnalyticsSDK.h"

struct AddressablesRequest;

// Tells the developers how requests for downloadable assets fare. A request without an error code has succeeded.
namespace AddressablesAnalyticsHelper {

using AnalyticsSDK::Text;

void LogDownloadStart(const AddressablesRequest& request);
void LogQueueEvent(const std::string& eventType, const AddressablesRequest& request, int queueSize, int activeDownloads);
void LogDownloadComplete(const AddressablesRequest& request, const Text& errorCode = {});
void LogAssetLoad(const AddressablesRequest& request, const Text& errorCode = {});
void LogCatalogLoad(const std::string& catalogUrl, int64_t durationMs, const Text& errorMessage = {});

// In a catch block. It is reported also where the config turns the events off.
void LogException(const std::string& context, const Text& address, const Text& metadata = {});

}
