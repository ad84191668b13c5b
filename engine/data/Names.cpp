/*
 * Cuts up and compares short texts: declarations, function signatures, hex digits and words in
 * either case. The functions keep no state. Those that return views point into the caller's text,
 * which has to outlive the result. Only A to Z count as capitals, whatever the locale.
 */
#include "engine/data/Names.h"

#include <utility>

std::vector<std::string_view> SplitDeclaration(std::string_view list) {
    std::vector<std::string_view> items;
    size_t start = 0;
    int depth = 0;
    bool quoted = false;
    for (size_t i = 0; i < list.size(); ++i) {
        char c = list[i];
        if (quoted) {
            // Skips the character after a backslash, so that an escaped quote doesn't end the
            // quoted part.
            if (c == '\\')
                ++i;
            else if (c == '"')
                quoted = false;
        } else if (c == '"') {
            quoted = true;
        } else if (c == '(' || c == '{' || c == '[') {
            ++depth;
        } else if (c == ')' || c == '}' || c == ']') {
            --depth;
        } else if (c == ',' && depth == 0) {
            items.push_back(list.substr(start, i - start));
            start = i + 1;
        }
    }
    // No comma follows the last item, so it is added here, but only if it holds a name: `A, B,`
    // gives "A" and " B" and no third item. Blanks around items stay.
    if (!FirstWord(list.substr(start)).empty()) items.push_back(list.substr(start));
    return items;
}

std::string_view FirstWord(std::string_view item) {
    auto inName = [](char c) { return c == '_' || (c >= '0' && c <= '9') || (LowerLetter(c) >= 'a' && LowerLetter(c) <= 'z'); };
    size_t start = 0;
    while (start < item.size() && !inName(item[start])) ++start;
    size_t end = start;
    while (end < item.size() && inName(item[end])) ++end;
    return item.substr(start, end - start);
}

std::string OperationName(std::string_view function) {
    // The name stands between what the function returns and what it takes.
    std::string owner, name;
    int depth = 0;
    for (size_t i = 0; i < function.size(); ++i) {
        const std::string_view rest = function.substr(i);
        if (rest[0] == '<') ++depth;
        if (rest[0] == '>') --depth;
        // Template arguments add nothing to the name. The closing bracket needs its own test,
        // because the depth is back at 0 by the time it gets here.
        if (depth > 0 || rest[0] == '>') continue;
        if (rest.starts_with("(anonymous ")) {
            // Jumps to the closing parenthesis. This test must come before the one for '(', which
            // would take the anonymous namespace for the start of the parameters and stop.
            i += rest.find(')');
        } else if (rest.starts_with("::")) {
            // Only the innermost scope stays: `A::B::C(int)` first has owner "A", then "B", and
            // ends as "B.C".
            owner = std::exchange(name, "");
            ++i;
        } else if (rest[0] == ' ' || rest[0] == '*' || rest[0] == '&') {
            // What came before was part of the return type, so it is dropped and the name starts
            // afresh.
            owner = name = "";
        } else if (rest[0] == '(') {
            break;
        } else {
            name += rest[0];
        }
    }
    return owner.empty() ? name : owner + "." + name;
}

int HexDigit(char letter) {
    if (letter >= '0' && letter <= '9') return letter - '0';
    letter = LowerLetter(letter);
    return letter >= 'a' && letter <= 'f' ? letter - 'a' + 10 : -1;
}

bool SameIgnoringCase(std::string_view a, std::string_view b) {
    if (a.size() != b.size()) return false;
    for (size_t i = 0; i < a.size(); ++i)
        if (LowerLetter(a[i]) != LowerLetter(b[i])) return false;
    return true;
}

std::string_view Trimmed(std::string_view text) {
    // Control characters count as blanks too. Where char has a sign, the bytes of letters beyond
    // ASCII are negative, and the first test keeps them from being trimmed.
    auto isSpace = [](char c) { return c >= 0 && c <= ' '; };
    while (!text.empty() && isSpace(text.front())) text.remove_prefix(1);
    while (!text.empty() && isSpace(text.back())) text.remove_suffix(1);
    return text;
}
