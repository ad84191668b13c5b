#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <optional>
#include <string>

#include "engine/content/Assets.h"
#include "engine/content/LoadHandle.h"
#include "engine/data/DateTime.h"
#include "engine/data/Enum.h"

ENUM(AddressablesRequestPriority, Low, Normal, High, Critical)
ENUM(AddressablesRequestStatus, Pending, Queued, Downloading, Completed, Failed, Cancelled)

struct AddressablesRequestError {
    std::string RequestId;  // empty for one that was refused at once
    std::string Address;
    std::string Message;
    std::exception_ptr Exception;
    std::string ErrorCode;  // INVALID_ADDRESS, INVALID_assetReference, PROCESS_ERROR, DOWNLOAD_ERROR or LOAD_ERROR

    std::string ToString() const;
};

// How a caller wants an asset. One of OnSuccess and OnFailure is called, once, in a later frame.
template <class T>
struct AddressablesLoad {
    AddressablesRequestPriority Priority = AddressablesRequestPriority::Normal;
    std::string CustomCatalogUrl;  // is loaded first
    std::function<void(Shared<T> asset, int64_t downloadSizeBytes)> OnSuccess;
    std::function<void(const AddressablesRequestError&)> OnFailure;
    std::function<void(float)> OnProgress;               // each attempt ends with 1, however it went
    std::function<void(int64_t bytes)> OnDownloadStart;  // of each attempt
    std::optional<std::string> Metadata;                 // the caller's tag in analytics
    bool LoadIntoMemory = true;                          // false: only onto the device; OnSuccess gets no asset
    bool PinOnLoad = false;                              // it outlasts ReleaseAllAssets
};

// One request for an asset of any type, from its acceptance until it is released.
struct AddressablesRequest {
    template <class T>
    AddressablesRequest(std::string key, AddressablesLoad<T> load)
        : Identifier(std::move(key)),
          Type(AssetType::Of<T>()),
          Priority(load.Priority),
          CustomCatalogUrl(std::move(load.CustomCatalogUrl)),
          OnFailure(std::move(load.OnFailure)),
          OnProgress(std::move(load.OnProgress)),
          OnDownloadStart(std::move(load.OnDownloadStart)),
          Metadata(std::move(load.Metadata)),
          LoadIntoMemory(load.LoadIntoMemory),
          PinOnLoad(load.PinOnLoad) {
        OnSuccess = [typed = std::move(load.OnSuccess)](const std::shared_ptr<void>& asset, int64_t bytes) {
            if (typed) typed(Shared<T>(std::static_pointer_cast<T>(asset)), bytes);
        };
    }

    std::string RequestId;
    std::string Identifier;  // the address, or the GUID of the reference
    AssetType Type;
    AddressablesRequestPriority Priority;
    std::string CustomCatalogUrl;
    std::function<void(const std::shared_ptr<void>&, int64_t)> OnSuccess;
    std::function<void(const AddressablesRequestError&)> OnFailure;
    std::function<void(float)> OnProgress;
    std::function<void(int64_t)> OnDownloadStart;
    std::optional<std::string> Metadata;
    bool LoadIntoMemory, PinOnLoad;

    AddressablesRequestStatus Status = AddressablesRequestStatus::Pending;
    std::optional<DateTime> StartedAt, CompletedAt;
    bool IsCached = false;
    int64_t DownloadSizeBytes = 0;

    void SetStatus(AddressablesRequestStatus status);  // and notes when it started or ended
    int64_t GetDurationMs() const;
};
