/*
 * Pushes the player's record to the server and keeps the baseline that later patches are made
 * from. PushAsync asks Decide whether to send nothing, a patch or the whole record, sends it, and
 * gives the answer to OnAnswer, which may ask for one more request. The baseline is the snapshot
 * with its version, and the two change together: an accepted push with a version replaces them,
 * while Reset drops them so that the next push is a full one. Failures end up in the PushResult
 * and don't reach the caller as exceptions.
 */
#include "game/playerdata/sync/ServerDataSyncLayer.h"

#include <cxxabi.h>

#include <cmath>
#include <cstdlib>
#include <limits>
#include <stdexcept>

#include "engine/data/Log.h"
#include "engine/data/Names.h"
#include "game/playerdata/sync/MergePatchGenerator.h"
#include "game/playerdata/sync/SyncSnapshotStore.h"

namespace Dozarodev::Sync {

// Gives the bare name of the exception's class, without its namespaces. The demangled text is
// allocated with malloc, hence the free; if demangling fails, the raw name serves.
static std::string TypeName(const std::exception& error) {
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(typeid(error).name(), nullptr, nullptr, nullptr), std::free);
    std::string full = name ? name.get() : typeid(error).name();
    size_t scope = full.rfind("::");
    return scope == full.npos ? full : full.substr(scope + 2);
}

// Gives null for text that isn't a JSON object, so that callers need to handle only one kind of
// bad answer.
static Json ParseObject(const std::string& text) {
    try {
        Json document = Json::Parse(text);
        if (document.IsObject()) return document;
    } catch (const BadJson&) {
        // Whatever answered, it wasn't the game server.
    }
    return nullptr;
}

// Gives nothing for a missing member, another kind of value or a number that an int can't hold,
// such as 3000000000, rather than cutting it down.
static std::optional<int> Whole(const Json& value) {
    int64_t number;
    if (value.GetKind() != Json::Kind::Whole || !value.Get(number)) return {};
    if (number < std::numeric_limits<int>::min() || number > std::numeric_limits<int>::max()) return {};
    return int(number);
}

static std::optional<int> TryGetLevel(const Json& record) { return Whole(record["ConstantData"]["CurrentLevelIndex"]); }

static std::string OrNone(std::optional<int> number) { return number ? std::to_string(*number) : "n/a"; }

// The parts are tried in this order, so a type named NetworkTimeoutError counts as "Timeout", not
// "Network".
static std::string TransportFailure(const std::exception& error) {
    std::string name = TypeName(error);
    for (char& letter : name) letter = LowerLetter(letter);
    for (auto [part, reason] : {std::pair("offline", "Offline"), {"timeout", "Timeout"}, {"network", "Network"}}) {
        if (name.find(part) != name.npos) return reason;
    }
    return "NetworkError";
}

ServerDataSyncLayer::ServerDataSyncLayer(std::unique_ptr<ISyncHttpClient> httpClient,
                                         std::unique_ptr<ISyncEnvironment> environment, std::unique_ptr<ISyncAnalytics> analytics)
    : httpClient_(std::move(httpClient)), environment_(std::move(environment)), analytics_(std::move(analytics)) {
    if (!httpClient_) throw std::invalid_argument("httpClient");
    if (!environment_) throw std::invalid_argument("environment");
    // Set last, so that a constructor that throws doesn't leave Instance pointing at a layer that
    // never came to be.
    Instance = this;
}

ServerDataSyncLayer::~ServerDataSyncLayer() {
    // A newer layer may have taken the place already, and must keep it.
    if (Instance == this) Instance = nullptr;
}

// The record is taken by value because the coroutine still needs it after the wait, when the
// caller's own may have changed. There are at most two requests: only a refused patch leads to
// another, and that one is full.
Task<PushResult> ServerDataSyncLayer::PushAsync(Json current, int timeoutSeconds) {
    PushResult result;
    try {
        Json patch;
        Form form = Decide(current, patch, result);
        // Read before the first wait. Reset raises the counter too when OnAnswer calls it, but
        // then the loop ends, so a difference seen below comes from outside this push.
        const int seedsBefore = seeds_;
        while (form != Form::None) {
            result.Mode = form == Form::Patch ? "patch" : "full";
            std::string request = form == Form::Patch ? Request("patch", patch) : Request("gameData", current);
            std::optional<SyncHttpResponse> answer;
            try {
                answer = co_await httpClient_->PostJsonAsync(environment_->SaveUrl(), std::move(request), timeoutSeconds,
                                                             environment_->AuthToken());
            } catch (const std::exception& error) {
                result.Reason = TransportFailure(error);
            }
            // Without an answer the baseline stays as it was, and the next push compares against
            // it again.
            if (!answer) break;
            if (seeds_ != seedsBefore) {
                // The player logged in or started over meanwhile: this answer is about a record that is no longer theirs.
                result.Status = answer->Status;
                result.Reason = "Unexpected";
                break;
            }
            form = OnAnswer(form, current, *answer, result);
        }
    } catch (const std::exception& error) {
        ::Log::Error("The save sync failed: {}", error.what());
        Log("Error", TypeName(error));
        result.Ok = false;
        result.Reason = "Unexpected";
    }
    co_return result;
}

