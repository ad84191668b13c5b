/*
 * Finds the photos of leaderboard players in memory, on disk or on the network, in that order, and
 * hands them to callbacks. What is read or downloaded goes into a small cache in memory, and
 * downloads are saved as PNG files as well. The sets of queued, downloading and failed players
 * keep a photo from being fetched twice, and _pendingCallbacks holds who waits for a download.
 * FetchAndCacheProfileImages readies the folder first and then queues both ends of the board and
 * the rows around the player.
 */
#include "game/social/leaderboard/GlobalLeaderboardSessionManager.h"

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Picture.h"
#include "engine/time/Workers.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Files.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Resources.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/NetworkData.h"
#include "game/social/pictures/ProfilePicture.h"

namespace Words = Constants::AnalyticsConstants;

namespace {

std::string Folder() { return Constants::File::GetFilePath(Constants::File::GlobalLeaderboardProfilePictureCache); }
std::string FileOf(const std::string& userId) { return Folder() + "/" + ProfilePicture::FileName(userId); }

// Only players who chose their photo as avatar have one to fetch; for the others the answer is
// none, without a look at any cache.
bool IsEligible(const std::string& userId, const std::string& imageUrl, const std::string& avatarId) {
    return !userId.empty() && !imageUrl.empty() && avatarId == Constants::Resources::Images::Social::FB_AVATAR;
}

void Answer(const GlobalLeaderboardSessionManager::OnPicture& callback, const Shared<Picture>& picture) {
    if (callback) callback(picture);
}

}

// ---- One photo ----

void GlobalLeaderboardSessionManager::RequestImageDownload(const std::string& userId, const std::string& imageUrl,
                                                           const std::string& avatarId, bool isPriority, OnPicture callback) {
    if (!IsEligible(userId, imageUrl, avatarId)) return Answer(callback, nullptr);
    if (const auto cached = TryGetCachedSprite(userId)) return Answer(callback, cached);
    if (Files::Exists(FileOf(userId))) return LoadCachedImage(userId, callback);
    // Comes after the look on disk, so saved photos still appear offline. A failed download isn't
    // tried again until ClearSpriteCache.
    if (_failedDownloads.contains(userId) || !NetworkData::IsOnline()) return Answer(callback, nullptr);

    // There is one place for each player: a later callback replaces the earlier one. It is stored
    // before the check below, so a request that finds the download under way still gets its
    // picture.
    if (callback) _pendingCallbacks[userId] = std::move(callback);
    if (_downloadingImages.contains(userId)) return;
    // With priority the download starts at once, even beyond MaxConcurrentDownloads. Without it, a
    // player who is already queued isn't queued a second time.
    if (isPriority)
        Run(DownloadAndSaveImagePng(userId, imageUrl, true));
    else if (_queuedImages.insert(userId).second)
        Run(QueueDownload(userId, imageUrl));
}

// A request with priority takes the player out of the queue.
Task<> GlobalLeaderboardSessionManager::QueueDownload(std::string userId, std::string imageUrl) {
    while (_downloadingImages.size() >= MaxConcurrentDownloads) co_await NextFrame();
    // No longer being in the set means that a priority request has taken over this download.
    if (_queuedImages.contains(userId)) co_await DownloadAndSaveImagePng(userId, imageUrl, false);
}

// Catches its own errors: the picture is already in memory and shown by then, so a full or failing
// disk costs only the saved copy.
static Task<> WritePng(std::string userId, std::string png) try {
    co_await OnWorker([path = FileOf(userId), png = std::move(png)] { Files::WriteIfRoom(path, png); });
} catch (...) {
    AnalyticsSDK::LogException("DownloadAndSaveImagePng_FileWrite");
}

