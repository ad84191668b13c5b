#include "game/dashboard/autoopen/AutoOpenPopupEvent.h"
#include "game/foundation/Enlist.h"
#include "game/playerdata/OneSave.h"
#include "game/screens/Closing.h"
#include "game/screens/PopupManager.h"

// Where not even the reserve has helped, the player reads once in a run that their progress isn't saved.

static bool wasTold = false;

static bool IsDue() { return OneSave::HasFailed && !wasTold; }

static void Tell() {
    wasTold = true;
    PopupManager::Instance->OpenLazyPopup(PopupManager::PopupId::NotSaved);
}

ENLIST(PopupCatalogue, {PopupName::NOT_SAVED, IsDue, Tell});
ENLIST(Closing::Ways, {"NotSaved", Closing::WhenShown, Closing::CloseWithSound});
