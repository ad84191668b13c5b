#pragma once

#include <functional>

#include "engine/scene/Component.h"

class FadeGroup;
class Text;

// The pause button of a level and its popup, from which the player goes on or gives up.
class PauseMenu : public Component {
public:
    static inline Ref<PauseMenu> Instance;

    Ref<SceneObject> PauseBtn = Maybe("PauseBtn");
    Ref<FadeGroup> pauseBtnCanvashGroup = Maybe("PauseBtn");
    void OnPauseButtonClick();
    void ShowPauseButton(bool isShown);  // while it is gone, the coin counter stands in its place

    Ref<SceneObject> PauseGame = Maybe("PauseGame");
    Ref<Text> PausePopupInfoText = Maybe("PausePopupInfoText");
    Ref<SceneObject> HapticsOption = Maybe("HapticsOption"), DaviHapticsOption = Maybe("DaviHapticsOption");
    void OnLeaveButton();  // opens the popup, or closes it
    void SetupPauseMenu();
    // Whatever the player has opened makes way for what comes by itself: a win, a blast, the offer to play on or a lost level.
    // `tag`: for a failure.
    void CloseMenus(const char* tag);

    Ref<SceneObject> pauseKeepPlayingBtn = Maybe("pauseKeepPlayingBtn"), pauseGiveUpBtn = Maybe("pauseGiveUpBtn");
    void CloseGameMenuClick();
    void OnPauseKeepPlayingClicked();
    void giveUpGameMenuClick();
    void ClosePauseButtonClick();         // gives up
    void CloseSpecialPauseButtonClick();  // the same from the dog's popup

private:
    void OnCreate() override { Instance = this; }

    void OpenPauseMenu(std::function<void()> opened = nullptr);
    void ClosePauseMenu();
};
