#pragma once

#include <string>
#include <vector>

// For developers who look for lost memory: call Capture where it matters and compare the rows of the file it writes into the data
// folder.
namespace MemoryProfileLogger {

struct Figure {
    std::string Name;
    double Value;
    bool IsMB = false;  // otherwise a count
};
std::vector<Figure> TakeSnapshot();

void Capture(const std::string& label, const std::string& checkpoint);
// Lists the largest pictures and sounds that are loaded.
void DumpTopAssets(int topN);

// A value as a field of a comma-separated file
std::string Escape(const std::string& v);

}
