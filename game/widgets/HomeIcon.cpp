#include "game/widgets/HomeIcon.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/widgets/Countdown.h"

COMPONENT(HomeIcon);

void HomeIcon::SetLabel(std::string keyOrWords) {
    Timer->Stop();
    Pill->SetActive(!keyOrWords.empty());
    Timer->Get<Text>()->SetKey(std::move(keyOrWords));
}

Countdown& HomeIcon::ShowTimer() {
    Pill->SetActive(true);
    return *Timer;
}

void HomeIcon::SetBadge(bool isShown) {
    Badge->SetActive(isShown);
    BadgeCount->SetText("");
}

void HomeIcon::SetBadgeCount(int count) {
    Badge->SetActive(count > 0);
    BadgeCount->SetText(std::to_string(count));
}

void HomeIcon::SetProgress(float share, float seconds) {
    Ring->SetActive(true);
    Stop(RingFill);
    if (seconds > 0)
        FillTo(RingFill, share, seconds);
    else
        RingFill->SetAmount(share);
}
