#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/data/Enum.h"
#include "engine/data/Fields.h"

// What can be loaded from a bundle: one of these three, or any record with FIELDS. Whoever holds it keeps its bundle open, and
// with that all the templates, sprites and sounds which it names.
struct TemplateAsset {
    std::string Name;  // for Templates::Make
};
struct SpriteAsset {
    std::string Name;
};
struct SoundAsset {
    std::string Name;
};

ENUM(AssetKind, Record, Template, Sprite, Sound)

// How an asset becomes a C++ object.
struct AssetType {
    AssetKind Kind;
    std::shared_ptr<void> (*Make)(const std::string& name);
    const ValueType* Fields = nullptr;  // of a record

    // For a record, the file that asks includes engine/data/Json.h.
    template <class T>
    static AssetType Of() {
        if constexpr (std::is_same_v<T, TemplateAsset>)
            return {AssetKind::Template, Named<T>};
        else if constexpr (std::is_same_v<T, SpriteAsset>)
            return {AssetKind::Sprite, Named<T>};
        else if constexpr (std::is_same_v<T, SoundAsset>)
            return {AssetKind::Sound, Named<T>};
        else
            return {AssetKind::Record, [](const std::string&) -> std::shared_ptr<void> { return std::make_shared<T>(); },
                    &TypeOf<T>()};
    }

private:
    template <class T>
    static std::shared_ptr<void> Named(const std::string& name) {
        return std::make_shared<T>(T{name});
    }
};

// Points at an asset from a record, by 32 hex digits that follow from its key.
struct AssetReference {
    std::string AssetGUID;

    static AssetReference To(std::string_view key);
    bool RuntimeKeyIsValid() const;

    FIELDS(AssetGUID)
};
