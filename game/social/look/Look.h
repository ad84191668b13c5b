#pragma once

#include <string>

// How a player appears to others: ids as records and the server have them (Constants::Resources::Images::Social and
// FontStyles::Social), and the name. Any may be empty or unknown.
struct Look {
    std::string AvatarID, FrameID, BadgeID, NameStyleID, UserName;

    static Look Own();  // as the player's record has it now

    bool operator==(const Look&) const = default;
};
