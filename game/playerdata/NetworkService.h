#pragma once

#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/net/Http.h"
#include "engine/time/Task.h"

// Every ordinary talk with the game server: a question or a JSON document goes out with the player's login, and a text comes
// back.
namespace NetworkService {

// The only way a call fails: no connection, no answer in time, or a refusal.
struct NetworkError : std::runtime_error {
    explicit NetworkError(const std::string& message, int status = 0) : std::runtime_error(message), Status(status) {}
    int Status;  // of a refusal
};

using Headers = std::vector<std::pair<std::string, std::string>>;

// `queryParams` is a JSON object of texts, or empty.
Task<std::string> GetAsync(std::string url, std::string queryParams = "", Headers headers = {});
Task<std::string> PostJsonAsync(std::string url, std::string json, Headers headers = {});

// Any other request. Analytics hear from `functionName` when it goes out and how it ends.
Task<HttpAnswer> SendAsync(std::string functionName, HttpRequest request);

std::string AppendQueryParams(std::string url, const Headers& parameters);

}
