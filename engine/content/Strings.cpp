#include "engine/content/Strings.h"

#include <map>
#include <set>
#include <utility>

#include "engine/content/Content.h"
#include "engine/data/Json.h"
#include "engine/data/Problem.h"

Event<> Strings::Changed;

namespace {

using Strings::Table;

std::string language = "en";
int contentVersion = 0;
std::map<std::string, Table, std::less<>> tables;
std::set<std::string, std::less<>> unknown;  // reported already; each is its own text

const std::string* Look(std::string_view key) {
    for (const std::string& name : {language, std::string("en")}) {
        const Table& table = Strings::TableOf(name);
        if (auto found = table.find(key); found != table.end() && !found->second.empty()) return &found->second;
    }
    return nullptr;
}

}

const Table& Strings::TableOf(std::string_view code) {
    if (std::exchange(contentVersion, Content::Version()) != Content::Version()) tables.clear();
    auto known = tables.find(code);
    if (known != tables.end()) return known->second;
    const std::string name(code);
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
    auto [missing, isNew] = unknown.emplace(key);
    if (isNew) ReportProblem("Strings", "there is no text for \"" + *missing + "\"");
    return *missing;
}

bool Strings::Has(std::string_view key) { return Look(key); }

bool Strings::HasTable(std::string_view name) {
    const Table& table = TableOf("en");
    const std::string start = std::string(name) + "/";
    auto first = table.lower_bound(start);
    return first != table.end() && first->first.starts_with(start);
}

const std::string& Strings::Language() { return language; }

void Strings::SetLanguage(std::string_view name) {
    if (name == language) return;
    language = name;
    Changed();
}

std::vector<std::string> Strings::Languages() { return Content::AllIn("strings", ".json"); }
