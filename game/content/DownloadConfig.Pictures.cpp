#include "game/content/DownloadConfig.h"

#include <optional>

#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Problem.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Sprites.h"
#include "engine/time/Workers.h"
#include "game/content/DownloadReports.h"
#include "game/foundation/constants/Files.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/ServerConfig.h"
#include "game/screens/ProcessConfig.h"

using namespace Constants;
using namespace DownloadReports;
using Picture = DownloadConfig::Picture;

static Bitmap Decode(const std::string& file) { return Bitmap::Read(std::as_bytes(std::span(file))); }

// Gives the sprite of a picture's file; throws when it is none. The name follows from the content, so that a new picture shows.
static Task<std::string> SpriteOf(std::string file) {
    const std::string sprite = "profile/" + ToHex(Cipher::Sha256(file)).substr(0, 16);
    std::function<Bitmap()> decode = [file = std::move(file)] { return Decode(file); };
    if (!Sprites::Exists(sprite)) Sprites::Add(sprite, co_await OnWorker(std::move(decode)));
    co_return sprite;
}

static Task<std::string> SpriteOrDefault(std::string file) try {
    co_return co_await SpriteOf(std::move(file));
} catch (const std::runtime_error&) {
    co_return DownloadConfig::DefaultSprite;
}

// The picture's file and its sprite; nothing when either can't be had.
static Task<std::optional<std::pair<std::string, std::string>>> Fetch(std::string operation, std::string url) {
    HttpRequest request{.Url = std::move(url), .TimeoutSeconds = double(API::TIMEOUT_IN_SECONDS)};
    const HttpAnswer answer = co_await NetworkService::SendAsync("DownloadConfig." + operation, std::move(request));
    if (answer) try {
            std::string sprite = co_await SpriteOf(answer.Text);
            co_return std::pair(answer.Text, std::move(sprite));
        } catch (...) {
            DevException({.kingdom = operation, .phylum = "Exception", .analyticsClass = MessageOf(), .order = NowText()});
        }
    co_return std::nullopt;
}

// ---- The player's own ----

static Task<std::string> GetSavedProfileImage() try {
    if (auto file = Files::Read(File::GetFilePath(File::ProfileImage))) co_return co_await SpriteOrDefault(std::move(*file));
    co_return DownloadConfig::DefaultSprite;
} catch (...) {
    AnalyticsSDK::LogException("DownloadConfig.GetSavedProfileImage");
    co_return DownloadConfig::DefaultSprite;
}

static Task<> SaveProfileToLocal(std::string file) try {
    std::function<void()> save = [file, path = File::GetFilePath(File::ProfileImage)] { Decode(file).WritePng(path); };
    co_await OnWorker(std::move(save));
} catch (...) {
    AnalyticsSDK::LogException("DownloadConfig.SaveProfileToLocal");
}

static Task<> DownloadSprite(Picture action, std::string url) {
    const bool isGuest = ServerConfig::Instance->LoginData.LoginMedium == ServerDataConfig::LoginType::Guest;
    if (url.empty() || isGuest) co_return action(DownloadConfig::DefaultSprite);
    if (!NetworkData::IsInternetConnection()) action(co_await GetSavedProfileImage());
    const auto picture = co_await Fetch("DownloadSprite", url);
    if (!picture) co_return action(co_await GetSavedProfileImage());
    action(picture->second);
    co_await SaveProfileToLocal(picture->first);
}

static Task<> ShowEncoded(Picture action, std::string file) { action(co_await SpriteOrDefault(std::move(file))); }

bool DownloadConfig::IsBase64(const std::string& url) try {
    FromBase64(url);
    return !url.empty() && url.size() % 4 == 0;
} catch (const CipherError&) {
    return false;
}

void DownloadConfig::DownloadProfile(Picture action, std::string ProfileURL) {
    Run(IsBase64(ProfileURL) ? ShowEncoded(std::move(action), FromBase64(ProfileURL))
                             : DownloadSprite(std::move(action), ProfileURL));
}

// ---- Other players' ----

static Task<> DownloadProfileImage(Picture action, std::string url) {
    std::string sprite = DownloadConfig::DefaultSprite;
    if (!url.empty())
        if (const auto picture = co_await Fetch("DownloadProfileImage", url)) sprite = picture->second;
    if (action && ProcessConfig::IsDashboardSceneActive()) action(sprite);
}

void DownloadConfig::DownloadUserProfileImage(Picture action, std::string url) {
    Run(DownloadProfileImage(std::move(action), std::move(url)));
}
