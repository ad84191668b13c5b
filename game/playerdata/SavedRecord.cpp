#include "game/playerdata/SavedRecord.h"

#include <fmt/ranges.h>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Extends.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/StaticData.h"
#include "game/match/PersonalizerLevelTuning.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/playerdata/record/StarterPackData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/playerdata/record/VozudChallengeProgress.h"
#include "game/playerdata/record/VozudChallengeV3Progress.h"
#include "game/social/LoginUserInfo.h"

using ServerDataConfig::ServerData;

static void MakeMissing(auto&... section) { (Made(section), ...); }

// What the game uses without asking whether it is there
static void Complete(ServerData& record) {
    MakeMissing(record.ConstantData, record.CurrentData, record.Area, record.InAppPurchaseData, record.SpinData,
                record.HarvestData, record.StarterPackData, record.DailyBonusData, record.UserProfileData,
                record.VozudChallengeData, record.VozudChallengeV3Data, record.PersonalizedLevelTuningDetails,
                record.LoginUserInfo);
    MakeMissing(record.Area->AreaProgressData, record.SpinData->SpinRewards);
}

static bool IsRecord(const Json& document) {
    int64_t level;
    return document["ConstantData"]["CurrentLevelIndex"].Get(level) && level >= 0;
}

namespace SavedRecord {

Shared<ServerData> New() {
    auto record = MakeShared<ServerData>();
    Complete(*record);
    return record;
}

Shared<ServerData> From(const Json& document) {
    if (!IsRecord(document)) return nullptr;
    auto record = MakeShared<ServerData>();
    const std::vector<std::string> faults = FromJson(document, *record);
    if (!faults.empty())
        AnalyticsSDK::LogException(BadJson(fmt::format("Wrong values in the record: {}", fmt::join(faults, ", "))),
                                   "SavedRecord");
    Complete(*record);
    return record;
}

static Shared<ServerData> Read(const std::string& name) try {
    Json document;
    std::string problem = "it is no player's record";
    const auto content = Files::Read(FileHandler::GetPath(name, name), [&](const std::string& text) {
        try {
            document = Json::Parse(Extends::Decipher(text));
        } catch (const std::exception& error) {
            document = nullptr;
            problem = error.what();
        }
        return IsRecord(document);
    });
    if (IsRecord(document)) return From(document);
    if (content) AnalyticsSDK::LogException(std::runtime_error("The save can't be read: " + problem), "SavedRecord");
    return nullptr;
} catch (const std::exception& error) {
    AnalyticsSDK::LogException(error, "SavedRecord");
    return nullptr;
}

Shared<ServerData> ReadLocal() { return Read(StaticData::ServerData); }

Shared<ServerData> SearchData() {
    if (!Extends::IsGameData()) return nullptr;
    const Shared<ServerData> record = ReadLocal();
    return record ? record : Read(StaticData::LocalData);
}

}
