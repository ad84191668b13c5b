#pragma once

#include <string>

#include "engine/data/Fields.h"

namespace ServerDataConfig {

// The name and picture the player chose, and the language the game speaks to them.
struct UserProfile {
    std::string UserName;
    std::string ImageURL;
    bool UpdatedNamePostLogin = false;
    std::string Language = "en";
    std::string DeviceLanguage = "en";

    FIELDS(UserName, ImageURL, UpdatedNamePostLogin, Language, DeviceLanguage)
};

}
