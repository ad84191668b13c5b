#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/time/Task.h"

struct HttpField {
    std::string Name;
    std::string Value;
    std::string FileName;  // set when the value is sent as a file
};

// What is asked of a server. With a body or a form it is a POST, otherwise a GET.
struct HttpRequest {
    std::string Url;
    std::vector<std::pair<std::string, std::string>> Headers;
    std::string Body;
    std::vector<HttpField> Form;
    double TimeoutSeconds = 0;    // for the whole request; 0 waits as long as it takes
    std::string ToFile;           // a path for Files: the answer goes there once it is complete, and not into Text
    std::string Method;           // when neither GET nor POST will do
    size_t MostBytes = SIZE_MAX;  // a larger file is BadData

    // A POST with this JSON text as its body.
    static HttpRequest Json(std::string url, std::string json, double timeoutSeconds = 0);
};

enum class HttpResult {
    Success,
    NoConnection,  // the server wasn't reached, didn't answer in time, or the request was aborted
    HttpError,     // it answered with a status of 400 or more; Text has what it said
    BadData,       // the answer can't be decoded or stored, or it is too large for a text (32 MB)
};

struct HttpAnswer {
    HttpResult Result = HttpResult::Success;
    int Status = 0;
    std::string Text;   // the body, whatever it is
    std::string Error;  // "Request timeout", "HTTP/1.1 404 Not Found"; empty after a success
    std::vector<std::pair<std::string, std::string>> Headers;

    explicit operator bool() const { return Result == HttpResult::Success; }
    std::string_view Header(std::string_view name) const;  // in any letter case; empty when it is missing
};

// A request that is under way. `HttpAnswer answer = co_await Http::Send({.Url = url});` waits for it. Letting go of the last
// handle aborts it, as does ending the task that holds it.
class HttpCall {
public:
    HttpCall() = default;

    explicit operator bool() const { return state_ != nullptr; }
    bool IsDone() const;
    // How much of the answer has arrived, from 0 to 1; 0 while its length isn't known.
    float Progress() const;
    int64_t ReceivedBytes() const;
    // Ends it with NoConnection and "Request aborted".
    void Abort();
    // The answer, once it is done.
    const HttpAnswer& Answer() const;
    // Waits for the answer, and tells the progress in every frame until then.
    Task<HttpAnswer> Follow(std::function<void(float)> onProgress) const;

    struct State;
    struct Awaiter {
        std::shared_ptr<State> state;
        bool await_ready() const noexcept;
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> task) {
            task.promise().routine->WaitFor(Done());
        }
        HttpAnswer await_resume() const;

    private:
        Signal& Done() const;
    };
    Awaiter operator co_await() const { return {state_}; }

    explicit HttpCall(std::shared_ptr<State> state) : state_(std::move(state)) {}

private:
    std::shared_ptr<State> state_;
};

namespace Http {

[[nodiscard]] HttpCall Send(HttpRequest request);

// Text as a part of an address: "a b&c" is "a%20b%26c".
std::string Escape(std::string_view text);
std::string Unescape(std::string_view text);

// What is asked of one server ("https://files.example") goes to another from now on: to its stand-in, while addresses that are
// stored stay as they are. An empty `to` ends it.
void Divert(std::string server, std::string to);

// The next request whose address ends like this takes so long by the engine's clock, with even progress: a slow line for stories.
void SlowDown(std::string ending, double seconds);

// Answers requests in place of the network: tests of what servers rarely do. An answer that comes later than the request's
// time-out is a time-out. A handler that gives nothing lets the request through; an empty handler ends it.
struct Reply {
    HttpAnswer Answer;
    double AfterSeconds = 0;  // by the engine's clock
};
void AnswerWith(std::function<std::optional<Reply>(const HttpRequest&)> handler);

}
