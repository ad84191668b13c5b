#include "game/dashboard/notices/NoInternetRetry.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/NetworkData.h"
#include "game/screens/ProcessConfig.h"

namespace Words = Constants::AnalyticsConstants;

void OfferRetryWithoutInternet(std::function<void()> again, RetryNotice notice) {
    const auto closeAnd = [waits = notice.waitsWhileBusy](const std::function<void()>& next) {
        if (!waits || !ProcessConfig::IsBusy()) HomeNotices::CloseNotice(HomeNotices::Instance->NoInternet, next);
    };
    const auto tryAgain = [=, isReported = notice.isReported, stays = notice.staysWhileOffline] {
        if (isReported) AnalyticsSDK::NoInternetButtonClick(Words::NO_INTERNET, Words::TRY_AGAIN);
        if (!stays || NetworkData::IsInternetConnection()) closeAnd(again);
    };
    const auto close = [=, onClose = std::move(notice.onClose)] { closeAnd(onClose); };
    // Who names the screen wants no other one beside it.
    const auto from = notice.screenName ? std::optional<std::string>("") : std::nullopt;
    HomeNotices::Instance->ExceptionRaiseNoInternet(tryAgain, close, "", "", std::move(notice.screenName), from);
}
