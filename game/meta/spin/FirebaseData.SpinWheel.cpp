#include "game/playerdata/FirebaseData.h"
#include "engine/data/Names.h"
#include "engine/data/Random.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/SpinRewardData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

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
    Slot("Coins", "coin1", 150, 300, 25),     Slot("Coins", "coin1", 300, 450, 15),
    Slot("Coins", "coin1", 450, 900, 10),     Slot("Undo", "undo", -1, 1, 20),
    Slot("Wild Card", "wild", -1, 1, 10),     Slot("Lucky Dice", "lucky_dice", -1, 1, 10),
    Slot("Remove Cards", "slicer", -1, 1, 5), Slot("Extra Cards", "five_cards", -1, 1, 5),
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
