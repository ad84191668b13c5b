#pragma once

#include <exception>
#include <functional>

#include "engine/data/DateTime.h"
#include "engine/data/Enum.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/events/vezavorerez/VezavOrerezLeaderboardData.h"

ENUM(VezavOrerezErrorKind, OFFLINE, HTTP_ERROR, DESERIALIZE_ERROR, API_STATUS_FAILURE, INVALID_ARGUMENT)

struct VezavOrerezApiError {
    using ErrorKind = VezavOrerezErrorKind;

    ErrorKind Kind = ErrorKind::OFFLINE;
    std::string Endpoint, Url, Message, RawResponse, ApiStatus;
    int64_t ElapsedMs = 0;
    std::exception_ptr Exception;

    bool IsBoardLost() const;  // the server knows no such board of this player, so asking again is of no use
    std::string ToString() const;
};

// The league's calls to the game server. It keeps the last standings for a few minutes, and fetches new ones by itself while the
// player takes part. Every call ends in one of its callbacks, either of which may be absent.
class VezavOrerezLeaderboardService : public Component {
public:
    using Data = VezavOrerezLeaderboardData;
    using OnComplete = std::function<void(const Data&)>;
    using OnFail = std::function<void(const VezavOrerezApiError&)>;

    static std::string LocalUserId();

    void JoinEventAsync(OnComplete onComplete, OnFail onFail);
    // Who asks for the standings that are on their way gets those.
    void FetchLeaderboardAsync(const std::string& leaderboardId, OnComplete onComplete, OnFail onFail);
    Event<const Data&> OnLeaderboardAutoRefreshed;

private:
    struct Caller {
        OnComplete Complete;
        OnFail Fail;
    };
    struct Exchange;

    void OnCreate() override;
    void OnTimeTick();
    Task<> Join(Exchange exchange, Caller caller);
    Task<> Fetch(Exchange exchange);
    bool TryGetCachedLeaderboard(const std::string& leaderboardId) const;
    bool IsFresh(int scoreRefreshMins) const;
    void MarkFetched();

    std::optional<Data> _cachedData;
    DateTime _lastAutoFetchUtc, _nextTryUtc;
    bool _joinInProgress = false, _fetchInProgress = false;
    std::string _fetchedId;
    List<Caller> _waiting;
};
