/*
 * Holds the leaderboard in memory and replaces it from the disk copy at start, from the server's
 * answer, or from Json handed in by a caller. Each route ends in SetUsers, which also drops the
 * cached photos and the player's tracked place, so TrackAndPatchCurrentUser has to run again after
 * it. A fresh list is also sent to the disk, and TakeFetched stamps its time and asks for photos.
 */
#include "game/social/leaderboard/GlobalLeaderboardSessionManager.h"

#include "engine/content/SceneLoaded.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Names.h"
#include "engine/data/Preferences.h"
#include "engine/time/Workers.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Persist.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Files.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Server.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"

COMPONENT(GlobalLeaderboardSessionManager);

using namespace Constants::PlayerPrefsKeys;
using Constants::File::GetFilePath;
namespace Words = Constants::AnalyticsConstants;

static std::string CacheFile() { return GetFilePath(Constants::File::GlobalLeaderboardUserDataCache); }

void GlobalLeaderboardSessionManager::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    SceneLoaded.Add(this, [this](const SceneObject&) { ClearSpriteCache(); });
}

// With an expired cache the list stays empty until one is fetched. Otherwise the last run's copy
// serves at once, without a new fetch stamp.
void GlobalLeaderboardSessionManager::OnStart() {
    if (IsProfileImageCacheExpired()) return DeleteAllCache();
    if (std::string json; TryLoadLeaderboardJsonFromDisk(json)) SetUsers(DeserializeLeaderboardFromJson(json));
}

// Never null, so callers use the result unchecked.
Shared<FirebaseData::Constants> GlobalLeaderboardSessionManager::Tuning() {
    const bool isConfigured = FirebaseConfig::Instance && FirebaseConfig::Instance->FirebaseStaticData;
    const auto constants = isConfigured ? FirebaseData::ConstantData() : nullptr;
    return constants ? constants : MakeShared<FirebaseData::Constants>();
}

// ---- The list ----

void GlobalLeaderboardSessionManager::FetchAndCacheFromApiAsync() {
    // Being offline changes no flag, and a failed fetch leaves the success flag false, so the next
    // call simply tries again.
    if (!_isFetchFromApiSuccess && !_isFetchFromApiInProgress && NetworkData::IsOnline()) Run(FetchOnce());
}

Task<> GlobalLeaderboardSessionManager::FetchOnce() {
    const Hold fetching(_isFetchFromApiInProgress);
    const DateTime start = DateTime::UtcNow();
    // Reads the success flag when called, so it has to run after the assignment. If Fetch throws,
    // the flag is still false from the check on entry, and the event says FAILED.
    const auto logResult = [&] {
        const int milliseconds = int(DateTime::UtcNow().ToUnixMilliseconds() - start.ToUnixMilliseconds());
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DownloadLifeCycle::COMPLETED,
                                       {.kingdom = Words::Home::GLOBAL_LEADERBOARD,
                                        .phylum = Words::DATA,
                                        .analyticsClass = Words::ONLINE,
                                        .value = milliseconds,
                                        .value3 = _isFetchFromApiSuccess ? Words::SUCCESS : Words::FAILED});
    };
    try {
        _isFetchFromApiSuccess = co_await Fetch();
        logResult();
    } catch (...) {
        logResult();
        AnalyticsSDK::LogException("GlobalLeaderboardSessionManager.FetchAndCacheFromApiAsync");
    }
}

namespace {

struct Fetched {
    GlobalLeaderboardUsers users;
    std::string json;  // the same for the disk, written before anybody can change a row
};

std::optional<Fetched> ReadAnswer(const std::string& text) {
    auto answer = FromJson<GlobalLeaderboardAPIResponse>(text);
    if (!SameIgnoringCase(answer.status, Constants::API::Result::SUCCESS) || !answer.data || !answer.data->users) return {};
    return Fetched{*answer.data->users, ToJson(*answer.data->users)};
}

}

Task<bool> GlobalLeaderboardSessionManager::Fetch() {
    std::string text = co_await NetworkService::GetAsync(ServerConfig::Instance->GLOBAL_LEADERBOARD_DATA);
    // ReadAnswer touches no member, so the current list stays usable while the worker parses.
    std::optional<Fetched> fetched = co_await OnWorker([text = std::move(text)] { return ReadAnswer(text); });
    if (!fetched) co_return false;
    // Only the json is moved out; fetched->users is still whole for TakeFetched.
    Workers::DoInOrder(
        [json = std::move(fetched->json)] { SaveLeaderboardJsonToDisk(json, "FetchAndCacheFromApiAsync.BackgroundDiskWrite"); });
    TakeFetched(fetched->users);
    co_return true;
}

// Writes the file before it returns, where Fetch leaves that to a worker. It doesn't set the
// success flag, so FetchAndCacheFromApiAsync may still ask the server afterwards.
void GlobalLeaderboardSessionManager::GlobalLeaderboardFetchAndCacheData(const Json& users) {
    const std::string json = users.Text();
    SaveLeaderboardJsonToDisk(json);
    TakeFetched(DeserializeLeaderboardFromJson(json));
}

void GlobalLeaderboardSessionManager::TakeFetched(const GlobalLeaderboardUsers& users) {
    SetUsers(users);
    UpdateGlobalLeaderboardFetchTimestamp();
    FetchAndCacheProfileImages();
}

void GlobalLeaderboardSessionManager::UpdateGlobalLeaderboardFetchTimestamp() {
    Preferences::SetInt(GLOBAL_LEADERBOARD_LAST_FETCH_UTC, int(DateTime::UtcNow().ToUnixSeconds()));
}

