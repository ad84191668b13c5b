#include <array>
#include <random>

#include "backend/Content.h"
#include "backend/Server.h"
#include "engine/Journey.h"
#include "engine/data/JsonDocument.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/time/Wait.h"
#include "game/developer/Words.h"
#include "game/foundation/Extends.h"

// A storm for stories: the network comes and goes, and the server answers nonsense to whoever asks.
namespace {

using Dice = std::mt19937;

// What a fault of the server may put in place of a value
const Json& WrongValue(Dice& dice) {
    static const std::array values = {Json(),
                                      Json(""),
                                      Json("nonsense"),
                                      Json(-1),
                                      Json(0),
                                      Json(int64_t{1} << 40),
                                      Json(1e300),
                                      Json(true),
                                      Json::List(),
                                      Json::Object(),
                                      Json::List({Json(), Json("?")}),
                                      Json("2026-13-45T99:00:00Z")};
    return values[dice() % values.size()];
}

// One value somewhere in the document is another, or is missing. The saved game is left alone: it isn't the server's own.
Json Twisted(const Json& document, Dice& dice) {
    const int count = document.Count();
    if (count == 0 || dice() % 6 == 0) return WrongValue(dice);
    const int chosen = static_cast<int>(dice() % count);
    const bool isMissing = dice() % 4 == 0;
    if (document.IsList()) {
        std::vector<Json> items = document.Items();
        if (isMissing)
            items.erase(items.begin() + chosen);
        else
            items[chosen] = Twisted(items[chosen], dice);
        return Json::List(std::move(items));
    }
    Json changed = document;
    const std::string name = document.Members()[chosen].Name;
    if (name == "gameData") return changed;
    if (isMissing)
        changed.Remove(name);
    else
        changed.Set(name, Twisted(document[name], dice));
    return changed;
}

void TwistAnswer(std::string& body, unsigned seed) {
    Dice dice(seed);
    const bool isPlain = body.starts_with('{') || body.starts_with('[');
    try {
        const std::string text = Twisted(Json::Parse(isPlain ? body : Extends::Decipher(body)), dice).Text();
        body = isPlain ? text : Backend::Enciphered(text);
    } catch (const std::exception&) {
        body.resize(body.size() / 2);  // a picture or a download
    }
}

Server::Trouble AnyTrouble(Dice& dice) {
    constexpr int refusals[] = {400, 401, 403, 404, 409, 429, 500, 503};
    const unsigned seed = dice();
    switch (dice() % 8) {
        case 0: return {.Status = refusals[seed % std::size(refusals)]};
        case 1: return {.Nonsense = true};
        case 2: return {.Connection = Server::Cut(1 + seed % 3)};
        case 3: return {.Damaged = true};
        case 4: return {.Spoil = [](std::string& body) { body.clear(); }};
        default: return {.Spoil = [seed](std::string& body) { TwistAnswer(body, seed); }};
    }
}

std::string PathOf(const std::string& url) {
    const size_t path = url.find('/', url.find("://") + 3);
    return path == std::string::npos ? "/" : Http::Unescape(url.substr(path, url.find('?') - path));
}

Task<> ComeAndGo(Dice dice) {
    while (true) {
        co_await RealSeconds(20 + dice() % 200);
        Device::SetInternet(false);
        co_await RealSeconds(1 + dice() % 60);
        Device::SetInternet(true);
    }
}

// Rolled on the main thread, in the order of the requests, so that the same story meets the same trouble.
Task<> Storm(Server* server, std::string line) {
    Problems::Expect("");  // whoever can't read an answer reports that; what counts is that the player gets on
    const unsigned seed = std::stoul(Journey::TakeWord(line));
    Http::AnswerWith([server, dice = Dice(seed)](const HttpRequest& request) mutable -> std::optional<Http::Reply> {
        if (dice() % 4 != 0) return {};
        if (dice() % 5 == 0) {
            Http::SlowDown(request.Url, 1 + dice() % 20);
        } else {
            Server::Trouble trouble = AnyTrouble(dice);
            trouble.Path = PathOf(request.Url);
            server->Misbehave(std::move(trouble));
        }
        return {};
    });
    Start(ComeAndGo(Dice(seed + 1)));
    co_return;
}

}

void Words::LearnStorm(Server& server) {
    Journey::Register("storm", [&server](std::string line) { return Storm(&server, std::move(line)); });
}
