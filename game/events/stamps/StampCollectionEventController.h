#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The stamp collection on the home screen.
class StampCollectionEventController : public Component {
public:
    static inline Ref<StampCollectionEventController> Instance;

    void CloseStampCollectionLobbyPopup() { NotBuiltYet(); }
    void CloseStampPackDetailsPopup() { NotBuiltYet(); }
    void RefreshStampLobbyAfterPurchase() { NotBuiltYet(); }
    void SetEventUI() { NotBuiltYet(); }
};
