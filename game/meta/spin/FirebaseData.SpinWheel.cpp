#include "game/playerdata/FirebaseData.h"
#include "engine/data/Names.h"
#include "engine/data/Random.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/Rewards.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/SpinRewardData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

namespace Rewards = Constants::Rewards;

namespace FirebaseData {

namespace {

SpinSlots Slot(const char* name, const char* id, int from, int to, float chances) {
    SpinSlots slot;
    slot.Name = name;
    slot.ID = id;
    slot.MinQty = from;
    slot.MaxQty = to;
    slot.Chances = chances;
    return slot;
}

List<SpinSlots> builtInSlots = {
    Slot("Coins", Rewards::COIN_1, 150, 300, 25),    Slot("Coins", Rewards::COIN_1, 300, 450, 15),
    Slot("Coins", Rewards::COIN_1, 450, 900, 10),    Slot("Undo", Rewards::UNDO, -1, 1, 20),
    Slot("Wild Card", Rewards::WILD, -1, 1, 10),     Slot("Lucky Dice", Rewards::LUCKY_DICE, -1, 1, 10),
    Slot("Remove Cards", Rewards::SLICER, -1, 1, 5), Slot("Extra Cards", Rewards::FIVE_CARDS, -1, 1, 5),
};

}

List<SpinSlots>& GetSpinSlots(::SpinIndex kind) try {
    auto config = FirebaseConfig::Instance ? FirebaseConfig::Instance->FirebaseStaticData : nullptr;
    if (!config || !config->SpinRewardData || config->SpinRewardData->SpinTypes.empty())
        throw MissingReference("spin config not found");
    auto* table =
        config->SpinRewardData->SpinTypes.Find([&](const SpinSlotData& one) { return SameIgnoringCase(one.Type, NameOf(kind)); });
    if (!table || table->Rewards.empty()) throw MissingReference("spin Types not found");
    return table->Rewards;
} catch (...) {
    AnalyticsSDK::LogException("GetSpinSlots", NameOf(kind));
    return builtInSlots;
}

std::optional<Slots> RandomSpinSlotSelection() {
    int drawn = Random::Range(0, 101), sum = 0;
    for (const Slots& slot : SpinWheelConfig::Instance->SpinSlotData)
        if ((sum += slot.Chances) >= drawn) return slot;
    return std::nullopt;
}

}
