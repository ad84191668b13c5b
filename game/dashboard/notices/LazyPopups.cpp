#include <map>

#include "engine/outside/Browser.h"
#include "game/dashboard/DashboardUI.h"
#include "game/foundation/constants/Server.h"
#include "game/screens/Closing.h"
#include "game/screens/PopupManager.h"
#include "game/screens/StackManager.h"

// How the home screen comes to know the popups that are made when they are needed. Its references end with them.

static void SetDashboardField(const std::string& popupId, Ref<SceneObject> instance) {
    using Id = PopupManager::PopupId;
    static const std::map<std::string, Ref<SceneObject> DashboardUI::*> fields = {
        {Id::FBSignInSuccess, &DashboardUI::FBSignInSuccess},
        {Id::ShareFeedback, &DashboardUI::ShareFeedback},
        {Id::NudgeToSavePopup, &DashboardUI::NudgeToSavePopup},
        {Id::SignInFailed, &DashboardUI::SignInFailed},
        {Id::Rating, &DashboardUI::Rating},
        {Id::RateUsThankYou, &DashboardUI::RateUsThankYou},
        {Id::MoreLevel, &DashboardUI::MoreLevel},
        {Id::SaveProgress, &DashboardUI::SaveProgress},
        {Id::NewContent, &DashboardUI::NewContent},
        {Id::AreaComplete, &DashboardUI::AreaComplete},
        {Id::Settings, &DashboardUI::Settings}};
    const auto field = fields.find(popupId);
    if (DashboardUI::Instance && field != fields.end()) DashboardUI::Instance.Get()->*field->second = instance;
}

ENLIST(PopupManager::OnBind, SetDashboardField);

// A popup that only tells something, and has one button.
class MessagePopup : public Component {
public:
    void OnContinue() {
        Closing::Click();
        StackManager::Instance->OnBackButtonPressed();
    }
    void OnVisitStorePage() {
        Browser::Open(Constants::URL::APP_STORE());
        OnContinue();
    }
};
COMPONENT(MessagePopup, OnContinue, OnVisitStorePage);
