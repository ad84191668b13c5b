#include <gtest/gtest.h>

#include "backend/Server.h"
#include "engine/Engine.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/outside/Browser.h"
#include "engine/outside/NotificationPermission.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/content/DownloadConfig.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/dashboard/settings/Login.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/screens/InputController.h"
#include "game/screens/PopupManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "tests/Payloads.h"
#include "tests/game/dashboard/AtHome.h"

namespace {

using Texts = std::vector<std::string>;

// The player's latest actions as "kingdom/phylum/class", oldest first
Texts Actions(size_t count, const char* event = "ui_action") {
    Texts all;
    for (const auto& reported : AnalyticsSDK::Reported(event)) {
        const EventProperties& said = reported.Properties;
        all.push_back(said.kingdom.value_or("") + "/" + said.phylum.value_or("") + "/" + said.analyticsClass.value_or(""));
    }
    return {all.end() - long(std::min(count, all.size())), all.end()};
}

struct HomePopups : testing::Test {
    AtHome home{12};
    Game& game = home.game;
    DashboardUI& view = *DashboardUI::Instance;
    HomeNotices& notices = *HomeNotices::Instance;
    DashboardConfig& config = *DashboardConfig::Instance;

    void Tap(std::initializer_list<const char*> names) {
        for (const char* name : names) {
            game.Tap(name);
            game.Pass(0.4);
        }
    }
    void Type(const std::string& text) {
        Input::Add({.kind = InputEvent::Kind::Text, .text = text});
        game.Pass(0.05);
    }
    bool IsBare() const { return !StackManager::Instance->HasActiveScreen() && !view.Overlays->Object().IsActive(); }
    void AskForRating() {
        DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::RATING_POPUP);
        ASSERT_TRUE(game.Until([&] { return game.Sees("Star5") && InputController::CanInput; })) << game.Seen();
    }
    bool IsQueueWaiting() const { return DashboardAutoOpen::Instance->GetIsEventProcessing(); }
};

}

// ---- Notices ----

TEST_F(HomePopups, ANoticeKeepsItsFirstCallerAndAnswersOnce) {
    std::string heard;
    notices.ExceptionRaiseNoInternet([&] { heard += "retry "; },
                                     [&] { notices.CloseNotice(notices.NoInternet, [&] { heard += "closed"; }); }, "", "First",
                                     "album");
    notices.ExceptionRaiseNoInternet([&] { heard += "other "; }, nullptr, "Second");
    game.Pass(0.4);
    EXPECT_TRUE(game.Sees("No Internet!") && game.Sees("First"));
    EXPECT_EQ(AnalyticsSDK::Reported("ui_viewed").back().Properties.order, "album");
    Tap({"TryAgainButton"});
    Tap({"NoInternet/CloseBtn"});
    EXPECT_EQ(heard, "retry closed");
    EXPECT_TRUE(IsBare());

    for (const char* title : {"Sold out", ""}) {
        notices.ExceptionRaiseNoAds(nullptr, nullptr, "", title);
        game.Pass(0.4);
        EXPECT_TRUE(game.Sees("No Ads!") && game.Sees("Sold out"));
        game.Picture("no-ads.png");
        game.Back();
        game.Pass(0.4);
        EXPECT_TRUE(IsBare());
    }
}

TEST_F(HomePopups, OnlyTheNoticeOfAMissingCastleHasNoCloseButton) {
    Device::SetInternet(false);
    DownloadConfig::OnAreaFailed();
    ASSERT_TRUE(game.Until([&] { return game.Sees("TryAgainButton"); })) << game.Seen();
    game.Pass(0.4);
    game.Picture("no-castle.png");
    EXPECT_FALSE(game.Sees("NoInternet/CloseBtn"));
    game.Back();
    Tap({"TryAgainButton"});
    EXPECT_TRUE(game.Sees("No Internet!"));

    notices.CloseNotice(notices.NoInternet);
    game.Pass(1);
    notices.ExceptionRaiseNoInternet(nullptr, nullptr);
    game.Pass(0.4);
    EXPECT_TRUE(game.Sees("NoInternet/CloseBtn"));
}

TEST_F(HomePopups, NewContentCanBeClosedOnlyWhereTheCallerAllowsIt) {
    int downloads = 0, closes = 0;
    notices.ShowNewContentPopup([&] { downloads += notices.NewContent->IsActive() ? 10 : 1; }, nullptr, true, true);
    game.Pass(0.4);
    EXPECT_FALSE(game.Sees("NewContent/CloseBtn"));
    game.Back();
    Tap({"Try Now"});
    EXPECT_EQ(downloads, 11);
    notices.ShowNewContentPopup(nullptr, [&] { closes++; }, false, false);
    Tap({"NewContent/CloseBtn"});
    EXPECT_EQ(closes, 1);
    game.Back();
    EXPECT_EQ(closes, 2);
}

