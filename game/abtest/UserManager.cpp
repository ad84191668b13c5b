/*
 * Keeps the variables on the device in step with the service. GetVariablesV2 asks for the game's
 * whole batch: it describes the held copies to the service, fills in values the answer left out
 * through WithLocalValues, and stores the result. It also saves the slugs that RefreshAllVariables
 * later uses to choose what to renew. GetVariable deals with one slug and leans on the time of the
 * last batch to decide whether the held copy will do. Times are the server's, as DeviceManager
 * last heard them, and not the device's clock.
 */
#include "game/abtest/UserManager.h"

#include <set>
#include <sstream>

#include "engine/content/Content.h"
#include "engine/device/Device.h"
#include "game/abtest/Constants.h"
#include "game/abtest/DeviceManager.h"
#include "game/abtest/ExperimentFileManager.h"
#include "game/abtest/PreferenceKeys.h"

namespace ABTestSDK {

static constexpr int64_t FreshForMillis = 3'600'000;  // after a fetch of all, a single one takes the held variable

// The set drops duplicates and sorts: slugs b, a, b and an empty one are stored as "a,b". A
// request that names no slug leaves the earlier list in place.
static void StoreRequiredSlugs(const GetAllVeriableRequest& request) {
    std::set<std::string> slugs;
    for (const GetVariableRequestV2& entry : request.Variables)
        if (!entry.Slug.empty()) slugs.insert(entry.Slug);
    std::string joined;
    for (const std::string& slug : slugs) joined += (joined.empty() ? "" : ",") + slug;
    if (!joined.empty()) Stored::RequiredSlugs.Set(joined);
}

// An empty list in storage gives an empty set, which RefreshAllVariables takes as no restriction.
static std::set<std::string> LoadRequiredSlugsFromStorage() {
    std::set<std::string> slugs;
    std::istringstream joined(Stored::RequiredSlugs.Get());
    for (std::string slug; std::getline(joined, slug, ',');)
        if (!slug.empty()) slugs.insert(slug);
    return slugs;
}

// The values go in by position, so their order must match the fields of VariableRequest.
static VariableRequest RequestFor(const VariableDetails& held) {
    return {held.Slug, held.Id, held.VariantId, held.Version, held.SegmentId, held.SegmentVersion, held.SegmentVariantId};
}

// Where the app lists this variant; -1 when it doesn't know it.
static int PlaceOfVariant(const GetVariableRequestV2& entry, std::optional<int> variantId) {
    return variantId ? List<int>(entry.VariantIds).IndexOf(*variantId) : -1;
}

// Being new enough isn't sufficient: a held version 5 against the app's 3 still fails if the app
// doesn't list the held variant.
static bool IsAsNewAsTheApp(const VariableDetails& held, const GetVariableRequestV2& entry) {
    return held.Version >= entry.LatestVersion && PlaceOfVariant(entry, held.VariantId) >= 0;
}

// The service leaves a value out when it takes the device to have it: as its held copy, or built into the app.
static void TakeLocalValue(VariableDetails& variable, const Shared<VariableDetails>& held, const GetVariableRequestV2& entry) {
    const bool holdsThisVariant = held && held->Value && held->VariantId == variable.VariantId;
    if (holdsThisVariant && IsAsNewAsTheApp(*held, entry)) {
        variable.Value = held->Value;
        variable.IsLocalVersion = true;
        return;
    }
    // The variant's place in VariantIds also picks its file: with variants 7 and 9, variant 9 has
    // place 1 and takes the second path. The list of paths may be shorter than that of the
    // variants, hence the check against its size.
    const int place = PlaceOfVariant(entry, variable.VariantId);
    if (place < 0 || place >= std::ssize(entry.DefaultFilePaths)) return;
    std::optional<std::string> builtIn = Content::Read(entry.DefaultFilePaths[place] + ".json");
    if (builtIn == "") return;
    variable.Value = std::move(builtIn);
    variable.IsLocalVersion = true;
}

UserManager::UserManager(UserService& service, ExperimentFileManager& files, const DeviceManager& deviceManager)
    : service_(service), files_(files), deviceManager_(deviceManager) {
    ReadIdentity();
}

// The fetch time is stored as a float. Around 1.7 trillion milliseconds neighbouring floats lie
// 131,072 apart, so the time read back can be about 65 seconds off the one that was held in
// memory.
void UserManager::ReadIdentity() {
    shouldCallSetUIdToServer_ = Stored::ShouldCallSetUIdToServer.Get();
    analyticsIId_ = Stored::AnalyticsIId.Get();
    LastFetchTimestamp = static_cast<int64_t>(Stored::LastFetchTimestamp.Get());
    uid_ = Stored::UId.Get();
}

// The id is kept on the device before the service is told. If the call fails, the flag stays set
// and the next SetUId tries again; without the flag there is no call and the answer is true.
Task<bool> UserManager::SetUId(std::string uId) {
    uid_ = uId;
    Stored::UId.Set(uId);
    if (!shouldCallSetUIdToServer_) co_return true;
    if (!co_await service_.SetUId({uId})) co_return false;
    shouldCallSetUIdToServer_ = false;
    Stored::ShouldCallSetUIdToServer.Set(false);
    co_return true;
}

// Both copies change only once the service has accepted the id, so a refused one is sent again at
// the next call, while an accepted one isn't repeated.
Task<> UserManager::SetAnalyticsIId(std::string analyticsIId) {
    if (analyticsIId_ == analyticsIId) co_return;
    if (!co_await service_.SetAnalyticsIId({analyticsIId})) co_return;
    Stored::AnalyticsIId.Set(analyticsIId);
    analyticsIId_ = analyticsIId;
}

Task<bool> UserManager::GetVariablesV2(GetAllVeriableRequest request, bool shouldRefresh, bool shouldRefreshSegment) {
    // Read once, before the waits below, and recorded as the fetch time at the end, so the
    // interval counts from the start of the fetch.
    const int64_t now = deviceManager_.ServerTimestamp;
    // An interval below 1 makes each call due.
    const bool isDue = Constants::FetchIntervalMillis < 1 || now - LastFetchTimestamp > Constants::FetchIntervalMillis;
    if (!isDue && !shouldRefresh) co_return true;
    StoreRequiredSlugs(request);

    std::vector<VariableRequest> asked;
    for (const GetVariableRequestV2& entry : request.Variables) {
        const Shared<VariableDetails> held = co_await files_.GetVariableBySlug(entry.Slug);
        VariableRequest& one = asked.emplace_back(held ? RequestFor(*held) : VariableRequest{entry.Slug});
        // Without a usable copy the service hears the app's own version: a held 2 against the
        // app's 3 is sent as 3.
        if (!held || !IsAsNewAsTheApp(*held, entry)) one.Version = entry.LatestVersion;
        // A single variable that is missing or has no positive experiment id turns on the refresh
        // for the whole batch.
        if (!held || held->Id <= 0) shouldRefresh = true;
    }
    if (asked.empty()) co_return true;

    std::optional<Variables> answered = co_await service_.GetVariables({.UId = uid_,
                                                                        .Variables = std::move(asked),
                                                                        .AppVersion = Device::Facts().AppVersion,
                                                                        .EnforceVersionCheck = true,
                                                                        .ShouldRefresh = shouldRefresh,
                                                                        .ShouldRefreshSegment = shouldRefreshSegment});
    // The fetch time hasn't moved yet, so a failed fetch doesn't hold back the next attempt.
    if (!answered) co_return false;
    Variables kept = co_await WithLocalValues(std::move(*answered), std::move(request));
    Stored::LastFetchTimestamp.Set(static_cast<float>(now));
    LastFetchTimestamp = now;
    co_await files_.StoreVariables(std::move(kept));
    co_return true;
}

// Variables that came with a value pass through untouched. One without a value is dropped if it
// has no variant or wasn't in the request; otherwise the held copy is tried first and the built-in
// file second. This has to happen before the answer is stored, while the files still hold the
// earlier copies.
Task<Variables> UserManager::WithLocalValues(Variables answered, GetAllVeriableRequest request) {
    Variables kept;
    for (const Shared<VariableDetails>& variable : answered) {
        if (!variable->Value) {
            const auto entry = std::ranges::find(request.Variables, variable->Slug, &GetVariableRequestV2::Slug);
            if (!variable->VariantId || entry == request.Variables.end()) continue;
            const Shared<VariableDetails> held = co_await files_.GetVariableBySlug(entry->Slug);
            TakeLocalValue(*variable, held, *entry);
        }
        kept.Add(variable);
    }
    co_return kept;
}

Task<Shared<VariableDetails>> UserManager::GetVariable(std::string slug, bool shouldRefresh, int version) {
    // The difference counts from the last fetch of all, and a fetch of a single variable doesn't
    // renew it. Exactly 3,600,000 milliseconds is still fresh.
    const bool isFresh = deviceManager_.ServerTimestamp - LastFetchTimestamp <= FreshForMillis;
    const Shared<VariableDetails> held = co_await files_.GetVariableBySlug(slug);
    if (held && isFresh && !shouldRefresh) co_return held;

    // The service is about to assign a variant without knowing the player: it must hear the id once there is one.
    if (uid_.empty()) Stored::ShouldCallSetUIdToServer.Set(true);
    GetVariableRequest request{held ? RequestFor(*held) : VariableRequest{.Slug = slug, .Version = version}, uid_,
                               Device::Facts().AppVersion, shouldRefresh || !held || held->Id <= 0};
    const Shared<VariableDetails> answered = co_await service_.GetVariable(std::move(request));
    // A held copy wins over no answer and over an answer without a value. With nothing held, a
    // failed call gives null, and an answer without a value is stored and returned as it came.
    if (!answered || (held && !answered->Value)) co_return held;
    co_await files_.StoreVariables({answered});
    co_return answered;
}

Task<> UserManager::RefreshAllVariables() {
    const Variables all = co_await files_.GetAllVariables();
    const std::set<std::string> required = LoadRequiredSlugsFromStorage();
    // The refresh flags stay false, and LastFetchTimestamp isn't moved by this call.
    GetVariablesRequest request{.UId = Stored::UId.Get(), .AppVersion = Device::Facts().AppVersion};
    for (const Shared<VariableDetails>& held : all)
        if (required.empty() || required.contains(held->Slug)) request.Variables.push_back(RequestFor(*held));
    if (request.Variables.empty()) co_return;

    std::optional<Variables> answered = co_await service_.GetVariables(std::move(request));
    if (!answered) co_return;
    // An answer without a value has nothing better than what is held.
    answered->RemoveWhere([](const Shared<VariableDetails>& variable) { return !variable->Value; });
    co_await files_.StoreVariables(std::move(*answered));
}

}
