#include "game/widgets/HomeIcon.h"

#include "engine/content/Templates.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/widgets/BezierAnimator.h"
#include "game/widgets/Countdown.h"

COMPONENT(HomeIcon);

namespace {

constexpr int MostInFlight = 8;
constexpr float SecondsBetween = 0.09f, FlightSeconds = 0.6f;
constexpr Vector3 Arc{0, 220, 0};

}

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

void HomeIcon::HideProgress() { Ring->SetActive(false); }

void HomeIcon::Bump() {
    Finish(Ref(Icon->Object()));
    PunchScale(Icon->Object(), {0.25f, 0.25f, 0}, 0.25, 4);
}

Task<> HomeIcon::Receive(std::string sprite, Vector3 from, int count, std::function<void()> onEachLanded) {
    std::vector<Task<>> flights;
    for (int number = 0; number < std::min(count, MostInFlight); number++)
        flights.push_back(ReceiveOne(sprite, from, number, onEachLanded));
    co_await All(std::move(flights));
}

Task<> HomeIcon::ReceiveOne(std::string sprite, Vector3 from, int number, std::function<void()> onLanded) {
    co_await Seconds(number * SecondsBetween);
    {
        const struct Flying {
            Ref<SceneObject> thing;
            ~Flying() {
                if (thing) SceneObject::Destroy(thing);
            }
        } flying{Templates::Make("kit/Flying", Object())};
        flying.thing->Get<Image>()->SetSprite(sprite);
        flying.thing->SetWorldPosition(from);
        const Vector3 to = Icon->Object().WorldPosition();
        co_await BezierAnimator::Animate({from, from + Arc, Lerp(from, to, 0.7f) + Arc, to}, flying.thing,
                                         InterpolationType::EaseIn, FlightSeconds, 0, nullptr, nullptr, {0.6f, 0.6f, 1});
    }
    Bump();
    if (onLanded) onLanded();
}
