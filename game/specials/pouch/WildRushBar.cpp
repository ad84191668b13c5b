#include "game/specials/pouch/WildRushBar.h"

#include <fmt/format.h>

#include "engine/motion/Animator.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Size.h"

COMPONENT(WildRushBar);

void WildRushBar::ShowPouch(int tier) {
    for (int i = 0; i < Pouches.Count(); i++) Pouches[i]->Object().SetActive(i == tier - 1);
}

void WildRushBar::ShowCount(int streak) {
    Slider->SetValue(streak);
    StreakText->SetText(fmt::format("{}/{}", streak, Constants::Size::WILD_RUSH_TIER_COUNT));
}

void WildRushBar::Show(int streak) {
    ShowPouch(0);  // so that its figure begins anew
    ShowPouch(streak);
    ShowCount(streak);
    Fill->SetSprite(GreenFill);
}

Task<> WildRushBar::Drain(int streak, double step, bool doesPouchShrink) {
    Show(streak);
    Pouches[streak - 1]->SetSpeed(0);
    co_await Seconds(0.6);
    Pouches[streak - 1]->SetSpeed(1);
    Fill->SetSprite(RedFill);

    for (int tier = streak; tier >= 1; tier--) {
        if (doesPouchShrink) {
            ShowPouch(tier);
            Pouches[tier - 1]->SetSpeed(1);
            Pouches[tier - 1]->Play(tier == 1 ? Constants::ANIMATIONS::WILD_RUSH_POUCH_CLOSE
                                              : Constants::ANIMATIONS::WILD_RUSH_POUCH_SCALE_DOWN);
            if (streak == 1) co_await Seconds(0.5);
        }
        AudioManager::Instance->PlayWildrushFill();
        HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
        for (double elapsed = 0; elapsed < step; elapsed += Clock::Delta()) {
            Slider->SetValue(tier - elapsed / step);
            co_await NextFrame();
        }
        ShowCount(tier - 1);
    }
}
