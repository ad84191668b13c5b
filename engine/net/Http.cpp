/*
 * Sends HTTP requests and gives back a call that can be awaited, polled or aborted. Send first
 * decides whether the answer is played by a coroutine (no internet, a handler's reply, or a slow
 * line that outlasts the time-out) or fetched by a Transfer. Both ways end in State::Finish, which
 * keeps the first answer and raises the signal that waiters listen to. Both hold the state only
 * weakly, so letting go of the last handle destroys it and aborts the request. The handler, the
 * diversion and the slow endings are shared by all requests.
 */
#include "engine/net/Http.h"

#include <map>

#include "engine/data/Files.h"
#include "engine/data/Names.h"
#include "engine/device/Device.h"
#include "engine/net/Transfers.h"
#include "engine/time/Clock.h"
#include "engine/time/Wait.h"
#include "engine/time/Workers.h"

struct HttpCall::State {
    std::shared_ptr<Transfer> OnNetwork;
    Running Played;  // an answer that a test gives
    Signal Ended;
    HttpAnswer Answer;
    bool Done = false;
    double SlowSince = 0, SlowSeconds = 0;

    ~State() { Abort(); }

    // Gives no answer by itself; HttpCall::Abort adds one. Stopping Played also keeps a transfer
    // that still waits in BeginAfter from starting.
    void Abort() {
        if (Done) return;
        if (OnNetwork) Transfers::Abort(*OnNetwork);
        Played.Stop();
    }
    // The answer and Done are set before the signal is raised, because whoever wakes reads them. A
    // second answer, such as the network's after an abort, is dropped.
    void Finish(HttpAnswer answer) {
        if (Done) return;
        Answer = std::move(answer);
        Done = true;
        Ended.Raise();
    }
};

namespace {

std::function<std::optional<Http::Reply>(const HttpRequest&)> handler;
std::string divertedServer, standIn;
std::map<std::string, double> slowEndings;

HttpAnswer Failed(const char* error) { return {.Result = HttpResult::NoConnection, .Error = error}; }

// Waits a frame even without a delay, so that the caller has the call in hand before it ends. A
// successful body goes to the file before Finish, so the file is there when waiters wake, and Text
// is left empty.
Task<> Play(std::weak_ptr<HttpCall::State> state, Http::Reply reply, std::string path) {
    if (reply.AfterSeconds > 0)
        co_await RealSeconds(reply.AfterSeconds);
    else
        co_await NextFrame();
    if (!path.empty() && reply.Answer) Files::Write(path, std::exchange(reply.Answer.Text, {}));
    if (auto call = state.lock()) call->Finish(std::move(reply.Answer));
}

// Taking the entry out makes it count for one request only. When several endings fit, the first in
// the map's alphabetical order is used.
double TakeSlowness(const std::string& url) {
    const auto slow = std::ranges::find_if(slowEndings, [&](const auto& one) { return url.ends_with(one.first); });
    return slow == slowEndings.end() ? 0 : slowEndings.extract(slow).mapped();
}

Task<> BeginAfter(double seconds, std::shared_ptr<Transfer> transfer) {
    co_await RealSeconds(seconds);
    Transfers::Begin(std::move(transfer));
}

// Holds its own copy of the call, which keeps the request alive while the task runs. The loop ends
// once the answer is there, so a last report of 1 isn't certain.
Task<HttpAnswer> Followed(HttpCall call, std::function<void(float)> onProgress) {
    while (onProgress && !call.IsDone()) {
        onProgress(call.Progress());
        co_await NextFrame();
    }
    co_return co_await call;
}

}

HttpRequest HttpRequest::Json(std::string url, std::string json, double timeoutSeconds) {
    return {.Url = std::move(url),
            .Headers = {{"Content-Type", "application/json"}},
            .Body = std::move(json),
            .TimeoutSeconds = timeoutSeconds};
}

std::string_view HttpAnswer::Header(std::string_view name) const {
    for (const auto& [key, value] : Headers)
        if (SameIgnoringCase(key, name)) return value;
    return {};
}

bool HttpCall::IsDone() const { return state_ && state_->Done; }

float HttpCall::Progress() const {
    if (IsDone()) return 1;
    // A slowed request shows elapsed time instead of bytes: 1 second into 4 gives 0.25.
    if (state_ && state_->SlowSeconds > 0)
        return std::min(1.0f, static_cast<float>((Clock::RealNow() - state_->SlowSince) / state_->SlowSeconds));
    int64_t expected = state_ && state_->OnNetwork ? state_->OnNetwork->Expected.load() : 0;
    return expected > 0 ? std::min(1.0f, static_cast<float>(ReceivedBytes()) / static_cast<float>(expected)) : 0;
}

int64_t HttpCall::ReceivedBytes() const { return state_ && state_->OnNetwork ? state_->OnNetwork->Received.load() : 0; }

