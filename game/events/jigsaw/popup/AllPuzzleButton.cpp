#include "game/events/jigsaw/popup/AllPuzzleButton.h"

#include "engine/draw/Screen.h"
#include "engine/motion/Sequence.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/screens/Closing.h"

COMPONENT(AllPuzzleButton, OnAllPuzzleButtonClick);

static constexpr float RunUp = 40, Bounce = 20;

float AllPuzzleButton::RestingX() {
    if (!buttonOriginalPosition) buttonOriginalPosition = Object().Position().x;
    return *buttonOriginalPosition;
}

void AllPuzzleButton::OnAllPuzzleButtonClick() try {
    if (!OnClick) return;
    Closing::Click();
    Hide(true);
    std::function<void()>{OnClick}();  // the next state gives it another
} catch (...) {
    AnalyticsSDK::LogException("AllPuzzleButton.OnAllPuzzleButtonClick");
}

void AllPuzzleButton::Hide(bool animate) {
    SceneObject& button = Object();
    const float rest = RestingX(), away = -(button.Size().x + Screen::GetView().area.width + RunUp);
    Finish(&button);
    if (!animate) return button.SetPosition({away, button.Position().y, 0});
    Sequence()
        .Append(MoveTo(button, {rest + RunUp, Keep}, stepDuration, Ease::OutCubic))
        .Append(MoveTo(button, {away, Keep}, mainDuration, Ease::InCubic));
}

void AllPuzzleButton::Show(bool animate) {
    SceneObject& button = Object();
    const float rest = RestingX();
    Finish(&button);
    if (!animate || button.Position().x == rest) return button.SetPosition({rest, button.Position().y, 0});
    Sequence()
        .Append(MoveTo(button, {rest, Keep}, mainDuration, Ease::Linear))
        .Append(MoveTo(button, {rest + Bounce, Keep}, stepDuration, Ease::OutCubic))
        .Append(MoveTo(button, {rest, Keep}, stepDuration, Ease::InCubic));
}
