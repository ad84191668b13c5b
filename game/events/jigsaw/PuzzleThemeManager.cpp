/*
 * Answers whether the puzzle pictures are there: the manager exists and holds a pack.
 */
#include "game/events/jigsaw/PuzzleThemeManager.h"
#include "game/foundation/Enlist.h"
#include "game/playerdata/Ask.h"

ENLIST(Ask::IsJigsawPuzzleDownloaded,
       [] { return PuzzleThemeManager::Instance && PuzzleThemeManager::Instance->CurrentPuzzlePack; });
