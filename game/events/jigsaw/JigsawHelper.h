#pragma once

#include <string>

#include "engine/time/Task.h"
#include "game/events/IEvent.h"
#include "game/events/jigsaw/JigsawThemeDetails.h"

struct JigsawPuzzleEventUserProgress;
namespace FirebaseData {
struct JigsawThemeProgress;
}

// Weeks, their themes, and what the player did in them. A week is known by the name of its bundle.
namespace JigsawHelper {

// In UTC; DateTime::Min for no week
DateTime GetEventStartTime(const Shared<JigsawPuzzleInstance>& week, TimeZoneType zone);
DateTime GetEventEndTime(const Shared<JigsawPuzzleInstance>& week, TimeZoneType zone);

Shared<JigsawThemeDetails> ThemeOf(const List<Shared<JigsawThemeDetails>>& themes, const std::string& bundleName);
// Among the themes of the event that runs on the home screen; none and -1 when it isn't there
Shared<JigsawThemeDetails> TryGetThemeDetailsFromSet(const std::string& bundleName);
int TryGetIndexOfSetInTheme(const std::string& bundleName);
bool IsCurrentBundlePartOfAnyTheme();

FirebaseData::JigsawThemeProgress& ThemeProgress();  // of the player's record
int CompletedSetsOf(const std::string& themeIdentifier);
// Those of these weeks that the server knows. Throws when it gives no answer that can be read.
Task<List<Shared<JigsawPuzzleEventUserProgress>>> FetchHistory(List<std::string> bundleNames);

// Whether the week opens with a look at the album: at the start of a theme, and later while its frames are worth a thought.
bool CanShowAlbumFTUE();

// Tells the developers that something is amiss, but the game goes on.
void Warn(const char* where, const std::string& what);

}
