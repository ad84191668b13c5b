/*
 * Sets its object to the source's world position each late frame.
 */
#include "engine/motion/PositionConstraint.h"

COMPONENT(PositionConstraint);

void PositionConstraint::OnLateFrame() {
    if (Source) Object().SetWorldPosition(Source->WorldPosition());
}
