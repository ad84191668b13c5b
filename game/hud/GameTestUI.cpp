#include "game/hud/GameTestUI.h"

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
    if (matchType == "best_match") return "BM";
    if (matchType == "random_match") return "RM";
    return matchType == "non_match" ? "NM" : "";
}
