#pragma once

#include <cstring>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/data/Fields.h"
#include "engine/data/JsonDocument.h"
#include "engine/data/JsonText.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

class DateTime;
class JsonReader;
class JsonWriter;
struct RecordType;

// How a document spells the names of members and the keys of maps.
enum class JsonNames { AsDeclared, CamelCase };

// How the values of one C++ type are written and read. There is one table for each type, whatever record it stands in.
struct ValueType {
    // False when nothing was written, since the value leads back to a record that is being written.
    bool (*Write)(const void* value, JsonWriter& to);
    // False when the document holds another kind of value; then this one stays as it is.
    bool (*Read)(void* value, const Json& from, JsonReader& reader);
};

class JsonWriter {
public:
    explicit JsonWriter(JsonNames names) : names_(names) {}

    std::string Text;

    void Name(std::string_view name);
    bool Record(const RecordType& type, const void* record);
    bool IsWriting(const RecordType& type, const void* record) const;

private:
    struct Place {
        const RecordType* Type;
        const void* Record;
    };
    JsonNames names_;
    std::vector<Place> places_;
};

class JsonReader {
public:
    std::vector<std::string> Faults;
    // Templates are written by hand: one item stands for a list of one, yes and no for true and false, and a key that a record
    // doesn't know is a fault.
    bool FromTemplate = false;

    void Whole(const ValueType& type, void* value, const Json& from);
    bool Record(const RecordType& type, void* record, const Json& from);
    // Reads one part and notes a fault under its name or number.
    bool Part(const ValueType& type, void* value, const Json& from, std::string_view name, int index = 0);

private:
    struct Place {
        const Place* Above;
        std::string_view Name;
        int Index;
    };
    void Fault(const Json& from);

    const Place* place_ = nullptr;
};

// What FIELDS tells about a record, gathered once from the first one that is written or read.
struct RecordType {
    struct Member {
        std::string Key;
        std::string Opening[2];  // `"Key":` in each spelling of JsonNames
        std::vector<std::string> OlderKeys;
        ptrdiff_t At;
        Field Options;
    };
    std::vector<Member> Members;
    ptrdiff_t KeptKeys = -1;

    template <class T>
    static const RecordType& Of(const T& record) {
        static const RecordType type = [&] {
            RecordType described;
            Describing fields{described, reinterpret_cast<const char*>(&record)};
            record.DescribeFields(fields);
            described.Index();
            return described;
        }();
        return type;
    }

    struct Describing {
        RecordType& Type;
        const char* Record;
        void Keep(const OtherKeys& keys) { Type.KeptKeys = reinterpret_cast<const char*>(&keys) - Record; }
        void Add(std::initializer_list<Field> fields, const char* names);
    };

    // The member with this very key; the one after the last that was found is tried first.
    int Exactly(std::string_view key, int expected) const;
    // The member with this key in another letter case or as an older key.
    int Loosely(std::string_view key) const;

private:
    void Index();

    std::vector<int16_t> table_;  // open addressing by the hash of the key in lower case
};

template <class T>
concept HasFields = requires(const T& record, RecordType::Describing& fields) { record.DescribeFields(fields); };

template <class T>
struct ValueTypeOf;

template <class T>
const ValueType& TypeOf() {
    static constexpr ValueType type{&ValueTypeOf<T>::Write, &ValueTypeOf<T>::Read};
    return type;
}

// ---- Plain values ----

// JsonTypes.cpp has the code for these six.
template <class T>
struct PlainValueType {
    static bool Write(const void* value, JsonWriter& to);
    static bool Read(void* value, const Json& from, JsonReader& reader);
};
template <>
struct ValueTypeOf<bool> : PlainValueType<bool> {};
template <>
struct ValueTypeOf<std::string> : PlainValueType<std::string> {};
template <>
struct ValueTypeOf<Json> : PlainValueType<Json> {};
template <>
struct ValueTypeOf<DateTime> : PlainValueType<DateTime> {};
template <>
struct ValueTypeOf<float> : PlainValueType<float> {};
template <>
struct ValueTypeOf<double> : PlainValueType<double> {};