void HttpCall::Abort() {
    if (!state_ || state_->Done) return;
    std::shared_ptr<State> kept = state_;  // whoever waits may let go of the call
    kept->Abort();
    kept->Finish(Failed("Request aborted"));
}

const HttpAnswer& HttpCall::Answer() const {
    if (!IsDone()) throw MissingReference("The answer of a request isn't there yet");
    return state_->Answer;
}

Task<HttpAnswer> HttpCall::Follow(std::function<void(float)> onProgress) const { return Followed(*this, std::move(onProgress)); }

// An empty call counts as ready, so that await_resume throws and Done() doesn't reach through a
// null state.
bool HttpCall::Awaiter::await_ready() const noexcept { return !state || state->Done; }
Signal& HttpCall::Awaiter::Done() const { return state->Ended; }

HttpAnswer HttpCall::Awaiter::await_resume() const {
    if (!state) throw MissingReference("A request is awaited that was never sent");
    return state->Answer;
}

HttpCall Http::Send(HttpRequest request) {
    auto state = std::make_shared<HttpCall::State>();
    std::string path = request.ToFile.empty() ? "" : Files::FullPath(request.ToFile);

    std::optional<Reply> reply;
    if (!Device::HasInternet())
        reply = Reply{Failed("Cannot connect to destination host")};
    else if (handler)
        reply = handler(request);
    // Read from the address as it was asked for, before any diversion, and used up even when a
    // handler answers.
    state->SlowSince = Clock::RealNow();
    state->SlowSeconds = TakeSlowness(request.Url);
    // A line slower than the time-out needs no network. With a time-out of 5 and a slowness of 8,
    // this reply is due after 8 seconds, and the next check turns it into "Request timeout" after
    // 5.
    if (!reply && request.TimeoutSeconds > 0 && state->SlowSeconds >= request.TimeoutSeconds)
        reply = Reply{{}, state->SlowSeconds};
    if (reply) {
        if (request.TimeoutSeconds > 0 && reply->AfterSeconds >= request.TimeoutSeconds)
            reply = Reply{Failed("Request timeout"), request.TimeoutSeconds};
        state->Played = Start(Play(state, std::move(*reply), std::move(path)));
        return HttpCall(state);
    }

    if (!standIn.empty() && request.Url.starts_with(divertedServer + "/")) request.Url.replace(0, divertedServer.size(), standIn);
    state->OnNetwork = std::make_shared<Transfer>();
    state->OnNetwork->Request = std::move(request);
    state->OnNetwork->FilePath = std::move(path);
    // The state owns the transfer, so a strong pointer here would form a circle and keep both
    // alive.
    state->OnNetwork->Done = [waiting = std::weak_ptr(state)](HttpAnswer answer) {
        if (auto call = waiting.lock()) call->Finish(std::move(answer));
    };
    if (state->SlowSeconds > 0)
        state->Played = Start(BeginAfter(state->SlowSeconds, state->OnNetwork));
    else
        Transfers::Begin(state->OnNetwork);
    return HttpCall(state);
}

std::string Http::Escape(std::string_view text) {
    std::string escaped;
    for (char c : text) {
        char lower = LowerLetter(c);
        if ((lower >= 'a' && lower <= 'z') || (c >= '0' && c <= '9') ||
            std::string_view("-._~").find(c) != std::string_view::npos) {
            escaped += c;
        } else {
            escaped += '%';
            // Works on single bytes, so a UTF-8 letter of two bytes becomes two groups. The cast
            // keeps bytes above 127 from giving a negative index. A space is 0x20: 2 and 0 make
            // "%20".
            escaped += "0123456789ABCDEF"[static_cast<unsigned char>(c) >> 4];
            escaped += "0123456789ABCDEF"[static_cast<unsigned char>(c) & 15];
        }
    }
    return escaped;
}

std::string Http::Unescape(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        // A '%' without two hex digits behind it stays as it is, as in "100%". "%26" gives 2 * 16
        // + 6 = 38, which is '&'. A '+' isn't turned into a space.
        const bool isEscaped = text[i] == '%' && i + 2 < text.size() && HexDigit(text[i + 1]) >= 0 && HexDigit(text[i + 2]) >= 0;
        plain += isEscaped ? static_cast<char>(HexDigit(text[i + 1]) * 16 + HexDigit(text[i + 2])) : text[i];
        if (isEscaped) i += 2;
    }
    return plain;
}

void Http::Divert(std::string server, std::string to) {
    divertedServer = std::move(server);
    standIn = std::move(to);
}

void Http::SlowDown(std::string ending, double seconds) { slowEndings[std::move(ending)] = seconds; }

void Http::AnswerWith(std::function<std::optional<Reply>(const HttpRequest&)> with) { handler = std::move(with); }
