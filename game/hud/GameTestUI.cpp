/*
 * Turns a level's ease or a match type's word into a mark of one or two letters for developers'
 * notes; a value that isn't among the known ones gives an empty string instead of an error, so
 * callers must expect a blank.
 */
#include "game/hud/GameTestUI.h"
#include "game/foundation/constants/AnalyticsWords.h"

namespace Words = Constants::AnalyticsConstants;

std::string GameTestUI::GetLevelEaseInitials(LevelEase levelEase) {
    switch (levelEase) {
        case LevelEase::Easy: return "E";
        case LevelEase::EasyMedium: return "EM";
        case LevelEase::Medium: return "M";
        case LevelEase::MediumHard: return "MH";
        case LevelEase::Hard: return "H";
        case LevelEase::SuperHard: return "SH";
        default: return "";
    }
}

std::string GameTestUI::GetMatchTypeInitials(std::string_view matchType) {
    if (matchType == Words::MatchType::BEST_MATCH) return "BM";
    if (matchType == Words::MatchType::RANDOM_MATCH) return "RM";
    return matchType == Words::MatchType::NON_MATCH ? "NM" : "";
}
