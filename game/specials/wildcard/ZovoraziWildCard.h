#pragma once

#include <string>

#include "engine/scene/Component.h"

class PowerBadge;

// Keeps a wild card lying beside the waste pile, with the number that the player owns or its price. The card itself knows how it
// is played and paid for.
class ZovoraziWildCard : public Component {
public:
    static inline Ref<ZovoraziWildCard> Instance;

    Ref<SceneObject> WildCardParent = InScene("Wild_Card_Parent");  // the slot; its first child is the card
    Ref<PowerBadge> Badge = InScene("WildCardBadge");
    Setting<std::string> WildCard{"WildCard", "Cards/Card"};
    bool IsCardSpawn = false;  // the card has come to rest in the slot

    static int CurrentCost();  // the same all through a level
    static int CurrentCount();
    static void SetCurrentCount(int count);

    void LevelStart() { ShowPrice(); }  // the level scene calls it
    void OnSpawnWildCard() { Run(Spawn()); }
    void SetData();  // after the player got some
    void SetCounter(bool IsEnoughCount);
    void SetCost(bool IsCostUpdate);  // true: one was bought for coins
    void ResetCard();                 // the card leaves the slot

private:
    void OnCreate() override;
    Task<> Spawn();
    void ShowPrice();
};
