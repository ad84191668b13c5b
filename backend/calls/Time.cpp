#include "backend/Call.h"
#include "backend/Calls.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

// The bare address of each service: whether it is there, and its time. The game looks every ten seconds.
static Answer Probe(Call& call) {
    return {
        Json::Object({{"success", true}, {"code", 200}, {"message", nullptr}, {"serverTimestamp", call.Now.ToUnixMilliseconds()}})
            .Text()};
}

static Answer CurrentTime(Call& call) { return Success(call.Now.ToText("yyyy-MM-dd HH:mm:ss")); }

static const Route routes[] = {
    {"GET", "/", Probe, For::Anyone},
    {"GET", "/analytics", Probe, For::Anyone},
    {"GET", "/experiments", Probe, For::Anyone},
    {"GET", "/event/get-current-time", CurrentTime, For::Anyone},
};
static const Calls calls(routes);

}
