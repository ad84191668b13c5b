#pragma once

#include <memory>
#include <optional>

#include "engine/data/JsonDocument.h"
#include "engine/time/Task.h"
#include "game/playerdata/sync/PushResult.h"
#include "game/playerdata/sync/SyncHost.h"

namespace Dozarodev::Sync {

// Keeps the server's copy of the player's record up to date with as few bytes as possible: it sends what changed since
// the server last took the record, and the whole record from time to time or when the server asks for it.
class ServerDataSyncLayer {
public:
    using PushResult = Sync::PushResult;

    static inline ServerDataSyncLayer* Instance = nullptr;

    // `analytics` may be absent.
    ServerDataSyncLayer(std::unique_ptr<ISyncHttpClient> httpClient, std::unique_ptr<ISyncEnvironment> environment,
                        std::unique_ptr<ISyncAnalytics> analytics);
    ~ServerDataSyncLayer();
    ServerDataSyncLayer(const ServerDataSyncLayer&) = delete;

    bool IsEnabled = false;  // the game's own switch, which saves the older way while it is off
    const int MaxPushesBeforeFullSave = 50;

    // One push at a time. Never fails: the result tells.
    Task<PushResult> PushAsync(Json current, int timeoutSeconds);

    void SeedSnapshot(const Json& record, int initialVersion);
    bool LoadPersistedSnapshot();
    void Reset();

    static int ByteSize(const Json& document);

private:
    enum class Form { None, Patch, Full };

    // Each tells what to send next.
    Form Decide(const Json& current, Json& patch, PushResult& result);
    Form OnAnswer(Form sent, const Json& current, const SyncHttpResponse& answer, PushResult& result);

    std::string Request(const char* member, const Json& content) const;
    void OnSuccessfulSave(const Json& record, int newVersion, bool isPatch);
    void OnIgnored(const Json& answer, PushResult& result);
    void Log(const char* decision, const std::string& reason, int sentBytes = 0, std::optional<int> fullBytes = {},
             std::optional<float> percent = {}, std::optional<std::string> detail = {});

    std::unique_ptr<ISyncHttpClient> httpClient_;
    std::unique_ptr<ISyncEnvironment> environment_;
    std::unique_ptr<ISyncAnalytics> analytics_;

    Json snapshot_;    // the record that the server last took; null when there is none
    int version_ = 0;  // the server's number for it
    int pushesSinceFullSave_ = 0;
    int seeds_ = 0;                  // counts the baselines that came from outside, such as another account's
    int bypassSavesUntilLevel_ = 0;  // 0: off; otherwise the server is ahead, and nothing is sent below this level
};

}
