#include "game/playerdata/record/EventUserProgressCollection.h"

#include <typeinfo>

#include "engine/data/Json.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/record/AllEventProgress.h"
#include "game/playerdata/record/XLEventUserProgressCollection.h"

namespace FirebaseData {

namespace Event = ::Constants::Event;

namespace {

// Calls `use` with the slot of an event type id.
template <class Collection, class Use>
void WithSlot(Collection& all, const std::string& id, Use use) {
    if (id == Event::ZuziruzUzazu::Id || id == Event::ZuziruzUzazuV3::Id)
        use(all.ZuziruzUzazu);
    else if (id == Event::VozudChallenge::Id)
        use(all.VozudChallenge);
    else if (id == Event::MonthlyPass::Id)
        use(all.MonthlyPass);
    else if (id == Event::ZerirarCastle::Id)
        use(all.ZerirarCastle);
    else if (id == Event::VozudChallengeV2::Id)
        use(all.VozudChallengeV2);
    else if (id == Event::SkyDash::Id)
        use(all.SkyDash);
    else if (id == Event::EndlessTreasures::Id)
        use(all.EndlessTreasures);
    else if (id == Event::JigsawPuzzle::Id)
        use(all.JigsawPuzzle);
    else if (id == Event::MovieNight::Id)
        use(all.MovieNight);
    else if (id == Event::StampCollection::Id)
        use(all.StampCollection);
    else if (id == Event::VezavOrerez::Id)
        use(all.VezavOrerez);
    else if (id == Event::TrainRace::Id)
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
    const auto album = StampCollection;
    WithSlot(*this, id, [](auto& slot) { slot = nullptr; });
    if (StampCollection || !album || album->RewardEnvelopeDetailsList.empty()) return;
    // The player has won these; they are opened in the next season.
    StampCollection = MakeShared<StampCollectionEventUserProgress>();
    StampCollection->RewardEnvelopeDetailsList = album->RewardEnvelopeDetailsList;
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
    if (id == Event::MonthlyPass::Id) return MonthlyPass;
    if (id == Event::SkyDash::Id) return SkyDash;
    if (id == Event::JigsawPuzzle::Id) return JigsawPuzzle;
    return nullptr;
}

}

template <>
const ValueType& TypeOf<FirebaseData::EventUserProgressCollection>() {
    using Type = ValueTypeOf<FirebaseData::EventUserProgressCollection>;
    static constexpr ValueType type{&Type::Write, &Type::Read};
    return type;
}
