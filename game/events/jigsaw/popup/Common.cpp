#include "game/events/jigsaw/popup/Common.h"

#include "engine/motion/Animator.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/NetworkData.h"

namespace Words = Constants::AnalyticsConstants;

namespace JigsawScreens {

std::string WeekTitle(Localize text, const char* xlTag) {
    const std::string title = Words(text, Jigsaw().IsXLVersionRunning() ? xlTag : "", Jigsaw().GetPuzzleTitle());
    return title.substr(std::min(title.find_first_not_of(' '), title.size()));
}

void PlayToast(const Ref<Animator>& toast) {
    if (!InputController::CanInput) return;
    Show(toast);
    toast->Play("Toast_text", 0);
}

void ShowNoInternet(const char* screenName, std::function<void()> onRetry, std::function<void()> onClose,
                    bool staysWhileOffline) {
    const auto retry = [onRetry, staysWhileOffline] {
        AnalyticsSDK::NoInternetButtonClick(Words::NO_INTERNET, Words::TRY_AGAIN);
        if (!staysWhileOffline || NetworkData::IsInternetConnection())
            DashboardUI::CloseNotice(DashboardUI::Instance->NoInternet, onRetry);
    };
    const auto close = [onClose] { DashboardUI::CloseNotice(DashboardUI::Instance->NoInternet, onClose); };
    DashboardUI::Instance->ExceptionRaiseNoInternet(retry, close, "", "", screenName, "");
}

}
