#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class Card;

// A cloud over some of the cards.
class CloudPatchObject : public Component {
public:
    List<Ref<Card>> CardObjectsUnderCloud;
};
