/*
 * Shows one of two frame objects and hides the other.
 */
#include "game/social/look/FrameView.h"

COMPONENT(FrameView);

void FrameView::SetFrameActive(bool isActive) {
    activeFrame->SetActive(isActive);
    inactiveFrame->SetActive(!isActive);
}
