#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"

struct AppleUserFullName {
    std::string NamePrefix;
    std::string GivenName;
    std::string MiddleName;
    std::string FamilyName;
    std::string NameSuffix;
    std::string Nickname;

    std::string GetName() const { return GivenName + " " + FamilyName; }

    FIELDS((NamePrefix, Style(EmptyAsNull)), (GivenName, Style(EmptyAsNull)), (MiddleName, Style(EmptyAsNull)),
           (FamilyName, Style(EmptyAsNull)), (NameSuffix, Style(EmptyAsNull)), (Nickname, Style(EmptyAsNull)))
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

    FIELDS((Id, Style(EmptyAsNull)), FullName, (Email, Style(EmptyAsNull)), (IdentityToken, Style(EmptyAsNull)),
           (AuthorizationCode, Style(EmptyAsNull)), (State, Style(EmptyAsNull)), RealUserStatus)
};

struct LoginUserInfo {
    AppleUserLoginInfo Apple;

    FIELDS(Apple)
};
