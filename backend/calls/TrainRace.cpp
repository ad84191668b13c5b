#include <algorithm>
#include <random>

#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Population.h"
#include "engine/data/Json.h"
#include "game/events/trainrace/TrainRaceBotRoster.h"

namespace Backend {

constexpr int MostRivals = 20;

// Rivals for one station, from those whom the player hasn't met in this run. The track can't show photos.
static Answer TrainRaceBots(Call& call) {
    const Json body = call.Document();
    const int wanted = body["numberOfBots"].AsInt();
    if (wanted < 1 || wanted > MostRivals) throw Refusal(400, "numberOfBots is out of range");
    List<std::string> met;
    if (body["excludeBots"].IsList())
        for (const Json& id : body["excludeBots"].Items()) met.Add(id.AsText());

    std::vector<SimulatedPlayer> players = Population::All(call.Now);
    std::erase_if(players, [&](const SimulatedPlayer& player) {
        return met.Contains(player.UniqueId) || player.Look.AvatarID == "Avatar_FB_button";
    });
    if (std::ssize(players) < wanted) throw Refusal(409, "too few rivals are left");
    std::ranges::shuffle(players, std::mt19937_64(call.Now.ToUnixSeconds() + call.Player));
    players.resize(wanted);

    TrainRaceBotRosterData roster;
    for (const SimulatedPlayer& player : players) {
        const Look& look = player.Look;
        roster.bots.Add(
            TrainRaceBotDto{player.UniqueId, look.UserName, look.AvatarID, look.FrameID, look.BadgeID, look.NameStyleID});
    }
    return {ToJson(TrainRaceBotRosterResponse{"Success", roster})};
}

static const Route routes[] = {{"POST", "/train-race/bots", TrainRaceBots}};
static const Calls calls(routes);

}
