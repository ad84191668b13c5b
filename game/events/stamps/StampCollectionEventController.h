#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/events/Milestone.h"

struct StampCollectionEventUserProgress;

// The stamp collection on the home screen.
class StampCollectionEventController : public Component {
public:
    static inline Ref<StampCollectionEventController> Instance;

    void CloseStampCollectionLobbyPopup() { NotBuiltYet(); }
    void CloseStampPackDetailsPopup() { NotBuiltYet(); }
    std::string GetCurrentCollectionBadgeId() const { return NotBuiltYet(); }

    Shared<StampCollectionEventUserProgress> GetUserEventProgress() const { return NotBuiltYet(); }
    bool ShouldShowEndPopup() const { return NotBuiltYet(); }
    List<Milestone> GetPendingChestRewards() const { return NotBuiltYet(); }  // the best that the stars buy, without envelopes
    void RefreshStampLobbyAfterPurchase() { NotBuiltYet(); }
    void SetEventUI() { NotBuiltYet(); }
};
