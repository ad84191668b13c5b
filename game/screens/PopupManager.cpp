#include "game/screens/PopupManager.h"

#include <algorithm>

#include "engine/draw/Sprites.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Canvas.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/Layers.h"
#include "game/screens/LazyTemplateCacheRegistry.h"
#include "game/screens/PopupLazyLoader.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"

COMPONENT(PopupManager);

namespace {

using Id = PopupManager::PopupId;

constexpr int OwnCanvasOrder = 25;

Ref<SceneObject> GetOrLoadTemplate(const std::string& popupId) {
    static constexpr std::string_view ids[] = {Id::FBSignInSuccess, Id::ShareFeedback,  Id::NudgeToSavePopup,  Id::SignInFailed,
                                               Id::Rating,          Id::RateUsThankYou, Id::MoreLevel,         Id::SaveProgress,
                                               Id::NewContent,      Id::AreaComplete,   Id::ProfileStatsPopup, Id::Settings,
                                               Id::NotSaved};
    if (std::ranges::find(ids, popupId) == std::end(ids)) return nullptr;
    return PopupLazyLoader::GetOrLoadTemplate("Popups/" + popupId);
}

void EnsurePopupCanRender(SceneObject& popup) {
    popup.SetPosition({});
    popup.SetScale(1);
    if (popup.Get<Canvas>() || popup.Parent()->Get<Canvas>()) return;
    const Ref<Canvas> canvas = popup.Add<Canvas>();
    canvas->SetLayer(Constants::Layers::UI);
    canvas->SetOrder(OwnCanvasOrder);
}

}

void PopupManager::OnCreate() {
    if (Instance) return SceneObject::Destroy(Ref(Object()));
    Instance = this;
    LazyTemplateCacheRegistry::Register(LazyTemplateCacheRegistry::Of<&PopupManager::ClearLazyTemplateCache>(this));
}

void PopupManager::OnDestroy() {
    LazyTemplateCacheRegistry::Unregister(LazyTemplateCacheRegistry::Of<&PopupManager::ClearLazyTemplateCache>(this));
    if (!Instance || Instance.Get() == this) ClearLazyTemplateCache();
}

// ---- Making ----

Ref<SceneObject> PopupManager::Make(const std::string& popupId, Ref<SceneObject> parent) {
    const Ref<SceneObject> original = GetOrLoadTemplate(popupId);
    if (!original) throw std::runtime_error("Failed to load popup: " + popupId);
    // On the shelf it doesn't come to life before it is shown.
    const Ref<SceneObject> popup = SceneObject::Clone(*original, Stage::Shelf());
    popup->SetActive(false);
    popup->SetParent(parent ? parent : GetPopupParentTransform(), false);
    EnsurePopupCanRender(*popup);
    return popup;
}

void PopupManager::Bind(const std::string& popupId, SceneObject& popup) {
    if (const Ref<ZovoraziPopup> frame = popup.Get<ZovoraziPopup>())
        frame->SetButton([] {
            if (StackManager::Instance) StackManager::Instance->OnBackButtonPressed();
        });
    made_[popupId] = popup;
}

void PopupManager::OpenLazyPopup(const std::string& popupId, Ref<SceneObject> parent, std::function<void()> onComplete) {
    Ref<SceneObject> popup;
    try {
        if (popupId != Id::Settings)
            RegisterLazyInstance(popup = Make(popupId, parent));
        else
            popup = Find(popupId) ? Find(popupId) : Make(popupId, parent);
        Bind(popupId, *popup);
    } catch (...) {
        AnalyticsSDK::LogException("PopupManager.OpenLazyPopup");
        popup = nullptr;
    }
    if (popup) return void(Extends::OpenPopup(popup, std::move(onComplete)));

    if (ProcessConfig::Instance) ProcessConfig::Instance->IsPopupProcessing = false;
    try {
        if (onComplete) onComplete();
    } catch (...) {
        AnalyticsSDK::LogException("PopupManager.OpenLazyPopup");
    }
}

Ref<SceneObject> PopupManager::InstantiateLazyPopup(const std::string& popupId, Ref<SceneObject> parent) try {
    const Ref<SceneObject> popup = Make(popupId, parent);
    RegisterLazyInstance(popup);
    Bind(popupId, *popup);
    return popup;
} catch (...) {
    AnalyticsSDK::LogException("PopupManager.InstantiateLazyPopup");
    return nullptr;
}

void PopupManager::PreloadPopup(const std::string& popupId) try { GetOrLoadTemplate(popupId); } catch (...) {
    AnalyticsSDK::LogException("PopupManager.PreloadPopup");
}

Ref<SceneObject> PopupManager::Find(const std::string& popupId) {
    if (!Instance) return nullptr;
    const auto made = Instance->made_.find(popupId);
    return made == Instance->made_.end() ? nullptr : made->second;
}

// ---- Destroying ----

void PopupManager::RegisterLazyInstance(Ref<SceneObject> instance, std::function<void()> onPreDestroy) {
    if (!instance) return;
    const auto known = std::ranges::find(lazyInstances_, instance, &Lazy::instance);
    if (known == lazyInstances_.end())
        lazyInstances_.push_back({std::move(instance), std::move(onPreDestroy)});
    else if (onPreDestroy)
        known->onPreDestroy = std::move(onPreDestroy);
}

void PopupManager::UnregisterLazyInstance(const Ref<SceneObject>& instance) {
    std::erase_if(lazyInstances_, [&](const Lazy& lazy) { return !lazy.instance || lazy.instance == instance; });
}

bool PopupManager::IsLazyPopup(const Ref<SceneObject>& instance) const {
    return instance && std::ranges::find(lazyInstances_, instance, &Lazy::instance) != lazyInstances_.end();
}

void PopupManager::DestroyLazyPopup(Ref<SceneObject> instance) try {
    if (!instance) return;
    const auto known = std::ranges::find(lazyInstances_, instance, &Lazy::instance);
    const std::function<void()> hook = known == lazyInstances_.end() ? nullptr : known->onPreDestroy;
    UnregisterLazyInstance(instance);
    try {
        if (hook) hook();
    } catch (...) {
        AnalyticsSDK::LogException("PopupManager.DestroyLazyPopup.PreDestroyHook");
    }
    if (instance) SceneObject::Destroy(instance);
    if (++destroysSinceLastUnload_ >= UnloadThreshold && !unloading_) unloading_ = Run(DebouncedUnload());
} catch (...) {
    AnalyticsSDK::LogException("PopupManager.DestroyLazyPopup");
}

// By then a frame without the popup has been drawn.
Task<> PopupManager::DebouncedUnload() {
    co_await NextFrame();
    ForceUnloadUnusedAssets();
}

void PopupManager::ForceUnloadUnusedAssets() {
    destroysSinceLastUnload_ = 0;
    Sprites::UnloadUnused();
}

void PopupManager::ClearLazyTemplateCache() try {
    for (const Lazy& lazy : std::exchange(lazyInstances_, {}))
        if (lazy.instance) SceneObject::Destroy(lazy.instance);
    if (const Ref<SceneObject> settings = made_[Id::Settings]) SceneObject::Destroy(settings);
    PopupLazyLoader::ClearTemplateCache();
} catch (...) {
    AnalyticsSDK::LogException("PopupManager.ClearLazyTemplateCache");
}
