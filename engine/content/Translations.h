#pragma once

#include <filesystem>
#include <map>
#include <string>

#include "engine/data/JsonDocument.h"

// The texts that records carry with them, such as the title of a theme. A record's source has only {"en": "Royal Fair"}, so that
// a program can write it anew; content/translations/<language>.json says that text in another language.
class Translations {
public:
    explicit Translations(const std::filesystem::path& content = "content");

    // The record with all languages wherever it has an English text. What it says itself in another language stays.
    Json Into(const Json& record) const;

    const Json& Of(const std::string& language) const;  // by their English
    std::string Stamp() const;                          // changes whenever one of them does

private:
    std::map<std::string, Json> languages_;
};
