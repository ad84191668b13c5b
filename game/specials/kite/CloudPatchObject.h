#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/board/LevelLayout.h"

class Card;
class Image;
class KiteObject;

// A cloud over some of the cards. They stay face down until its last kite has flown off.
class CloudPatchObject : public Component {
public:
    CloudPatchData Data;
    List<Ref<Card>> CardObjectsUnderCloud;
    List<Ref<Card>> CardsLeft() const;  // but for a shield that broke under it, and lies on the waste pile
    List<Ref<KiteObject>> KiteObjects;  // those that still hold it

    Ref<Image> FGCloudImage = InScene("FGCloudImage"), BGCloudImage = InScene("BGCloudImage");
    Ref<SceneObject> CloudPuffEffect = InScene("CloudPuffEffect");
};
