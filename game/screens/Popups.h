#pragma once

#include <functional>

#include "engine/scene/Event.h"
#include "engine/scene/Ref.h"
#include "engine/time/Running.h"
#include "game/foundation/Enlist.h"

class Button;
class Image;
class SceneObject;

// Opening and closing popups. `popup` is the object with the ZovoraziPopup; its first child is the panel, with a FadeGroup.
namespace Extends {

// Shows a popup over the dimmed screen and puts it on the screen stack. The game is busy until it has settled; then `onComplete`
// runs. What they return can be awaited as well: `co_await Extends::OpenPopup(popup);`
Running OpenPopup(Ref<SceneObject> popup, std::function<void()> onComplete = nullptr);
// Hides it and takes it off the stack, also from beneath another. With `shouldCloseOverlay` false the screen stays dimmed, for a
// popup that follows at once.
Running ClosePopup(Ref<SceneObject> popup, std::function<void()> onComplete = nullptr, bool shouldCloseOverlay = true);
// For popups with a backdrop of their own in front of the panel
void CloseSpecialPopup(Ref<SceneObject> popup);

inline Event<> OnPopupOpens;
inline Reasons<> AnotherFollows;  // a moment after the popup that closes: the screen stays dimmed for it

inline constexpr float BackgroundOverlayMaxOpacity = 0.86f;
// What dims the screen behind a popup, and the button on it; every scene names its own when it is created.
void SetOverlays(Ref<Image> ofScene);
Ref<Image> GetOverlays();
Ref<Button> GetBackgroundButton();

}
