#include "game/localization/LocalizationData.h"

#include <map>

namespace LocalizationData {

std::string GetLocalizedString(Localize text) {
    static const std::map<Localize, const char*> english = {
        {Localize::TIME_DAYS, "days"}, {Localize::TIME_DAY, "d"},    {Localize::TIME_HOURS, "h"},   {Localize::TIME_HOUR, "h"},
        {Localize::TIME_MINUTES, "m"}, {Localize::TIME_MINUTE, "m"}, {Localize::TIME_SECONDS, "s"}, {Localize::TIME_SECOND, "s"},
    };
    const auto found = english.find(text);
    return found == english.end() ? NameOf(text) : found->second;
}

}
