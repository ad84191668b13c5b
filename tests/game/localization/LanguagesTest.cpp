#include <gtest/gtest.h>

#include <codecvt>
#include <fstream>
#include <locale>
#include <regex>
#include <sstream>

#include "engine/content/Strings.h"
#include "engine/content/Translations.h"
#include "engine/data/Json.h"
#include "engine/draw/Fonts.h"
#include "game/localization/LocalizationManager.h"
#include "game/localization/LocalizedString.h"
#include "tests/Game.h"

namespace {

struct Translated {
    std::string Place, English, Text;
};

void GatherEnglish(const Json& record, std::set<std::string>& texts) {
    if (!record["en"].TextView().empty()) texts.insert(record["en"].AsText());
    for (const Json& item : record.Items()) GatherEnglish(item, texts);
    for (const JsonMember& member : record.Members()) GatherEnglish(member.Value, texts);
}

std::set<std::string> EnglishOfRecords() {
    std::set<std::string> texts;
    for (const auto& file : std::filesystem::recursive_directory_iterator("content")) {
        const std::filesystem::path folder = file.path().parent_path().filename();
        if (file.path().extension() != ".json" || (folder != "records" && folder != "Themes")) continue;
        std::ostringstream text;
        text << std::ifstream(file.path()).rdbuf();
        GatherEnglish(Json::Parse(text.str()), texts);
    }
    return texts;
}

// Of the tables and of the records; empty where the language lacks one.
std::vector<Translated> AllTexts(const std::string& language) {
    std::vector<Translated> all;
    const Strings::Table& table = Strings::TableOf(language);
    for (const auto& [key, english] : Strings::TableOf("en"))
        all.push_back({key, english, table.contains(key) ? table.at(key) : ""});
    static const Translations translations;
    static const std::set<std::string> ofRecords = EnglishOfRecords();
    for (const std::string& english : ofRecords)
        all.push_back({"a record", english, language == "en" ? english : translations.Of(language)[english].AsText()});
    return all;
}

// Placeholders, tags, and brackets that belong to neither. Where lines break is the translator's affair.
std::multiset<std::string> MarksOf(const std::string& text) {
    static const std::regex mark(R"(\{[^}]*\}|<[^>]*>|[{}<>])");
    if (text.find_first_of("{}<>") == text.npos) return {};
    std::multiset<std::string> marks(std::sregex_token_iterator(text.begin(), text.end(), mark), {});
    marks.erase("<br>");
    return marks;
}

}

TEST(Languages, EachHasATable) {
    std::vector<std::string> codes;
    for (int id = 0; LocalizationManager::TryGetLocaleInfo(id); ++id) codes.push_back(LocalizationManager::GetLanguageCode(id));
    std::ranges::sort(codes);
    EXPECT_GE(codes.size(), 12u);
    EXPECT_EQ(Strings::Languages(), codes);
    EXPECT_GT(EnglishOfRecords().size(), 250u);
}

TEST(Languages, NoneLacksAText) {
    for (const std::string& language : Strings::Languages()) {
        std::string lacking;
        for (const Translated& one : AllTexts(language))
            if (one.Text.empty()) lacking += fmt::format("  {}: {}\n", one.Place, one.English);
        EXPECT_TRUE(lacking.empty()) << language << " lacks these; see tools/translate\n" << lacking;
    }
}

TEST(Languages, TextsOfRecordsAreSaidInEach) {
    Game game("Startup/Persistent");
    for (const std::string& language : Strings::Languages()) {
        LocalizationManager::Instance->currentLanguageCode = language;
        const auto text =
            FromJson<LocalizedString>(Json::Object({{"en", language == "en" ? "Own" : "English"}, {language, "Own"}}));
        EXPECT_EQ(text.GetLocalizedString(), "Own") << language << " is missing in LocalizedString";
    }
}

TEST(Languages, PlaceholdersAndTagsAreThoseOfTheEnglish) {
    for (const std::string& language : Strings::Languages())
        for (const Translated& one : AllTexts(language))
            if (!one.Text.empty()) EXPECT_EQ(MarksOf(one.Text), MarksOf(one.English)) << language << " " << one.Place;
}

TEST(Languages, EveryCharacterHasAFont) {
    const auto isKnown = [](char32_t character) { return Fonts::Find(character).character == character; };
    ASSERT_FALSE(isKnown(U'\U00012000'));  // cuneiform
    std::wstring_convert<std::codecvt_utf8<char32_t>, char32_t> utf8;
    for (const std::string& language : Strings::Languages())
        for (const Translated& one : AllTexts(language))
            for (const char32_t character : utf8.from_bytes(one.Text))
                EXPECT_TRUE(isKnown(character)) << fmt::format("U+{:04X} in {}: {}", uint32_t(character), language, one.Text);
}
