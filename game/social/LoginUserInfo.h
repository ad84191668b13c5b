#pragma once

#include "engine/data/Fields.h"

struct AppleUserFullName {
    std::string NamePrefix;
    std::string GivenName;
    std::string MiddleName;
    std::string FamilyName;
    std::string NameSuffix;
    std::string Nickname;

    std::string GetName() const { return GivenName + " " + FamilyName; }

    FIELDS((NamePrefix, NullIfEmpty), (GivenName, NullIfEmpty), (MiddleName, NullIfEmpty), (FamilyName, NullIfEmpty),
           (NameSuffix, NullIfEmpty), (Nickname, NullIfEmpty))
};

// What Apple tells about a player, once, at their first sign-in.
struct AppleUserLoginInfo {
    std::string Id;
    std::optional<AppleUserFullName> FullName;
    std::string Email;
    std::string IdentityToken;
    std::string AuthorizationCode;
    std::string State;
    int RealUserStatus = 0;

    std::string GetName() const { return FullName ? FullName->GetName() : ""; }

    FIELDS((Id, NullIfEmpty), FullName, (Email, NullIfEmpty), (IdentityToken, NullIfEmpty), (AuthorizationCode, NullIfEmpty),
           (State, NullIfEmpty), RealUserStatus)
};

struct LoginUserInfo {
    AppleUserLoginInfo Apple;

    FIELDS(Apple)
};