TEST_F(HomePopups, ADownloadThatStartsByItselfWithoutTheNetworkOffersAnotherTry) {
    Device::SetInternet(false);
    config.ShowExceptionRaisePopup(nullptr, true, true);
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("Retry")) << game.Seen();
    Tap({"NewContent/CloseBtn"});
    EXPECT_TRUE(IsBare());
}

// ---- Settings ----

TEST_F(HomePopups, TheSwitchesWorkAndAreRemembered) {
    Tap({"SettingsBtn"});
    EXPECT_TRUE(game.Sees(Device::Facts().AppVersion));
    EXPECT_FALSE(game.Sees("LanguageContainer") || game.Sees("Sign Out"));
    Tap({"MusicToggleButton", "SoundToggleButton", "HapticsToggleButton"});
    EXPECT_EQ(Preferences::GetInt("is_haptics_on", 1), 0);
    EXPECT_FALSE(AudioManager::IsMusicOn() || AudioManager::IsSoundOn());
    EXPECT_EQ(Actions(3)[0], "settings/bg_music/off");

    Tap({"TermsConditionsButton"});
    EXPECT_EQ(Browser::LastOpened(), Constants::URL::TERMS_AND_CONDITIONS_URL());
    Preferences::SetText("user_unique_id", "a&b");
    Tap({"SupportButton"});
    EXPECT_EQ(
        Browser::LastOpened(),
        "mailto:support@hollowmint.example?subject=QDM%20Feedback%20Android%20%3A%201.80%20Lvl%3A%2012%20UID%3A%20a%26b&body=");

    home.Arrive(AtHome::Quiet);
    Tap({"SettingsBtn", "MusicToggleButton"});
    EXPECT_TRUE(AudioManager::IsMusicOn() && !AudioManager::IsSoundOn());
}

TEST_F(HomePopups, AForeignDeviceHasALanguageSwitch) {
    ServerDataConfig::Data()->UserProfileData->DeviceLanguage = "de";
    Tap({"SettingsBtn"});
    EXPECT_TRUE(game.Sees("DE") && game.Sees("LanguageEnglishToggle"));
    Tap({"LanguageToggleButton"});
    EXPECT_TRUE(game.Sees("LanguageLocalToggle") && !game.Sees("LanguageEnglishToggle"));
    Tap({"LanguageToggleButton"});
    EXPECT_EQ(Actions(2), (Texts{"settings/languages/de", "settings/languages/en"}));
}

TEST_F(HomePopups, AFailedSignInOffersAnotherTry) {
    Tap({"SettingsBtn", "SaveProgressButton"});
    game.Picture("save-progress.png");
    Tap({"GoogleLoginBtn"});
    EXPECT_TRUE(IsBare());
    Tap({"Cancel", "CloseBtn"});
    game.Pass(0.4);
    Tap({"CloseBtn"});

    int retries = 0;
    Login::SignInFailed([&] { retries += PopupManager::Find("SignInFailed") ? 10 : 1; });
    game.Pass(0.4);
    game.Picture("sign-in-failed.png");
    ProcessConfig::Instance->IsLogging = true;
    Tap({"TryAgainButton"});
    ProcessConfig::Instance->IsLogging = false;
    Tap({"TryAgainButton"});
    EXPECT_EQ(retries, 1);

    Login::SignOutFailed([&] { retries += PopupManager::Find("SignInFailed") ? 10 : 1; });
    game.Pass(0.4);
    EXPECT_TRUE(game.Sees("Sign-out failed"));
    Tap({"TryAgainButton"});
    EXPECT_EQ(retries, 11);
    EXPECT_EQ(Actions(2, "ui_viewed"), (Texts{"sign_in_failed//", "sign_out_failed//"}));
}

TEST_F(HomePopups, BackFromAFailedSignInLeadsToSavingEvenIfTheSettingsWereNeverOpen) {
    Login::SignInFailed(nullptr);
    game.Pass(0.4);
    game.Back();
    game.Pass(0.6);
    EXPECT_TRUE(game.Sees("FBLoginBtn"));
}

TEST_F(HomePopups, MessagesCloseByTheirButton) {
    for (const auto& [id, button] : {std::pair("FBSignInSuccess", "btn_continue_playing"), {"MoreLevel", "btn_leave"}}) {
        EXPECT_EQ(Browser::LastOpened(), "");
        PopupManager::Instance->OpenLazyPopup(id);
        game.Pass(0.6);
        game.Picture(std::string(id) + ".png");
        Tap({button});
        EXPECT_TRUE(IsBare());
    }
    EXPECT_EQ(Browser::LastOpened(), Constants::URL::APP_STORE());
}

