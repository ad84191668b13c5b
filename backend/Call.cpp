#include "backend/Call.h"

#include <charconv>

#include "engine/data/JsonDocument.h"

namespace Backend {

Json Call::Document() const try {
    Json document = Json::Parse(Body);
    if (!document.IsObject()) throw BadJson("it is no object");
    return document;
} catch (const BadJson& bad) {
    throw Refusal(400, std::string("the body can't be read: ") + bad.what());
}

static std::string Decoded(std::string_view part) {
    std::string text;
    for (size_t i = 0; i < part.size(); ++i) {
        int code = 0;
        if (part[i] == '+') {
            text += ' ';
        } else if (part[i] == '%') {
            auto digits = part.substr(i + 1, 2);
            if (std::from_chars(digits.data(), digits.data() + digits.size(), code, 16).ptr != part.data() + i + 3)
                throw Refusal(400, "the form can't be read");
            text += char(code);
            i += 2;
        } else {
            text += part[i];
        }
    }
    return text;
}

std::map<std::string, std::string> Call::Form() const {
    std::map<std::string, std::string> fields;
    if (Body.starts_with('{')) {
        Json document = Document();
        for (const JsonMember& member : document.Members()) fields.emplace(member.Name, member.Value.AsText());
        return fields;
    }
    // The game labels its forms as JSON, so the text itself has to tell.
    for (std::string_view rest = Body; !rest.empty();) {
        std::string_view field = rest.substr(0, rest.find('&'));
        rest.remove_prefix(std::min(rest.size(), field.size() + 1));
        size_t equals = field.find('=');
        if (equals == field.npos) throw Refusal(400, "the form can't be read");
        fields.emplace(Decoded(field.substr(0, equals)), Decoded(field.substr(equals + 1)));
    }
    return fields;
}

Answer Success(Json data) { return {Json::Object({{"status", "Success"}, {"data", std::move(data)}}).Text()}; }
Answer Success() { return Success(nullptr); }

}
