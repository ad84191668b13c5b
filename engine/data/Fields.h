#pragma once

#include <initializer_list>
#include <utility>

class Json;
class JsonReader;
struct JsonMember;
struct ValueType;

// How values of type T are written and read; Json.h defines it.
template <class T>
const ValueType& TypeOf();

// The members of a document that its record doesn't know, kept in order to be written back.
class OtherKeys {
public:
    OtherKeys() = default;
    OtherKeys(const OtherKeys& from) { *this = from; }
    OtherKeys(OtherKeys&& from) noexcept : members_(std::exchange(from.members_, nullptr)) {}
    OtherKeys& operator=(const OtherKeys& from) {
        if (members_ || from.members_) Copy(from);
        return *this;
    }
    OtherKeys& operator=(OtherKeys&& from) noexcept {
        std::swap(members_, from.members_);
        return *this;
    }
    ~OtherKeys() {
        if (members_) Clear();
    }

    void Clear();
    void Add(const JsonMember& member);
    const JsonMember* begin() const;
    const JsonMember* end() const;
    friend bool operator==(const OtherKeys& a, const OtherKeys& b) { return (!a.members_ && !b.members_) || Same(a, b); }

private:
    struct Members;
    void Copy(const OtherKeys& from);
    static bool Same(const OtherKeys& a, const OtherKeys& b);

    Members* members_ = nullptr;
};

// What can stand beside a member in FIELDS.
namespace FieldOptions {

// The key in the document, when it isn't the member's name.
struct Key {
    const char* Name;
    constexpr explicit Key(const char* name) : Name(name) {}
};

// A key of older documents: read when the member's own key is missing, never written.
struct Older {
    const char* Name;
    constexpr explicit Older(const char* name) : Name(name) {}
};

// How a member is written, when not as its type always is.
enum Styles {
    EmptyAsNull,  // a text or list that is absent in the document while it is empty here
};
struct Style {
    Styles Kind;
    constexpr explicit Style(Styles kind) : Kind(kind) {}
};

// Reading hands the value to this setter of the record.
struct Via {
    template <class Record, class Result, class Value>
    explicit Via(Result (Record::*setter)(Value));

    bool (*Read)(const char* setter, void* record, const Json& from, JsonReader& reader);
    char Setter[sizeof(void(Via::*)())];
};

}

// One item of FIELDS: a member with its options.
class Field {
public:
    template <class T>
    Field(const T& member) : Member(&member), Type(&TypeOf<T>()) {}

    const void* Member;
    const ValueType* Type;
    const char* Key = nullptr;
    const char* Older[3] = {};
    bool EmptyAsNull = false;
    bool (*ReadVia)(const char* setter, void* record, const Json& from, JsonReader& reader) = nullptr;
    char Setter[sizeof(FieldOptions::Via::Setter)] = {};
};

namespace FieldOptions {

// `(Day, Key("d"), Older("day"))` gathers the options at the member.
Field operator,(Field field, const Key& key);
Field operator,(Field field, const Older& older);
Field operator,(Field field, const Style& style);
Field operator,(Field field, const Via& via);

}

// FIELDS(Day, (LastDay, Key("ld")), Today) stands last in a record and names the members that JSON documents hold, in the order
// in which they are written. The function is a template, so that only files that read or write the record pay for it.
#define FIELDS(...)                               \
    OtherKeys KeptKeys;                           \
    template <class Fields_>                      \
    void DescribeFields(Fields_& fields_) const { \
        using namespace FieldOptions;             \
        fields_.Keep(KeptKeys);                   \
        fields_.Add({__VA_ARGS__}, #__VA_ARGS__); \
    }

// The same for a record that is derived from another one with FIELDS, whose members come first.
#define FIELDS_AFTER(Base, ...)                      \
    template <class Fields_>                         \
    void DescribeFields(Fields_& fields_) const {    \
        using namespace FieldOptions;                \
        Base::DescribeFields(fields_);               \
        fields_.Add({__VA_ARGS__}, "" #__VA_ARGS__); \
    }
