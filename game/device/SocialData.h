#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// A place where players can follow the game.
struct SocialMediation {
    std::string Plateform;
    std::string PackageName;  // of its app
    std::string URL;          // for those without that app

    FIELDS(Plateform, PackageName, URL)
};

// What the buttons to share and to follow the game say, and where they lead.
struct SocialData {
    std::string GameURL;
    std::string ShareSubject;
    std::string ShareMessage;  // a key of the string tables
    List<SocialMediation> SharingPlateforms;

    FIELDS(GameURL, ShareSubject, ShareMessage, SharingPlateforms)

    static SocialData Load();  // content/defaults/social.json
};
