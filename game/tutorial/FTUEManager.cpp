/*
 * Holds the list of tutorials and answers questions about it by name or by level. BuildFTUEs fills
 * Ftues from the remote config, or from BuiltIn when any part of that config is missing. The
 * lookups go through All, which builds the list if it is still empty, so no caller has to build it
 * first. Texts are fetched while the built-in records are made, so a change of language shows only
 * after another build.
 */
#include "game/tutorial/FTUEManager.h"

#include <optional>

#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/tutorial/FTUE.h"

namespace Words = Constants::AnalyticsConstants;

namespace FTUEManager {

namespace {

using enum FTUENames;
using Catalogue = List<Shared<FTUE>>;

constexpr auto NONE = "NONE", GREEN = "GREEN", YELLOW = "YELLOW", ACTION = "ACTION", TIMED = "TIMED";
// HandlePointingHand adds these to the target's place and wants exactly three numbers. A negative
// x also turns the hand round, so it points from the left.
const List<float> FromTheLeft{-150, 0, 0}, FromTheRight{150, 0, 0};

// An empty hand list means that no hand is shown. The values go into FTUE by position, so their
// order must follow the order of its fields.
Shared<FTUE> Make(FTUENames name, int level, List<float> tip, int box, List<int> cards, const char* highlight, List<float> hand,
                  const char* type, const char* obstacle = "") {
    const bool hasHand = !hand.empty();
    return MakeShared<FTUE>(FTUE{NameOf(name), level, std::move(tip), box, LocalizationData::GetFTUEText(name), std::move(cards),
                                 highlight, hasHand, std::move(hand), type, obstacle, nullptr});
}

// The second step hangs on the first and isn't in the list itself. With the built-in list, looking
// up TRAIN_STATIONS by name therefore finds nothing; it is reached through TRAIN_TRACKS.
Shared<FTUE> Followed(Shared<FTUE> first, Shared<FTUE> second) {
    first->ftue = std::move(second);
    return first;
}

// Where a level has two, the first is the level's own.
Catalogue BuiltIn() {
    // The order counts: level 3 has both STREAK_INTRO and WILD_CARD, and GetFTUeNameByLevel(3)
    // gives STREAK_INTRO because it stands first. The levels are also used by FTUERules to open
    // features, so moving a tutorial can move what it unlocks.
    return {
        Make(MATCH_CARD, 1, {-320, -15, 0}, 1, {12}, NONE, {}, ACTION, Words::Game::VALID_MATCH),
        Make(INCREMENT_CARD, 21, {-75, 175, 0}, 1, {11}, GREEN, FromTheLeft, TIMED, Words::Obstacle::UP_DOWN_CARDS),
        Make(PLUS_CARD, 13, {-350, -50, 0}, 1, {8, 11}, GREEN, {}, TIMED, Words::Game::PLUS_CARD),
        Make(SCROLL_LEVEL, 31, {-250, 250, 0}, 1, {0}, GREEN, FromTheRight, TIMED, Words::Obstacle::SCROLL),
        Make(TRAP_CARD, 61, {-330, -50, 0}, 1, {7, 23}, GREEN, {}, TIMED, Words::Obstacle::TRAP_CARDS),
        Make(TABLE_WILD_CARD, 41, {-300, -50, 0}, 1, {6, 13}, GREEN, {}, TIMED, Words::Obstacle::TABLE_WILD_CARD),
        Make(DOUBLE_VALUE_CARD, 51, {-100, -50, 0}, 1, {20}, GREEN, {}, TIMED, Words::Obstacle::DOUBLE_CARDS),
        Make(LOCK_AND_KEY_CARD, 6, {-400, -40, 0}, 2, {4}, GREEN, FromTheLeft, TIMED, Words::Obstacle::LOCK_KEY),
        Make(COLOR_CARD, 101, {-250, 100, 0}, 1, {6}, YELLOW, FromTheLeft, TIMED, Words::Obstacle::COLOUR_DRAPE),
        Make(ROPE_CARD, 131, {-400, 0, 0}, 1, {12, 13}, YELLOW, {}, TIMED, Words::Obstacle::ROPE),
        Make(MIRROR_CARD, 81, {-300, -50, 0}, 1, {4}, YELLOW, FromTheLeft, TIMED, Words::Obstacle::MIRROR_CARD),
        Make(TINT_CARD, 161, {-350, -50, 0}, 1, {22, 23}, YELLOW, {}, TIMED, Words::Obstacle::TINT_CARDS),
        Make(BOMB_CARD, 401, {-250, -76, 0}, 1, {11}, YELLOW, FromTheLeft, TIMED, Words::Obstacle::COUNTER_BOMB_CARD),
        Make(DRAW_CARD, 4, {}, -1, {}, GREEN, {}, ACTION, Words::Game::TALON_DEAL),
        Make(STREAK_INTRO, 3, {}, 1, {}, NONE, {}, TIMED),
        Make(TRAIN_RACE_TICKET, -1, {}, 1, {}, NONE, {}, TIMED),
        Make(WILD_CARD, 3, {}, 1, {}, GREEN, {}, ACTION),
        Make(UNDO_CARD, -1, {}, 1, {}, GREEN, {}, ACTION),
        Make(EXTRA_CARD, -1, {}, 1, {}, GREEN, {}, ACTION),
        Make(BALLOON_BASKET, 71, {-180, 60, 0}, 1, {}, NONE, {150, 90, 0}, TIMED, Words::Game::GIFT_BASKET),
        Make(GEM_SHIELD, 201, {-100, -50, 0}, 1, {21}, NONE, FromTheRight, TIMED, Words::Game::GEM_SHIELD),
        Make(COLOR_WILD, 301, {-100, -50, 0}, 1, {26}, GREEN, {}, TIMED, Words::Game::COLOR_WILD),
        Make(KITE_BLOCKER, 1001, {-360, -80, 0}, 1, {25}, YELLOW, FromTheRight, TIMED, Words::Obstacle::KITE_BLOCKER),
        Followed(Make(TRAIN_TRACKS, 601, {-360, -80, 0}, 1, {9}, YELLOW, {}, TIMED, Words::Game::TRAIN),
                 Make(TRAIN_STATIONS, 601, {-250, 225, 0}, 1, {}, NONE, {}, TIMED, Words::Game::TRAIN)),
        Make(COLOR_SUIT_CARD, 801, {-400, -40, 0}, 1, {24}, YELLOW, FromTheLeft, TIMED, Words::Obstacle::COLOUR_SUIT_DRAPE),
        Make(DAVI_PUZZLE_LEVEL, -1, {-250, -100, 0}, 2, {}, NONE, {}, TIMED),
    };
}

// Empty entries are passed over, and the name must match to the letter.
Shared<FTUE> Named(const Catalogue& tutorials, const std::string& name) {
    return tutorials.Find([&](const Shared<FTUE>& one) { return one && one->FtueName == name; });
}

// A remote list may be older than these two.
void Complete(Catalogue& remote) {
    // The additions go into the config's own list, so a second build finds them there and adds
    // nothing. They go at the end, where a tutorial already listed for level 3 still comes before
    // the ticket's. Both differ from their built-in namesakes: the puzzle has box 1 instead of 2,
    // and the ticket has level 3 instead of -1.
    for (const Shared<FTUE>& needed : {Make(DAVI_PUZZLE_LEVEL, -1, {-250, -100, 0}, 1, {}, NONE, {}, TIMED),
                                       Make(TRAIN_RACE_TICKET, 3, {}, 1, {}, NONE, {}, TIMED)})
        if (!Named(remote, needed->FtueName)) remote.Add(needed);
}

Catalogue Ftues;

const Catalogue& All() {
    // Empty stands for not built yet. Neither source leaves the list empty, as Complete puts its
    // two into an empty remote one.
    if (Ftues.empty()) BuildFTUEs();
    return Ftues;
}

Shared<FTUE> FirstOn(int level) {
    return All().Find([level](const Shared<FTUE>& one) { return one && one->Level == level; });
}

}

void BuildFTUEs() {
    const Ref<FirebaseConfig>& config = FirebaseConfig::Instance;
    if (!config || !config->FirebaseStaticData || !config->FirebaseStaticData->FTUEConfigV2) {
        Ftues = BuiltIn();
        return;
    }
    Catalogue& remote = *config->FirebaseStaticData->FTUEConfigV2;
    Complete(remote);
    Ftues = remote;
}

Shared<FTUE> GetFTUEByName(FTUENames name) { return Named(All(), NameOf(name)); }

// None comes back both for a level without a tutorial and for a record whose name isn't in the
// enum, so None alone doesn't prove that the level has no record. IsFTUELevel tells the two apart.
FTUENames GetFTUeNameByLevel(int level) {
    const Shared<FTUE> first = FirstOn(level);
    return first ? GetFTUEName(first->FtueName) : None;
}

FTUENames GetFTUEName(std::string_view name) {
    const std::optional<FTUENames> found = ByName<FTUENames>(name);
    // The name found must read back exactly as given, so a looser match by ByName isn't accepted.
    return found && NameOf(*found) == name ? *found : None;
}

bool IsFTUELevel(int level) { return bool(FirstOn(level)); }

}
