#include "tests/backend/GameClient.h"

#include <httplib.h>

#include "backend/Content.h"
#include "engine/data/Cipher.h"

using Reply = GameClient::Reply;

static Reply Send(const GameClient& client, const char* method, const std::string& path, const std::string& body) {
    httplib::Client line("127.0.0.1", client.Port);
    line.set_read_timeout(3);
    httplib::Request request;
    request.method = method;
    request.path = path;
    request.body = body;
    request.headers = {{"Content-Type", "application/json"}, {"Authorization", client.Token}};
    auto answer = line.send(request);
    return answer ? Reply{answer->status, answer->body} : Reply{};
}

Reply GameClient::Get(const std::string& path, const std::string& body) const { return Send(*this, "GET", path, body); }
Reply GameClient::Post(const std::string& path, const std::string& body) const { return Send(*this, "POST", path, body); }

Json GameClient::Login(const Json& record, const std::string& type, const std::string& id) {
    Reply reply = Post("/auth/v2/login", Json::Object({{"deviceId", Device},
                                                       {"loginType", type},
                                                       {"gid", type == "gmail" ? id : ""},
                                                       {"fbid", type == "FB" ? id : ""},
                                                       {"appleid", ""},
                                                       {"isGameDataChanged", "True"},
                                                       {"gameData", record.IsNull() ? "" : record.Text()}}));
    Json settings = Backend::ReadContent("settings.json");
    std::string text =
        Cipher::Decrypt(FromBase64(reply.Body), settings["save_key"].TextView(), FromBase64(settings["save_iv"].TextView()));
    Json data = Json::Parse(text)["data"];
    if (data.Has("token")) Token = data["token"].AsText();
    return data;
}

Reply GameClient::SavePatch(int64_t base, const Json& patch) const {
    return Post("/users/v2/syncSave", Json::Object({{"userId", Device}, {"baseVersion", base}, {"patch", patch}}));
}

Reply GameClient::SaveWhole(int64_t base, const Json& record) const {
    return Post("/users/v2/syncSave", Json::Object({{"userId", Device}, {"baseVersion", base}, {"gameData", record}}));
}

Json RecordAt(int level, int coins) {
    return Json::Object({{"ConstantData", Json::Object({{"CurrentLevelIndex", level}, {"TotolCoins", coins}})}});
}
