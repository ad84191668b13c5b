#include "game/playerdata/record/EventUserProgressCollection.h"

#include <typeinfo>

#include "engine/data/Json.h"
#include "game/playerdata/record/AllEventProgress.h"
#include "game/playerdata/record/XLEventUserProgressCollection.h"

namespace FirebaseData {

namespace {

// Calls `use` with the slot of an event type id.
template <class Collection, class Use>
void WithSlot(Collection& all, const std::string& id, Use use) {
    if (id == "001" || id == "011")
        use(all.ZuziruzUzazu);
    else if (id == "002")
        use(all.VozudChallenge);
    else if (id == "003")
        use(all.MonthlyPass);
    else if (id == "004")
        use(all.ZerirarCastle);
    else if (id == "005")
        use(all.VozudChallengeV2);
    else if (id == "006")
        use(all.SkyDash);
    else if (id == "007")
        use(all.EndlessTreasures);
    else if (id == "008")
        use(all.JigsawPuzzle);
    else if (id == "009")
        use(all.MovieNight);
    else if (id == "010")
        use(all.StampCollection);
    else if (id == "012")
        use(all.VezavOrerez);
    else if (id == "013")
        use(all.TrainRace);
}

template <class T>
void Put(Shared<T>& slot, const Shared<IEventUserProgress>& progress) {
    Shared<T> typed = progress.As<T>();
    if (progress && !typed) throw std::bad_cast();
    slot = typed;
}

}

Shared<IEventUserProgress> EventUserProgressCollection::GetDetailsForEvent(const std::string& id) const {
    Shared<IEventUserProgress> found;
    WithSlot(*this, id, [&](const auto& slot) { found = slot; });
    return found;
}

void EventUserProgressCollection::SetDetailsForEvent(const std::string& id, const Shared<IEventUserProgress>& progress) {
    WithSlot(*this, id, [&](auto& slot) { Put(slot, progress); });
}

void EventUserProgressCollection::RemoveDetailsForEvent(const std::string& id) {
    WithSlot(*this, id, [](auto& slot) { slot = nullptr; });
}

Shared<VozudChallengeEventUserProgress> EventUserProgressCollection::GetRunningVozudChallengeProgress() const {
    if (VozudChallenge && VozudChallenge->IsEventStarted) return VozudChallenge;
    if (VozudChallengeV2 && VozudChallengeV2->IsEventStarted) return VozudChallengeV2;
    return nullptr;
}

Shared<EventUserProgressCollection> EventUserProgressCollection::DeepCopy() const {
    auto copy = MakeShared<EventUserProgressCollection>();
    FromJson(ToJson(*this), *copy);
    return copy;
}

Shared<BaseXLEventUserProgress> XLEventUserProgressCollection::GetDetailsForEvent(const std::string& id) const {
    if (id == "003") return MonthlyPass;
    if (id == "006") return SkyDash;
    if (id == "008") return JigsawPuzzle;
    return nullptr;
}

}

template <>
const ValueType& TypeOf<FirebaseData::EventUserProgressCollection>() {
    using Type = ValueTypeOf<FirebaseData::EventUserProgressCollection>;
    static constexpr ValueType type{&Type::Write, &Type::Read};
    return type;
}