TEST_F(HomePopups, LeavingAsksFirst) {
    for (const char* answer : {"StayBtn", "LeaveBtn"}) {
        EXPECT_FALSE(Engine::IsQuitting());
        game.Back();
        game.Pass(0.4);
        Tap({answer});
    }
    EXPECT_TRUE(Engine::IsQuitting());
    EXPECT_EQ(Actions(2), (Texts{"quit_game/1/no", "quit_game/1/yes"}));
}

// ---- Deleting the account ----

TEST_F(HomePopups, ADeletionNeedsAnAddressTheNetworkAndTheServersYes) {
    Problems::Expect("ServerConfig.DeleteAccountV2");
    Tap({"SettingsBtn", "AccountDeletionButton", "ConfirmSureButton", "UserEmailInputField"});
    Type("ann@");
    Tap({"FormSubmitButton"});
    EXPECT_TRUE(game.Sees("UserEmailValidationErrorLabel"));
    Tap({"FormCancelButton", "ConfirmSureButton", "UserEmailInputField"});
    EXPECT_FALSE(game.Sees("UserEmailValidationErrorLabel"));
    Type("ann@example.com");

    Device::SetInternet(false);
    Tap({"FormSubmitButton", "TryAgainButton"});
    EXPECT_EQ(Preferences::GetInt("internetMandatoryOnNextLaunch"), 0);
    Device::SetInternet(true);
    game.Backend().Misbehave({.Path = "/users/v2/delete-request-v2", .Status = 500});
    Tap({"TryAgainButton"});
    EXPECT_TRUE(game.Sees("Failed to send request") && game.Sees("ann@example.com")) << game.Seen();
    EXPECT_TRUE(InputController::CanInput && view.Overlays->Object().IsActive());

    game.Back();
    game.Pass(0.4);
    Tap({"SettingsBtn"});
    EXPECT_TRUE(game.Sees("SettingsPanel") && !game.Sees("DeleteAccountFormPanel"));
}

// ---- Rating ----

TEST_F(HomePopups, TheFirstStarDecidesWhereARatingLeads) {
    const Color dim = view.Overlays->Color();
    for (const int stars : {4, 5}) {
        AskForRating();
        game.Tap("Star" + std::to_string(stars));
        game.Tap("Star1");
        ASSERT_TRUE(game.Until([&] { return game.Sees("Thank You!"); }, 2)) << game.Seen();
        EXPECT_EQ(PopupManager::Find("RateUsThankYou")->Find("Confetti")->IsActive(), stars == 5);
        EXPECT_EQ(Browser::LastOpened(), stars == 5 ? Constants::URL::APP_STORE() : "");
        game.Pass(1);
        game.Picture("thank-you.png");
        game.Pass(2.5);
        EXPECT_TRUE(IsQueueWaiting());
        game.Pass(1);
        EXPECT_FALSE(IsQueueWaiting() || PopupManager::Find("RateUsThankYou"));
        EXPECT_TRUE(IsBare());
    }
    EXPECT_EQ(view.Overlays->Color().WithAlpha(1), dim.WithAlpha(1));
    EXPECT_EQ(Preferences::GetInt("user_have_given_rating_once"), 1);
}

TEST_F(HomePopups, TheThanksForFiveStarsWaitForTheMakeBelieveStorePage) {
    Browser::HasPages = false;
    AskForRating();
    game.Tap("Star5");
    game.Pass(10);
    EXPECT_TRUE(game.Sees("Web page") && !game.Sees("Thank You!"));
    game.Tap("Close");
    game.Pass(1.5);
    EXPECT_TRUE(game.Sees("Thank You!"));
    game.Pass(4.5);
    EXPECT_FALSE(IsQueueWaiting());
}

TEST_F(HomePopups, FewStarsLeadToTheFeedbackForm) {
    AskForRating();
    EXPECT_TRUE(game.Sees("Show your support by giving us") && game.Sees("FiveStarContentText"));
    game.Picture("rating.png");
    game.Tap("Star3");
    Tap({"Rating/CloseBtn"});  // before the stars have had their say
    game.Pass(6);
    EXPECT_TRUE(IsQueueWaiting() && game.Sees("DisabledSendBtn"));
    Tap({"FeedbackText"});
    Type("More");
    for (int i = 0; i < 9; i++) Input::Add({InputEvent::Kind::Accept});
    Type("dogs");
    Tap({"SendBtn"});
    EXPECT_EQ(AnalyticsSDK::Reported("ui_action").back().Properties.value3, "More\n\n\n\n\ndogs");
    EXPECT_TRUE(game.Sees("Thank You!"));
    game.Pass(4.5);
    EXPECT_FALSE(IsQueueWaiting());
}

