#include "game/screens/LazyTemplateCacheRegistry.h"

#include <algorithm>
#include <vector>

#include "game/analytics/AnalyticsSDK.h"

namespace LazyTemplateCacheRegistry {

static constinit std::vector<Cleanup> cleanupActions;

static bool IsRegistered(Cleanup cleanup) { return std::ranges::find(cleanupActions, cleanup) != cleanupActions.end(); }

void Register(Cleanup cleanup) {
    if (cleanup.operation && !IsRegistered(cleanup)) cleanupActions.push_back(cleanup);
}

void Unregister(Cleanup cleanup) { std::erase(cleanupActions, cleanup); }

void ClearAll() {
    for (const Cleanup& cleanup : std::vector(cleanupActions.rbegin(), cleanupActions.rend())) try {
            // An earlier one may have destroyed its owner.
            if (IsRegistered(cleanup)) cleanup.operation(cleanup.owner);
        } catch (...) {
            AnalyticsSDK::LogException("LazyTemplateCacheRegistry.ClearAll");
        }
}

}
