#pragma once
#include <map>
#include <stdexcept>
#include <string>

#include "engine/data/DateTime.h"

class Json;

namespace Backend {

class Database;

// One request of the game, as the code that answers it sees it. What it changes in the store lasts only when it is
// answered: a refusal or any other exception takes all of it back.
struct Call {
    Database& Store;
    DateTime Now;
    std::string Path;
    std::string Body;
    std::string Token;   // the login token that came along, if any
    int64_t Player = 0;  // the account it belongs to; 0: none
    std::string Device;  // the device that logged in with it

    Json Document() const;                            // the body; refuses what is no JSON object
    std::map<std::string, std::string> Form() const;  // the body's texts, sent as a form or as JSON
};

struct Answer {
    std::string Body;
    int Status = 200;
    std::string Type = "application/json";
};

// {"status": "Success", "data": ...}, as the game expects it nearly everywhere.
Answer Success(Json data);
Answer Success();

struct Refusal : std::runtime_error {
    explicit Refusal(int status, const std::string& why) : std::runtime_error(why), Status(status) {}
    int Status;
};

}
