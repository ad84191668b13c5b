#include "game/screens/Popups.h"
#include "engine/data/Problem.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Screens.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/PopupManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"

namespace Extends {

using Action = std::function<void()>;

namespace {

// A full-screen popup is there at once.
struct Look {
    PopupTypeEnum type = PopupTypeEnum::Windowed;
    Ref<Image> overlay;  // none when the popup leaves the screen as bright as it is
    double Takes(double seconds) const { return type == PopupTypeEnum::FullScreen ? 0 : seconds; }
};

// One without a frame is reported and shown as a window over the dimmed screen.
Look LookOf(const SceneObject& popup, const char* tag, AnalyticsSDK::Text step = {}) {
    Look look;
    Ref<SceneObject> custom;
    bool hasOverlay = true;
    try {
        const ZovoraziPopup& frame = *popup.Get<ZovoraziPopup>();
        look.type = frame.PopupType;
        hasOverlay = frame.HasOverlay;
        custom = frame.CustomOverlay;
    } catch (...) {
        AnalyticsSDK::LogException(tag, step);
    }
    if (hasOverlay) look.overlay = custom ? custom->Get<Image>() : GetOverlays();
    return look;
}

std::string NameOf(const Ref<SceneObject>& popup) { return popup ? popup->Name() : "<null>"; }

std::string Settings() { return FirebaseConfig::Instance ? "FirebaseConfig.Instance=alive" : "FirebaseConfig.Instance=null"; }

// What the caller wants done after the opening. When it fails, the developers hear of it, and then whoever runs it.
void FinishOpening(const Action& onComplete, const char* path, const std::string& popup, const std::string& more = "") {
    if (ProcessConfig::Instance) ProcessConfig::Instance->IsPopupProcessing = false;
    if (!onComplete) return;
    try {
        onComplete();
    } catch (...) {
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                       {.kingdom = "Extends.OpenPopup.OnCompleteCallback",
                                        .phylum = path,
                                        .analyticsClass = popup,
                                        .order = MessageOf(),
                                        .family = Settings() + more});
        throw;
    }
}

std::vector<Ref<SceneObject>> closing;  // those that shrink away now

// One that is destroyed before it has settled is never finished: what the caller wants done may be about its pieces.
Task<> AfterOpening(Tween growth, Ref<SceneObject> popup, Action onComplete) {
    const std::string name = popup->Name();
    const bool hasGrown = co_await growth;
    co_await RealSeconds(0.02);
    FinishOpening(hasGrown && popup ? onComplete : nullptr, "SuccessPath", name);
}

}

Running OpenPopup(Ref<SceneObject> popup, Action onComplete) {
    std::string failure;
    try {
        ProcessConfig::Instance->IsPopupProcessing = true;
        const Ref<FadeGroup> panel = popup->Child(0)->Get<FadeGroup>();
        if (StackManager::Instance) StackManager::Instance->PushScreen(popup);
        std::erase(closing, popup);
        panel->SetInteractable(true);
        OnPopupOpens();

        const Look look = LookOf(*popup, "Extends.OpenPopup");
        if (look.overlay) {
            const float dimmed = look.overlay->Object().IsActive() ? look.overlay->Alpha() : 0;
            Finish(look.overlay);
            look.overlay->Object().SetActive(true);
            FadeTo(look.overlay, BackgroundOverlayMaxOpacity, 0.1).From(dimmed).RealTime();
        }
        popup->SetActive(true);
        Finish(panel);
        Tween growth = ScaleTo(panel->Object(), 1, look.Takes(0.2), Ease::OutBack).From(0.9f).RealTime();
        // Not from 0: what can't be seen at all lets taps through to what lies below.
        FadeTo(panel, 1, look.Takes(0.1)).From(0.01f).RealTime();
        return ProcessConfig::Instance->Run(AfterOpening(growth, popup, onComplete));
    } catch (...) {
        AnalyticsSDK::LogException("Extends.OpenPopup", NameOf(popup), {}, Settings());
        failure = MessageOf();
    }
    FinishOpening(onComplete, "CatchPath", NameOf(popup), ", PrimaryEx=" + failure);
    return {};
}

