#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/JsonDocument.h"
#include "engine/data/JsonTypes.h"

// The record (or list, map or plain value) as compact JSON text. A member that leads back to a record being written is left out.
template <class T>
std::string ToJson(const T& value, JsonNames names = JsonNames::AsDeclared) {
    JsonWriter writer(names);
    TypeOf<T>().Write(&value, writer);
    return std::move(writer.Text);
}

// Reads a document into `value`. What the document doesn't hold, or holds in a wrong type, stays as it is; the wrong ones are
// logged and listed in the answer. Throws BadJson when the text is no JSON or as a whole of another kind.
template <class T>
std::vector<std::string> FromJson(const std::same_as<Json> auto& document, T& value) {
    JsonReader reader;
    reader.Whole(TypeOf<T>(), &value, document);
    return std::move(reader.Faults);
}
template <class T>
std::vector<std::string> FromJson(std::string_view text, T& value) {
    return FromJson(Json::Parse(text), value);
}

// The same as a new value.
template <class T>
T FromJson(std::string_view text) {
    T value{};
    FromJson(text, value);
    return value;
}
template <class T>
T FromJson(const std::same_as<Json> auto& document) {
    T value{};
    FromJson(document, value);
    return value;
}

// The record as a document, to look through it or to compare it.
template <class T>
Json ToDocument(const T& value, JsonNames names = JsonNames::AsDeclared) {
    return Json::Parse(ToJson(value, names));
}
