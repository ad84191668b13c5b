#include "game/social/signin/LoginConfig.h"

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/abtest/Records.h"
#include "game/analytics/AnalyticsSDK.Extras.h"
#include "game/events/EventHelper.h"
#include "game/events/EventManager.h"
#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/experiments/ABTestHelper.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extends.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/Experiments.h"
#include "game/foundation/constants/Files.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/GamePlayerPrefs.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/screens/ProcessConfig.h"
#include "game/social/LoginUserInfo.h"

using namespace Constants;
using namespace Constants::PlayerPrefsKeys;

static void ForgetEvents() {
    if (ZerirarCastleEventController::Instance) ZerirarCastleEventController::Instance->UnsubscribeTimers();
    if (EventManager::Instance) EventManager::Instance->DisableEvents();
    EventHelper::DeleteEventsFile(File::GetFilePath(File::EventsPath));
}

// A new account begins with this record. The device's language goes along, but not who the last player was and what they
// finished.
static void ForgetPerson(ServerDataConfig::ServerData& record, LoginConfig::LoginType next) {
    ServerDataConfig::UserProfile& profile = *record.UserProfileData;
    profile = {.Language = profile.Language, .DeviceLanguage = profile.DeviceLanguage};
    if (next != LoginConfig::LoginType::Apple) *record.LoginUserInfo = {};
    record.PendingPuzzleHistories.clear();
    record.PendingStampHistories.clear();
    Files::Delete(File::GetFilePath(File::ProfileImage));  // it stands in for a photo that can't be fetched
}

static void ForgetRecord(LoginConfig::LoginType next) {
    // The token is still the last player's: until the answer is there, no save may take the empty record to their account.
    FirebaseConfig::Instance->IsGameActivated = false;
    ServerConfig& player = *ServerConfig::Instance;
    player.ResetUser();
    ForgetPerson(*player.ServerData, next);
    // With its last good copy: found after a failed or damaged write, the last player's record would pass for the next one's.
    Files::Delete(FileHandler::GetPath(StaticData::ServerData, StaticData::ServerData));
    player.SaveLocalData();
}

static void ForgetPreferences() {
    const std::string guestName = Preferences::GetText(StaticData::GuestUserName, "Guest");
    const std::string playerId = Preferences::GetText(StaticData::UserUniqueID);
    const std::string token = Preferences::GetText(TOKEN);
    const std::string login = ToJson(ServerConfig::Instance->LoginData);
    const auto analytics = AnalyticsSDK::GetAllPlayerPrefs();
    const auto experiments = ABTestHelper::GetAllPlayerPrefs();
    const auto device = GamePlayerPrefs::Read();
    const int isSigningIn = Preferences::GetInt(IS_USER_IN_SIGN_IN_PROCESS);

    Preferences::Together([&] {
        Preferences::DeleteAll();

        Preferences::SetInt(IS_USER_IN_SIGN_IN_PROCESS, isSigningIn);
        ExperimentHelper::SetIsUserInSignInProcess(isSigningIn == 1);
        AnalyticsSDK::SetAllPlayerPrefs(analytics);
        ABTestHelper::SetAllPlayerPrefs(experiments);
        device.Write();
        Preferences::SetText(StaticData::GuestUserName, guestName);
        Preferences::SetText(StaticData::LoginCredential, login);
        Preferences::SetText(StaticData::UserUniqueID, playerId);
        Preferences::SetText(TOKEN, token);
        Preferences::SetInt(StaticData::IsAccepted, 1);
        ExperimentHelper::SetCurrentAppVersion("");
        Extends::SetGameData();  // the next start is no fresh install
    });
    Preferences::Save();
}

// The challenge's manager, which keeps a copy, has left with the other lasting objects.
static void ForgetChallengeRoster() {
    Files::TryWrite(FileHandler::GetPath(ABTestVariables::VozudChallengeDataFileName, ABTestVariables::FolderName), "{}");
}

void LoginConfig::ResetGame(LoginType login, const std::string& id) {
    ProcessConfig::Instance->IsRebooting = true;
    ForgetEvents();
    ForgetRecord(login);
    ForgetPreferences();
    ForgetChallengeRoster();
    OnSignOutData(login, id);
}
