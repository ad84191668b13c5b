#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "game/social/leaderboard/GlobalLeaderboardUser.h"

class Json;
class Picture;
struct Bitmap;
namespace FirebaseData {
struct Constants;
}

// Keeps the leaderboard of all players at hand for the whole run, with a copy on the disk for the next: the list, the player's
// own place in it, and the photos of those who show one.
class GlobalLeaderboardSessionManager : public Component {
public:
    static inline Ref<GlobalLeaderboardSessionManager> Instance;

    static Shared<FirebaseData::Constants> Tuning();  // the defaults until the remote config is there

    // ---- The list ----

    void FetchAndCacheFromApiAsync();  // whenever the home screen starts, until it has succeeded once
    Task<bool> Fetch();                // false when the answer holds no list; throws when there is no readable answer
    void GlobalLeaderboardFetchAndCacheData(const Json& users);

    const GlobalLeaderboardUsers& Users() const { return _users; }
    void SetUsers(const GlobalLeaderboardUsers& users);
    int FindIndexByUniqueId(const std::string& uniqueId) const;

    // ---- The player's place ----

    static std::string CurrentUserId();
    void TrackAndPatchCurrentUser(const Shared<GlobalLeaderboardUser>& me);  // in place of what the server knows of them
    void ResetTracking() { currentUserIndex_ = -1; }
    bool IsCurrentUserTracked() const { return currentUserIndex_ >= 0; }
    int CurrentUserIndex() const { return currentUserIndex_; }
    int CurrentUserRank() const { return IsCurrentUserTracked() ? currentUserIndex_ + 1 : -1; }
    // Negative when `a` ranks before `b`.
    static int CompareUsers(const Shared<GlobalLeaderboardUser>& a, const Shared<GlobalLeaderboardUser>& b);

    // ---- The copy on the disk ----

    static void SaveLeaderboardJsonToDisk(const std::string& json, const char* failureTag = "SaveLeaderboardJsonToDisk");
    static bool TryLoadLeaderboardJsonFromDisk(std::string& json);
    static GlobalLeaderboardUsers DeserializeLeaderboardFromJson(const std::string& json);
    static bool IsProfileImageCacheExpired();  // the list expires with the photos
    static void DeleteAllCache();              // if it has expired

    // ---- Photos: pictures/GlobalLeaderboardSessionManager.Pictures.cpp ----

    // Gets none when there will be none. Of two that wait for the same player, only the later is called.
    using OnPicture = std::function<void(Shared<Picture>)>;
    void RequestImageDownload(const std::string& userId, const std::string& imageUrl, const std::string& avatarId,
                              bool isPriority, OnPicture callback);
    void RequestDownloadsForVisibleRange(int startIndex, int endIndex, bool scrollingDown);
    void RequestDownloadsForFirstAndLastTwoPages(int rowObjectCount);
    void FetchAndCacheProfileImages();

    Shared<Picture> TryGetCachedSprite(const std::string& userId) const;
    void GetLeaderboardProfileSprite(const std::string& userId, const OnPicture& callback);  // never downloads
    int64_t GetSpriteCacheMemoryUsageBytes() const;
    std::string GetSpriteCacheMemorySummary() const;
    void ClearSpriteCache();  // a photo that is on the screen lasts until it leaves

    static constexpr int MaxConcurrentDownloads = 2, MaxSpriteCacheSize = 20;
    int ImagesDownloadedCount = 0;

private:
    void OnCreate() override;
    void OnStart() override;

    Task<> FetchOnce();
    void TakeFetched(const GlobalLeaderboardUsers& users);
    static void UpdateGlobalLeaderboardFetchTimestamp();
    void InsertSortedByLevelDesc_TopOfSameLevel(const Shared<GlobalLeaderboardUser>& user);
    void TrimToMax();

    GlobalLeaderboardUsers _users;
    int currentUserIndex_ = -1;
    bool _isFetchFromApiInProgress = false, _isFetchFromApiSuccess = false;

    Task<> QueueDownload(std::string userId, std::string imageUrl);
    Task<> DownloadAndSaveImagePng(std::string userId, std::string imageUrl, bool isPriority);
    void LoadCachedImage(const std::string& userId, const OnPicture& callback);
    Shared<Picture> AddToSpriteCache(const std::string& userId, Bitmap pixels);
    void NotifyCallbacks(const std::string& userId, const Shared<Picture>& picture);

    struct CachedSprite {
        std::string userId;
        Shared<Picture> picture;
    };
    std::vector<CachedSprite> _spriteCache;  // the oldest first
    std::set<std::string> _queuedImages, _downloadingImages, _failedDownloads;
    std::map<std::string, OnPicture> _pendingCallbacks;
};
