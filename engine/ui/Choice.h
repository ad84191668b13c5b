#pragma once

#include <string>

#include "engine/scene/Component.h"

// Shows one of its object's children at a time, by name: a tile that is open, claimed or locked.
//   show  the first one
class Choice : public Component {
public:
    const std::string& Shown() const { return shown_; }
    void Show(std::string child);

private:
    void OnCreate() override { Show(shown_); }

    Setting<std::string> shown_{"show"};
};
