#include "game/dashboard/notices/NoInternetRetry.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/screens/ProcessConfig.h"

namespace Words = Constants::AnalyticsConstants;

static void CloseUnlessBusy(const std::function<void()>& then) {
    if (!ProcessConfig::Instance->InProcess(false)) DashboardUI::CloseNotice(DashboardUI::Instance->NoInternet, then);
}

void OfferRetryWithoutInternet(std::function<void()> again) {
    const auto tryAgain = [again = std::move(again)] {
        AnalyticsSDK::NoInternetButtonClick(Words::NO_INTERNET, Words::TRY_AGAIN);
        CloseUnlessBusy(again);
    };
    DashboardUI::Instance->ExceptionRaiseNoInternet(tryAgain, [] { CloseUnlessBusy(nullptr); });
}
