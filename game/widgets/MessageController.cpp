/*
 * Shows short messages from a pool of toasts. SetToast takes a hidden one, or makes one if none is
 * left, and RemoveMessage returns it through RemoveToast, which hides it for the next message.
 */
#include "game/widgets/MessageController.h"

#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/foundation/Persist.h"

COMPONENT(MessageController, SetToast);
COMPONENT(Virevuzir_Toast, RemoveMessage);

void Virevuzir_Toast::SetMessage(std::string message) {
    Object().SetActive(true);
    Get<Animator>()->Play("Passes", 0);
    txt_warning_message->SetText(std::move(message));
}

void Virevuzir_Toast::RemoveMessage() {
    if (toast_managers) toast_managers->RemoveToast(this);
}

void MessageController::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Ref(Object()));
}

void MessageController::SetToast(std::string message) {
    // A message that comes within half a second of the last accepted one is dropped, not queued:
    // after one at 0 s, one at 0.3 s is lost and one at 0.6 s shows.
    if (is_toast_active) return;
    is_toast_active = Run(AsTask(Seconds(0.5)));

    if (toast_lists.empty()) toast_lists.push_back(Templates::Make(toast_templates.Get(), Object())->Get<Virevuzir_Toast>());
    const Ref<Virevuzir_Toast> toast = toast_lists.front();
    toast_lists.erase(toast_lists.begin());
    toast_active_lists.push_back(toast);
    toast->toast_managers = this;
    toast->SetMessage(std::move(message));
}

void MessageController::RemoveToast(const Ref<Virevuzir_Toast>& toast) {
    // A second return of the same toast ends here. Otherwise it would stand in the pool twice and
    // could be handed out for two messages at once.
    if (std::erase(toast_active_lists, toast) == 0) return;
    toast_lists.push_back(toast);
    toast->Object().SetActive(false);
}