static Task<> AfterClosing(Tween shrinking, Ref<SceneObject> popup, Action onComplete) {
    const bool hasClosed = co_await shrinking;
    // One that was opened again meanwhile stays: hidden, it would lie on the stack where nothing can close it.
    if (std::erase(closing, popup) > 0) {
        ProcessConfig::Instance->IsPopupProcessing = false;
        if (!hasClosed) co_return;
        popup->SetActive(false);
        popup->Child(0)->Get<FadeGroup>()->SetInteractable(true);
        if (PopupManager::Instance && PopupManager::Instance->IsLazyPopup(popup)) PopupManager::Instance->DestroyLazyPopup(popup);
    }
    if (ProcessConfig::ActiveScene() != Constants::SceneName::SIGN_IN) StackManager::OnBackButtonComplete();
    if (onComplete) onComplete();
}

Running ClosePopup(Ref<SceneObject> popup, Action onComplete, bool shouldCloseOverlay) {
    const char* step = "start";
    try {
        ProcessConfig::Instance->IsPopupProcessing = true;
        // Also from beneath another: left there, it would swallow the back key once that has gone.
        if (StackManager::Instance) Closing::Pop(popup);
        const Ref<FadeGroup> panel = popup->Child(0)->Get<FadeGroup>();
        step = "c2";
        const Look look = LookOf(*popup, "Extends.ClosePopup.SetCustomOverlay", step);
        if (const Ref<Image> overlay = look.overlay; overlay && shouldCloseOverlay && overlay->Object().IsActiveInScene()) {
            Finish(overlay);
            Tween brightening = FadeTo(overlay, 0, look.Takes(0.2)).From(BackgroundOverlayMaxOpacity).RealTime();
            if (AnotherFollows.Any()) brightening.After(0.75);
            brightening.Then([overlay] {
                overlay->Object().SetActive(false);
                overlay->SetAlpha(BackgroundOverlayMaxOpacity);
            });
        }
        step = "c3";
        closing.push_back(popup);
        panel->SetInteractable(false);  // a second tap on its close button would close it twice
        Finish(panel);
        Tween shrinking = ScaleTo(panel->Object(), 0.9f, look.Takes(0.1), Ease::InBack).RealTime();
        step = "c4";
        return ProcessConfig::Instance->Run(AfterClosing(shrinking, popup, onComplete));
    } catch (...) {
        const Ref<SceneObject> parent = popup ? popup->Parent() : nullptr;
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                       {.kingdom = "Extends.ClosePopup.Main",
                                        .phylum = "Exception",
                                        .analyticsClass = MessageOf(),
                                        .order = step,
                                        .family = AnalyticsSDK::NowText(),
                                        .value3 = NameOf(popup) + (parent ? ", Parent: " + parent->Name() : "")});
    }
    if (ProcessConfig::Instance) ProcessConfig::Instance->IsPopupProcessing = false;
    try {
        if (onComplete) onComplete();
    } catch (...) {
        AnalyticsSDK::LogException("Extends.ClosePopup.OnComplete", step);
    }
    return {};
}

// The panel shrinks on for a moment after the popup is hidden: the next opening finds it at scale 0.
void CloseSpecialPopup(Ref<SceneObject> popup) {
    ProcessConfig::Instance->IsPopupProcessing = true;
    const Ref<Image> backdrop = popup->Child(0)->Get<Image>();
    const Ref<FadeGroup> panel = popup->Child(1)->Child(0)->Get<FadeGroup>();
    ColorTo(backdrop, ServerConfig::Instance->PopupClose, 0.4, Ease::InBack).RealTime();
    ScaleTo(panel->Object(), 0, 0.5, Ease::InBack).RealTime();
    FadeTo(panel, 0, 0.2, Ease::InBack).RealTime().Then([popup, backdrop, panel] {
        popup->SetActive(false);
        backdrop->SetColor(ServerConfig::Instance->PopupOverlay);
        panel->SetAlpha(1);
        ProcessConfig::Instance->IsPopupProcessing = false;
        StackManager::OnBackButtonComplete();
    });
}

static Ref<Image> overlays;

void SetOverlays(Ref<Image> ofScene) { overlays = std::move(ofScene); }
Ref<Image> GetOverlays() { return overlays; }
Ref<Button> GetBackgroundButton() { return overlays ? overlays->Get<Button>() : nullptr; }

}
