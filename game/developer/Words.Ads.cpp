#include "engine/Journey.h"
#include "engine/outside/Consent.h"
#include "engine/outside/LocalAds.h"
#include "engine/time/Wait.h"
#include "game/ads/AdManager.h"

template <class Choice>
static Choice Named(const std::string& name) {
    if (const std::optional<Choice> choice = ByName<Choice>(name)) return *choice;
    std::string all;
    for (const Choice known : ValuesOf<Choice>()) all += " " + NameOf(known);
    throw std::runtime_error("it is one of" + all);
}

static Task<> AwaitOr(const char* fault, std::function<bool()> test) {
    if (!co_await Within(20, Until(std::move(test)))) throw std::runtime_error(fault);
}

static Task<> ScriptAds(std::string line) {
    const std::string what = Journey::TakeWord(line);
    if (what == "ready") {
        co_await AwaitOr("no ad is loaded", AdManager::IsRewardedEnable);
    } else if (what == "watch") {
        co_await AwaitOr("no ad plays to its end", [] { return Journey::TapOn("CloseAdBtn").empty(); });
        co_await RealSeconds(0.1);
    } else {
        LocalAds::Mishap = Named<AdMishap>(what);
    }
}

static Task<> MoveToRegion(std::string line) { co_return Consent::MoveTo(Named<PrivacyRegion>(Journey::TakeWord(line))); }

static const bool areWordsKnown = (Journey::Register("ads", ScriptAds), Journey::Register("consent", MoveToRegion), true);
