/*
 * Holds the text styles, layer names and picture names that the user interface looks up by name,
 * in one shared set filled from a JSON file. Load replaces the set and raises the version, by
 * which Sight notices that layers may have moved. Lookups of unknown names report a problem and
 * fall back instead of failing, whereas mistakes in the file itself throw.
 */
#include "engine/ui/Styles.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <stdexcept>

#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "engine/data/TextMap.h"

namespace {

struct Looks {
    TextMap<TextStyle> texts;
    std::vector<std::string> layers{"Default"}, pictures;
    // Stays 0 until a file has been loaded.
    int version = 0;
};

Looks& All() {
    static Looks looks;
    return looks;
}

[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error(what); }

Color ReadColor(const Json& from, const std::string& where) {
    const std::optional<Color> color = Color::Parse(from.TextView());
    if (!color) Fail("\"" + from.AsText() + "\" of " + where + " is no colour");
    return *color;
}

TextStyle ReadText(const std::string& name, const Json& from, const TextMap<TextStyle>& known) {
    TextStyle style;
    // The present value is handed over as the fallback, so it may come from the style named by
    // "like".
    const auto number = [](const Json& value, float& to) { to = float(value.AsDouble(to)); };
    for (const JsonMember& part : from.Members()) {
        const Json& value = part.Value;
        if (part.Name == "like") {
            const auto base = known.find(value.TextView());
            if (base == known.end()) Fail("\"" + name + "\" is like \"" + value.AsText() + "\", which doesn't stand before it");
            // Replaces the whole style, so "like" has to come before the parts that differ: a size
            // of 40 written ahead of it is lost.
            style = base->second;
        } else if (part.Name == "size") {
            number(value, style.size);
        } else if (part.Name == "smallest") {
            number(value, style.smallest);
        } else if (part.Name == "color") {
            style.color = ReadColor(value, name);
        } else if (part.Name == "rim") {
            number(value, style.rim);
        } else if (part.Name == "rimColor") {
            style.rimColor = ReadColor(value, name);
        } else if (part.Name == "shadow") {
            // Given as one number for how far it falls: 3 becomes an offset of 0 across and -3
            // upright.
            style.shadow = {0, -float(value.AsDouble())};
        } else if (part.Name == "shadowColor") {
            style.shadowColor = ReadColor(value, name);
        } else if (part.Name == "wraps") {
            style.wraps = value.AsBool();
        } else if (part.Name == "lineSpacing") {
            number(value, style.lineSpacing);
        } else if (part.Name == "letterSpacing") {
            number(value, style.letterSpacing);
        } else {
            // A misspelled part ends the load instead of being passed over.
            Fail("\"" + name + "\" has an unknown \"" + part.Name + "\"");
        }
    }
    return style;
}

}

void Styles::Load(const std::filesystem::path& file) {
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error("it can't be read");
    const Json looks = Json::Parse(std::string(std::istreambuf_iterator(stream), {}));
    for (const JsonMember& color : looks["colors"].Members()) Color::SetName(color.Name, ReadColor(color.Value, color.Name));
    // Collected apart from the shared set, so a style that fails leaves the old ones in use.
    // Colour names read before it are already set by then.
    TextMap<TextStyle> texts;
    // The right side is evaluated first, so a style sees only those read before it and can't be
    // like itself.
    for (const JsonMember& text : looks["texts"].Members()) texts[text.Name] = ReadText(text.Name, text.Value, texts);
    All().texts = std::move(texts);
    All().layers.clear();
    for (const Json& layer : looks["layers"].Items()) All().layers.push_back(layer.AsText());
    if (All().layers.empty()) All().layers = {"Default"};
    All().pictures.clear();
    for (const Json& picture : looks["pictures"].Items()) All().pictures.push_back(picture.AsText());
    TextLayout::SetPictures(All().pictures);
    ++All().version;
}

// The reference shouldn't be kept across a Load, which replaces all styles.
const TextStyle& Styles::Text(std::string_view name) {
    const auto& texts = All().texts;
    auto found = texts.find(name);
    // An unknown name is stored as a copy of "body", or as a default style without one, so it is
    // reported only once. Before any styles are loaded, nothing is reported or stored.
    if (found == texts.end() && !texts.empty()) {
        ReportProblem("Styles", "there is no text style \"" + std::string(name) + "\"");
        found =
            All().texts.try_emplace(std::string(name), texts.contains("body") ? texts.find("body")->second : TextStyle()).first;
    }
    static const TextStyle plain;
    return found == texts.end() ? plain : found->second;
}

const std::vector<std::string>& Styles::Pictures() { return All().pictures; }
int Styles::Version() { return All().version; }

// The answer is the name's index in the file's list, and Sight draws lower ones further back.
int Styles::Layer(std::string_view name) {
    const auto find = [](std::string_view wanted) {
        const auto& layers = All().layers;
        return int(std::find(layers.begin(), layers.end(), wanted) - layers.begin());
    };
    const int found = find(name);
    // A name that isn't found gives the list's size, one past the last layer.
    if (found < int(All().layers.size())) return found;
    static std::vector<std::string> reported;
    if (std::find(reported.begin(), reported.end(), name) == reported.end()) {
        reported.emplace_back(name);
        if (All().version) ReportProblem("Styles", "there is no layer \"" + std::string(name) + "\"");
    }
    return find("Default");
}
