#include "game/ads/w2e/W2ECappingInventory.h"

#include <charconv>

#include "game/ads/w2e/W2EPlacementMapper.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/W2ECappingVariableValue.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/W2EAdCappingData.h"

static ServerDataConfig::W2EAdCappingData& State() { return *ServerDataConfig::Player().W2EAdCapping; }

static Shared<W2ESegmentConfig> Segment() {
    const Shared<W2ECappingVariableValue> value = ExperimentHelper::GetW2ECappingValue();
    const Shared<W2ESegmentConfig> segment = !value ? nullptr : ServerDataConfig::IsAPaidUser() ? value->Payer : value->NonPayer;
    return segment ? segment : MakeShared<W2ESegmentConfig>();
}

static std::optional<DateTime> TryParseCooldownTime(const std::string& text) {
    int64_t binary = 0;
    const auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), binary);
    return fault == std::errc() && end == text.data() + text.size() ? DateTime::FromBinary(binary) : std::nullopt;
}

// Of the open window; zero or less when its time is over.
static std::optional<TimeSpan> TimeLeft() {
    const std::optional<DateTime> start = TryParseCooldownTime(State().CooldownStartTime);
    if (!State().IsTimerActive || !start) return {};
    return TimeSpan::FromMinutes(Segment()->CooldownMinutes) - GameClock::Since(*start);
}

void W2ECappingInventory::Initialize() {
    if (!TimeLeft()) State() = {};
    State().AdsWatchedCount = std::max(0, State().AdsWatchedCount);
    CheckAndResetCooldown();
}

bool W2ECappingInventory::IsFeatureEnabled() const { return ExperimentHelper::IsW2ECappingEnabled(); }

bool W2ECappingInventory::IsPlacementCapped(AdPlacement placement) const {
    return IsFeatureEnabled() && W2EPlacementMapper::IsPlacementCapped(placement, Segment()->Placements);
}

bool W2ECappingInventory::CanWatchCappedAd(AdPlacement placement) {
    return !IsPlacementCapped(placement) || GetRemainingInventory() > 0;
}

void W2ECappingInventory::OnAdWatched(AdPlacement placement) {
    if (!IsPlacementCapped(placement)) return;
    ServerDataConfig::W2EAdCappingData& state = State();
    if (!state.IsTimerActive) {
        state.CooldownStartTime = std::to_string(GameClock::Now().ToBinary());
        state.IsTimerActive = true;
    }
    state.AdsWatchedCount = std::min(GetMaxInventory(), state.AdsWatchedCount + 1);
    OnInventoryChanged();
}

int W2ECappingInventory::GetRemainingInventory() {
    if (!IsFeatureEnabled()) return -1;
    CheckAndResetCooldown();
    return std::max(0, GetMaxInventory() - State().AdsWatchedCount);
}

int W2ECappingInventory::GetMaxInventory() const { return Segment()->CappingLimit; }
bool W2ECappingInventory::IsTimerActive() const { return IsFeatureEnabled() && State().IsTimerActive; }
TimeSpan W2ECappingInventory::GetRemainingCooldown() const { return std::max(TimeLeft().value_or(TimeSpan()), TimeSpan()); }

void W2ECappingInventory::CheckAndResetCooldown() {
    const std::optional<TimeSpan> left = TimeLeft();
    if (!left || *left > TimeSpan()) return;
    State() = {};
    OnCooldownReset();
    OnInventoryChanged();
}
