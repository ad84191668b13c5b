#pragma once

#include "engine/data/Fields.h"
#include "engine/data/Shared.h"
#include "game/social/UserProfileInfo.h"

struct UserProfileInfoResponseData {
    Shared<::UserProfileInfo> UserProfileInfo;
    FIELDS(UserProfileInfo)
};

// The server's answer to how the player looks to others.
struct UserProfileInfoResponse {
    std::string status;
    Shared<UserProfileInfoResponseData> data;
    FIELDS(status, data)
};
