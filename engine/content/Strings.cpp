/*
 * Finds the text for a key such as "btn/btn_play" in the chosen language, then in English. Each
 * language's table is parsed on first use, and a cache above the tables maps every key asked for
 * to its text, or to null. Each lookup first compares the content version of "strings" and drops
 * tables and cache together when it has moved, as the cache points into the tables. A change of
 * language drops the cache alone.
 */
#include "engine/content/Strings.h"

#include <map>
#include <set>
#include <utility>

#include "engine/content/Content.h"
#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "engine/data/TextMap.h"

Event<> Strings::Changed;

namespace {

using Strings::Table;

std::string language = "en";
int contentVersion = 0;
std::map<std::string, Table, std::less<>> tables;
std::set<std::string, std::less<>> unknown;  // reported already; each is its own text

TextMap<const std::string*> known;  // what the screens ask for in each frame

// An empty text counts as missing, so a key with "" in the chosen language is still said in
// English.
const std::string* Search(std::string_view key) {
    for (const std::string& name : {language, std::string("en")}) {
        const Table& table = Strings::TableOf(name);
        if (auto found = table.find(key); found != table.end() && !found->second.empty()) return &found->second;
    }
    return nullptr;
}

void ForgetIfChanged() {
    const int version = Content::Version("strings");
    if (std::exchange(contentVersion, version) == version) return;
    tables.clear();
    known.clear();
}

const std::string* Look(std::string_view key) {
    ForgetIfChanged();
    const auto found = known.find(key);
    return found != known.end() ? found->second : known.emplace(key, Search(key)).first->second;
}

}

const Table& Strings::TableOf(std::string_view code) {
    ForgetIfChanged();
    if (const auto table = tables.find(code); table != tables.end()) return table->second;
    const std::string name(code);
    // The entry is made before reading, so a language without files keeps an empty table and isn't
    // read again until the version moves.
    Table& table = tables[name];
    for (const std::string& file : Content::ReadAll("strings/" + name + ".json")) try {
            const Json document = Json::Parse(file);
            for (const auto& [part, texts] : document.Members())
                for (const auto& [key, text] : texts.Members()) table[part + "/" + key] = text.AsText();
        } catch (const BadJson& error) {
            ReportProblem("content/strings/" + name + ".json", error.what());
        }
    return table;
}

const std::string& Strings::Find(std::string_view key) {
    if (const std::string* text = Look(key)) return *text;
    // The set is never cleared, so the key returned here stays valid, and it is reported once even
    // after a reload.
    auto [missing, isNew] = unknown.emplace(key);
    if (isNew) ReportProblem("Strings", "there is no text for \"" + *missing + "\"");
    return *missing;
}

bool Strings::Has(std::string_view key) { return Look(key); }

bool Strings::HasTable(std::string_view name) {
    const Table& table = TableOf("en");
    const std::string start = std::string(name) + "/";
    // Keys are sorted: the first one not below "btn/" starts with it if any key does.
    auto first = table.lower_bound(start);
    return first != table.end() && first->first.starts_with(start);
}

const std::string& Strings::Language() { return language; }

void Strings::SetLanguage(std::string_view name) {
    if (name == language) return;
    language = name;
    // Must come before Changed, whose listeners ask for their texts again and would get the old
    // language.
    known.clear();
    Changed();
}

std::vector<std::string> Strings::Languages() { return Content::AllIn("strings", ".json"); }
