#pragma once
#include <string>

#include "engine/data/JsonDocument.h"

// One device that talks to the server as the game does.
struct GameClient {
    // Status 0: the line broke.
    struct Reply {
        int Status = 0;
        std::string Body;
        Json Document() const { return Json::Parse(Body); }
    };

    int Port;
    std::string Device;
    std::string Token;

    Reply Get(const std::string& path, const std::string& body = "") const;
    Reply Post(const std::string& path, const std::string& body) const;
    Reply Post(const std::string& path, const char* body) const { return Post(path, std::string(body)); }
    Reply Post(const std::string& path, const Json& body) const { return Post(path, body.Text()); }

    // Logs in as this device's guest, or with a social account, and keeps the token.
    Json Login(const Json& record = nullptr, const std::string& type = "guest", const std::string& id = "");
    Reply SavePatch(int64_t base, const Json& patch) const;
    Reply SaveWhole(int64_t base, const Json& record) const;
};

// A player's record as far as the server looks into it.
Json RecordAt(int level, int coins = 0);
