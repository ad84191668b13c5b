#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

class Button;
class Text;

// Opens the level screen to the player, and tells them when something went wrong.
class PlayingUI : public Component {
public:
    static inline Ref<PlayingUI> Instance;

    void LevelStart();  // the level scene calls it

    // ---- Something went wrong; the two actions are for the popup's buttons ----

    Ref<SceneObject> NoInternet = Maybe("NoInternet");
    Ref<Button> TryAgainButton = Maybe("TryAgainButton");
    Ref<Text> ExceptionHeaderText = Maybe("ExceptionHeaderText"), ExceptionInfoText = Maybe("ExceptionInfoText");
    void ExceptionRaise(std::function<void()> action, std::function<void()> closeaction, const std::string& HeaderText,
                        const std::string& InfoText);

    Ref<SceneObject> NoAdsToggleObject = Maybe("NoAdsToggleObject");

    // Levels won in a row give cards for this one: specials/pouch/
    Task<> WildRushPouchRewardAnim();

private:
    void OnCreate() override;

    Task<> InitializeNoAdsToggle();
};
