/*
 * Keeps a mark for each tutorial in the preferences, 1 for seen, which Add writes alone, while
 * AddAll and Forget go through Set and so also give or take the three powers.
 */
#include "game/tutorial/SeenTutorials.h"

#include "engine/data/Preferences.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"

namespace SeenTutorials {

static std::string Key(const std::string& name) { return "FTUE_VIEWED_" + name; }

// The tutorials of the three powers also give them to the player.
static void Set(FTUENames name, bool isSeen) {
    Preferences::SetInt(Key(NameOf(name)), isSeen);
    ServerDataConfig::ConstantUpdatedData& player = ServerDataConfig::Player();
    if (name == FTUENames::UNDO_CARD) player.IsUndoActivated = isSeen;
    if (name == FTUENames::WILD_CARD) player.IsWildCardActivated = isSeen;
    if (name == FTUENames::EXTRA_CARD) player.IsExtraCardsActivated = isSeen;
}

bool Has(FTUENames name) { return Preferences::GetInt(Key(NameOf(name))) == 1; }

// The name must be spelled as NameOf gives it, or Has looks under another key and misses the mark.
void Add(const std::string& name) { Preferences::SetInt(Key(name), 1); }

void AddAll() {
    for (FTUENames name : ValuesOf<FTUENames>()) Set(name, true);
}

void Forget(FTUENames name) { Set(name, false); }

}
