/*
 * Keeps the schedule, the tray and the badge in one Memory, stored as JSON. Open has to come
 * first, as it sets the path and reads what was stored; later changes only set isChanged, and
 * reach the disk when Save is called. Send keeps the schedule sorted by time, and DeliverDue takes
 * what is due from its front and passes it on to the tray and the desktop.
 */
#include "engine/outside/LocalNotifications.h"

#include <algorithm>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "engine/outside/DesktopNotices.h"
#include "engine/outside/NotificationPermission.h"
#include "engine/time/Wait.h"

namespace LocalNotifications {

namespace {

struct Memory {
    // LastId is stored with the rest, so that numbers aren't given out again after a restart.
    int LastId = 0, Badge = 0;
    std::vector<Channel> Channels;
    std::vector<Notification> Scheduled, Tray;  // their times are in UTC

    FIELDS(LastId, Badge, Channels, Scheduled, Tray)
};

Memory memory;
std::optional<Notification> lastTapped;
std::string path;
bool isOpen = false;

bool isChanged = false;
void Remember() { isChanged = true; }

auto HasId(int id) {
    return [id](const Notification& notification) { return notification.Id == id; };
}

bool HasChannel(const std::string& id) { return std::ranges::count(memory.Channels, id, &Channel::Id) > 0; }

}

void Open(const std::string& dataFolder) {
    path = std::filesystem::absolute(dataFolder) / "notifications";
    memory = {};
    lastTapped.reset();
    // If the file can't be read as a Memory, the empty one set above stays in use.
    try {
        if (const auto stored = Files::Read(path)) memory = FromJson<Memory>(*stored);
    } catch (...) {
        ReportProblem(path, std::current_exception());
    }
    isOpen = false;  // nothing is shown hours late
    // What fell due while the program was closed still gets into the tray and the badge, but with
    // isOpen false it stays off the desktop. Delivered isn't fired for it.
    DeliverDue(false);
    isOpen = true;
}

void Save() {
    if (std::exchange(isChanged, false)) Files::TryWrite(path, ToJson(memory));
}

void RegisterChannel(const Channel& channel) {
    // The first registration of an id wins; a later one with other settings changes nothing.
    if (HasChannel(channel.Id)) return;
    memory.Channels.push_back(channel);
    Remember();
}

int Send(Notification notification) {
    // Replaces whatever id the caller had set; with an empty memory the first is 1.
    notification.Id = ++memory.LastId;
    notification.FireTime = notification.FireTime.ToUtc();
    // Finds the place after those with the same time, so equal ones are delivered in the order
    // they were sent. DeliverDue looks only at the front and relies on this sorting.
    const auto place = std::ranges::upper_bound(memory.Scheduled, notification.FireTime, {}, &Notification::FireTime);
    memory.Scheduled.insert(place, std::move(notification));
    Remember();
    return memory.LastId;
}

const std::vector<Notification>& Scheduled() { return memory.Scheduled; }

std::optional<Notification> Find(int id) {
    const auto found = std::ranges::find_if(memory.Scheduled, HasId(id));
    return found == memory.Scheduled.end() ? std::nullopt : std::optional(*found);
}

void Cancel(int id) {
    if (std::erase_if(memory.Scheduled, HasId(id)) > 0) Remember();
}

void CancelAll() {
    memory.Scheduled.clear();
    Remember();
}

void DeliverDue(bool isInFront) {
    while (!memory.Scheduled.empty() && memory.Scheduled.front().FireTime <= DateTime::UtcNow()) {
        // Copied and taken off the list before Delivered fires, so a handler can call Send or
        // Cancel without disturbing this loop.
        const Notification due = memory.Scheduled.front();
        memory.Scheduled.erase(memory.Scheduled.begin());
        // One without permission or a known channel leaves the schedule all the same, but never
        // gets into the tray.
        const bool mayBeShown = NotificationPermission::IsGranted() && HasChannel(due.Channel);
        if (mayBeShown && (!isInFront || due.ShowInForeground)) {
            memory.Tray.push_back(due);
            ++memory.Badge;
            if (isOpen) DesktopNotices::Show(due.Title, due.Text, due.LargeIcon.empty() ? "app_icon" : due.LargeIcon);
        }
        Remember();
        if (isInFront) Delivered(due);
    }
}

const std::optional<Notification>& LastTapped() { return lastTapped; }
const std::vector<Notification>& Tray() { return memory.Tray; }
int Badge() { return memory.Badge; }

void ClearTray() {
    // Marks a change only if there was something to clear, which spares Save a needless write.
    if (!std::exchange(memory.Tray, {}).empty()) Remember();
}

void ClearBadge() {
    if (std::exchange(memory.Badge, 0) > 0) Remember();
}

Task<> RequestPermission() { co_await NextFrame(); }

bool Tap(int id) {
    // Brings the tray up to date first, so that a notification that has just fallen due can be
    // tapped.
    DeliverDue(false);
    const auto found = std::ranges::find_if(memory.Tray, HasId(id));
    if (found == memory.Tray.end()) return false;
    // Copied before the erase below, which makes the iterator invalid. The badge keeps its count.
    lastTapped = *found;
    memory.Tray.erase(found);
    Remember();
    return true;
}

}
