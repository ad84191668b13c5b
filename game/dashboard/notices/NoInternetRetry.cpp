#include "game/dashboard/notices/NoInternetRetry.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/screens/ProcessConfig.h"

static void CloseUnlessBusy(const std::function<void()>& then) {
    if (!ProcessConfig::Instance->InProcess(false)) DashboardUI::CloseNotice(DashboardUI::Instance->NoInternet, then);
}

void OfferRetryWithoutInternet(std::function<void()> again) {
    const auto tryAgain = [again = std::move(again)] {
        AnalyticsSDK::NoInternetButtonClick("no_internet", "try_again");
        CloseUnlessBusy(again);
    };
    DashboardUI::Instance->ExceptionRaiseNoInternet(tryAgain, [] { CloseUnlessBusy(nullptr); });
}
