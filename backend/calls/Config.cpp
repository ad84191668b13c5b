/*
 * Answers one route with the live event definitions from the remote config whose id and version
 * both match an entry of the request.
 */
#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Content.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

constexpr auto Document = "ABTestDefaults/remote_config.json";

// The definitions of the live events that the game names, each in the version it names.
static Answer Events(Call& call) {
    Json body = call.Document();
    if (!body["events"].IsList()) throw Refusal(400, "no events");
    Json definitions = Json::List();
    Json config = ReadContent(Document);
    // Definitions are the outer loop, so the answer keeps the config's order, and the break adds
    // each only once even if the request names it twice. Unknown events are simply left out.
    for (const Json& definition : config["EventsV2"].Items()) {
        for (const Json& wanted : body["events"].Items()) {
            if (definition["Id"] != wanted["id"] || definition["Version"].AsInt() != wanted["version"].AsInt()) continue;
            definitions.Add(definition);
            break;
        }
    }
    return Success(std::move(definitions));
}

static const Route routes[] = {
    {"GET", "/event", Events, For::Anyone},
};
static const Calls calls(routes);

}
