#pragma once

#include "game/store/Offer.h"

class ServerConfig;

namespace ServerDataConfig {
struct ConstantUpdatedData;
struct Harvest;
}

// An offer that runs for a while from its first showing, and reminds of itself once before it ends. Its
// start and its length stand in the player's record, so it runs on over scene changes and restarts.
class TimedOffer : public Offer {
public:
    bool IsOfferRunning() const;

protected:
    // Where an offer keeps its state, and what it is called
    struct Terms {
        std::string ServerDataConfig::Harvest::* start;
        int ServerDataConfig::Harvest::* duration;
        int ServerDataConfig::ConstantUpdatedData::* count;
        bool ServerConfig::* hasSeen;
        const char *startKey, *seenKey, *reminderKey;  // preferences
        std::string ServerConfig::* acknowledgeAddress;
        const char *acknowledgeTag, *analyticsName, *iconName;
    };
    TimedOffer(Kind kind, const Terms& terms) : Offer(std::move(kind)), terms_(terms) {}

    void Begin(int seconds, bool isPushed);
    bool IsReminderDue(int secondsBeforeEnd) const;
    static void Clear(const Terms& terms);
    virtual void OnExpired() = 0;
    void LogOfferEnded() const;
    static void LogGameAction(const char* kingdom, const char* phylum, std::optional<std::string> analyticsClass = {});

    static DateTime Now();
    static int SecondsSince(const std::string& timestamp);  // 0 where none is stored

    void OnStart() override;

private:
    void OnTimeUpdate();
    TimeSpan TimeLeft() const override;
    void LogOfferIconClick() override;
    void LogOffer(const char* event) const;

    const Terms& terms_;
};
