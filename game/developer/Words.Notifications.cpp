#include <fmt/format.h>

#include "engine/Engine.h"
#include "engine/Journey.h"
#include "engine/StoryTexts.h"
#include "engine/device/Device.h"
#include "engine/outside/LocalNotifications.h"
#include "engine/outside/NotificationPermission.h"
#include "engine/time/Wait.h"

using LocalNotifications::Notification;

static std::string Plan() {
    std::string plan;
    for (const Notification& one : LocalNotifications::Scheduled())
        plan += fmt::format("  {} {:8} {} | {}\n", one.FireTime.ToLocal().ToText("yyyy-MM-dd HH:mm"), one.Channel, one.Title,
                            one.Text);
    return plan.empty() ? "  nothing\n" : plan;
}

static Notification NextWith(const std::string& text) {
    const std::vector<std::string> wordings = StoryTexts::Around(text);
    for (const Notification& one : LocalNotifications::Scheduled())
        for (const std::string& words : wordings)
            if ((one.Title + "\n" + one.Text).find(words) != std::string::npos) return one;
    throw std::runtime_error("no such notification is planned, but:\n" + Plan());
}

static Task<> Notifications(std::string line) {
    const std::string what = Journey::TakeWord(line), text = Journey::TakeWord(line);
    if (what == "list") {
        fmt::print("{}", Plan());
    } else if (what == "have") {
        NextWith(text);
    } else if (what == "on" || what == "off") {
        Engine::Pause(true);
        NotificationPermission::Set(what == "on");
    } else if (what == "tap") {
        const Notification next = NextWith(text);
        Engine::Pause(true);
        Device::PassBy(next.FireTime - Device::UtcNow() + TimeSpan::FromSeconds(1));
        if (!LocalNotifications::Tap(next.Id)) throw std::runtime_error("the device didn't show it; are notifications on?");
    } else {
        throw std::runtime_error("it is list, have, tap, on or off");
    }
    Engine::Pause(false);
    co_await NextFrame();
}

static const bool isWordKnown = (Journey::Register("notifications", Notifications), true);