template <std::integral T>
struct ValueTypeOf<T> {
    using Widest = std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t>;

    static bool Write(const void* value, JsonWriter& to) {
        AppendNumber(to.Text, static_cast<Widest>(*static_cast<const T*>(value)));
        return true;
    }
    static bool Read(void* value, const Json& from, JsonReader&) {
        if (from.IsNull()) return true;
        Widest wide = 0;
        if (!from.Get(wide) || wide < std::numeric_limits<T>::min() || wide > std::numeric_limits<T>::max()) return false;
        *static_cast<T*>(value) = static_cast<T>(wide);
        return true;
    }
};

// Enumerations are written as their number and read by number or name.
template <class T>
    requires std::is_enum_v<T>
struct ValueTypeOf<T> {
    using Number = std::underlying_type_t<T>;

    static bool Write(const void* value, JsonWriter& to) { return ValueTypeOf<Number>::Write(value, to); }
    static bool Read(void* value, const Json& from, JsonReader& reader) {
        Number number{};
        if (from.IsNull()) return true;
        if constexpr (NamedEnum<T>) {
            if (auto named = ByName<T>(from.TextView())) {
                *static_cast<T*>(value) = *named;
                return true;
            }
        }
        if (!ValueTypeOf<Number>::Read(&number, from, reader)) return false;
        *static_cast<T*>(value) = static_cast<T>(number);
        return true;
    }
};

// ---- Records ----

template <HasFields T>
struct ValueTypeOf<T> {
    static bool Write(const void* value, JsonWriter& to) {
        return to.Record(RecordType::Of(*static_cast<const T*>(value)), value);
    }
    static bool Read(void* value, const Json& from, JsonReader& reader) {
        return reader.Record(RecordType::Of(*static_cast<const T*>(value)), value, from);
    }
};

// ---- What may be absent ----

// Written as a T, also when the record is of a type derived from it.
template <class T>
struct ValueTypeOf<Shared<T>> {
    static bool Write(const void* value, JsonWriter& to) {
        const T* record = static_cast<const Shared<T>*>(value)->Get();
        if (!record) {
            to.Text += "null";
            return true;
        }
        if constexpr (HasFields<T>) {
            if (to.IsWriting(RecordType::Of(*record), record)) return false;
        }
        return TypeOf<T>().Write(record, to);
    }
    static bool Read(void* value, const Json& from, JsonReader& reader) {
        auto& shared = *static_cast<Shared<T>*>(value);
        if (from.IsNull()) {
            shared = nullptr;
            return true;
        }
        // A record that is there already is changed in place, for all its owners.
        Shared<T> read = shared ? shared : MakeShared<T>();
        if (!TypeOf<T>().Read(read.Get(), from, reader)) return false;
        shared = std::move(read);
        return true;
    }
};

template <class T>
struct ValueTypeOf<std::optional<T>> {
    static bool Write(const void* value, JsonWriter& to) {
        const auto& optional = *static_cast<const std::optional<T>*>(value);
        if (optional) return TypeOf<T>().Write(&*optional, to);
        to.Text += "null";
        return true;
    }
    static bool Read(void* value, const Json& from, JsonReader& reader) {
        auto& optional = *static_cast<std::optional<T>*>(value);
        if (from.IsNull()) {
            optional.reset();
            return true;
        }
        T read = optional ? *optional : T{};
        if (!TypeOf<T>().Read(&read, from, reader)) return false;
        optional = std::move(read);
        return true;
    }
};

// ---- Lists and maps: the document's replace what was there ----

