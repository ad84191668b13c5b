/*
 * Saves the player record on the device and sends it to the server. SaveGlobalData writes locally
 * first, then hands over to the sync layer, or to an upload of the whole record if that layer is
 * switched off. SaveDataWithAction takes the upload directly and reports the outcome to its
 * caller. IsRequestActive is raised before a request starts and lowered by the task that carries
 * it out; RecoverStuckFlag lowers it if that doesn't happen in time. The wallet and the encrypted
 * timestamps at the end are independent of this.
 */
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/OneSave.h"

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/time/Clock.h"
#include "engine/time/Workers.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Balance.h"
#include "game/foundation/DateTimeUtils.h"
#include "game/foundation/EncryptionandDecryption.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/SyncDecisionAnalytics.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/sync/ServerDataSyncLayer.h"
#include "game/playerdata/sync/SyncSnapshotStore.h"

using namespace Constants;
using AnalyticsSDK::Now, NetworkData::CanReachServer;

// Does nothing while OneSave is under way. AroundWriting has to be called both before and after
// the writing, so a new way out of this method must not skip the second call.
void ServerConfig::SaveLocalData() {
    if (OneSave::IsUnderWay()) return;
    auto save = [this] { return FileHandler::SaveToJSON(*ServerData, StaticData::ServerData, StaticData::ServerData); };
    OneSave::AroundWriting();
    OneSave::HasFailed = !save();
    if (OneSave::HasFailed) {
        // On a full disk the record takes the place of what only makes the saves on the server smaller.
        Dozarodev::Sync::SyncSnapshotStore::Delete();
        // There is one retry. HasFailed stays true if it fails as well, and the method itself
        // tells the caller nothing.
        OneSave::HasFailed = !save();
    }
    OneSave::AroundWriting();
}

void ServerConfig::SaveGlobalData(int timeout) {
    if (OneSave::IsUnderWay()) return;
    if (timeout == 0) timeout = API::TIMEOUT_IN_SECONDS;
    // Comes before the check of IsRequestActive below; otherwise a flag left behind would keep
    // this save, and those after it, from going online.
    RecoverStuckFlag();
    if (!ServerDataConfig::IsGameActive()) return;  // the record isn't the player's yet
    SaveLocalData();
    Workers::Do(Files::Flush);  // what was won or bought outlives an empty battery
    // While a request is under way, the server learns of the change with the next save, which tells all that it doesn't know.
    if (!CanReachServer() || IsRequestActive) return;

    // Raised before either task starts, so a save asked for in the meantime stays local.
    BeginRequest();
    if (!syncLayer) CreateSyncLayer();
    // CreateSyncLayer enables the layer, so the upload of the whole record is for a layer that was
    // disabled afterwards.
    if (syncLayer->IsEnabled)
        Start(SaveGlobalDataViaSyncLayer(timeout));
    else
        UploadRecord("legacyPath(syncLayerDisabled)", nullptr, timeout);
}

// The flag and its time belong together: RecoverStuckFlag won't clear a flag for which no start
// was noted.
void ServerConfig::BeginRequest() {
    IsRequestActive = true;
    lastRequestStartTime_ = Clock::RealNow();
}

// Clears the flag once it is older than twice the standard timeout. If that timeout were 30
// seconds, a flag raised 61 seconds ago would go and one raised 60 seconds ago would stay. No
// timer runs this; it happens when the next global save is asked for.
void ServerConfig::RecoverStuckFlag() {
    const double allowed = 2 * API::TIMEOUT_IN_SECONDS;
    if (!IsRequestActive || lastRequestStartTime_ <= 0 || Clock::RealNow() - lastRequestStartTime_ <= allowed) return;
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = "SaveGlobalData",
                                                                          .phylum = "StuckFlagRecovered",
                                                                          .analyticsClass = "",
                                                                          .order = "",
                                                                          .family = AnalyticsSDK::NowText()});
    IsRequestActive = false;
}

// ---- The older way, with the whole record ----

void ServerConfig::SaveDataWithAction(std::function<void(bool)> action) {
    if (ServerDataConfig::IsGameActive()) SaveLocalData();
    if (!ServerDataConfig::IsGameActive() || !CanReachServer()) {
        // Called at once, before this method returns, so the caller must be ready for its action
        // by then.
        if (action) action(false);
        return;
    }
    // Unlike SaveGlobalData, this doesn't hold back for a request under way: the upload aborts an
    // earlier upload and takes its place.
    BeginRequest();
    UploadRecord("SaveDataWithAction(legacyPath)", std::move(action), 0);
}

