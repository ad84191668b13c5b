#include "engine/outside/Browser.h"
#include "engine/scene/Component.h"
#include "game/foundation/constants/Server.h"
#include "game/screens/Closing.h"
#include "game/screens/StackManager.h"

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

ENLIST(Closing::Ways, {"MoreLevel", Closing::WhenShown, Closing::CloseWithSound});
