#include "game/playerdata/ServerConfig.h"

#include "game/foundation/constants/Server.h"

using Constants::API::BASE_URL;
using ServerDataConfig::LoginType;
using ServerDataConfig::ServerMode;

void ServerConfig::SetAddresses() {
    const std::string& server = BASE_URL();
    LOCAL_API = API = server + "/auth/v2/login";
    SIGNOUT_AND_SWITCH_API = server + "/users/v2/signoutAndSwitch";
    LOCAL_API_SAVE = API_SAVE = server + "/users/v2/saveAdduser";
    LOCAL_API_SYNC_SAVE = API_SYNC_SAVE = server + "/users/v2/syncSave";
    API_LEADERBOARD = server + "/leaderBoard/leaderBoard";
    API_GET_EVENTS = server + "/event";
    API_GET_CURRENT_SERVER_TIME = server + "/event/get-current-time";
    API_SAVE_FCM_TOKEN = server + "/users/v2/saveFCMToken";
    API_RESET_FCM_TOKEN = server + "/users/v2/resetFCMToken";
    GET_VOZUD_CHALLENGE = server + "/vozud-challenge/v2";
    START_VOZUD_CHALLENGE = server + "/vozud-challenge/v2/start";
    EXPAND_VOZUD_CHALLENGE = server + "/vozud-challenge/v2/expand/v2";
    COMPLETE_VOZUD_CHALLENGE = server + "/vozud-challenge/v2/complete";
    START_VOZUD_CHALLENGE_V3 = server + "/vozud-challenge/v3/join";
    GET_VOZUD_CHALLENGE_V3 = server + "/vozud-challenge/v3";
    COMPLETE_VOZUD_CHALLENGE_V3 = server + "/vozud-challenge/v3/complete";
    TRAIN_RACE_BOTS = server + "/train-race/bots";
    ACKNOWLEDGE_REWARD_COLLECT = server + "/users/v2/acknowledgeReward";
    ACKNOWLEDGE_NO_ADS_OFFER_SEEN = server + "/users/v2/acknowledgeNoAdsOfferSeen";
    ACKNOWLEDGE_DYNAMIC_VOZUD_OFFER_SEEN = server + "/users/v2/acknowledgeDynamicVozudOfferSeen";
    ADD_DEVICE_ID_MIGRATION = server + "/migrate/addDeviceId";
    USER_PROFILE_DATA = server + "/users/v2/userProfile";
    PUZZLE_HISTORY_SAVE = server + "/puzzle-history/save/v2";
    STAMP_HISTORY_SAVE = server + "/stamp-history/save";
    DELETE_ACCOUNT_V2_API = server + "/users/v2/delete-request-v2";
    GLOBAL_LEADERBOARD_DATA = server + "/user/globalLeaderboard";
    VEZAV_OREREZ_JOIN = server + "/kings-league/join";
    VEZAV_OREREZ_LEADERBOARD = server + "/kings-league/get-leaderboard-details";

    if (Server == ServerMode::Live) return;
    API = LOCAL_API;
    API_SAVE = LOCAL_API_SAVE;
    API_SYNC_SAVE = LOCAL_API_SYNC_SAVE;
}

std::vector<HttpField> ServerConfig::CreateForm(LoginType LoginMediaum, const std::string& LoginID, bool is_gamedata_update,
                                                const std::string& gamedata) const {
    std::vector<HttpField> form{{"deviceId", DeviceID}};
    switch (LoginMediaum) {
        case LoginType::Guest: form.push_back({"loginType", "guest"}); break;
        case LoginType::Google: form.insert(form.end(), {{"gid", LoginID}, {"loginType", "gmail"}}); break;
        case LoginType::Facebook: form.insert(form.end(), {{"fbid", LoginID}, {"loginType", "FB"}}); break;
        case LoginType::Apple: form.insert(form.end(), {{"appleid", LoginID}, {"loginType", "apple"}}); break;
    }
    if (is_gamedata_update)
        form.insert(form.end(), {{"isGameDataChanged", "True"}, {"gameData", gamedata}, {"userName", LoginData.Name}});
    return form;
}

HttpRequest ServerConfig::FormRequest(std::string url, const std::vector<HttpField>& form, int timeout) {
    std::string body;
    for (const HttpField& field : form)
        body += (body.empty() ? "" : "&") + Http::Escape(field.Name) + "=" + Http::Escape(field.Value);
    // The server expects the form under this type.
    HttpRequest request = HttpRequest::Json(std::move(url), std::move(body), timeout);
    request.Headers.emplace_back(Constants::API::Header::Authorization, GetAuthToken());
    return request;
}
