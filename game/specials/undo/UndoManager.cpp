#include "game/specials/undo/UndoManager.h"
#include "game/foundation/Enlist.h"
#include "game/match/GameManager.h"
#include "game/screens/ProcessConfig.h"

ENLIST(ProcessConfig::BusyReasons, [] {
    const Ref<UndoManager>& undo = UndoManager::Instance;
    return GameManager::Instance && undo && (undo->Is_Undo_Task_Following || undo->Is_Undo_Task_Running);
});
