#include "game/device/PendingNotification.h"

#include <bit>
#include <cstring>

#include "engine/data/Json.h"
#include "engine/data/Log.h"

std::optional<NotificationIntentData> GameNotification::Intent() const try {
    return FromJson<NotificationIntentData>(Data);
} catch (const BadJson&) {
    return {};
}

namespace PendingNotificationsFile {

static_assert(std::endian::native == std::endian::little);

namespace {

// A text begins with its length, seven bits a byte from the lowest; the eighth tells that more follow.
constexpr uint8_t More = 0x80;

struct Writer {
    std::string bytes;

    template <class T>
    void Number(T number) {
        bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
    }
    void Text(const std::string& text) {
        size_t length = text.size();
        for (; length >= More; length >>= 7) Number(uint8_t(length | More));
        Number(uint8_t(length));
        bytes += text;
    }
};

struct Reader {
    std::string_view rest;

    std::string_view Take(size_t count) {
        if (count > rest.size()) throw std::out_of_range("it ends too soon");
        return std::exchange(rest, rest.substr(count)).substr(0, count);
    }
    template <class T>
    T Number() {
        T number;
        std::memcpy(&number, Take(sizeof number).data(), sizeof number);
        return number;
    }
    std::string Text() {
        size_t length = 0;
        for (int shift = 0; shift < 32; shift += 7) {
            const auto part = Number<uint8_t>();
            length |= size_t(part & ~More) << shift;
            if (!(part & More)) return std::string(Take(length));
        }
        throw std::out_of_range("a text is too long");
    }
};

}

std::string Serialize(const std::vector<PendingNotification>& notifications) {
    Writer file;
    file.Number<uint8_t>(1);
    file.Number(int32_t(notifications.size()));
    for (const PendingNotification& pending : notifications) {
        const GameNotification& notification = pending.Notification;
        file.Number<uint8_t>(notification.Id.has_value());
        if (notification.Id) file.Number<int32_t>(*notification.Id);
        file.Text(notification.Title);
        file.Text(notification.Body);
        file.Text(notification.Data);
        file.Number<int32_t>(notification.BadgeNumber);
        file.Number<int64_t>(pending.DeliveryTime.Ticks());
    }
    return file.bytes;
}

std::vector<PendingNotification> Deserialize(std::string_view bytes) try {
    Reader file{bytes};
    const bool hasData = file.Number<uint8_t>() != 0;
    std::vector<PendingNotification> notifications;
    for (auto count = file.Number<int32_t>(); count > 0; --count) {
        GameNotification notification;
        if (file.Number<uint8_t>()) notification.Id = file.Number<int32_t>();
        notification.Title = file.Text();
        notification.Body = file.Text();
        if (hasData) notification.Data = file.Text();
        notification.BadgeNumber = file.Number<int32_t>();
        const DateTime time(file.Number<int64_t>(), DateTime::Kind::Local);
        if (time < DateTime::Min || time > DateTime::Max) throw std::out_of_range("a time is none");
        notifications.push_back({std::move(notification), time});
    }
    return notifications;
} catch (const std::out_of_range& damage) {
    Log::Warn("{} is damaged: {}", Name, damage.what());
    return {};
}

}
