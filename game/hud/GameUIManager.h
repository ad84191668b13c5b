#pragma once

#include <string>

#include "engine/data/DateTime.h"
#include "engine/scene/Component.h"

class Canvas;
class FadeGroup;
class Image;
class Text;

// The level screen: lets the table come in, and holds what all its parts share.
class GameUIManager : public Component {
public:
    static inline Ref<GameUIManager> Instance;

    // ---- The start ----

    // The level scene calls it once, before the layout is laid out.
    void LevelStart();
    // The talon slides in, and the cards are dealt.
    Task<> GameStartAnim();

    Ref<Canvas> Game_UI_Canvas = Maybe("Game_UI");  // all that is hidden when the level is won
    Ref<FadeGroup> Game_UI_Canvas_Group = Maybe("Game_UI");
    Ref<SceneObject> GameUI_Header = Maybe("GameUI_Header");
    Ref<FadeGroup> GameUI_Footer = Maybe("GameUI_Footer");
    Ref<Image> Overlays = Maybe("Overlays");  // dims the table behind the celebration

    // ---- Others' displays in a level, each in its own folder ----

    Ref<SceneObject> MonthlyPassVIPPassPopup = Maybe("MonthlyPassVIPPassPopup");
    void ShowMonthlyPassVIPPassPopup();
    void CloseMonthlyPassVIPPassPopup();
    // Counts a booster's endless time down on its display. False when there is none.
    bool setBoosterTimer(const std::string& timerKey, const std::string& selectionKey, Ref<SceneObject> display, Ref<Text> text,
                         const std::string& infiniteKey, Ref<Image> background);

    Ref<SceneObject> StoreInitFailPopup;  // while it is loaded

private:
    void OnCreate() override;
    void OnDestroy() override;

    void FitToDevice();
    void ChooseBackground();
    void CountLevelStart();

    Task<> boosterTimeCounter(DateTime end, std::string selectionKey, Ref<SceneObject> display, Ref<Text> text,
                              std::string infiniteKey);
};
