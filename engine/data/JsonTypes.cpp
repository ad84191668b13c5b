/*
 * Writes C++ records as JSON and reads them back, driven by a table for each record type.
 * Describing::Add fills a RecordType with keys, offsets and options, and Index must follow before
 * a key can be looked up. JsonWriter::Record walks the members and lets each one's ValueType
 * append to the shared Text; JsonReader::Record matches the document's keys to members and gathers
 * wrong values in Faults instead of stopping. Nested records come back to the same two methods.
 * Both classes track where they are, the writer to notice loops, the reader to name the path of a
 * fault.
 */
#include "engine/data/JsonTypes.h"

#include <fmt/format.h>

#include "engine/data/DateTime.h"
#include "engine/data/Log.h"
#include "engine/data/Names.h"

namespace {

// Records that hold records deeper than this are a chain without end.
constexpr size_t DeepestLevel = 256;

// A leading run of capitals is lowered, but not the capital that begins the next word: UserId is userId, IDFound is idFound.
std::string CamelCase(std::string_view name) {
    auto capital = [](char c) { return c >= 'A' && c <= 'Z'; };
    std::string camel(name);
    for (size_t i = 0; i < camel.size() && capital(name[i]); ++i) {
        // The last letter has no next one to protect, so ID as a whole becomes id.
        if (i > 0 && i + 1 < name.size() && !capital(name[i + 1])) break;
        camel[i] = LowerLetter(name[i]);
    }
    return camel;
}

std::string Opening(std::string_view name) {
    std::string text;
    AppendQuoted(text, name);
    return text += ':';
}

// Keys that differ only in letter case get the same hash, so Exactly and Loosely can probe the
// same table. The final shift mixes high bits into the low ones, as the table's mask keeps only
// those.
uint32_t LooseHash(std::string_view key) {
    uint32_t hash = 2166136261u;
    for (char c : key) hash = (hash ^ static_cast<unsigned char>(LowerLetter(c))) * 16777619u;
    return hash ^ hash >> 15;
}

void Append(std::string& to, bool value) { to += value ? "true" : "false"; }
void Append(std::string& to, const std::string& value) { AppendQuoted(to, value); }
void Append(std::string& to, const Json& value) { value.AppendTo(to); }
void Append(std::string& to, DateTime value) { AppendQuoted(to, value.ToIso()); }
void Append(std::string& to, float value) { AppendNumber(to, value); }
void Append(std::string& to, double value) { AppendNumber(to, value); }

// Null counts as read and leaves the value as it was.
template <class T>
bool Take(T& value, const Json& from) {
    return from.IsNull() || from.Get(value);
}
// For a Json null is a value like any other, so it is stored.
bool Take(Json& value, const Json& from) {
    value = from;
    return true;
}
bool Take(float& value, const Json& from) {
    // Starting from the present value lets a null pass through without changing it.
    double wide = value;
    if (!Take(wide, from)) return false;
    value = static_cast<float>(wide);
    return true;
}
bool Take(DateTime& value, const Json& from) {
    if (from.IsNull()) return true;
    auto read = DateTime::Parse(from.TextView());
    if (read) value = *read;
    return read.has_value();
}

}

template <class T>
bool PlainValueType<T>::Write(const void* value, JsonWriter& to) {
    Append(to.Text, *static_cast<const T*>(value));
    return true;
}

template <class T>
bool PlainValueType<T>::Read(void* value, const Json& from, JsonReader& reader) {
    if constexpr (std::is_same_v<T, bool>)
        if (reader.FromTemplate && (from.TextView() == "yes" || from.TextView() == "no"))
            return *static_cast<bool*>(value) = from.TextView() == "yes", true;
    return Take(*static_cast<T*>(value), from);
}

// The header only declares these methods, so a further plain type needs its line here, or it won't
// link.
template struct PlainValueType<bool>;
template struct PlainValueType<std::string>;
template struct PlainValueType<Json>;
template struct PlainValueType<DateTime>;
template struct PlainValueType<float>;
template struct PlainValueType<double>;

void JsonWriter::Name(std::string_view name) {
    // Both branches become a string_view; the lowered copy it may point to lives until the end of
    // this statement.
    AppendQuoted(Text, names_ == JsonNames::CamelCase ? CamelCase(name) : name);
    Text += ':';
}

