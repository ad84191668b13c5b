#include "game/dashboard/DashboardToast.h"

#include "engine/time/Clock.h"
#include "engine/ui/Text.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"

COMPONENT(DashboardToast);

ENLIST(Extends::OnPopupOpens, [] {
    if (DashboardToast::Instance) DashboardToast::Instance->Hide();
});

// What a popup has left to say is read before the next one opens.
ENLIST(DashboardAutoOpen::TurnGoesOn, [] {
    const Ref<DashboardToast>& toast = DashboardToast::Instance;
    return toast && toast->IsShown() && DashboardAutoOpen::IsNextComing();
});

static constexpr float ShownSeconds = 3;

void DashboardToast::OnCreate() {
    if (Instance) return SceneObject::Destroy(Ref(Object()));
    Instance = this;
}

bool DashboardToast::IsShown() const { return Bubble->IsActive(); }
void DashboardToast::Hide() { Bubble->SetActive(false); }

Task<> DashboardToast::Show(std::string message, std::function<void()> onComplete) {
    co_await Display(std::move(message), true);
    if (onComplete) onComplete();
}

Task<> DashboardToast::ShowAbovePopups(std::string message) { return Display(std::move(message), false); }

Task<> DashboardToast::Display(std::string message, bool givesWay) {
    // The message goes as well when its caller stops the task.
    const struct Turn {
        Ref<DashboardToast> toast;
        int message;
        bool IsMine() const { return toast && toast->messages_ == message; }
        ~Turn() {
            if (IsMine() && toast->Bubble) toast->Hide();
        }
    } turn{this, ++messages_};

    Hide();  // so that it pops in anew
    toast->SetText(std::move(message));
    Bubble->SetPosition(givesWay ? Vector2() : UnderPopups.Get());
    Bubble->SetActive(true);
    for (float elapsed = 0; elapsed < ShownSeconds && turn.IsMine();) {
        if (givesWay && StackManager::Instance && StackManager::Instance->HasActiveScreen()) break;
        elapsed += Clock::Delta();
        co_await NextFrame();
    }
}
