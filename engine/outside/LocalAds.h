#pragma once

#include <vector>

#include "engine/outside/Ads.h"
#include "engine/time/Task.h"

// What real networks do now and then
ENUM(AdMishap, None,
     StartFails,        // only the second network
     NoFill,            // there is nothing to load, as without a connection
     LoadUnanswered,    //
     DisplayFails,      //
     DisplayLate,       // the advert comes when the game has given up waiting for it
     ShowUnanswered,    // no advert comes, and no word
     CloseUnreported,   // the advert has gone and has paid, but is never said to be hidden
     EndUnreported,     // nor is its reward told
     RewardEarly,       // when the countdown ends, with the advert still on the screen
     RewardAfterClose,  //
     RewardMuchLater,   // seconds after it
     ReportsTwice)      // the reward and the end

// A network with a few invented adverts (see Advert). It needs the device's internet connection to load them.
class LocalAds : public Ads {
public:
    static LocalAds& First();
    static LocalAds& Second();

    void Start(const std::string& key, const std::string& appVersion) override;
    const Privacy& GetPrivacy() const override { return privacy_; }
    void SetPrivacy(const Privacy& privacy) override { privacy_ = privacy; }
    void SetUserId(const std::string& id) override { UserId = id; }
    void SetOption(const std::string& name, const std::string& value) override { Options[name] = value; }
    void Track(const std::string& event, const Values& values) override;
    void Load(AdKind kind, const std::string& unitId) override;
    bool IsReady(AdKind kind) const override { return slots_[int(kind)].ready.has_value(); }
    void Show(AdKind kind, const std::string& adSpace) override;
    bool IsOnScreen() const override { return isOnScreen_; }

    // ---- For tests and stories ----
    static inline AdMishap Mishap = AdMishap::None;  // of both networks, until it is changed
    void Expire(AdKind kind) { slots_[int(kind)].ready.reset(); }
    struct TrackedEvent {
        std::string Name;
        Values Parameters;
        bool operator==(const TrackedEvent&) const = default;
    };
    std::vector<TrackedEvent> Tracked;  // the latest
    std::string UserId, LastAdSpace;
    Values Options;

private:
    struct Slot {
        std::string unitId;
        bool isLoading = false;
        std::optional<Ad> ready;
    };
    explicit LocalAds(bool isSecond) : isSecond_(isSecond) {}

    Task<> Connect();
    Task<> Fetch(AdKind kind);
    Task<> Present(AdKind kind, std::optional<Ad> ad);
    Task<> Play(AdKind kind, Ad ad);

    bool isSecond_, isOnScreen_ = false;
    Privacy privacy_;
    Slot slots_[2];
    int served_ = 0;
};
