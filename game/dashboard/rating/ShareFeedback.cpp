#include "engine/ui/TextField.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

// The form in which a player says what could be better. It goes to the analytics, and nowhere else.
class ShareFeedback : public Component {
public:
    void SendFeedback() {
        if (ProcessConfig::IsBusy()) return;  // it would stay open, to be sent again
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                       {.kingdom = Extensions::GetCurrentScreenName(Object()),
                                        .phylum = Constants::AnalyticsConstants::Home::SUBMIT_FEEDBACK,
                                        .value3 = feedbackText->Value()});
        StackManager::Instance->SetBackButtonCompleteAction([] { StackManager::Instance->OnBackButtonPressed(); }, nullptr);
    }

private:
    void OnCreate() override {
        feedbackText->Changed.Add(this, [this](const std::string& text) {
            enabledSendButton->SetActive(!text.empty());
            disabledSendButton->SetActive(text.empty());
        });
    }

    Ref<SceneObject> enabledSendButton = InScene("SendBtn"), disabledSendButton = InScene("DisabledSendBtn");
    Ref<TextField> feedbackText = InScene("FeedbackText");
};
COMPONENT(ShareFeedback, SendFeedback);
