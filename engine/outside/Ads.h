#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/data/Enum.h"
#include "engine/scene/Event.h"

ENUM(AdKind, Interstitial, Rewarded)

// A network that serves full-screen adverts: it holds one of each kind at a time, and shows it in a window of its own. There are
// two of them. The second loads the next advert by itself when one has gone.
class Ads {
public:
    struct Privacy {
        std::optional<bool> HasUserConsent, DoNotSell, IsChildDirected;
        bool operator==(const Privacy&) const = default;
    };
    struct Ad {
        std::string UnitId, Format;
        std::string Network, DemandSource, MediationGroup, CreativeId, ImpressionId;
        double Revenue = 0;  // in dollars
        std::string RevenuePrecision;
    };
    struct Error {
        int Code = 0;
        std::string Name, Message;
        std::optional<int> AdapterCode;  // this and the next from the network behind the network
        std::string AdapterMessage;
        std::string Waterfall, LoadFailureInfo;
    };
    using Values = std::map<std::string, std::string>;

    static Ads& First();
    static Ads& Second();

    virtual ~Ads() = default;

    virtual void Start(const std::string& key, const std::string& appVersion) = 0;
    Event<const std::optional<Error>&> Started;

    virtual const Privacy& GetPrivacy() const = 0;
    virtual void SetPrivacy(const Privacy& privacy) = 0;
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetOption(const std::string& name, const std::string& value) = 0;
    virtual void Track(const std::string& event, const Values& values) = 0;

    virtual void Load(AdKind kind, const std::string& unitId) = 0;
    virtual bool IsReady(AdKind kind) const = 0;
    Event<AdKind, const Ad&> Loaded;
    Event<AdKind, const Error&> LoadFailed;

    virtual void Show(AdKind kind, const std::string& adSpace) = 0;
    virtual bool IsOnScreen() const = 0;  // by its window, whatever it has reported
    Event<AdKind, const Ad&> Displayed, RevenuePaid, Clicked, Hidden;
    Event<AdKind, const Error&> DisplayFailed;
    Event<> Rewarded;  // before or after Hidden
};
