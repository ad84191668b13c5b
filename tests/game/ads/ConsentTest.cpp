#include "engine/Engine.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/outside/Consent.h"
#include "game/ads/GoogleMobileAdsConsentController.h"
#include "tests/game/ads/WithAds.h"

using namespace WithAds;

namespace {

struct AdConsent : testing::TestWithParam<AdNetworkType> {
    Game game;

    void AskIn(PrivacyRegion region) {
        Arrive(game, GetParam());
        Consent::MoveTo(region);
        AdManager::InitializeGoogleMobileAdsConsent();
    }
    void Answer(const char* answer) {
        ASSERT_TRUE(Appears(game, answer)) << game.Seen();
        game.Tap(answer);
        game.Pass(0.5);
    }
    static void ExpectNetworkKnows(bool hasUserConsent, bool doNotSell) {
        EXPECT_TRUE(AdManager::IsInitalized());
        EXPECT_EQ(Service().GetPrivacy().HasUserConsent, hasUserConsent);
        EXPECT_EQ(Service().GetPrivacy().DoNotSell, doNotSell);
    }
};
INSTANTIATE_TEST_SUITE_P(Both, AdConsent, testing::ValuesIn(Networks), NetworkName);

}

TEST_P(AdConsent, NoAdsStartBeforeTheAnswerWhichCanBeChanged) {
    AskIn(PrivacyRegion::ConsentRequired);
    game.Pass(2);
    AdManager::TryInitializeAdsIfConsentAvailable();
    game.Pass(1);
    EXPECT_FALSE(AdManager::IsInitalized());
    Answer("Decline");
    ExpectNetworkKnows(false, false);
    EXPECT_EQ(Told("ui_action", "admob_consent").at(0),
              (EventProperties{
                  .kingdom = "admob_consent", .phylum = "admob_consent", .analyticsClass = "Obtained", .family = "False"}));

    AdManager::ConsentController()->EnsureConsentInfoUpdatedThenShowPrivacyForm();
    Answer("Consent");
    ExpectNetworkKnows(true, false);
    EXPECT_EQ(Told("ui_viewed", "privacy_options").size(), 1);
}

TEST_P(AdConsent, WhoForbidsTheSaleInTheFirstFormIsHeard) {
    Preferences::SetInt("MAX_DoNotSell", 0);  // of a consent that has expired
    AskIn(PrivacyRegion::DoNotSell);
    Answer("Don't sell");
    ExpectNetworkKnows(true, true);
    AdManager::ConsentController()->EnsureConsentInfoUpdatedThenShowPrivacyForm();
    Answer("Consent");
    ExpectNetworkKnows(true, false);
}

TEST_P(AdConsent, WhereNoLawAsksThereIsNoFormAndNoButton) {
    AskIn(PrivacyRegion::NotRequired);
    const Ref<SceneObject> button = SceneObject::Create("PrivacyOptionsButton");
    AdManager::ConsentController()->IsPrivacyOptionsRequired(button);
    game.Pass(0.5);
    ExpectNetworkKnows(true, false);
    EXPECT_FALSE(button->IsActive());
    EXPECT_FALSE(Preferences::Has("UMP_ConsentTimestamp"));

    Consent::Answer(true);
    AdManager::ConsentController()->IsPrivacyOptionsRequired(button);
    game.Pass(0.1);
    EXPECT_TRUE(button->IsActive());
}

TEST(AdConsentForm, WaitsForTheConnectionAndForThePlayer) {
    Game game;
    Arrive(game);
    Consent::MoveTo(PrivacyRegion::ConsentRequired);
    Device::SetInternet(false);
    AdManager::InitializeGoogleMobileAdsConsent();
    EXPECT_FALSE(Appears(game, "Your privacy", 1));
    EXPECT_FALSE(AdManager::IsInitalized());

    Device::SetInternet(true);
    AdManager::InitializeGoogleMobileAdsConsent();
    Engine::Pause(true);
    EXPECT_FALSE(Appears(game, "Your privacy", 1));
    Engine::Pause(false);
    EXPECT_TRUE(Appears(game, "Your privacy", 1));
}

TEST(AdConsentForm, HoldsForThirteenMonths) {
    Game game;
    Arrive(game);
    Consent::MoveTo(PrivacyRegion::ConsentRequired);
    Consent::Answer(true);
    const auto daysAgo = [](double days) { return std::to_string(Device::UtcNow().ToUnixSeconds() - int64_t(days * 86400)); };
    for (const auto& [stamp, isExpired] : {std::pair{daysAgo(394.9), false}, {"12 months", false}, {daysAgo(395), true}}) {
        Preferences::SetText("UMP_ConsentTimestamp", stamp);
        EXPECT_EQ(AdManager::ConsentController()->CheckAndResetIfConsentExpired(), isExpired) << stamp;
        EXPECT_EQ(Consent::CanRequestAds(), !isExpired) << stamp;
    }
    AdManager::InitializeGoogleMobileAdsConsent();
    ASSERT_TRUE(Appears(game, "Consent"));
    game.Tap("Consent");
    game.Pass(0.1);
    EXPECT_NEAR(std::stod(Preferences::GetText("UMP_ConsentTimestamp", "0")), Device::UtcNow().ToUnixSeconds(), 1);
}

TEST(AdConsentForm, OneThatIsStillLoadingIsTriedSixTimes) {
    Problems::Expect("Failed to show admob privacy options");
    Game game;
    Arrive(game);
    Consent::FormsStillLoading = 7;
    std::vector<Consent::Error> results;
    AdManager::ConsentController()->EnsureConsentInfoUpdatedThenShowPrivacyForm(
        [&](Consent::Error error) { results.push_back(error); });
    game.Pass(8);
    EXPECT_EQ(results, std::vector<Consent::Error>{"ShowPrivacyOptionsForm: The form is being loaded"});
    EXPECT_EQ(Consent::FormsStillLoading, 1);
}
