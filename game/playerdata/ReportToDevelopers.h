#pragma once

#include <exception>
#include <string>

// Tells the developers' analytics that a lookup failed and went on with its fallback.
void ReportToDevelopers(const std::string& where, const std::exception& problem);
