#pragma once

#include <optional>

#include "engine/time/Routine.h"
#include "game/content/AddressablesRequestManager.h"

// How a request for an asset ended, for those who would rather wait than be called.
template <class T>
struct RequestOutcome {
    std::string RequestId;
    Shared<T> Asset;
    int64_t DownloadSizeBytes = 0;
    std::optional<AddressablesRequestError> Error;

    // `key` is an address or an AssetReference; `load` needs no OnSuccess and no OnFailure.
    template <class Key>
    static Task<RequestOutcome> Of(Key key, AddressablesLoad<T> load) {
        struct Waiting {
            RequestOutcome Outcome;
            Signal Ended;
        };
        const auto waiting = std::make_shared<Waiting>();
        load.OnSuccess = [waiting = std::weak_ptr(waiting)](Shared<T> asset, int64_t bytes) {
            const auto still = waiting.lock();
            if (!still) return;
            still->Outcome.Asset = std::move(asset);
            still->Outcome.DownloadSizeBytes = bytes;
            still->Ended.Raise();
        };
        load.OnFailure = [waiting = std::weak_ptr(waiting)](const AddressablesRequestError& error) {
            const auto still = waiting.lock();
            if (!still) return;
            still->Outcome.Error = error;
            still->Ended.Raise();
        };
        waiting->Outcome.RequestId = AddressablesRequestManager::Instance->LoadAssetAsync<T>(std::move(key), std::move(load));
        if (!waiting->Outcome.Error) co_await waiting->Ended;
        co_return std::move(waiting->Outcome);
    }
};
