#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Text;

// The offer of more cards when the talon is empty.
class ZovoraziPlusCards : public Component {
public:
    static inline Ref<ZovoraziPlusCards> Instance;

    Ref<SceneObject> PlusCards;
    Ref<SceneObject> PlusCardsCost = Maybe("PlusCardsCost"), PlusCardsCount = Maybe("PlusCardsCount");
    Ref<Text> PlusCardsCountText = Maybe("PlusCardsCountText");
    Ref<SceneObject> WatchAdExtraCards = Maybe("WatchAdExtraCards");
    bool IsPlusFiveCardActive = false;

    void ShowNoAdsAvailableToastForExtraCards() { NotBuiltYet(); }

    void OnHide() { NotBuiltYet(); }
    int CurrentCount() const { return NotBuiltYet(); }
    void OnShow(bool isTutorial);
    static void HideIfShown();  // the level goes on without it

private:
    void OnCreate() override { Instance = this; }
};
