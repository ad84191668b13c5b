#pragma once

#include <optional>
#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/events/EventVersionDetails.h"

struct IEvent;

// Asks the game server how certain versions of live events are defined.
class EventConfig : public Component {
public:
    static inline Ref<EventConfig> Instance;

    // Nothing when the server can't be asked or refuses.
    using Definitions = std::optional<List<Shared<IEvent>>>;
    Task<Definitions> FetchEvents(List<Zadivavor::EventVersionDetails> events);
    Task<Definitions> CreateWebRequest(std::string body);

private:
    void OnCreate() override;
};
