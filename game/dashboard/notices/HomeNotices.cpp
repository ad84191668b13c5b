#include "game/dashboard/notices/HomeNotices.h"

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/ads/InterfaceData.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/NavigationManager.h"
#include "game/content/NewContentUI.h"
#include "game/dashboard/DashboardUI.h"
#include "game/device/AudioManager.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/Closing.h"
#include "game/screens/PopupManager.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"

using Action = HomeNotices::Action;

COMPONENT(HomeNotices);

// The parts of a notice that its caller fills in.
class NoticeBinder : public Component {
public:
    Ref<Text> Header = InScene("Ribbon/Title"), Title = Maybe("Heading"), Info = InScene("Info");
    Ref<Button> TryAgainButton = InScene("TryAgainButton");
};
COMPONENT(NoticeBinder);

static void Raise(const Ref<SceneObject>& notice, Action action, Action closeaction) {
    const Action justClose = [notice] { HomeNotices::CloseNotice(notice); };
    InterfaceData::SetEvents(notice->Get<NoticeBinder>()->TryAgainButton, action ? std::move(action) : justClose);

    ZovoraziPopup& frame = *notice->Get<ZovoraziPopup>();
    frame.SetButton(closeaction ? std::move(closeaction) : justClose);
    frame.PopupBtn->Object().SetActive(true);  // the last caller may have hidden it
    // Over another popup it dims that too, and leaves that popup's dimming alone when it goes.
    frame.CustomOverlay = StackManager::Instance->HasActiveScreen() ? notice->Parent()->Find("Overlay") : nullptr;
    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(notice);
}

void HomeNotices::ExceptionRaiseNoInternet(Action action, Action closeaction, const std::string& HeaderText,
                                           const std::string& InfoText, std::optional<std::string> screenName,
                                           std::optional<std::string> strValue) {
    using LocalizationData::GetLocalizedString;
    if (NoInternet->IsActiveInScene()) return;
    const NoticeBinder& notice = *NoInternet->Get<NoticeBinder>();
    notice.Header->SetText(HeaderText.empty() ? GetLocalizedString(Localize::POPUP_NETWORK_HEADER) : HeaderText);
    notice.Info->SetText(InfoText.empty() ? GetLocalizedString(Localize::POPUP_NETWORK_INFO) : InfoText);
    Raise(NoInternet, std::move(action), std::move(closeaction));
    AnalyticsSDK::LogUIViewedEvent(*NoInternet, {.order = screenName.value_or(NavigationManager::GetCurrentScreenName()),
                                                 .family = std::to_string(DashboardUI::CurrentArea()),
                                                 .value3 = std::move(strValue)});
}

void HomeNotices::ExceptionRaiseNoAds(Action action, Action closeaction, const std::string& HeaderText,
                                      const std::string& TitleText, const std::string& InfoText) {
    if (NoAds->IsActiveInScene()) return;
    const NoticeBinder& notice = *NoAds->Get<NoticeBinder>();
    if (!HeaderText.empty()) notice.Header->SetText(HeaderText);
    if (!TitleText.empty()) notice.Title->SetText(TitleText);
    if (!InfoText.empty()) notice.Info->SetText(InfoText);
    Raise(NoAds, std::move(action), std::move(closeaction));
    AnalyticsSDK::LogUIViewedEvent(
        *NoAds, {.order = NavigationManager::GetCurrentScreenName(), .family = std::to_string(DashboardUI::CurrentArea())});
}

void HomeNotices::CloseNotice(Ref<SceneObject> notice, Action then) {
    if (!Closing::Pop(notice)) return;
    Closing::Click();
    Closing::CloseSound(0.15f);
    Extends::ClosePopup(notice, std::move(then));
}

void HomeNotices::ShowNewContentPopup(Action action, Action closeaction, bool isFailure, bool startAutoDownload) try {
    if (!NewContent && PopupManager::Instance)
        NewContent = PopupManager::Instance->InstantiateLazyPopup(PopupManager::PopupId::NewContent);
    if (!NewContent) return;

    const Ref<NewContentUI> view = NewContent->Get<NewContentUI>();
    if (isFailure) view->PrepareFailedNewContentPopup(action);
    view->PrepareNewContentPopup(action, bool(closeaction));
    if (startAutoDownload && action) action();

    const Action allowClosing = [view, closeaction] {
        if (view && closeaction) view->SetCloseAction(closeaction);
    };
    if (NewContent->IsActiveInScene()) return allowClosing();
    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(NewContent, allowClosing);
    AnalyticsSDK::LogUIViewedEvent(*NewContent, {.order = NavigationManager::GetCurrentScreenName()});
} catch (...) {
    AnalyticsSDK::LogException("DashboardUI.ShowNewContentPopup");
}
