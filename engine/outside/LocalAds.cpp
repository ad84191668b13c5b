/*
 * Imitates two advert networks, each an object with one slot for each AdKind, and acts out the
 * failure that the shared Mishap names. An advert gets into its slot through Load and Fetch; Show
 * takes it out and hands it to Present, which lets Play open the window and report what happens.
 * Callers learn the results from the events.
 */
#include "engine/outside/LocalAds.h"

#include "engine/device/Device.h"
#include "engine/outside/Advert.h"
#include "engine/time/Wait.h"

static constexpr double StartSeconds = 0.2, LoadSeconds = 0.8, LateSeconds = 4;
static constexpr const char* Creatives[] = {"Tea", "Skyways", "Snails"};

Ads& Ads::First() { return LocalAds::First(); }
Ads& Ads::Second() { return LocalAds::Second(); }

LocalAds& LocalAds::First() {
    static LocalAds network(false);
    return network;
}

LocalAds& LocalAds::Second() {
    static LocalAds network(true);
    return network;
}

void LocalAds::Start(const std::string&, const std::string&) { ::Start(Connect()); }

Task<> LocalAds::Connect() {
    co_await RealSeconds(StartSeconds);
    if (isSecond_ && Mishap == AdMishap::StartFails) co_return Started(Error{1, "RequestFailed", "The service doesn't answer"});
    Started(std::nullopt);
}

void LocalAds::Track(const std::string& event, const Values& values) {
    constexpr size_t kept = 200;
    if (Tracked.size() == kept) Tracked.erase(Tracked.begin());
    Tracked.push_back({event, values});
}

void LocalAds::Load(AdKind kind, const std::string& unitId) {
    Slot& slot = slots_[int(kind)];
    // Noted even while a load is running: Fetch reads it after its wait, so the advert carries the
    // latest unit.
    slot.unitId = unitId;
    if (!slot.isLoading && Mishap != AdMishap::LoadUnanswered) ::Start(Fetch(kind));
}

// The revenue is halved unless consent is a definite yes: a rewarded advert brings 0.0125 with it,
// and 0.00625 when the answer is no or not known.
Task<> LocalAds::Fetch(AdKind kind) {
    Slot& slot = slots_[int(kind)];
    slot.isLoading = true;
    co_await RealSeconds(LoadSeconds);
    // Cleared before the events below, so that a handler of LoadFailed can call Load again and
    // isn't ignored.
    slot.isLoading = false;
    if (!Device::HasInternet()) co_return LoadFailed(kind, {-1009, "NoNetwork", "No internet connection"});
    if (Mishap == AdMishap::NoFill) co_return LoadFailed(kind, {204, "NoFill", "No ad to serve"});

    // Consent to personal adverts is what makes them worth more.
    const double revenue = (kind == AdKind::Rewarded ? 0.0125 : 0.0078125) * (privacy_.HasUserConsent == true ? 1 : 0.5);
    // Counts the adverts of both kinds in this network, and the creatives take turns by it: 0 is
    // Tea, 1 Skyways, 2 Snails, 3 Tea again.
    const int number = served_++;
    slot.ready = {.UnitId = slot.unitId,
                  .Format = kind == AdKind::Rewarded ? "REWARDED" : "INTER",
                  .Network = "Town Crier",
                  .DemandSource = "Market Square",
                  .MediationGroup = "Local",
                  .CreativeId = Creatives[number % std::size(Creatives)],
                  .ImpressionId = "impression-" + std::to_string(number),
                  .Revenue = revenue,
                  .RevenuePrecision = "exact"};
    // Handlers get a copy, because one that calls Show at once empties the slot while the event is
    // still under way.
    Loaded(kind, Ad(*slot.ready));
}

// Empties the slot at once, so IsReady turns false before the advert appears, and another Show
// before the next load ends in DisplayFailed.
void LocalAds::Show(AdKind kind, const std::string& adSpace) {
    LastAdSpace = adSpace;
    ::Start(Present(kind, std::exchange(slots_[int(kind)].ready, std::nullopt)));
}

Task<> LocalAds::Present(AdKind kind, std::optional<Ad> ad) {
    co_await NextFrame();
    if (Mishap == AdMishap::DisplayLate) co_await RealSeconds(LateSeconds);
    if (!ad || isOnScreen_ || Mishap == AdMishap::DisplayFails)
        DisplayFailed(kind, {.Code = -4205, .Name = "DisplayFailed", .Message = "The ad could not be shown"});
    else if (Mishap != AdMishap::ShowUnanswered)
        co_await Play(kind, *ad);
    // Reached after a failed or unanswered show too, so the second network refills its slot in
    // those cases as well.
    if (isSecond_) Load(kind, slots_[int(kind)].unitId);
}

Task<> LocalAds::Play(AdKind kind, Ad ad) {
    // Copied, because Mishap may be changed while the advert is open, and its end has to follow
    // the same course as its start.
    const AdMishap mishap = Mishap;
    bool hasEarned = false;
    {
        const Hold onScreen(isOnScreen_);
        const Ref<Advert> advert = Advert::Open(ad.CreativeId, kind == AdKind::Rewarded);
        advert->Clicked.Add([this, kind, ad] { Clicked(kind, ad); });
        if (mishap == AdMishap::RewardEarly) advert->Earned.Add([this] { Rewarded(); });
        Displayed(kind, ad);
        RevenuePaid(kind, ad);
        // With RewardEarly the reward was already told by the handler above, so it isn't counted
        // again here.
        hasEarned = co_await Advert::Play(advert) && mishap != AdMishap::RewardEarly;
    }
    if (mishap == AdMishap::EndUnreported) co_return;
    if (mishap == AdMishap::RewardAfterClose || mishap == AdMishap::RewardMuchLater) {
        Hidden(kind, ad);
        co_await RealSeconds(mishap == AdMishap::RewardMuchLater ? LateSeconds : 0.1);
        if (hasEarned) Rewarded();
        co_return;
    }
    // ReportsTwice gives Rewarded, Hidden, Rewarded, Hidden if the reward was earned.
    // CloseUnreported leaves out Hidden but still pays.
    for (int reports = mishap == AdMishap::ReportsTwice ? 2 : 1; reports > 0; --reports) {
        if (hasEarned) Rewarded();
        if (mishap != AdMishap::CloseUnreported) Hidden(kind, ad);
    }
}