template <class T>
struct ListValueType {
    static bool Write(const void* value, JsonWriter& to) {
        to.Text += '[';
        bool first = true;
        for (const T& item : *static_cast<const std::vector<T>*>(value)) {
            size_t before = to.Text.size();
            if (!first) to.Text += ',';
            if (TypeOf<T>().Write(&item, to))
                first = false;
            else
                to.Text.resize(before);
        }
        to.Text += ']';
        return true;
    }
    static bool Read(void* value, const Json& from, JsonReader& reader) {
        auto& list = *static_cast<std::vector<T>*>(value);
        if (from.IsNull()) return true;
        if (!from.IsList()) return reader.FromTemplate && Read(value, Json::List({from}), reader);
        // A wrong record is left out. A wrong number or text keeps its place, since such lists are read by position.
        constexpr bool keepsPlace = std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, std::string>;
        std::vector<T> read;
        read.reserve(from.Items().size());
        int index = 0;
        for (const Json& item : from.Items()) {
            T entry{};
            if (reader.Part(TypeOf<T>(), &entry, item, {}, index++) || keepsPlace) read.push_back(std::move(entry));
        }
        list = std::move(read);
        return true;
    }
};
template <class T>
struct ValueTypeOf<std::vector<T>> : ListValueType<T> {};
template <class T>
struct ValueTypeOf<List<T>> : ListValueType<T> {};

template <class T, class Less>
struct ValueTypeOf<std::set<T, Less>> {
    static bool Write(const void* value, JsonWriter& to) {
        const auto& set = *static_cast<const std::set<T, Less>*>(value);
        std::vector<T> list(set.begin(), set.end());
        return ListValueType<T>::Write(&list, to);
    }
    static bool Read(void* value, const Json& from, JsonReader& reader) {
        std::vector<T> list;
        if (from.IsNull()) return true;
        if (!ListValueType<T>::Read(&list, from, reader)) return false;
        *static_cast<std::set<T, Less>*>(value) = std::set<T, Less>(list.begin(), list.end());
        return true;
    }
};

template <class K>
std::string MapKeyText(const K& key) {
    if constexpr (std::is_convertible_v<const K&, std::string_view>)
        return std::string(key);
    else if constexpr (NamedEnum<K>)
        return NameOf(key);
    else
        return std::to_string(static_cast<int64_t>(key));
}

template <class K>
bool ReadMapKey(K& key, const std::string& text, JsonReader& reader) {
    return TypeOf<K>().Read(&key, Json(text), reader);
}

template <class K, class T, class Less>
struct ValueTypeOf<std::map<K, T, Less>> {
    using Map = std::map<K, T, Less>;

    static bool Write(const void* value, JsonWriter& to) {
        to.Text += '{';
        bool first = true;
        for (const auto& [key, entry] : *static_cast<const Map*>(value)) {
            size_t before = to.Text.size();
            if (!first) to.Text += ',';
            to.Name(MapKeyText(key));
            if (TypeOf<T>().Write(&entry, to))
                first = false;
            else
                to.Text.resize(before);
        }
        to.Text += '}';
        return true;
    }
    static bool Read(void* value, const Json& from, JsonReader& reader) {
        if (from.IsNull()) return true;
        if (!from.IsObject()) return false;
        Map read;
        for (const JsonMember& member : from.Members()) {
            K key{};
            T entry{};
            if (ReadMapKey(key, member.Name, reader) && reader.Part(TypeOf<T>(), &entry, member.Value, member.Name))
                read.insert_or_assign(std::move(key), std::move(entry));
        }
        *static_cast<Map*>(value) = std::move(read);
        return true;
    }
};

// ---- Setters ----

template <class Record, class Result, class Value>
FieldOptions::Via::Via(Result (Record::*setter)(Value)) {
    static_assert(sizeof setter == sizeof Setter);
    std::memcpy(Setter, &setter, sizeof setter);
    Read = [](const char* bytes, void* record, const Json& from, JsonReader& reader) {
        Result (Record::*set)(Value);
        std::memcpy(&set, bytes, sizeof set);
        std::decay_t<Value> value{};
        if (!TypeOf<std::decay_t<Value>>().Read(&value, from, reader)) return false;
        (static_cast<Record*>(record)->*set)(std::move(value));
        return true;
    };
}