// The address alone isn't enough: a record and its first member can share one, so the type is
// compared too.
bool JsonWriter::IsWriting(const RecordType& type, const void* record) const {
    for (const Place& place : places_)
        if (place.Record == record && place.Type == &type) return true;
    return false;
}

bool JsonWriter::Record(const RecordType& type, const void* record) {
    if (places_.size() > DeepestLevel) throw BadJson("A record has too many levels to be written");
    // Entered before the members are written, so that a Shared member leading back here is noticed
    // by IsWriting.
    places_.push_back({&type, record});
    const char* start = static_cast<const char*>(record);
    Text += '{';
    bool first = true;
    for (const RecordType::Member& member : type.Members) {
        size_t before = Text.size();
        if (!first) Text += ',';
        Text += member.Opening[static_cast<size_t>(names_)];
        size_t value = Text.size();
        // A member that wrote nothing takes back its comma and its name as well, and first stays
        // as it was.
        if (!member.Options.Type->Write(start + member.At, *this)) {
            Text.resize(before);
            continue;
        }
        first = false;
        // The value is the last thing in Text, so comparing up to three characters matches only
        // when it is exactly "" or [].
        if (member.Options.EmptyAsNull && (Text.compare(value, 3, "\"\"") == 0 || Text.compare(value, 3, "[]") == 0))
            Text.replace(value, 2, "null");
    }
    // Keys that reading didn't know are written back after the members, spelled as they came.
    // KeptKeys is an offset from the record's start, so Describing::Keep must have run for this
    // type.
    for (const JsonMember& other : *reinterpret_cast<const OtherKeys*>(start + type.KeptKeys)) {
        if (!first) Text += ',';
        first = false;
        AppendQuoted(Text, other.Name);
        Text += ':';
        other.Value.AppendTo(Text);
    }
    Text += '}';
    places_.pop_back();
    return true;
}

// Only a document that is wrong as a whole throws; wrong parts were noted on the way and are
// logged together.
void JsonReader::Whole(const ValueType& type, void* value, const Json& from) {
    if (!type.Read(value, from, *this)) throw BadJson("The document is of another kind than what is read from it");
    if (!Faults.empty())
        Log::Warn("A document has {} wrong values, which are left out: {}", Faults.size(), fmt::join(Faults, ", "));
}

bool JsonReader::Part(const ValueType& type, void* value, const Json& from, std::string_view name, int index) {
    // The places form a chain through the stack frames of nested calls. Fault must run while this
    // one is linked in, and it must be unlinked before the frame goes away.
    Place here{place_, name, index};
    place_ = &here;
    bool read = type.Read(value, from, *this);
    if (!read) Fault(from);
    place_ = here.Above;
    return read;
}

void JsonReader::Fault(const Json& from) {
    constexpr size_t most = 20;  // what a document of another kind altogether would repeat without end
    if (Faults.size() >= most) return;
    std::string path;
    // Goes from the innermost part outwards and puts each in front: Name, then 3, then Items make
    // Items[3].Name.
    for (const Place* part = place_; part; part = part->Above)
        path.insert(0,
                    part->Name.empty() ? fmt::format("[{}]", part->Index) : (part->Above ? "." : "") + std::string(part->Name));
    // Indexed by the kind of the Json, so the order here must follow that of the kinds.
    const char* kinds[] = {"null", "true or false", "a number", "a number", "a text", "a list", "an object"};
    Faults.push_back(fmt::format("{} is {}", path, kinds[static_cast<size_t>(from.GetKind())]));
}

