#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

// Makes the popups of the home screen when they are first needed, and destroys them when they close. Their close button does what
// the back key does; all else they wire themselves, in their templates.
class PopupManager : public Component {
public:
    static inline Ref<PopupManager> Instance;

    // The template of each is "Popups/" and its id.
    struct PopupId {
        static constexpr auto FBSignInSuccess = "FBSignInSuccess", ShareFeedback = "ShareFeedback",
                              NudgeToSavePopup = "NudgeToSavePopup", SignInFailed = "SignInFailed", Rating = "Rating",
                              RateUsThankYou = "RateUsThankYou", MoreLevel = "MoreLevel", SaveProgress = "SaveProgress",
                              NewContent = "NewContent", AreaComplete = "AreaComplete", ProfileStatsPopup = "ProfileStatsPopup",
                              Settings = "Settings", NotSaved = "NotSaved";
    };

    // ---- Making ----

    // `onComplete` runs when it has opened, or at once when it can't: the popup is absent then. The settings are made only once.
    void OpenLazyPopup(const std::string& popupId, Ref<SceneObject> parent = nullptr, std::function<void()> onComplete = nullptr);
    // Inactive, for the caller to show; none when it can't be made.
    Ref<SceneObject> InstantiateLazyPopup(const std::string& popupId, Ref<SceneObject> parent = nullptr);
    void PreloadPopup(const std::string& popupId);
    // The latest one of this id, for as long as it exists.
    static Ref<SceneObject> Find(const std::string& popupId);

    Ref<SceneObject> GetPopupParentTransform() const { return popupParent ? popupParent : Ref(Object()); }
    Ref<SceneObject> GetSettingsParent() const { return settingsParent ? settingsParent : GetPopupParentTransform(); }

    // ---- Destroying ----

    // A popup that was made elsewhere is destroyed like the others when it closes.
    void RegisterLazyInstance(Ref<SceneObject> instance, std::function<void()> onPreDestroy = nullptr);
    void UnregisterLazyInstance(const Ref<SceneObject>& instance);
    bool IsLazyPopup(const Ref<SceneObject>& instance) const;
    void DestroyLazyPopup(Ref<SceneObject> instance);

    static constexpr int UnloadThreshold = 3;  // so many destroyed popups, and the pictures that nobody shows are freed
    void ForceUnloadUnusedAssets();
    int DestroysSinceLastUnload() const { return destroysSinceLastUnload_; }

private:
    void OnCreate() override;
    void OnDestroy() override;

    Ref<SceneObject> Make(const std::string& popupId, Ref<SceneObject> parent);
    void Bind(const std::string& popupId, SceneObject& popup);
    void ClearLazyTemplateCache();
    Task<> DebouncedUnload();

    Ref<SceneObject> popupParent = Maybe("PopupParent"), settingsParent = Maybe("SettingsParent");

    struct Lazy {
        Ref<SceneObject> instance;
        std::function<void()> onPreDestroy;
    };
    std::vector<Lazy> lazyInstances_;
    std::map<std::string, Ref<SceneObject>> made_;
    int destroysSinceLastUnload_ = 0;
    Running unloading_;
};
