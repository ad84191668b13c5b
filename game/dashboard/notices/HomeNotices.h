#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/scene/Component.h"

// The home screen's notices, which any feature may raise. One that is shown already stays as it is. It doesn't close itself: its
// two actions do, with CloseNotice; one that is absent does only that. Empty texts are the usual ones, for NoAds the last ones.
class HomeNotices : public Component {
public:
    using Action = std::function<void()>;

    static inline Ref<HomeNotices> Instance;

    Ref<SceneObject> NoInternet = InScene("NoInternet"), NoAds = InScene("NoAds");
    void ExceptionRaiseNoInternet(Action action, Action closeaction, const std::string& HeaderText = "",
                                  const std::string& InfoText = "", std::optional<std::string> screenName = {},
                                  std::optional<std::string> strValue = {});
    void ExceptionRaiseNoAds(Action action, Action closeaction, const std::string& HeaderText = "",
                             const std::string& TitleText = "", const std::string& InfoText = "");
    static void CloseNotice(Ref<SceneObject> notice, Action then = nullptr);

    Ref<SceneObject> NewContent;  // from when it is first shown until it closes
    // `action` downloads. Without a `closeaction` the player can't get past it.
    void ShowNewContentPopup(Action action, Action closeaction, bool isFailure, bool startAutoDownload);

private:
    void OnCreate() override { Instance = this; }
};
