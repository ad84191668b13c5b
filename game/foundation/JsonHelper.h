#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/List.h"

// A list as a document of its own, whose one member "Items" holds it.
namespace JsonHelper {

template <class T>
struct Wrapper {
    List<T> Items;
    FIELDS(Items)
};

template <class T>
std::string ToJson(const List<T>& array, bool prettyPrint = false) {
    const std::string text = ::ToJson(Wrapper<T>{array});
    return prettyPrint ? Json::Parse(text).Text(true) : text;
}

template <class T>
List<T> FromJson(const std::string& json) {
    return ::FromJson<Wrapper<T>>(json).Items;
}

}

namespace JsonUtilityHelper {

// A fresh one when the file isn't there or is no such document
template <class T>
T LoadJsonFromFile(const std::string& filePath) try {
    return FromJson<T>(Files::Read(filePath).value_or(""));
} catch (const std::exception&) {
    return {};
}

}
