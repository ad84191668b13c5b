#pragma once

#include <fstream>
#include <string>

// A language that is still being translated or fitted has a line in tests/unfinished-languages. It may lack texts, and stories
// are played in it only when they are asked for: ./test -R @de
inline bool IsFinished(const std::string& language) {
    std::ifstream file("tests/unfinished-languages");
    for (std::string code; file >> code;)
        if (code == language) return false;
    return true;
}
