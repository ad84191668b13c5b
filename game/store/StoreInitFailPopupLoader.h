#pragma once

#include "engine/scene/Component.h"

class Button;

// The popup that says that the store can't be reached.
struct StoreInitFailPopupMapper : Component {
    Ref<Button> RetryButton = InScene("RetryButton");
};

// The home screen has that popup ready; a level makes it when it is needed, as GameUIManager::StoreInitFailPopup.
namespace StoreInitFailPopupLoader {

bool Load();  // tells whether it is there now, hidden
void Destroy();

}
