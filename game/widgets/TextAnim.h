#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

// Lets the text of its object appear word by word, one line of a series after the other.
class TextAnim : public Component {
public:
    List<std::string> stringArray;
    int i = 0;          // the next line
    Event<> LineShown;  // its last word is there

    void ResetCheck() { i = 0; }
    void EndCheck();  // goes on with the next line, if there is one
    // A series of one line, from its start.
    void Say(std::string line);

private:
    Task<> Reveal();
    Running revealing_;
};
