#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct JsonMember;

// Thrown for a text that is no JSON, or whose outermost value is of another kind than what it is read into.
struct BadJson : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// A JSON document or a part of one: an object with ordered members, a list, a text, a number, true or false, or null.
// Asking for what isn't there gives null, and null gives the neutral value, so that answers of a server can be looked through
// safely.
class Json {
public:
    enum class Kind : uint8_t { Null, Bool, Whole, Fraction, Text, List, Object };

    Json() = default;
    Json(std::nullptr_t) {}
    Json(std::same_as<bool> auto value) : kind_(Kind::Bool) { content_.Whole = value; }
    template <std::integral T>
        requires(!std::same_as<T, bool>)
    Json(T value) : kind_(Kind::Whole), aboveSigned_(std::unsigned_integral<T> && static_cast<int64_t>(value) < 0) {
        content_.Whole = static_cast<int64_t>(value);
    }
    Json(float value);  // as short as a float is written: 0.8, not 0.800000011920929
    Json(double value) : kind_(Kind::Fraction) { content_.Fraction = value; }
    Json(std::string value);
    Json(std::string_view value) : Json(std::string(value)) {}
    Json(const char* value) : Json(std::string(value)) {}
    static Json List(std::vector<Json> items = {});
    static Json Object(std::initializer_list<std::pair<std::string_view, Json>> members = {});

    Json(const Json& from) : Json() { *this = from; }
    Json(Json&& from) noexcept : content_(from.content_), kind_(from.kind_), aboveSigned_(from.aboveSigned_) {
        from.kind_ = Kind::Null;
    }
    Json& operator=(const Json& from);
    Json& operator=(Json&& from) noexcept;
    ~Json() {
        if (kind_ >= Kind::Text) Free();
    }

    // Throws BadJson.
    static Json Parse(std::string_view text);
    // The document as JSON text: compact, or with two spaces for each level.
    std::string Text(bool indented = false) const;
    void AppendTo(std::string& text) const;

    Kind GetKind() const { return kind_; }
    bool IsNull() const { return kind_ == Kind::Null; }
    bool IsNumber() const { return kind_ == Kind::Whole || kind_ == Kind::Fraction; }
    bool IsText() const { return kind_ == Kind::Text; }
    bool IsList() const { return kind_ == Kind::List; }
    bool IsObject() const { return kind_ == Kind::Object; }

    // The value in another form where that is plain ("12" as a number, 1 as true); `otherwise` where it isn't.
    bool AsBool(bool otherwise = false) const;
    int AsInt(int otherwise = 0) const;
    int64_t AsLong(int64_t otherwise = 0) const;
    double AsDouble(double otherwise = 0) const;
    std::string AsText(std::string_view otherwise = "") const;
    // The same, telling whether there was a plain form.
    bool Get(bool& value) const;
    bool Get(int64_t& value) const;
    bool Get(uint64_t& value) const;
    bool Get(double& value) const;
    bool Get(std::string& value) const;
    // The text of a text value, empty for others.
    std::string_view TextView() const;

    // Members of an object. Looking one up in anything else finds nothing.
    const Json* Find(std::string_view name) const;
    Json* Find(std::string_view name) { return const_cast<Json*>(std::as_const(*this).Find(name)); }
    bool Has(std::string_view name) const { return Find(name) != nullptr; }
    const Json& operator[](std::string_view name) const;
    const Json& operator[](const char* name) const { return (*this)[std::string_view(name)]; }
    // Replaces the member in place or adds it at the end; null becomes an object, any other kind throws BadJson.
    Json& Set(std::string_view name, Json value);
    bool Remove(std::string_view name);
    const std::vector<JsonMember>& Members() const;

    // Items of a list.
    const Json& operator[](int index) const;
    void Add(Json item);  // null becomes a list, any other kind throws BadJson
    const std::vector<Json>& Items() const;

    // How many members or items there are.
    int Count() const;

    // The order of members doesn't matter, nor whether a number is written 1 or 1.0.
    friend bool operator==(const Json& a, const Json& b) { return Same(a, b); }

private:
    friend class JsonParser;
    struct MemberTable;

    static bool Same(const Json& a, const Json& b);
    void Free();

    union Content {
        int64_t Whole;
        double Fraction;
        std::string* Text;
        std::vector<Json>* Items;
        MemberTable* Members;
    } content_{};
    Kind kind_ = Kind::Null;
    bool aboveSigned_ = false;  // a whole number that only fits without a sign
};

struct JsonMember {
    std::string Name;
    Json Value;
    friend bool operator==(const JsonMember&, const JsonMember&) = default;
};
