/*
 * Keeps who plays in LoginData and, as JSON, in the preferences, from which the next run takes it
 * up again.
 */
#include "game/playerdata/ServerConfig.h"
#include "engine/data/Cipher.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/foundation/StaticData.h"

using ServerDataConfig::LoginType;

void ServerConfig::SignIn(LoginType LoginMediaum, const std::string& UserName, const std::string& PhotoURL,
                          const std::string& LoginID, std::string_view DownloadProfile) {
    // PhotoURL holds either an address or the picture itself as base64; the address wins.
    LoginData.PhotoURL = PhotoURL.empty() ? ToBase64(DownloadProfile) : PhotoURL;
    LoginData.Name = UserName;
    // Must come before the next line, which overwrites the medium it remembers.
    LoginData.LastLogoutMedium = LoginData.LoginMedium;
    LoginData.LoginMedium = LoginMediaum;
    LoginData.LoginID = LoginID;
    Preferences::SetText(StaticData::LoginCredential, ToJson(LoginData));
}

void ServerConfig::FetchSignIn() try {
    LoginData = FromJson<ServerDataConfig::Profile>(Preferences::GetText(StaticData::LoginCredential));
} catch (const BadJson&) {
    // An unreadable entry gives an empty profile; the stored text stays.
    LoginData = {};
}

void ServerConfig::OnDownloadAvailable() {
    if (Preferences::Has(StaticData::LoginCredential))
        FetchSignIn();
    else
        SignIn(LoginType::Guest, Preferences::GetText(StaticData::GuestUserName, "Guest"), "", DeviceID);
}