TEST_F(HomePopups, FeedbackIsShownAsItWasTyped) {
    PopupManager::Instance->OpenLazyPopup("ShareFeedback");
    game.Pass(0.4);
    const Ref<SceneObject> field = PopupManager::Find("ShareFeedback")->Find("Panel/FeedbackText");
    const auto letters = [&](const char* typed) {
        field->Get<TextField>()->SetValue(typed);
        return field->Find("Text")->Get<Text>()->Letters().size();
    };
    EXPECT_EQ(letters("a\n<size=900>b"), letters("a\n(size=900)b"));
}

TEST_F(HomePopups, WithoutStarsTheRatingJustEnds) {
    for (const auto& [button, isGiven] : {std::pair("Rating/CloseBtn", 0), {"RateNowBtn", 1}}) {
        AskForRating();
        Tap({button});
        game.Pass(0.3);
        EXPECT_FALSE(IsQueueWaiting() || game.Sees("Thank You!"));
        EXPECT_EQ(Preferences::GetInt("user_have_given_rating_once"), isGiven);
    }
    EXPECT_EQ(Actions(9, "google_play_rating"), (Texts{"closed//", "redirected//"}));
}

// ---- What opens by itself ----

static bool IsDue(PopupName name) {
    return std::ranges::any_of(PopupCatalogue.Build([](PopupName) { return 0; }),
                               [&](const AutoOpenPopupEvent& event) { return event.popupName == name && event.rule(); });
}

using ServerDataConfig::Player;

TEST_F(HomePopups, TheRatingIsAskedForOnceOfAPlayerWhoHasComeFar) {
    const std::tuple<int, int, const char*, bool> cases[] = {{31, 30, "", true},
                                                             {30, 29, "", false},
                                                             {31, 19, "", false},
                                                             {90, 89, "user_have_watched_rating_popup_once", false},
                                                             {90, 89, "user_have_given_rating_once", false}};
    for (const auto& [level, lastWon, flag, isDue] : cases) {
        Player().CurrentLevelIndex = lastWon;
        ServerDataConfig::SetLastLevelWonDetails();
        Player().CurrentLevelIndex = level;
        Preferences::SetInt(flag, 1);
        EXPECT_EQ(IsDue(PopupName::RATING_POPUP), isDue) << level << " " << lastWon << " " << flag;
        Preferences::Delete(flag);
    }
}

TEST_F(HomePopups, AGuestIsNudgedOnceAfterAChosenLevel) {
    UsePayload("nudge_to_save", R"({"NudgeToSavePopupShowLevels": [12]})");
    EXPECT_FALSE(IsDue(PopupName::NUDGE_TO_SAVE)) << "not at the launch";
    ProcessConfig::Instance->TriggerName = TriggerName::LEVEL_LOSE;
    for (const int level : {13, 12}) {
        Player().CurrentLevelIndex = level;
        EXPECT_EQ(IsDue(PopupName::NUDGE_TO_SAVE), level == 12);
    }
    DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::NUDGE_TO_SAVE);
    game.Pass(0.6);
    Tap({"GoogleLoginButton"});
    game.Pass(0.3);
    EXPECT_EQ(Actions(1)[0], "save_profile/nudge_to_save/google");
    EXPECT_FALSE(IsDue(PopupName::NUDGE_TO_SAVE));
    Tap({"Cancel", "SignInFailed/CloseBtn", "SaveProgress/CloseBtn"});
    EXPECT_TRUE(game.Until([&] { return !IsQueueWaiting(); }, 2)) << game.Seen();
}

TEST_F(HomePopups, TheDogAsksOnceForNotificationsWhileHeIsNew) {
    constexpr PopupName Prompt = PopupName::DAVI_NOTIF_PERMISSION;
    NotificationPermission::Set(false);
    Player().isNotificationPermissionGranted = false;
    EXPECT_FALSE(IsDue(Prompt));
    Player().hasCompletedFirstDaviFeed = true;
    for (const int level : {47, 46}) {
        Player().CurrentLevelIndex = level;
        EXPECT_EQ(IsDue(Prompt), level == 46);
    }
    DashboardAutoOpen::Instance->ForceNondelayableEventOpen(Prompt);
    game.Pass(0.6);
    EXPECT_TRUE(game.Sees("Know when Davi is hungry!"));
    Tap({"cancelButton"});
    game.Pass(0.5);
    EXPECT_FALSE(IsQueueWaiting() || IsDue(Prompt));
}
