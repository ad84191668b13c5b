#include "engine/net/Http.h"

#include "engine/data/Files.h"
#include "engine/data/Names.h"
#include "engine/device/Device.h"
#include "engine/net/Transfers.h"
#include "engine/time/Wait.h"
#include "engine/time/Workers.h"

struct HttpCall::State {
    std::shared_ptr<Transfer> OnNetwork;
    Running Played;  // an answer that a test gives
    Signal Ended;
    HttpAnswer Answer;
    bool Done = false;

    ~State() { Abort(); }

    void Abort() {
        if (Done) return;
        if (OnNetwork) Transfers::Abort(*OnNetwork);
        Played.Stop();
    }
    void Finish(HttpAnswer answer) {
        if (Done) return;
        Answer = std::move(answer);
        Done = true;
        Ended.Raise();
    }
};

namespace {

std::function<std::optional<Http::Reply>(const HttpRequest&)> handler;

HttpAnswer Failed(const char* error) { return {.Result = HttpResult::NoConnection, .Error = error}; }

Task<> Play(std::weak_ptr<HttpCall::State> state, Http::Reply reply, std::string path) {
    if (reply.AfterSeconds > 0)
        co_await RealSeconds(reply.AfterSeconds);
    else
        co_await NextFrame();
    if (!path.empty() && reply.Answer) Files::Write(path, std::exchange(reply.Answer.Text, {}));
    if (auto call = state.lock()) call->Finish(std::move(reply.Answer));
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
    if (reply) {
        if (request.TimeoutSeconds > 0 && reply->AfterSeconds >= request.TimeoutSeconds)
            reply = Reply{Failed("Request timeout"), request.TimeoutSeconds};
        state->Played = Start(Play(state, std::move(*reply), std::move(path)));
        return HttpCall(state);
    }

    state->OnNetwork = std::make_shared<Transfer>();
    state->OnNetwork->Request = std::move(request);
    state->OnNetwork->FilePath = std::move(path);
    state->OnNetwork->Done = [waiting = std::weak_ptr(state)](HttpAnswer answer) {
        if (auto call = waiting.lock()) call->Finish(std::move(answer));
    };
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
            escaped += "0123456789ABCDEF"[static_cast<unsigned char>(c) >> 4];
            escaped += "0123456789ABCDEF"[static_cast<unsigned char>(c) & 15];
        }
    }
    return escaped;
}

void Http::AnswerWith(std::function<std::optional<Reply>(const HttpRequest&)> with) { handler = std::move(with); }