// The order of the tests matters: first the reasons to send nothing, then those for a full save,
// and a patch only if none of them holds. A patch needs a snapshot to start from, so that test
// comes before Generate.
ServerDataSyncLayer::Form ServerDataSyncLayer::Decide(const Json& current, Json& patch, PushResult& result) {
    if (current.IsNull()) {
        Log("NullData", "currentJNull");
        result.Reason = "NullData";
        return Form::None;
    }
    if (!snapshot_.IsNull() && snapshot_ == current) {
        Log("NoChange", "snapshotDeepEqualsCurrent");
        result.Ok = result.Skipped = true;
        result.Reason = "NoChange";
        result.Version = version_;
        return Form::None;
    }
    auto level = TryGetLevel(current);
    // With a bypass level of 40, a record at level 39 is held back and one at 40 is sent. A record
    // whose level can't be read is sent as well. Ok stays false, since the server doesn't hold
    // this record.
    if (bypassSavesUntilLevel_ >= 1 && level && *level < bypassSavesUntilLevel_) {
        Log("BypassedAfterIgnored", "belowBypassLevel", 0, {}, {},
            "currentLevel=" + std::to_string(*level) + ";bypassUntil=" + std::to_string(bypassSavesUntilLevel_));
        result.Skipped = true;
        result.Reason = "BypassedAfterIgnored";
        return Form::None;
    }

    int fullSize = ByteSize(current);
    if (snapshot_.IsNull()) {
        Log("Full", "noSnapshot", fullSize, fullSize);
        return Form::Full;
    }
    // Only accepted patches count, so after 50 of them the next push that has something to send is
    // full. An accepted full save starts the count again.
    if (pushesSinceFullSave_ >= MaxPushesBeforeFullSave) {
        Log("Full", "periodic", fullSize, fullSize, {},
            "pushesSinceFullSave=" + std::to_string(pushesSinceFullSave_) + ";max=" + std::to_string(MaxPushesBeforeFullSave));
        return Form::Full;
    }
    try {
        patch = MergePatchGenerator::Generate(snapshot_, current);
    } catch (const std::exception& error) {
        // A patch that lacks changes would be taken for the whole truth once the server accepts it.
        ::Log::Error("What changed in the record can't be told: {}", error.what());
        Log("Full", "patchFailed", fullSize, fullSize);
        return Form::Full;
    }
    int patchSize = ByteSize(patch);
    // A patch as large as the record still goes out as a patch; only a larger one gives way.
    if (patchSize > fullSize) {
        Log("Full", "patchLargerThanFull", fullSize, fullSize, {}, "patchSize=" + std::to_string(patchSize));
        return Form::Full;
    }
    // The share is a whole percentage: 100 bytes of 3000 are logged as 3. The test for an empty
    // size keeps the division from dividing by zero.
    Log("Patch", "patchOfFull", patchSize, fullSize, fullSize < 1 ? 0.0f : float(std::nearbyint(patchSize * 100.0 / fullSize)));
    return Form::Patch;
}

// Going through Json puts the user id in quotes and escapes it. The base version tells the server
// which record the content builds on; it is 0 after a Reset.
std::string ServerDataSyncLayer::Request(const char* member, const Json& content) const {
    return "{\"userId\":" + Json(environment_->UserId()).Text() + ",\"baseVersion\":" + std::to_string(version_) + ",\"" +
           member + "\":" + content.Text() + "}";
}

