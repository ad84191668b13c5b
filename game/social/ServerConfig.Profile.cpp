#include "game/playerdata/ServerConfig.h"
#include "engine/data/Cipher.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/content/DownloadConfig.h"
#include "game/foundation/StaticData.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/social/look/EventDelegatesManager.h"

using ServerDataConfig::LoginType;

void ServerConfig::SignIn(LoginType LoginMediaum, const std::string& UserName, const std::string& PhotoURL,
                          const std::string& LoginID, std::string_view DownloadProfile) {
    LoginData.PhotoURL = PhotoURL.empty() ? ToBase64(DownloadProfile) : PhotoURL;
    if (LoginData.PhotoURL.empty()) ProfileImage = DownloadConfig::DefaultSprite;
    LoginData.Name = UserName;
    LoginData.LastLogoutMedium = LoginData.LoginMedium;
    LoginData.LoginMedium = LoginMediaum;
    LoginData.LoginID = LoginID;
    Preferences::SetText(StaticData::LoginCredential, ToJson(LoginData));
}

void ServerConfig::FetchSignIn() try {
    LoginData = FromJson<ServerDataConfig::Profile>(Preferences::GetText(StaticData::LoginCredential));
} catch (const BadJson&) {
    LoginData = {};
}

void ServerConfig::OnDownloadAvailable() {
    if (Preferences::Has(StaticData::LoginCredential))
        FetchSignIn();
    else
        SignIn(LoginType::Guest, Preferences::GetText(StaticData::GuestUserName, "Guest"), "", DeviceID);
}

void ServerConfig::UpdateProfile() {
    DownloadConfig::Instance->DownloadProfile(
        [this](std::string sprite) {
            ProfileImage = std::move(sprite);
            EventDelegatesManager::PublishProfileUpdate();
        },
        LoginData.PhotoURL);
}

std::string ServerConfig::RandomURL() {
    auto& profile = *Made(ServerData->UserProfileData);
    if (profile.ImageURL.empty()) LoginData.PhotoURL = "";
    if (profile.UserName.empty() || profile.UserName == "Guest") profile.UserName = LoginData.Name;
    SaveLocalData();
    return profile.ImageURL;
}
