#include "game/screens/ConfirmationPopup.h"

#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/screens/Closing.h"

COMPONENT(ConfirmationPopup);

static void Wire(const Ref<Button>& button, std::function<void()> action) {
    if (!button) return;
    button->Tap.Clear();
    button->Tap.Add([action = std::move(action)] {
        Closing::Click();
        if (action) action();
    });
}

void ConfirmationPopup::Init(std::function<void()> onConfirm, std::function<void()> onCancel, std::function<void()> onClose) try {
    Wire(confirmButton, std::move(onConfirm));
    Wire(cancelButton, std::move(onCancel));
    Wire(closeButton, std::move(onClose));
} catch (...) {
    AnalyticsSDK::LogException("ConfirmationPopup.Init");
}