Task<> GlobalLeaderboardSessionManager::DownloadAndSaveImagePng(std::string userId, std::string imageUrl, bool isPriority) {
    // Both sets change before the first wait, so a request that comes in meanwhile finds the
    // player in one of them.
    _queuedImages.erase(userId);
    _downloadingImages.insert(userId);
    const int64_t start = AnalyticsSDK::Now();
    try {
        std::optional<Bitmap> pixels = co_await ProfilePicture::Download(imageUrl);
        if (pixels) ++ImagesDownloadedCount;
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DownloadLifeCycle::COMPLETED,
                                       {.kingdom = Words::Home::GLOBAL_LEADERBOARD,
                                        .phylum = Words::PROFILE_IMAGES,
                                        .value = ImagesDownloadedCount,
                                        .value2 = float(AnalyticsSDK::Now() - start),
                                        .value3 = pixels ? Words::SUCCESS : Words::FAILED});
        if (pixels) {
            // The worker encodes a copy, because the next line moves the pixels into the cache.
            // Those who wait get the picture before the file is written and don't have to wait for
            // the disk.
            std::string png = co_await OnWorker([copy = *pixels] { return copy.ToPng(); });
            NotifyCallbacks(userId, AddToSpriteCache(userId, std::move(*pixels)));
            co_await WritePng(userId, std::move(png));
        } else {
            // Only a download that gave no pixels is marked as failed. After an exception the
            // player may be requested again.
            _failedDownloads.insert(userId);
        }
    } catch (...) {
        AnalyticsSDK::LogException("DownloadAndSaveImagePng", userId, imageUrl, isPriority ? "True" : "False");
    }
    // Reached on success, failure and exception alike; otherwise the player would hold a download
    // place for good and block later requests.
    _downloadingImages.erase(userId);
    NotifyCallbacks(userId, TryGetCachedSprite(userId));  // whoever still waits, however it went
}

void GlobalLeaderboardSessionManager::NotifyCallbacks(const std::string& userId, const Shared<Picture>& picture) try {
    // The callback leaves the map before it is called, so it runs once and may itself make a new
    // request for the same player. Empty callbacks are never stored, hence no check.
    if (const auto waiting = _pendingCallbacks.extract(userId)) waiting.mapped()(picture);
} catch (...) {
    AnalyticsSDK::LogException("NotifyCallbacks_Callback", userId);
}

// Looks in memory and on disk only and never starts a download.
void GlobalLeaderboardSessionManager::GetLeaderboardProfileSprite(const std::string& userId, const OnPicture& callback) {
    if (userId.empty()) return Answer(callback, nullptr);
    LoadCachedImage(userId, callback);
}

void GlobalLeaderboardSessionManager::LoadCachedImage(const std::string& userId, const OnPicture& callback) {
    Shared<Picture> picture = TryGetCachedSprite(userId);
    try {
        // A picture in memory saves reading the file. A missing file is decoded as empty text, and
        // without pixels the answer is none.
        if (!picture)
            if (auto pixels = ProfilePicture::Decode(Files::Read(FileOf(userId)).value_or("")))
                picture = AddToSpriteCache(userId, std::move(*pixels));
    } catch (...) {
        AnalyticsSDK::LogException("LoadCachedImage", userId);
        NotifyCallbacks(userId, nullptr);
    }
    Answer(callback, picture);
    // Someone may be waiting for a download of this same photo; the picture from disk serves them
    // too. Without a picture they go on waiting.
    if (picture) NotifyCallbacks(userId, picture);
}

// ---- Ahead of the player ----

void GlobalLeaderboardSessionManager::FetchAndCacheProfileImages() {
    constexpr auto Timestamp = Constants::PlayerPrefsKeys::GLOBALLEADERBOARD_PROFILE_IMAGE_CACHE_TIMESTAMP;
    try {
        if (IsProfileImageCacheExpired()) Files::DeleteFolder(Folder());
        // Made anew in any case, since the folder may just have been deleted or never have
        // existed, and the downloads below write into it.
        Files::MakeFolder(Folder());
    } catch (...) {
        AnalyticsSDK::LogException("DeleteProfileImageCacheIfExpired");
    }
    RequestDownloadsForFirstAndLastTwoPages(Constants::Limit::GlobalLeaderboardPageRows);
    Preferences::SetText(Timestamp, DateTime::UtcNow().ToText(Constants::Time::Format::DATE_TIME));
}

