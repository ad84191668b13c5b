#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class W2EContinuationHandler;

// What a watch-ad button gives, and how many more ads there are today.
class W2EAdCappingBadge : public Component {
public:
    Ref<W2EContinuationHandler> ContinuationHandler = Maybe("ContinuationHandler");

    void SetText(const std::string& /*text*/) { NotBuiltYet(); }
};