bool JsonReader::Record(const RecordType& type, void* record, const Json& from) {
    if (from.IsNull()) return true;
    if (!from.IsObject()) return false;
    char* start = static_cast<char*>(record);
    auto read = [&](const RecordType::Member& member, const JsonMember& given) {
        // The reverse of what the writer does with EmptyAsNull. A list takes the empty list; a
        // member that refuses it is offered an empty text. ReadVia isn't asked in this case.
        if (member.Options.EmptyAsNull && given.Value.IsNull()) {
            const ValueType& type = *member.Options.Type;
            if (!type.Read(start + member.At, Json::List(), *this)) type.Read(start + member.At, Json(""), *this);
            return;
        }
        if (!member.Options.ReadVia) {
            Part(*member.Options.Type, start + member.At, given.Value, given.Name);
            return;
        }
        Place here{place_, given.Name, 0};
        place_ = &here;
        if (!member.Options.ReadVia(member.Options.Setter, record, given.Value, *this)) Fault(given.Value);
        place_ = here.Above;
    };

    // The record's own keys come first, so that the same name in another letter case never outdoes them.
    bool others = false;
    // The member after the last one found. A document in declared order finds each key at the
    // first comparison.
    int expected = 0;
    for (const JsonMember& given : from.Members()) {
        int index = type.Exactly(given.Name, expected);
        if (index >= 0)
            read(type.Members[static_cast<size_t>(index)], given);
        else
            others = true;
        expected = index >= 0 ? index + 1 : expected;
    }
    if (!others) return true;
    auto& kept = *reinterpret_cast<OtherKeys*>(start + type.KeptKeys);
    for (const JsonMember& given : from.Members()) {
        if (type.Exactly(given.Name, 0) >= 0) continue;
        int index = type.Loosely(given.Name);
        // A key in another letter case or an older one counts only if the document lacks the
        // member's own key: with UserId and userid both given, UserId wins in either order. Among
        // several such keys the last one counts.
        if (index < 0 && FromTemplate)
            Faults.push_back(given.Name + " is unknown");
        else if (index < 0)
            kept.Add(given);
        else if (!from.Has(type.Members[static_cast<size_t>(index)].Key))
            read(type.Members[static_cast<size_t>(index)], given);
    }
    return true;
}

// The fields and the names in the declaration are matched by position, so both must have the same
// order; at() throws if there are too few names. Offsets are taken from the record being described
// and then hold for every record of its type.
void RecordType::Describing::Add(std::initializer_list<Field> fields, const char* names) {
    std::vector<std::string_view> items = SplitDeclaration(names);
    size_t i = 0;
    for (const Field& field : fields) {
        std::string name(FirstWord(items.at(i++)));
        Member member{
            .Key = field.Key ? field.Key : name, .At = static_cast<const char*>(field.Member) - Record, .Options = field};
        member.Opening[static_cast<size_t>(JsonNames::AsDeclared)] = Opening(member.Key);
        // A key given explicitly is the same in both spellings; only a declared name is lowered.
        member.Opening[static_cast<size_t>(JsonNames::CamelCase)] = Opening(field.Key ? member.Key : CamelCase(name));
        for (const char* older : field.Older)
            if (older) member.OlderKeys.push_back(older);
        Type.Members.push_back(std::move(member));
    }
}

void RecordType::Index() {
    size_t keys = 0;
    for (const Member& member : Members) keys += 1 + member.OlderKeys.size();
    // At least twice as many places as keys, in a power of two for the mask: 5 keys get 16. So
    // there is always a free place to end a probe.
    size_t size = 4;
    while (size < keys * 2) size *= 2;
    table_.assign(size, -1);
    auto enter = [&](std::string_view key, size_t member) {
        size_t at = LooseHash(key) & (size - 1);
        while (table_[at] >= 0) at = (at + 1) & (size - 1);
        table_[at] = static_cast<int16_t>(member);
    };
    // Own keys go in first, so each stands ahead of an equal older key of another member in the
    // order of probing.
    for (size_t i = 0; i < Members.size(); ++i) enter(Members[i].Key, i);
    for (size_t i = 0; i < Members.size(); ++i)
        for (const std::string& older : Members[i].OlderKeys) enter(older, i);
}

// Compares letter case too, and only with own keys: a place entered for an older key doesn't match
// by that older key.
int RecordType::Exactly(std::string_view key, int expected) const {
    if (static_cast<size_t>(expected) < Members.size() && Members[static_cast<size_t>(expected)].Key == key) return expected;
    for (size_t at = LooseHash(key) & (table_.size() - 1); table_[at] >= 0; at = (at + 1) & (table_.size() - 1))
        if (Members[static_cast<size_t>(table_[at])].Key == key) return table_[at];
    return -1;
}

// A place doesn't tell which of a member's keys it was entered for, so all of them are compared.
int RecordType::Loosely(std::string_view key) const {
    for (size_t at = LooseHash(key) & (table_.size() - 1); table_[at] >= 0; at = (at + 1) & (table_.size() - 1)) {
        const Member& member = Members[static_cast<size_t>(table_[at])];
        if (SameIgnoringCase(member.Key, key)) return table_[at];
        for (const std::string& older : member.OlderKeys)
            if (SameIgnoringCase(older, key)) return table_[at];
    }
    return -1;
}
