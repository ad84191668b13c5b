#pragma once

#include <string>

#include "engine/data/Enum.h"
#include "engine/data/Fields.h"

namespace ServerDataConfig {

ENUM(LoginType, Guest, Google, Facebook, Apple)

// Who the player is to the game server: a guest of this device or a social account.
struct Profile {
    LoginType LoginMedium = LoginType::Guest;
    std::string Name;
    std::string PhotoURL;
    std::string LoginID;
    LoginType LastLogoutMedium = LoginType::Guest;

    FIELDS(LoginMedium, Name, PhotoURL, LoginID, LastLogoutMedium)
};

}
