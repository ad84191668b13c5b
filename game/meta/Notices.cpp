#include "game/meta/Notices.h"

#include "game/ads/AdAnalyticsLogger.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/ProcessConfig.h"

namespace Words = Constants::AnalyticsConstants;

namespace Notices {

void ShowNoAds(std::function<void()> afterwards) {
    AdAnalyticsLogger::LogUserAdUnfilledEvent(AdManager::GetLastUsedRewardedAdUnit());
    const auto close = [afterwards = std::move(afterwards)] {
        if (!ProcessConfig::IsBusy()) HomeNotices::CloseNotice(HomeNotices::Instance->NoAds, afterwards);
    };
    const auto tryAgain = [close] {
        AnalyticsSDK::NoInternetButtonClick(Words::NO_ADS, Words::TRY_AGAIN);
        close();
    };
    HomeNotices::Instance->ExceptionRaiseNoAds(tryAgain, close,
                                               LocalizationData::GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS), "",
                                               LocalizationData::GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS_INFO));
}

}
