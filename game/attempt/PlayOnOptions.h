#pragma once

#include "engine/scene/Component.h"
#include "game/localization/Localize.h"

class Text;

// The buttons with which a player without moves plays on: one main offer, and perhaps an ad.
class PlayOnOptions : public Component {
public:
    Ref<SceneObject> Plus5Button = InScene("Plus5Button"), WildCardButton = InScene("WildCardButton");
    Ref<SceneObject> WatchAdButton = InScene("WatchAdButton");
    Ref<Text> PlayOnCoinsButtonText = InScene("PlayOnCoinsButtonText"), PlayOnCardsButtonText = InScene("PlayOnCardsButtonText");
    Ref<SceneObject> BadgeIcon = InScene("BadgeIcon"), WildCardBadgeIcon = InScene("WildCardBadgeIcon");
    Ref<Text> BadgeIconText = InScene("BadgeIcon/Count"), WildCardBadgeIconText = InScene("WildCardBadgeIcon/Count");
    Ref<SceneObject> FTUEPLayTip = InScene("FTUEPLayTip"), FTUEHandOnly = InScene("FTUEHandOnly");

    void ResetUI();
    // Owned cards, else the wild card where it will do, else cards for coins under this caption.
    void ShowMainOffer(Localize caption);
    void ShowHint(bool withWords);

private:
    void OnDisable() override;
};
