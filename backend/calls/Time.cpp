#include "backend/Call.h"
#include "backend/Calls.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

// The bare address: the game looks every ten seconds whether the server is there.
static Answer Probe(Call& call) {
    return {
        Json::Object({{"success", true}, {"code", 200}, {"message", nullptr}, {"serverTimestamp", call.Now.ToUnixMilliseconds()}})
            .Text()};
}

static Answer CurrentTime(Call& call) { return Success(call.Now.ToText("yyyy-MM-dd HH:mm:ss")); }

static const Route routes[] = {
    {"GET", "/", Probe, For::Anyone},
    {"GET", "/event/get-current-time", CurrentTime, For::Anyone},
};
static const Calls calls(routes);

}
