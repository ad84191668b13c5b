#include "engine/Journey.h"
#include "engine/outside/Attribution.h"

static Task<> Campaign(std::string name) {
    Attribution::TheDevice().Campaign = std::move(name);
    co_return;
}
static const bool isWordKnown = (Journey::Register("campaign", Campaign), true);