void GlobalLeaderboardSessionManager::RequestDownloadsForFirstAndLastTwoPages(int rowObjectCount) {
    constexpr int AroundThePlayer = 6;
    if (rowObjectCount < 1 || _users.empty()) return;
    // With 250 players and 10 rows a page this asks for 0 to 19 and 230 to 249, and for a player
    // at 100 also 94 to 106. With 8 players the first range is cut to 0 to 7 and the second is
    // left out. Where ranges overlap, the set of queued players stops doubles.
    const int last = _users.Count() - 1, twoPages = 2 * rowObjectCount;
    RequestDownloadsForVisibleRange(0, std::min(twoPages - 1, last), true);
    if (_users.Count() > twoPages) RequestDownloadsForVisibleRange(_users.Count() - twoPages, last, true);

    const std::string me = CurrentUserId();
    if (const int own = me.empty() ? -1 : FindIndexByUniqueId(me); own >= 0)
        RequestDownloadsForVisibleRange(std::max(0, own - AroundThePlayer), std::min(last, own + AroundThePlayer), true);
}

void GlobalLeaderboardSessionManager::RequestDownloadsForVisibleRange(int startIndex, int endIndex, bool scrollingDown) {
    // A range that reaches outside the board is dropped whole, not cut to fit, so callers have to
    // limit it first.
    if (startIndex < 0 || endIndex >= _users.Count()) return;
    for (int step = 0; step <= endIndex - startIndex; ++step) {
        // Queues in the order in which the rows come into view: 5 to 9 runs 5, 6, 7 downwards and
        // 9, 8, 7 upwards.
        const int index = scrollingDown ? startIndex + step : endIndex - step;
        try {
            const GlobalLeaderboardUser& user = *_users[index];
            const std::string avatarId = user.GetLook().AvatarID;
            // Photos on disk are skipped here because RequestImageDownload would decode them into
            // memory, where they could push out pictures in use. The try inside the loop lets the
            // other players go on after an error.
            if (IsEligible(user.uniqueId, user.imageUrl, avatarId) && !Files::Exists(FileOf(user.uniqueId)))
                RequestImageDownload(user.uniqueId, user.imageUrl, avatarId, false, nullptr);
        } catch (...) {
            AnalyticsSDK::LogException("RequestDownloadsForVisibleRange_User", std::to_string(startIndex),
                                       std::to_string(endIndex), std::to_string(index));
        }
    }
}

// ---- In memory ----

Shared<Picture> GlobalLeaderboardSessionManager::TryGetCachedSprite(const std::string& userId) const {
    const auto cached = std::ranges::find(_spriteCache, userId, &CachedSprite::userId);
    return cached == _spriteCache.end() ? nullptr : cached->picture;
}

Shared<Picture> GlobalLeaderboardSessionManager::AddToSpriteCache(const std::string& userId, Bitmap pixels) {
    // A new picture for the same player replaces the old one and moves to the back. When full, the
    // front goes, which is the one added longest ago; being looked up doesn't renew a picture.
    std::erase_if(_spriteCache, [&](const CachedSprite& cached) { return cached.userId == userId; });
    if (_spriteCache.size() >= MaxSpriteCacheSize) _spriteCache.erase(_spriteCache.begin());
    _spriteCache.push_back({userId, MakeShared<Picture>(std::move(pixels))});
    return _spriteCache.back().picture;
}

void GlobalLeaderboardSessionManager::ClearSpriteCache() {
    _spriteCache.clear();
    // Gives players whose download failed another chance.
    _failedDownloads.clear();
}

int64_t GlobalLeaderboardSessionManager::GetSpriteCacheMemoryUsageBytes() const {
    int64_t bytes = 0;
    // Counts four bytes a pixel, so 256 by 256 makes 262144. Widening the first factor keeps the
    // product from overflowing an int.
    for (const auto& [userId, picture] : _spriteCache) bytes += int64_t(picture->Width) * picture->Height * 4;
    return bytes;
}

std::string GlobalLeaderboardSessionManager::GetSpriteCacheMemorySummary() const {
    const int64_t bytes = GetSpriteCacheMemoryUsageBytes();
    // Tries the largest unit first, so the first that fits is the right one: 6 pictures of 262144
    // bytes are 1572864, too few for GB, and give "6 sprites, 1.5 MB".
    for (const auto& [size, unit] : {std::pair(1 << 30, "GB"), {1 << 20, "MB"}, {1 << 10, "KB"}})
        if (bytes >= size) return fmt::format("{} sprites, {:.1f} {}", _spriteCache.size(), double(bytes) / size, unit);
    return fmt::format("{} sprites, {} B", _spriteCache.size(), bytes);
}
