#include "engine/data/JsonDocument.h"

#include <charconv>
#include <cmath>

#include "engine/data/JsonMembers.h"
#include "engine/data/JsonText.h"
#include "engine/data/Names.h"

namespace {

constinit const Json nothing;
constinit const std::vector<Json> noItems;
constinit const std::vector<JsonMember> noMembers;

std::string_view WithoutPlus(std::string_view text) {
    text = Trimmed(text);
    if (text.size() > 1 && text.front() == '+') text.remove_prefix(1);
    return text;
}

template <class T>
bool ReadDigits(std::string_view text, T& value) {
    text = WithoutPlus(text);
    T read{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    value = read;
    return true;
}

// A fraction counts as a whole number only when it is one.
template <class T>
bool WholeFrom(double fraction, T& value) {
    constexpr double least = std::is_signed_v<T> ? -9223372036854775808.0 : 0;
    constexpr double above = std::is_signed_v<T> ? 9223372036854775808.0 : 18446744073709551616.0;
    if (!(fraction >= least && fraction < above) || fraction != std::trunc(fraction)) return false;
    value = static_cast<T>(fraction);
    return true;
}

void AppendLine(std::string& to, int level) {
    to += '\n';
    to.append(static_cast<size_t>(level) * 2, ' ');
}

void Append(std::string& to, const Json& json, bool indented, int level) {
    switch (json.GetKind()) {
        case Json::Kind::List: {
            to += '[';
            bool first = true;
            for (const Json& item : json.Items()) {
                if (!first) to += ',';
                first = false;
                if (indented) AppendLine(to, level + 1);
                Append(to, item, indented, level + 1);
            }
            if (indented && !first) AppendLine(to, level);
            to += ']';
            break;
        }
        case Json::Kind::Object: {
            to += '{';
            bool first = true;
            for (const JsonMember& member : json.Members()) {
                if (!first) to += ',';
                first = false;
                if (indented) AppendLine(to, level + 1);
                AppendQuoted(to, member.Name);
                to += indented ? ": " : ":";
                Append(to, member.Value, indented, level + 1);
            }
            if (indented && !first) AppendLine(to, level);
            to += '}';
            break;
        }
        default: json.AppendTo(to);
    }
}

}

Json::Json(float value) : kind_(Kind::Fraction) {
    content_.Fraction = value;
    if (std::isfinite(value)) {
        std::string digits;
        AppendNumber(digits, value);
        ReadDigits(digits, content_.Fraction);
    }
}

Json::Json(std::string value) : kind_(Kind::Text) { content_.Text = new std::string(std::move(value)); }

Json Json::List(std::vector<Json> items) {
    Json list;
    list.content_.Items = new std::vector<Json>(std::move(items));
    list.kind_ = Kind::List;
    return list;
}

Json Json::Object(std::initializer_list<std::pair<std::string_view, Json>> members) {
    Json object;
    object.content_.Members = new MemberTable;
    object.kind_ = Kind::Object;
    for (const auto& [name, value] : members) object.Set(name, value);
    return object;
}

Json& Json::operator=(const Json& from) {
    if (this == &from) return *this;
    Json copy;
    copy.content_ = from.content_;
    copy.aboveSigned_ = from.aboveSigned_;
    switch (from.kind_) {
        case Kind::Text: copy.content_.Text = new std::string(*from.content_.Text); break;
        case Kind::List: copy.content_.Items = new std::vector<Json>(*from.content_.Items); break;
        case Kind::Object: copy.content_.Members = new MemberTable(*from.content_.Members); break;
        default: break;
    }
    copy.kind_ = from.kind_;
    return *this = std::move(copy);
}

Json& Json::operator=(Json&& from) noexcept {
    // `from` may be a part of this document, so what this one held goes last.
    std::swap(content_, from.content_);
    std::swap(kind_, from.kind_);
    std::swap(aboveSigned_, from.aboveSigned_);
    return *this;
}

void Json::Free() {
    switch (std::exchange(kind_, Kind::Null)) {
        case Kind::Text: delete content_.Text; break;
        case Kind::List: delete content_.Items; break;
        case Kind::Object: delete content_.Members; break;
        default: break;
    }
}

std::string Json::Text(bool indented) const {
    std::string text;
    Append(text, *this, indented, 0);
    return text;
}

void Json::AppendTo(std::string& text) const {
    switch (kind_) {
        case Kind::Null: text += "null"; break;
        case Kind::Bool: text += content_.Whole ? "true" : "false"; break;
        case Kind::Whole:
            if (aboveSigned_)
                AppendNumber(text, static_cast<uint64_t>(content_.Whole));
            else
                AppendNumber(text, content_.Whole);
            break;
        case Kind::Fraction: AppendNumber(text, content_.Fraction); break;
        case Kind::Text: AppendQuoted(text, *content_.Text); break;
        default: Append(text, *this, false, 0);
    }
}

bool Json::Get(bool& value) const {
    switch (kind_) {
        case Kind::Bool: value = content_.Whole != 0; return true;
        case Kind::Whole: value = content_.Whole != 0; return true;
        case Kind::Fraction: value = content_.Fraction != 0; return true;
        case Kind::Text: {
            std::string_view text = WithoutPlus(*content_.Text);
            if (text == "1" || SameIgnoringCase(text, "true")) return value = true;
            if (text == "0" || SameIgnoringCase(text, "false")) return value = false, true;
            return false;
        }
        default: return false;
    }
}

bool Json::Get(int64_t& value) const {
    switch (kind_) {
        case Kind::Whole:
            if (aboveSigned_) return false;
            value = content_.Whole;
            return true;
        case Kind::Fraction: return WholeFrom(content_.Fraction, value);
        case Kind::Text: {
            double fraction = 0;
            return ReadDigits(*content_.Text, value) || (ReadDigits(*content_.Text, fraction) && WholeFrom(fraction, value));
        }
        default: return false;
    }
}

bool Json::Get(uint64_t& value) const {
    if (kind_ == Kind::Whole && aboveSigned_) {
        value = static_cast<uint64_t>(content_.Whole);
        return true;
    }
    if (kind_ == Kind::Text && ReadDigits(*content_.Text, value)) return true;
    if (kind_ == Kind::Fraction) return WholeFrom(content_.Fraction, value);
    int64_t whole = 0;
    if (!Get(whole) || whole < 0) return false;
    value = static_cast<uint64_t>(whole);
    return true;
}

bool Json::Get(double& value) const {
    switch (kind_) {
        case Kind::Whole:
            value =
                aboveSigned_ ? static_cast<double>(static_cast<uint64_t>(content_.Whole)) : static_cast<double>(content_.Whole);
            return true;
        case Kind::Fraction: value = content_.Fraction; return true;
        case Kind::Text: return ReadDigits(*content_.Text, value);
        default: return false;
    }
}

bool Json::Get(std::string& value) const {
    if (kind_ == Kind::Text) {
        value = *content_.Text;
        return true;
    }
    if (kind_ != Kind::Bool && !IsNumber()) return false;
    value.clear();
    AppendTo(value);
    return true;
}

bool Json::AsBool(bool otherwise) const { return Get(otherwise), otherwise; }
int64_t Json::AsLong(int64_t otherwise) const { return Get(otherwise), otherwise; }
double Json::AsDouble(double otherwise) const { return Get(otherwise), otherwise; }

int Json::AsInt(int otherwise) const {
    int64_t value = AsLong(otherwise);
    return value == static_cast<int>(value) ? static_cast<int>(value) : otherwise;
}

std::string Json::AsText(std::string_view otherwise) const {
    std::string text;
    return Get(text) ? text : std::string(otherwise);
}

std::string_view Json::TextView() const { return kind_ == Kind::Text ? std::string_view(*content_.Text) : std::string_view(); }

const Json* Json::Find(std::string_view name) const {
    if (kind_ != Kind::Object) return nullptr;
    int index = content_.Members->IndexOf(name);
    return index < 0 ? nullptr : &content_.Members->Members[static_cast<size_t>(index)].Value;
}

const Json& Json::operator[](std::string_view name) const {
    const Json* found = Find(name);
    return found ? *found : nothing;
}

Json& Json::Set(std::string_view name, Json value) {
    if (kind_ == Kind::Null) *this = Object();
    if (kind_ != Kind::Object) throw BadJson("A member is set on a value that is no object");
    return content_.Members->Set(std::string(name), std::move(value));
}

bool Json::Remove(std::string_view name) { return kind_ == Kind::Object && content_.Members->Remove(name); }

const std::vector<JsonMember>& Json::Members() const { return kind_ == Kind::Object ? content_.Members->Members : noMembers; }

const Json& Json::operator[](int index) const {
    const auto& items = Items();
    return index >= 0 && static_cast<size_t>(index) < items.size() ? items[static_cast<size_t>(index)] : nothing;
}

void Json::Add(Json item) {
    if (kind_ == Kind::Null) *this = List();
    if (kind_ != Kind::List) throw BadJson("An item is added to a value that is no list");
    content_.Items->push_back(std::move(item));
}

const std::vector<Json>& Json::Items() const { return kind_ == Kind::List ? *content_.Items : noItems; }

int Json::Count() const { return static_cast<int>(IsObject() ? Members().size() : Items().size()); }

bool Json::Same(const Json& a, const Json& b) {
    if (a.IsNumber() && b.IsNumber()) {
        if (a.kind_ == Kind::Whole && b.kind_ == Kind::Whole)
            return a.content_.Whole == b.content_.Whole && a.aboveSigned_ == b.aboveSigned_;
        return a.AsDouble() == b.AsDouble();
    }
    if (a.kind_ != b.kind_) return false;
    switch (a.kind_) {
        case Kind::Null: return true;
        case Kind::Text: return *a.content_.Text == *b.content_.Text;
        case Kind::List: return *a.content_.Items == *b.content_.Items;
        case Kind::Object: {
            const auto& members = a.Members();
            const auto& others = b.Members();
            if (members.size() != others.size()) return false;
            for (size_t i = 0; i < members.size(); ++i) {
                // Both are mostly written by the same record, in the same order.
                const Json* other = others[i].Name == members[i].Name ? &others[i].Value : b.Find(members[i].Name);
                if (!other || !Same(members[i].Value, *other)) return false;
            }
            return true;
        }
        default: return a.content_.Whole == b.content_.Whole;
    }
}
