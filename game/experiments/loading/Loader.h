#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/time/Task.h"
#include "game/experiments/loading/ExperimentVariableDetails.h"
#include "game/experiments/loading/Slots.h"
#include "game/foundation/constants/Experiments.h"

namespace ExperimentHelper {

// A slot as a loader sees it, whatever the payload's class.
class PayloadAccess {
public:
    explicit PayloadAccess(SlotBase& slot) : Place(slot) {}
    virtual ~PayloadAccess() = default;

    SlotBase& Place;

    // Both throw for a document that is no such payload; then the slot stays as it is.
    virtual void Check(const Json& payload) const = 0;
    virtual void Take(const Json& payload) = 0;
    virtual bool IsEmpty() const = 0;
    virtual Json Encoded() const = 0;
    // It is switched on, or meant for this player's version of the game.
    virtual bool Applies() const = 0;
};

// Fills the slot of one experiment: from the copy on the device when the service may not be asked, else from the service, whose
// answer becomes the new copy. After a failure it takes the copy, or the payload that came with the game: whatever is served, it
// holds no start up. Only a batch that couldn't be fetched does.
struct Loader {
    enum class Form {
        Basic,
        VersionGated,  // basic; the payload names the versions of the game that it is for
        Economy,       // basic; the device keeps its list of level packs, which says what is downloaded
        Store,         // basic; the copy follows the player's segment
        Reporting,     // reports a failure as an exception
        Quiet,         // reporting, but says nothing of a missing answer
        Raw,           // the copy is the service's answer as it came
    };

    const char* Name;  // in reports
    const Constants::ABTestVariables::Experiment& Of;
    std::shared_ptr<PayloadAccess> Payload;
    Form Kind;

    Task<> Load(bool shouldRefresh) const;
    bool IsWanted() const;  // for this player
    std::string CachePath() const;
    // Nothing when there is no copy. Throws when it, or the payload in it, can't be read. Any thread may ask.
    std::optional<ExperimentVariableDetails> ReadCache() const;
    void Take(const Json& payload) const;
    void TakeCached(const ExperimentVariableDetails& cached) const;
};

// All of them, in the order in which they start: Loaders.cpp
const std::vector<Loader>& Loaders();
const Loader& LoaderOf(const SlotBase& slot);

}
