#include "engine/ui/Graphic.h"
#include "game/attempt/LostLevel.h"
#include "game/board/BoardManager.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

void CloseLevelOver(const Ref<SceneObject>& screen) {
    // Whoever lost a level decides how to go on with the popup's own buttons.
    if (StackManager::Instance->IsBackButtonClicked) return;
    ClickAndCloseSound();
    Extends::ClosePopup(screen);
    LostLevel::Instance->CloseWatch();
}

void ClosePause(const Ref<SceneObject>& screen) {
    ClickAndCloseSound();
    if (const Ref<ZovoraziPlusCards>& offer = ZovoraziPlusCards::Instance;
        offer && BoardManager::Instance && BoardManager::Instance->Deck_Cards.empty())
        if (!offer->PlusCards->Get<FadeGroup>()->TakesTaps()) offer->OnShow(false);
    Extends::ClosePopup(screen);
}

void CloseSpecialPause(const Ref<SceneObject>& screen) {
    ClickAndCloseSound();
    Extends::CloseSpecialPopup(screen);
    StackManager::Instance->PopScreeen();
}

}

ENLIST(Ways, {"LevelOver", WhenShown, CloseLevelOver});
ENLIST(Ways, {"PauseGame", WhenShown, ClosePause});
ENLIST(Ways, {"SpecialPauseGame", WhenShown, CloseSpecialPause});
