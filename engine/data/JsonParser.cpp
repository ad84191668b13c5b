/*
 * Turns JSON text into a Json tree by recursive descent. Json::Parse makes a parser for one call,
 * and Value picks a reader by the first character; Object and List call Value again for what they
 * hold. The readers share at_, the next unread byte, and leave it just past what they took. Errors
 * leave through Fail as BadJson with the byte offset, so a caller never gets half a tree.
 */
#include <fmt/format.h>

#include <charconv>
#include <cstring>

#include "engine/data/JsonMembers.h"

// Reads JSON text in one pass. What a strict reader refuses for no good reason is let through: a byte order mark, half a
// surrogate pair (a name that was cut short), a member given twice (the last one counts).
class JsonParser {
public:
    explicit JsonParser(std::string_view text) : start_(text.data()), at_(text.data()), end_(text.data() + text.size()) {}

    Json Document() {
        if (end_ - at_ >= 3 && std::memcmp(at_, "\xEF\xBB\xBF", 3) == 0) at_ += 3;
        Json json = Value(0);
        SkipSpace();
        if (at_ != end_) Fail("something follows the end");
        return json;
    }

private:
    // No document of the game comes near this depth; a hostile one must not use up the stack.
    static constexpr int DeepestLevel = 256;

    [[noreturn]] void Fail(const char* what) const { throw BadJson(fmt::format("No JSON: {} at byte {}", what, at_ - start_)); }

    void SkipSpace() {
        while (at_ != end_ && (*at_ == ' ' || *at_ == '\n' || *at_ == '\r' || *at_ == '\t')) ++at_;
    }

    // Looks at the next character without taking it. It throws at the end of the text, so after it
    // returns at_ may be dereferenced.
    char Next() {
        SkipSpace();
        if (at_ == end_) Fail("it is cut short");
        return *at_;
    }

    // Takes c if it comes next, after any space. At the end of the text it throws instead of
    // returning false.
    bool Skip(char c) {
        if (Next() != c) return false;
        ++at_;
        return true;
    }

    void Word(std::string_view word) {
        // Only the word's own length is compared. In "truest" the word is read as true, and the
        // caller then refuses the "st" that follows.
        if (static_cast<size_t>(end_ - at_) < word.size() || std::string_view(at_, word.size()) != word) Fail("unknown word");
        at_ += word.size();
    }

    Json Value(int level) {
        if (level > DeepestLevel) Fail("too many levels");
        switch (Next()) {
            case '{': return Object(level);
            case '[': return List(level);
            case '"': return Json(Text());
            case 't': Word("true"); return Json(true);
            case 'f': Word("false"); return Json(false);
            case 'n': Word("null"); return Json();
            default: return Number();
        }
    }

    Json Object(int level) {
        Json object = Json::Object();
        // Value has only looked at the brace, so it is passed here.
        ++at_;
        if (Skip('}')) return object;
        do {
            // After a comma a name must follow, so {"a":1,} is refused here.
            if (Next() != '"') Fail("a name is missing");
            std::string name = Text();
            if (!Skip(':')) Fail("a colon is missing");
            object.content_.Members->Set(std::move(name), Value(level + 1));
        } while (Skip(','));
        if (!Skip('}')) Fail("a comma or the end of an object is missing");
        return object;
    }

    Json List(int level) {
        std::vector<Json> items;
        ++at_;
        if (Skip(']')) return Json::List();
        do items.push_back(Value(level + 1));
        while (Skip(','));
        if (!Skip(']')) Fail("a comma or the end of a list is missing");
        return Json::List(std::move(items));
    }

    Json Number() {
        const char* first = at_;
        if (at_ != end_ && *at_ == '-') ++at_;
        const char* digits = at_;
        while (at_ != end_ && *at_ >= '0' && *at_ <= '9') ++at_;
        // Value sends every character it doesn't know here, so this also refuses plain garbage. It
        // demands a digit before from_chars gets to see the text, as that would accept "inf" and
        // "nan" too. 0 and 0.5 pass, 007 and -01 don't.
        if (at_ == digits || (*digits == '0' && at_ - digits > 1)) Fail("unexpected character");
        if (at_ == end_ || (*at_ != '.' && *at_ != 'e' && *at_ != 'E')) {
            int64_t whole = 0;
            // Whole numbers stay exact as long as they fit: 9223372036854775808 is too large for
            // int64_t and is read as uint64_t. What fits neither, such as 18446744073709551616,
            // becomes a double below.
            if (std::from_chars(first, at_, whole).ec == std::errc()) return Json(whole);
            uint64_t large = 0;
            if (std::from_chars(first, at_, large).ec == std::errc()) return Json(large);
        }
        double fraction = 0;
        auto [stop, error] = std::from_chars(first, end_, fraction);
        // from_chars leaves fraction untouched when the number is out of range, so 1e999 would
        // come out as 0. It still sets stop behind the whole number, which Beyond relies on.
        if (error == std::errc::result_out_of_range)
            fraction = Beyond(first, stop);
        else if (error != std::errc() || stop[-1] == '.')
            Fail("unreadable number");
        at_ = stop;
        return Json(fraction);
    }

