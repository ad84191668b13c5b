#pragma once

#include <string>

// The jigsaw's weeks, themes and frames return, each time under a name of their own: "Harbour-2" is the second round of "Harbour"
// (see backend/Calendar.h). Their pictures are the same in every round, and are downloaded once.
namespace Rounds {

// "-2", or nothing for a name without a round
inline std::string SuffixOf(const std::string& name) {
    const size_t dash = name.find_last_not_of("0123456789");
    return dash != std::string::npos && name[dash] == '-' && dash + 1 < name.size() ? name.substr(dash) : "";
}

// The name under which its pictures are published
inline std::string SourceOf(const std::string& name) { return name.substr(0, name.size() - SuffixOf(name).size()); }

}