// Gives Full only when a patch was refused over its level; every other answer ends the push. A
// body that is no object reads as one without members, so its reason is empty.
ServerDataSyncLayer::Form ServerDataSyncLayer::OnAnswer(Form sent, const Json& current, const SyncHttpResponse& answer,
                                                        PushResult& result) {
    result.Status = answer.Status;
    Json body = ParseObject(answer.Body);
    std::string reason(body["reason"].TextView());
    // A 200 that isn't the server's own, such as a hotel's sign-in page, must not count: the next patch would build on a record
    // that the server doesn't have.
    if (answer.Status == 200 && (body.IsObject() || answer.Body.empty())) {
        if (const std::optional<int> version = Whole(body["version"])) {
            OnSuccessfulSave(current, *version, sent == Form::Patch);
        } else {
            // A patch on a guessed version could land on another record than it was made for: the next push sends all.
            const int guess = version_ + 1;
            Reset();
            version_ = guess;
        }
        result.Ok = true;
        result.Version = version_;
    } else if (answer.Status == 409 && reason == "IGNORED") {
        OnIgnored(body, result);
    } else if (answer.Status == 409 && reason == "LEVEL_PRIORITY" && sent == Form::Patch) {
        // Tied to a sent patch, so a full save refused for the same reason can't go round in
        // circles.
        int size = ByteSize(current);
        Log("Full", "409LevelPriorityRetry", size, size);
        return Form::Full;
    } else {
        // A 503 gives "ServerError"; a 401, or a 409 with another reason, gives "Unexpected".
        result.Reason = answer.Status >= 500 ? "ServerError" : "Unexpected";
    }
    return Form::None;
}

// Makes the record just sent the new baseline, in memory and on disk. It leaves the seed counter
// alone, because this baseline comes from the push itself.
void ServerDataSyncLayer::OnSuccessfulSave(const Json& record, int newVersion, bool isPatch) {
    snapshot_ = record;
    version_ = newVersion;
    pushesSinceFullSave_ = isPatch ? pushesSinceFullSave_ + 1 : 0;
    bypassSavesUntilLevel_ = 0;
    SyncSnapshotStore::Save(snapshot_, version_);
}

// A server with an older version than ours has lost track of the baseline, so that is dropped and
// the next push sends all. Otherwise the server's level becomes the bar that a record must reach
// before it is sent. With version 12 here, a server at 9 causes a reset.
void ServerDataSyncLayer::OnIgnored(const Json& answer, PushResult& result) {
    auto serverLevel = Whole(answer["serverLevel"]);
    auto serverVersion = Whole(answer["serverVersion"]);
    result.ServerLevel = serverLevel.value_or(0);
    result.ServerVersion = serverVersion.value_or(0);
    result.Reason = "Ignored";

    // Kept because Reset clears the version. For the same reason the log call below doesn't go
    // through Log, which would report the version after the reset.
    int sentVersion = version_;
    bool isServerBehind = serverVersion && *serverVersion < version_;
    if (isServerBehind)
        Reset();
    else if (serverLevel)
        bypassSavesUntilLevel_ = *serverLevel;

    if (!analytics_) return;
    analytics_->LogSyncDecision("Ignored", "409Ignored", 0, sentVersion, {}, {},
                                "serverLevel=" + OrNone(serverLevel) + ";serverVersion=" + OrNone(serverVersion) +
                                    ";reset=" + (isServerBehind ? "True" : "False"));
}

// Changes memory only: the stored file and the bypass level stay as they are. Raising the counter
// makes a push that is waiting for its answer discard it.
void ServerDataSyncLayer::SeedSnapshot(const Json& record, int initialVersion) {
    ++seeds_;
    snapshot_ = record;
    version_ = initialVersion;
    pushesSinceFullSave_ = 0;
}

bool ServerDataSyncLayer::LoadPersistedSnapshot() {
    int stored;
    Json record = SyncSnapshotStore::LoadSnapshotJObject(stored);
    // Nothing stored leaves the present baseline untouched.
    if (record.IsNull()) return false;
    SeedSnapshot(record, stored);
    return true;
}

// Also lifts the bypass, which SeedSnapshot doesn't, so a new start isn't held back by an earlier
// player's level.
void ServerDataSyncLayer::Reset() {
    SeedSnapshot(nullptr, 0);
    bypassSavesUntilLevel_ = 0;
    SyncSnapshotStore::Delete();
}

// Counts the bytes of the JSON text, so a letter outside ASCII counts more than once.
int ServerDataSyncLayer::ByteSize(const Json& document) { return document.IsNull() ? 0 : int(document.Text().size()); }

void ServerDataSyncLayer::Log(const char* decision, const std::string& reason, int sentBytes, std::optional<int> fullBytes,
                              std::optional<float> percent, std::optional<std::string> detail) {
    if (analytics_) analytics_->LogSyncDecision(decision, reason, sentBytes, version_, fullBytes, percent, std::move(detail));
}

}
