#include "game/specials/train/TrainLevelMapper.h"

#include "engine/motion/PositionConstraint.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/specials/train/TrainLevel.h"

COMPONENT(TrainLevelMapper);

void TrainLevelMapper::BindToControllers() try {
    TrainLevel& level = *TrainLevel::Instance;
    level.Railway = this;
    if (!level.DogObject) return;
    if (const Ref<PositionConstraint> constraint = level.DogObject->Get<PositionConstraint>())
        constraint->Source = DogConstraintTarget;
} catch (...) {
    AnalyticsSDK::LogException("TrainLevelMapper.BindToControllers");
}