    // A number too large or too small for a double: the nearest there is.
    static double Beyond(const char* first, const char* stop) { return std::strtod(std::string(first, stop).c_str(), nullptr); }

    std::string Text() {
        std::string text;
        ++at_;
        while (true) {
            // Plain runs are copied in one piece. The cast matters where char is signed: bytes
            // from 0x80 on would be negative there and count as control characters.
            const char* plain = at_;
            while (at_ != end_ && *at_ != '"' && *at_ != '\\' && static_cast<unsigned char>(*at_) >= 0x20) ++at_;
            text.append(plain, at_);
            if (at_ == end_) Fail("a text is cut short");
            if (*at_ == '"') {
                ++at_;
                return text;
            }
            // Line ends and tabs inside a text are against the rules, yet harmless.
            if (*at_ == '\\')
                Escape(text);
            else
                text += *at_++;
        }
    }

    void Escape(std::string& text) {
        if (end_ - at_ < 2) Fail("a text is cut short");
        char letter = at_[1];
        // Both the backslash and the letter are passed first, since Character expects at_ right
        // behind the u.
        at_ += 2;
        switch (letter) {
            case 'n': text += '\n'; break;
            case 'r': text += '\r'; break;
            case 't': text += '\t'; break;
            case 'b': text += '\b'; break;
            case 'f': text += '\f'; break;
            case '"':
            case '\\':
            case '/': text += letter; break;
            case 'u': AppendCharacter(text, Character()); break;
            default: Fail("unknown escape");
        }
    }

    uint32_t FourDigits() {
        uint32_t value = 0;
        // from_chars stops at the first character that is no hex digit, so 12G4 ends after two and
        // is refused.
        if (end_ - at_ < 4 || std::from_chars(at_, at_ + 4, value, 16).ptr != at_ + 4) Fail("unreadable escape");
        at_ += 4;
        return value;
    }

    uint32_t Character() {
        constexpr uint32_t unreadable = 0xFFFD;
        uint32_t first = FourDigits();
        if (first < 0xD800 || first > 0xDFFF) return first;
        if (first > 0xDBFF || end_ - at_ < 6 || at_[0] != '\\' || at_[1] != 'u') return unreadable;
        const char* before = at_;
        at_ += 2;
        uint32_t second = FourDigits();
        // D83D and DE00 give 0x10000 + (0x3D << 10) + 0x200 = 0x1F600.
        if (second >= 0xDC00 && second <= 0xDFFF) return 0x10000 + ((first - 0xD800) << 10) + (second - 0xDC00);
        at_ = before;
        return unreadable;
    }

    // Encodes c as UTF-8. U+20AC takes the third branch and becomes E2 82 AC. Character lets no
    // surrogate through and reaches 0x10FFFF at most, so four bytes are enough.
    static void AppendCharacter(std::string& text, uint32_t c) {
        if (c < 0x80) {
            text += static_cast<char>(c);
        } else if (c < 0x800) {
            text += static_cast<char>(0xC0 | c >> 6);
            text += static_cast<char>(0x80 | (c & 0x3F));
        } else if (c < 0x10000) {
            text += static_cast<char>(0xE0 | c >> 12);
            text += static_cast<char>(0x80 | (c >> 6 & 0x3F));
            text += static_cast<char>(0x80 | (c & 0x3F));
        } else {
            text += static_cast<char>(0xF0 | c >> 18);
            text += static_cast<char>(0x80 | (c >> 12 & 0x3F));
            text += static_cast<char>(0x80 | (c >> 6 & 0x3F));
            text += static_cast<char>(0x80 | (c & 0x3F));
        }
    }

    const char* start_;
    const char* at_;
    const char* end_;
};

Json Json::Parse(std::string_view text) { return JsonParser(text).Document(); }
