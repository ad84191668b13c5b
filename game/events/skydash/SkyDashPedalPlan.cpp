#include "game/events/skydash/SkyDashPedalPlan.h"

#include <cmath>
#include <stdexcept>

using enum SkyDashPedalAnimationType;

static constexpr float PROGRESS_BAR_PEDAL_THRESHOLD = 33, PROGRESS_BAR_HALF_PEDAL_THRESHOLD = 25,
                       PROGRESS_BAR_MINOR_PEDAL_THRESHOLD = 7;
static constexpr double SecondsPerPedal = 1.2;

SkyDashPedalPlan SkyDashPedalPlan::For(float distance, float target, int ropePoints) {
    if (distance < 0) throw std::invalid_argument("The dog can't ride backwards");
    SkyDashPedalPlan plan;
    plan.Pedals.assign(size_t(distance / PROGRESS_BAR_PEDAL_THRESHOLD), Full);
    const float rest = std::fmod(distance, PROGRESS_BAR_PEDAL_THRESHOLD);
    if (rest >= PROGRESS_BAR_MINOR_PEDAL_THRESHOLD) plan.Pedals.Add(rest > PROGRESS_BAR_HALF_PEDAL_THRESHOLD ? Full : Half);

    const int lastPoint = int(target / ropePoints);
    const bool stopsInMidRope = lastPoint >= 1 && lastPoint + 1 < ropePoints;
    plan.HasOvershoot = stopsInMidRope && !plan.Pedals.empty() && plan.Pedals.back() == Full;
    return plan;
}

double SkyDashPedalPlan::Seconds() const { return SecondsPerPedal * std::max(Pedals.Count() + HasOvershoot, 1); }
