#include "game/foundation/EmailValidator.h"

#include <unicode/idna.h>

#include <algorithm>
#include <memory>
#include <string_view>

namespace EmailValidator {

static bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
static bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// The pieces between the dots; two dots in a row leave an empty one.
template <class Test>
static bool EachPiece(std::string_view text, Test test) {
    while (true) {
        const size_t dot = text.find('.');
        if (!test(text.substr(0, dot), dot == std::string_view::npos)) return false;
        if (dot == std::string_view::npos) return true;
        text.remove_prefix(dot + 1);
    }
}

static bool IsLocalPart(std::string_view text) {
    return text.size() <= 64 && EachPiece(text, [](std::string_view piece, bool) {
               return !piece.empty() && std::all_of(piece.begin(), piece.end(), [](char c) {
                   return IsLetter(c) || IsDigit(c) || std::string_view("!#$%&'*+/=?^_{|}~-`").find(c) != std::string_view::npos;
               });
           });
}

static bool IsDomain(std::string_view text) {
    return text.find('.') != std::string_view::npos && EachPiece(text, [](std::string_view label, bool last) {
               if (label.empty() || label.size() > 63) return false;
               if (last) return label.size() >= 2 && std::all_of(label.begin(), label.end(), IsLetter);
               return label.front() != '-' && label.back() != '-' &&
                      std::all_of(label.begin(), label.end(), [](char c) { return IsLetter(c) || IsDigit(c) || c == '-'; });
           });
}

// "münchen.de" as the name servers know it, or empty
static std::string AsciiDomain(const std::string& domain) {
    if (std::all_of(domain.begin(), domain.end(), [](unsigned char c) { return c < 0x80; })) return domain;
    UErrorCode status = U_ZERO_ERROR;
    const std::unique_ptr<icu::IDNA> idna(icu::IDNA::createUTS46Instance(UIDNA_DEFAULT, status));
    if (U_FAILURE(status)) return "";
    icu::IDNAInfo info;
    std::string ascii;
    icu::StringByteSink sink(&ascii);
    idna->nameToASCII_UTF8(domain, sink, info, status);
    return U_FAILURE(status) || info.hasErrors() ? "" : ascii;
}

bool IsValid(const std::string& email) {
    const size_t first = email.find_first_not_of(" \t\r\n");
    if (first == std::string::npos) return false;
    const std::string address = email.substr(first, email.find_last_not_of(" \t\r\n") + 1 - first);
    const size_t at = address.rfind('@');
    if (at == std::string::npos || at == 0 || at + 1 == address.size()) return false;
    const std::string domain = AsciiDomain(address.substr(at + 1));
    return at + 1 + domain.size() <= 254 && IsLocalPart(std::string_view(address).substr(0, at)) && IsDomain(domain);
}

}
