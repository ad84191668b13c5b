#include "engine/data/Fields.h"

#include <algorithm>
#include <cstring>

#include "engine/data/JsonMembers.h"
#include "engine/data/JsonTypes.h"

struct OtherKeys::Members {
    std::vector<JsonMember> All;
};

void OtherKeys::Clear() { delete std::exchange(members_, nullptr); }

void OtherKeys::Add(const JsonMember& member) {
    if (!members_) members_ = new Members;
    auto same = std::ranges::find(members_->All, member.Name, &JsonMember::Name);
    if (same == members_->All.end())
        members_->All.push_back(member);
    else
        same->Value = member.Value;
}

const JsonMember* OtherKeys::begin() const { return members_ ? members_->All.data() : nullptr; }
const JsonMember* OtherKeys::end() const { return members_ ? members_->All.data() + members_->All.size() : nullptr; }

void OtherKeys::Copy(const OtherKeys& from) {
    if (this == &from) return;
    Clear();
    if (from.members_) members_ = new Members(*from.members_);
}

bool OtherKeys::Same(const OtherKeys& a, const OtherKeys& b) { return std::ranges::equal(a, b); }

Field FieldOptions::operator,(Field field, const Key& key) {
    field.Key = key.Name;
    return field;
}

Field FieldOptions::operator,(Field field, const Older& older) {
    auto free = std::ranges::find(field.Older, nullptr);
    if (free == std::end(field.Older)) throw std::length_error("A member has too many older keys");
    *free = older.Name;
    return field;
}

Field FieldOptions::operator,(Field field, const Style& style) {
    field.EmptyAsNull = style.Kind == EmptyAsNull;
    return field;
}

Field FieldOptions::operator,(Field field, const Via& via) {
    field.ReadVia = via.Read;
    std::memcpy(field.Setter, via.Setter, sizeof field.Setter);
    return field;
}
