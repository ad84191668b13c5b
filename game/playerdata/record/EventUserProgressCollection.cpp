#include "game/playerdata/record/EventUserProgressCollection.h"

#include "engine/data/Json.h"
#include "game/events/EventKind.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/record/AllEventProgress.h"
#include "game/playerdata/record/XLEventUserProgressCollection.h"

namespace FirebaseData {

namespace Event = ::Constants::Event;

Shared<IEventUserProgress> EventUserProgressCollection::GetDetailsForEvent(const std::string& id) const {
    const EventKind* kind = EventKinds.WithId(id);
    return kind ? kind->Run(*this) : nullptr;
}

void EventUserProgressCollection::SetDetailsForEvent(const std::string& id, const Shared<IEventUserProgress>& progress) {
    if (const EventKind* kind = EventKinds.WithId(id)) kind->SetRun(*this, progress);
}

void EventUserProgressCollection::RemoveDetailsForEvent(const std::string& id) {
    const auto album = StampCollection;
    SetDetailsForEvent(id, nullptr);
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
