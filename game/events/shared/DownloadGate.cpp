#include "game/events/shared/DownloadGate.h"

#include "engine/time/Clock.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/content/EventDownloadManager.h"
#include "game/content/NewContentUI.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/playerdata/NetworkData.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"

namespace DownloadGate {

// ---- When the home screen opens ----

void InputBlock::Set(bool isBlocked) {
    static int blocks = 0;
    if (std::exchange(isSet_, isBlocked) == isBlocked) return;
    blocks += isBlocked ? 1 : -1;
    if (ProcessConfig::Instance) ProcessConfig::Instance->IsDownloading = blocks > 0;
}

bool AreDashboardEventsReady() { return DashboardUI::Instance && DashboardUI::Instance->AreDashboardEventsLoaded; }

Task<> UntilResolved(std::string label) {
    const auto isLabelResolved = [&] {
        return label.empty() || !EventDownloadManager::Instance || EventDownloadManager::Instance->HasLabelResolved(label);
    };
    const double deadline = Clock::RealNow() + DashboardResolveTimeoutSeconds;
    while (Clock::RealNow() < deadline && !(AreDashboardEventsReady() && isLabelResolved())) co_await NextFrame();
}

// ---- When the player asks for what isn't on the device ----

namespace {

Task<bool> AsksAgainWithoutInternet() {
    const auto answer = std::make_shared<std::optional<bool>>();
    OfferRetryWithoutInternet([answer] { *answer = true; }, {.onClose = [answer] { *answer = false; }, .isReported = false});
    co_await Until([answer] { return answer->has_value(); });
    co_return **answer;
}

Ref<NewContentUI> ShownPopup() {
    const Ref<SceneObject> popup = HomeNotices::Instance->NewContent;
    return popup && popup->IsActive() ? popup->Get<NewContentUI>() : nullptr;
}

Task<> Fetch(Download download, Ref<NewContentUI> popup) try {
    co_await download.Fetch([popup](float progress) {
        if (popup) popup->OnUpdateDownloadProgress(progress);
    });
} catch (...) {
    AnalyticsSDK::LogException(download.Tag + ".Download");
}

// One attempt. False when the player closes the popup, during it or after its failure.
Task<bool> DownloadsBehindPopup(Download download) {
    const auto close = [] { HomeNotices::CloseNotice(HomeNotices::Instance->NewContent); };
    HomeNotices::Instance->ShowNewContentPopup([] {}, close, false, true);
    const Ref<NewContentUI> popup = ShownPopup();
    if (!popup) co_return false;
    popup->PrepareDownloadingContentPopup();

    const Running fetching = Start(Fetch(download, popup));
    co_await Until([fetching] { return !ShownPopup() || (!fetching && !ProcessConfig::Instance->IsPopupProcessing); });
    if (ShownPopup() && !download.IsThere()) {
        const auto triesAgain = std::make_shared<bool>();
        popup->PrepareFailedNewContentPopup([triesAgain] { *triesAgain = true; });
        co_await Until([triesAgain] { return *triesAgain || !ShownPopup(); });
    }
    co_return bool(ShownPopup());
}

}

Task<bool> Pass(Download download) try {
    bool goesOn = true;
    while (goesOn && !download.IsThere()) {
        const bool isOnline = NetworkData::CanReachServer();
        goesOn = isOnline ? co_await DownloadsBehindPopup(download) : co_await AsksAgainWithoutInternet();
    }
    if (ShownPopup()) co_await Extends::ClosePopup(HomeNotices::Instance->NewContent);
    co_return goesOn;
} catch (...) {
    AnalyticsSDK::LogException(download.Tag);
    co_return false;
}

}
