/*
 * Cuts a text into words in small letters and compares each with a list of entries read once. The
 * text is cut three times: with capitals beginning new words, without that, and with digits turned
 * into letters. One match in any of them is enough.
 */
#include "engine/outside/ProfanityFilter.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <sstream>
#include <string>
#include <vector>

#include "engine/content/Content.h"

namespace {

using Word = std::u32string;

Word Decoded(std::string_view text) {
    Word letters;
    for (size_t next = 0; next < text.size();) {
        UChar32 letter;
        // Moves next past the whole character. Broken bytes become U+FFFD, which is no letter and
        // so ends a word.
        U8_NEXT_OR_FFFD(text.data(), next, text.size(), letter);
        letters += char32_t(letter);
    }
    return letters;
}

Word WithDigitsAsLetters(Word text) {
    for (char32_t& letter : text)
        if (letter >= '0' && letter <= '9') letter = U"oizeasgtbg"[letter - '0'];
    return text;
}

// In small letters. Single letters in a row are one word.
void AddWords(const Word& text, bool capitalsBeginWords, std::vector<Word>& words) {
    Word word, spelled;
    // A single letter is added to those before it and each step is kept: "b a d" gives "b", "ba"
    // and "bad". A longer word ends the row.
    const auto end = [&] {
        if (word.size() == 1)
            words.push_back(spelled += word);
        else if (!word.empty())
            words.push_back(word), spelled.clear();
        word.clear();
    };
    char32_t last = ' ';
    for (const char32_t letter : text) {
        // With capitalsBeginWords "BadWord" gives "bad" and "word", otherwise "badword".
        if (!u_isalpha(letter) || (capitalsBeginWords && u_islower(last) && u_isupper(letter))) end();
        if (u_isalpha(letter)) word += char32_t(u_tolower(letter));
        last = letter;
    }
    end();
}

std::vector<Word> ReadList() {
    std::vector<Word> list;
    std::istringstream lines(Content::Read("outside/profanity.txt").value());
    for (std::string line; std::getline(lines, line);) {
        std::istringstream entries(line.substr(0, line.find('#')));
        for (std::string entry; entries >> entry;) list.push_back(Decoded(entry));
    }
    return list;
}

// A star in front finds the rest anywhere in a word, one at the end finds it at the beginning, and
// without a star the whole word must be equal. Entries have to be in small letters, as the words
// are.
bool Matches(std::u32string_view entry, std::u32string_view word) {
    if (entry.starts_with('*')) return word.find(entry.substr(1)) != word.npos;
    return entry.ends_with('*') ? word.starts_with(entry.substr(0, entry.size() - 1)) : word == entry;
}

}

bool ProfanityFilter::ContainsProfanity(std::string_view text) {
    static const std::vector<Word> list = ReadList();
    std::vector<Word> words;
    const Word letters = Decoded(text);
    AddWords(letters, true, words);
    AddWords(letters, false, words);
    AddWords(WithDigitsAsLetters(letters), false, words);
    return std::ranges::any_of(words, [](const Word& word) {
        return std::ranges::any_of(list, [&](const Word& entry) { return Matches(entry, word); });
    });
}
