/*
 * Finds what an English text may read in the language being played by matching it against the
 * English side of each known pair of texts. For hands each pair to Fill, which puts the matched
 * words into the translation's placeholders and asks For again for what those words may have
 * become. Pairs and answers are kept by language, so another language needs no reset, but texts
 * that change after a language's first use aren't noticed.
 */
#include "engine/StoryTexts.h"

#include <algorithm>
#include <map>
#include <regex>

#include "engine/content/Strings.h"
#include "engine/content/Translations.h"

namespace {

using Texts = std::vector<std::string>;

struct Pair {
    std::string English, Translated;
};

const std::regex placeholder(R"(\{\d\})");

const std::vector<Pair>& Pairs() {
    // English starts out known with no pairs, so For gives the words alone there.
    static std::map<std::string, std::vector<Pair>> byLanguage{{"en", {}}};
    const auto [known, isNew] = byLanguage.try_emplace(Strings::Language());
    if (!isNew) return known->second;
    const auto add = [&pairs = known->second](const std::string& english, const std::string& translated) {
        static const std::regex tag("<[^>]*>");
        pairs.push_back({std::regex_replace(english, tag, ""), std::regex_replace(translated, tag, "")});
    };
    for (const auto& [key, english] : Strings::TableOf("en")) add(english, Strings::Find(key));
    const Translations ofRecords;
    for (const auto& [english, translated] : ofRecords.Of(Strings::Language()).Members()) add(english, translated.AsText());
    return known->second;
}

// `done` with what `words` have where `form` has its placeholders, in each way in which that may be said.
void Fill(std::string_view form, std::string_view words, const std::string& done, Texts& all) {
    // Form "Level {0}", words "Level 3" and done "Stufe {0}": "Level " is cut off, the rest of the
    // form is empty, so only the whole "3" fits, and done becomes "Stufe 3".
    const size_t open = form.find('{');
    if (open == form.npos) {
        if (form == words) all.push_back(done);
        return;
    }
    if (!words.starts_with(form.substr(0, open))) return;
    words.remove_prefix(open);
    const std::string_view mark = form.substr(open, 3), rest = form.substr(open + mark.size());
    const size_t at = done.find(mark);
    if (at == done.npos) return;
    for (size_t length = 0; length <= words.size(); ++length) {
        // A value may end wherever the form's text up to its next placeholder follows, so one text
        // can be split in several ways.
        if (!words.substr(length).starts_with(rest.substr(0, rest.find('{')))) continue;
        if (rest.empty() && length < words.size()) continue;
        for (const std::string& value : StoryTexts::For(words.substr(0, length)))
            Fill(rest, words.substr(length), std::string(done).replace(at, mark.size(), value), all);
    }
}

}

const Texts& StoryTexts::For(std::string_view english) {
    static std::map<std::pair<std::string, std::string>, Texts> known;
    const std::string words(english);
    // Entered before the search: a form that is nothing but "{0}" asks for the same words again,
    // finds this entry and ends the recursion. References into a map stay good while nested calls
    // add entries.
    const auto [entry, isNew] = known.try_emplace({Strings::Language(), words}, Texts{words});
    if (!isNew || Pairs().empty()) return entry->second;

    Texts all;
    for (const Pair& pair : Pairs()) Fill(pair.English, words, pair.Translated, all);
    static const std::regex wordAndNumber(R"((.*\D) (\d+))"), thousands(R"(\d+(,\d{3})+)");
    // "Station 2" is looked up as "Station", and each answer gets its " 2" back.
    if (std::smatch parts; std::regex_match(words, parts, wordAndNumber))
        for (const std::string& word : For(parts.str(1))) all.push_back(word + " " + parts.str(2));
    // "1,250" may also read "1.250", "1250" or have either narrow or normal no-break space; the
    // language isn't asked which.
    if (std::regex_match(words, thousands))
        for (const char* between : {".", "\u00a0", "\u202f", ""})
            all.push_back(std::regex_replace(words, std::regex(","), between));
    for (std::string& text : all)
        if (std::ranges::count(entry->second, text) == 0) entry->second.push_back(std::move(text));
    return entry->second;
}

Texts StoryTexts::Around(std::string_view english) {
    Texts all = For(english);
    for (const Pair& pair : Pairs()) {
        if (pair.English.find(english) == std::string::npos) continue;
        // What fills the placeholders is unknown here, so the longest piece between them stands
        // for the text: "Stufe {0} geschafft" gives " geschafft".
        const Texts pieces(std::sregex_token_iterator(pair.Translated.begin(), pair.Translated.end(), placeholder, -1), {});
        all.push_back(std::ranges::max(pieces, {}, &std::string::size));
    }
    return all;
}
