#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Ref.h"
#include "game/localization/Localize.h"
#include "game/tutorial/FTUENames.h"

class Text;

// Where the hints of tutorials stand in the table "ftue"
namespace FTUEMapping {
std::optional<std::string> GetFTUEKey(FTUENames tutorial);
std::vector<FTUENames> GetAllFTUENames();
}

// The game's fixed texts in the player's language.
namespace LocalizationData {

std::string GetLocalizedString(Localize text);
std::string GetIndex(Localize text);                    // its key, or its name where it has no text
void SetLocalizedText(Ref<Text> label, Localize text);  // which then follows a change of the language
std::string GetFTUEEnglishFallback(FTUENames tutorial);
std::string GetFTUEText(FTUENames tutorial);                            // empty for one that says nothing
std::string GetSpinOddsPossibilitiRewardName(const std::string& name);  // of a prize, as the remote config calls it

}
