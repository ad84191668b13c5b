#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// The small pieces of JSON text, shared by documents and records.

// In quotes; bytes that are no UTF-8 become U+FFFD, since no reader would take the document otherwise.
void AppendQuoted(std::string& to, std::string_view text);
void AppendNumber(std::string& to, int64_t value);
void AppendNumber(std::string& to, uint64_t value);
// The shortest digits that read back as the same value, always marked as a fraction: 5.0.
void AppendNumber(std::string& to, double value);
void AppendNumber(std::string& to, float value);

// Whether it is UTF-8 without control bytes other than tabs and line ends, as all JSON is. What a cipher makes of a damaged block
// hardly ever is.
bool IsSoundText(std::string_view text);
