#pragma once

#include "engine/scene/Component.h"

// The level's popups as they are in the dog's puzzle. Each popup holds both of its variants; what these have in common (switches,
// boosters, the buttons to go on and to give up) stands beside them.
class DaviZovoraziManager : public Component {
public:
    static inline Ref<DaviZovoraziManager> Instance;

    void SetupPausePanel();
    void SetupQuitPanel();
    void EnableContinuePopup();
    void ActivateRetryPanel();

    Task<> OnLevelRetry();

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    Ref<SceneObject> NormalLevelPasue = InScene("NormalLevelPasue"), DaviLevelPause = InScene("DaviLevelPause");
    Ref<SceneObject> NormalQuitPanel = InScene("NormalQuitPanel"), DaviQuitPanel = InScene("DaviQuitPanel");
    Ref<SceneObject> NormalContinuePopup = InScene("NormalContinuePopup"), DaviContinuePopup = InScene("DaviContinuePopup");
    Ref<SceneObject> NormalRetryPanel = InScene("NormalRetryPanel"), DaviRetryPanel = InScene("DaviRetryPanel");

    bool _isRetrying = false;
    bool isListening_ = false;
};
