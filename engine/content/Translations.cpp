/*
 * Reads a table for each language, from English text to translation, and adds what it finds to
 * records. Later calls only read the tables.
 */
#include "engine/content/Translations.h"

#include <fstream>
#include <sstream>

#include "engine/content/Content.h"
#include "engine/data/Cipher.h"

Translations::Translations(const std::filesystem::path& content) {
    const std::filesystem::path folder = content / "translations";
    for (const std::string& language : Content::AllBelow(folder, ".json")) {
        const std::filesystem::path file = folder / (language + ".json");
        std::ostringstream text;
        text << std::ifstream(file).rdbuf();
        try {
            languages_[language] = Json::Parse(text.str());
        } catch (const BadJson& error) {
            throw BadJson(file.string() + ": " + error.what());
        }
    }
}

// Works from the inside out on a copy: {"en": "Royal Fair"} gains "de" if the German table has
// exactly that text. Lists start empty and take the converted items, while members are replaced
// under their names.
Json Translations::Into(const Json& record) const {
    Json whole = record.IsList() ? Json::List() : record;
    for (const Json& item : record.Items()) whole.Add(Into(item));
    for (const auto& [name, member] : record.Members()) whole.Set(name, Into(member));
    if (!record["en"].IsText()) return whole;
    for (const auto& [language, texts] : languages_)
        if (const Json* text = texts.Find(record["en"].TextView()); text && !record.Has(language)) whole.Set(language, *text);
    return whole;
}

const Json& Translations::Of(const std::string& language) const {
    // Static, so that the reference returned for an unknown language stays valid.
    static const Json none;
    const auto found = languages_.find(language);
    return found == languages_.end() ? none : found->second;
}

std::string Translations::Stamp() const {
    std::string all;
    // The map is sorted by language, so equal tables always give the same stamp.
    for (const auto& [language, texts] : languages_) all += language + texts.Text();
    return ToHex(Cipher::Sha256(all));
}
