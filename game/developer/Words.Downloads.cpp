#include "game/developer/Words.h"

#include <map>
#include <set>
#include <stdexcept>

#include "backend/Server.h"
#include "engine/Journey.h"
#include "engine/content/Content.h"
#include "engine/data/JsonDocument.h"
#include "engine/net/Http.h"
#include "game/content/EventDownloadManager.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/constants/Events.h"

static Task<> TestDownloads(Server* server) {
    server->ServeFiles("build/test-downloads");
    Content::AddRoot("tests/castle");
    co_return;
}

static Task<> Payload(Server* server, std::string line) {
    const std::string slug = Journey::TakeWord(line);
    co_return server->PatchPayload(slug, Json::Parse(line));
}

void Words::OnlyEvents(Server& server, const std::string& names) {
    std::set<std::string> wanted, unknown;
    for (std::string rest = names; !rest.empty();) wanted.insert(Journey::TakeWord(rest));
    unknown = wanted;
    unknown.erase("none");
    const auto isWanted = [&](const std::string& name) { return unknown.erase(name), wanted.contains(name); };

    const Json off = Json::Parse(R"({"IsEnabled": false})");
    for (const std::string slug : Constants::Event::Slugs)
        if (!isWanted(slug.starts_with("zuziruz_uzazu") ? "topbar" : slug)) server.PatchPayload(slug, off);
    if (!isWanted("davi_daily_puzzle")) server.PatchPayload("davi_daily_puzzle", off);

    // Two have no experiment of their own.
    std::vector<Json> listed =
        Json::Parse(FileHandler::ReadFileFromResources("ABTestDefaults/remote_config"))["EventsV2"].Items();
    for (Json& event : listed)
        if (!isWanted(event["Id"].AsText() == Constants::Event::StampCollection::Id ? "stamp_collection" : "vozud_challenge"))
            *event.Find("IsEnabled") = false;
    server.PatchPayload("remote_config_v3", Json::Parse(R"({"EventsV2": )" + Json::List(std::move(listed)).Text() + "}"));
    if (!unknown.empty()) throw std::runtime_error("there is no " + *unknown.begin() + " in Constants::Event::Slugs");
}

static Task<> Events(Server* server, std::string names) { co_return Words::OnlyEvents(*server, names); }

static Task<> Gift(Server* server, std::string rewards) {
    server->GiveToAll(rewards);
    co_return;
}

static Task<> Trouble(Server* server, std::string line) {
    static const std::map<std::string, Server::Trouble> troubles = {{"cut", {.Connection = Server::Cut::During}},
                                                                    {"refused", {.Status = 503}},
                                                                    {"damaged", {.Damaged = true}},
                                                                    {"wrong-sum", {.WrongSum = true}}};
    const std::string path = Journey::TakeWord(line), kind = Journey::TakeWord(line);
    if (kind == "slow") co_return Http::SlowDown(path, std::stod(line));
    if (!troubles.contains(kind)) throw std::runtime_error("there is no such trouble");
    Server::Trouble trouble = troubles.at(kind);
    trouble.Path = path;
    server->Misbehave(trouble);
}

static Task<> Label(std::string line) {
    const std::string label = Journey::TakeWord(line);
    const auto& labels = EventDownloadManager::Instance;
    if (!co_await Within(60, Until([&] { return labels->HasLabelResolved(label); }))) throw std::runtime_error("it never ends");
    const std::string end = labels->IsLabelDownloaded(label) ? "downloaded" : "failed";
    if (end != line) throw std::runtime_error("it has " + end);
}

void Words::LearnDownloads(Server& server) {
    Journey::Register("test-downloads", [&server](std::string) { return TestDownloads(&server); });
    Journey::Register("payload", [&server](std::string line) { return Payload(&server, std::move(line)); });
    Journey::Register("events", [&server](std::string names) { return Events(&server, std::move(names)); });
    Journey::Register("trouble", [&server](std::string line) { return Trouble(&server, std::move(line)); });
    Journey::Register("gift", [&server](std::string line) { return Gift(&server, std::move(line)); });
    Journey::Register("label", Label);
}
