#include "game/meta/Notices.h"
#include "game/ads/AdAnalyticsLogger.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/ProcessConfig.h"

namespace Words = Constants::AnalyticsConstants;

namespace Notices {

using Action = std::function<void()>;

static Action Closing(Ref<SceneObject> notice, Action then) {
    return [=] {
        if (!ProcessConfig::Instance->InProcess(false)) DashboardUI::Instance->CloseNotice(notice, then);
    };
}

static Action Retrying(const char* kingdom, Action close) {
    return [=] {
        AnalyticsSDK::NoInternetButtonClick(kingdom, Words::TRY_AGAIN);
        close();
    };
}

void ShowNoAds(Action afterwards) {
    DashboardUI& home = *DashboardUI::Instance;
    AdAnalyticsLogger::LogUserAdUnfilledEvent(AdManager::GetLastUsedRewardedAdUnit());
    const Action close = Closing(home.NoAds, afterwards);
    home.ExceptionRaiseNoAds(Retrying(Words::NO_ADS, close), close,
                             LocalizationData::GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS), "",
                             LocalizationData::GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS_INFO));
}

void ShowNoInternet(Action retry) {
    DashboardUI& home = *DashboardUI::Instance;
    home.ExceptionRaiseNoInternet(Retrying(Words::NO_INTERNET, Closing(home.NoInternet, retry)),
                                  Closing(home.NoInternet, nullptr));
}

}