void ServerConfig::UploadRecord(const char* reason, std::function<void(bool)> action, int timeout) {
    // Turned into text before the task starts, so changes made during the request aren't part of
    // it and need another save.
    const std::string record = ToJson(*ServerData);
    const int size = static_cast<int>(record.size());
    SyncDecisionAnalytics::Log("Full", reason, size, -1, size);
    auto form = CreateForm(ServerDataConfig::GetLoginMode(), ServerDataConfig::GetUserLoginID(), true, record);
    Run(CreateUpdateDataWebRequest(std::move(form), std::move(action), timeout));
}

Task<> ServerConfig::CreateUpdateDataWebRequest(std::vector<HttpField> form, std::function<void(bool)> action, int timeout) {
    static constexpr auto name = "ServerConfig.CreateUpdateDataWebRequest";
    const char* checkpoint = "start";
    bool finished = false;
    if (updaterequest_) updaterequest_.Abort();
    // Tells uploads apart. If upload 1 ends after upload 2 has begun, 1 no longer equals uploads_,
    // and its cleanup leaves the request and the flag to upload 2.
    const int number = ++uploads_;

    // Its destructor runs however the task ends, by an exception too. It holds references to
    // checkpoint and finished to see their latest values, so both must be declared before it.
    struct Finally {
        ServerConfig& client;
        const int number;
        const char*& checkpoint;
        const bool& finished;
        ~Finally() {
            if (!finished)
                AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = name,
                                                                                      .phylum = "Finally",
                                                                                      .analyticsClass = "",
                                                                                      .order = checkpoint,
                                                                                      .family = AnalyticsSDK::NowText()});
            if (number != client.uploads_) return;  // a later upload took its place
            client.updaterequest_ = {};
            client.IsRequestActive = false;
        }
    } finally{*this, number, checkpoint, finished};

    const int64_t startTime = Now();
    // Remembered before the wait, to be compared with the login that is current when the answer
    // arrives.
    const std::string login = GetAuthToken();
    AnalyticsSDK::LogAPIEvent(name, API_SAVE, API::Result::INITIATED);
    // The member shares the call so that the next upload can abort it.
    HttpCall call = updaterequest_ = Http::Send(FormRequest(API_SAVE, form, timeout == 0 ? API::TIMEOUT_IN_SECONDS : timeout));
    checkpoint = "sent update request";
    HttpAnswer answer = co_await call;

    bool isAccepted = false;
    if (!answer) {
        checkpoint = "error in updaterequest";
        AnalyticsSDK::LogAPIEvent(name, API_SAVE, API::Result::FAILURE, answer.Error, startTime);
    } else {
        checkpoint = "response success in updaterequest";
        AnalyticsSDK::LogAPIEvent(name, API_SAVE, API::Result::SUCCESS, "", startTime);
        try {
            const Json body = Json::Parse(answer.Text);
            // An HTTP success isn't enough; the server must also say that it took the record. If
            // the body can't be parsed, this stays false.
            isAccepted = body["text"].TextView() == "Success";
            const bool isSamePlayer = login == GetAuthToken();  // they may have signed out meanwhile
            // The unique id belongs to the login that sent the record, so it isn't stored for
            // another one.
            if (isAccepted && isSamePlayer && body["uniqueId"].Count() > 0)
                Preferences::SetText(StaticData::UserUniqueID, body["uniqueId"][0].AsText());
            checkpoint = "checking currentTime in data";
            if (const std::string time(body["data"]["currentTime"].TextView()); !time.empty()) {
                checkpoint = "Setting currentTime in game clock";
                TimeManager::Instance->SetGameClockFromServerTime(time, true);
            }
        } catch (const BadJson& problem) {
            AnalyticsSDK::LogException(problem, name);  // whoever answered, it wasn't the game server
        }
        checkpoint = "checking action";
    }
    // Runs while IsRequestActive is still set, as the flag falls when the task ends. If the action
    // throws, finished stays false and the cleanup reports the last checkpoint.
    if (action) action(isAccepted);
    finished = true;
}

// ---- The wallet ----

void ServerConfig::SaveCoins(int value) { AddTo(ServerData->ConstantData->TotolCoins, value); }

// Adds before raising the event, so listeners find the new total in the record.
void ServerConfig::UpdateCoins(int value, bool textScale) {
    SaveCoins(value);
    OnCoinsUpdated(textScale);
}

// ---- Times among the preferences ----

DateTime ServerConfig::ReadTimestamp(const std::string& key, DateTime defaultValue) {
    return DateTimeUtils::ReadTimestamp(EncryptionandDecryption::getDecryptString(Preferences::GetText(key)), defaultValue);
}

// Stores the binary form of the time as encrypted text; ReadTimestamp undoes the two steps in
// reverse order.
void ServerConfig::WriteTimestamp(const std::string& key, DateTime time) {
    Preferences::SetText(key, EncryptionandDecryption::getEncryptString(std::to_string(time.ToBinary())));
}
