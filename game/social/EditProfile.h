#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Where players choose their name, picture and frame.
class EditProfile : public Component {
public:
    void OnCancelButton() { NotBuiltYet(); }
};
