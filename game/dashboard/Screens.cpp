#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/dashboard/levelstart/BeforeLevel.h"
#include "game/events/davi/DaviDashboardManager.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

bool IsDogLevelStart(const Ref<SceneObject>& screen) {
    return BeforeLevel::Instance && screen == BeforeLevel::Instance->DaviLevelStart;
}

// Settings, and the popups before a level
void CloseSheet(const Ref<SceneObject>& screen) {
    const bool isLevelStart = screen->Tag() == "LevelStart";
    const Ref<DaviDashboardManager>& dog = DaviDashboardManager::Instance;
    if (isLevelStart && IsDogLevelStart(screen) && dog && dog->FTUE_For_Pre_Level_Popup &&
        dog->FTUE_For_Pre_Level_Popup->IsActiveInScene())
        return;

    if (isLevelStart) Call<&ZovoraziBoosters::DisableBoosterSuggestionIfOpen>();
    ClickAndCloseSound();
    Extends::ClosePopup(screen);
    if (const Ref<ZovoraziPlusCards>& offer = ZovoraziPlusCards::Instance;
        offer && BoardManager::Instance && BoardManager::Instance->Deck_Cards.empty())
        if (!offer->PlusCards->IsActiveInScene()) offer->OnShow(false);
    if (isLevelStart && BeforeLevel::Instance) {
        BeforeLevel::Instance->CloseWatch();
        if (IsDogLevelStart(screen)) AnalyticsSDK::LogUIClosedEvent(*screen);
    }
}

}

ENLIST(Ways, {"LevelStart", WhenShown, CloseSheet});
ENLIST(Ways, {"MoreLevel", WhenShown, CloseSheet});
ENLIST(Ways, {"Settings", WhenShown, CloseSheet});
