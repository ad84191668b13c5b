#pragma once

#include <functional>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

// The store screen, and all that the player sees around a purchase.
class StoreUI : public Component {
public:
    static inline Ref<StoreUI> Instance;

    Ref<SceneObject> StoreState;  // the result of a purchase
    Event<> OnStoreClosedEvent;
    Event<> StoreEvents;  // something was bought

    void CloseStore(bool /*shouldInvokeStoreEvents*/) { NotBuiltYet(); }
    void ShowStore(bool /*isButtonClick*/) { NotBuiltYet(); }
    void OnPurchaseButtonClick() { NotBuiltYet(); }
    void OnLocalStoreOpen(FirebaseData::SpecialPowers /*booster*/, bool /*isFromDavi*/) { NotBuiltYet(); }
    void ResetCurrentBooster() { NotBuiltYet(); }
    void OnCloseStoreState(std::function<void()> /*action*/) { NotBuiltYet(); }
};