// The tracked index belongs to the old list and would point at a stranger in the new one. Empty
// entries go before the trim, so they take up no places, and because FindIndexByUniqueId reads
// each entry unchecked.
void GlobalLeaderboardSessionManager::SetUsers(const GlobalLeaderboardUsers& users) {
    ClearSpriteCache();
    ResetTracking();
    _users = users;
    _users.RemoveWhere([](const auto& user) { return !user; });
    TrimToMax();
}

void GlobalLeaderboardSessionManager::TrimToMax() {
    // The clamp lets the list shrink but never grow, which would add empty entries. With 80 users,
    // a configured 100 keeps 80, 50 keeps 50 and -1 keeps none.
    _users.resize(std::clamp(Tuning()->global_leaderboard_size, 0, _users.Count()));
}

int GlobalLeaderboardSessionManager::FindIndexByUniqueId(const std::string& uniqueId) const {
    return _users.IndexWhere([&](const auto& user) { return user->uniqueId == uniqueId; });
}

// ---- The player's place ----

std::string GlobalLeaderboardSessionManager::CurrentUserId() { return Preferences::GetText(StaticData::UserUniqueID); }

// The operands are swapped so that the greater standing gives the negative result. Shields decide
// first, then level, then weekly wins: 2 shields at level 50 rank before no shields at level 900.
// A null user counts as one with nothing.
int GlobalLeaderboardSessionManager::CompareUsers(const Shared<GlobalLeaderboardUser>& a,
                                                  const Shared<GlobalLeaderboardUser>& b) {
    const auto standing = [](const auto& user) { return user ? user->Standing() : GlobalLeaderboardUser().Standing(); };
    const auto order = standing(b) <=> standing(a);
    return order < 0 ? -1 : order > 0 ? 1 : 0;
}

// After all its equals. The search is written out because a server's list may not quite follow the order.
void GlobalLeaderboardSessionManager::InsertSortedByLevelDesc_TopOfSameLevel(const Shared<GlobalLeaderboardUser>& user) {
    int low = 0;
    for (int high = _users.Count(); low < high;) {
        const int middle = low + (high - low) / 2;
        // A tie moves on to the right. Among levels 9, 7, 7, 5 with equal shields and wins, a new
        // 7 meets the second 7, then the 5, and lands at index 3.
        if (CompareUsers(user, _users[middle]) < 0)
            high = middle;
        else
            low = middle + 1;
    }
    _users.Insert(low, user);
}

// The player's old entry is taken out first, so they never stand in the list twice. A player who
// isn't listed and ranks behind the last entry stays untracked, even when the list is short.
void GlobalLeaderboardSessionManager::TrackAndPatchCurrentUser(const Shared<GlobalLeaderboardUser>& me) {
    ResetTracking();
    if (!me || me->uniqueId.empty() || _users.empty()) return;
    if (const int known = FindIndexByUniqueId(me->uniqueId); known >= 0)
        _users.RemoveAt(known);
    else if (CompareUsers(_users.back(), me) < 0)
        return;
    InsertSortedByLevelDesc_TopOfSameLevel(me);
    TrimToMax();
    // Looked up again because the trim may have cut them off: a newcomer who ties with the last of
    // a full list is inserted behind it and removed at once, which leaves the index negative.
    currentUserIndex_ = FindIndexByUniqueId(me->uniqueId);
}

// ---- The copy on the disk ----

void GlobalLeaderboardSessionManager::SaveLeaderboardJsonToDisk(const std::string& json, const char* failureTag) try {
    Files::WriteIfRoom(CacheFile(), json);
} catch (...) {
    // A failed write costs only the copy for the next run; the list in memory is untouched.
    AnalyticsSDK::LogException(failureTag);
}

bool GlobalLeaderboardSessionManager::TryLoadLeaderboardJsonFromDisk(std::string& json) try {
    json = Files::Read(CacheFile()).value_or("");
    return !json.empty();
} catch (...) {
    AnalyticsSDK::LogException("TryLoadLeaderboardJsonFromDisk");
    return false;
}

GlobalLeaderboardUsers GlobalLeaderboardSessionManager::DeserializeLeaderboardFromJson(const std::string& json) try {
    // A json null gives an empty list, as does unreadable text, so callers can't tell these from a
    // list without players.
    return FromJson<std::optional<GlobalLeaderboardUsers>>(json).value_or(GlobalLeaderboardUsers());
} catch (...) {
    AnalyticsSDK::LogException("DeserializeLeaderboardFromJson");
    return {};
}

// A missing or unreadable stamp counts as expired. With 3 days configured, the cache expires at
// exactly 72 hours.
bool GlobalLeaderboardSessionManager::IsProfileImageCacheExpired() {
    const auto stamp = DateTime::Parse(Preferences::GetText(GLOBALLEADERBOARD_PROFILE_IMAGE_CACHE_TIMESTAMP),
                                       Constants::Time::Format::DATE_TIME, DateTime::Kind::Utc);
    return !stamp || DateTime::UtcNow() >= stamp->AddDays(Tuning()->global_leaderboard_profile_image_cache_days);
}

void GlobalLeaderboardSessionManager::DeleteAllCache() {
    if (!IsProfileImageCacheExpired()) return;
    try {
        Files::DeleteFolder(GetFilePath(Constants::File::GlobalLeaderboard));
    } catch (...) {
        AnalyticsSDK::LogException("DeleteAllCache");
    }
    // The stamps go even if the folder could not be deleted. Without the image stamp the cache
    // still counts as expired, so a later call tries again.
    Preferences::Delete(GLOBAL_LEADERBOARD_LAST_FETCH_UTC);
    Preferences::Delete(GLOBALLEADERBOARD_PROFILE_IMAGE_CACHE_TIMESTAMP);
}
