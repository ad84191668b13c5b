/*
 * Follows the game's own notification prompt, and the device's question or settings behind it, up
 * to the answer that the asker gets. Ask() opens the prompt with two callbacks that add "yes " or
 * "no " to answers, so that string shows both the order and the number of replies. A yes leads to
 * the device's question at first and to the settings once two refusals are counted. BeAway stands
 * for leaving the game and coming back, when a change made outside is noticed.
 */
#include "game/device/NotificationPermissionManager.h"

#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/outside/NotificationPermission.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "tests/Heard.h"
#include "tests/game/board/Table.h"

namespace {

struct PermissionPrompt : testing::Test {
    Table table{12};
    Game& game = table.game;
    std::string answers;
    // True while ShowPopup is still running.
    Running asking;

    void SetUp() override {
        // Starts from a stored "not granted", so that a later grant is a change and gets reported.
        Preferences::SetInt("notificationPermission", 0);
        Templates::Make("Popups/NotificationPermission", Extends::GetOverlays()->Object().Parent()->Find("Popups"));
        game.Pass(0.1);
    }
    void Ask(const std::string& description = "") {
        asking = Start(NotificationPermissionManager::Instance->ShowPopup([this] { answers += "yes "; },
                                                                          [this] { answers += "no "; }, description));
        game.Pass(0.3);
    }
    void Tap(std::initializer_list<const char*> buttons) {
        for (const char* button : buttons) {
            game.Tap(button);
            // The next button often belongs to a panel that the last tap has only just opened.
            game.Pass(0.5);
        }
    }
    static int Refusals() { return Preferences::GetInt("NotifPermissionDenial"); }
    static void ExpectGranted() {
        EXPECT_TRUE(ServerDataConfig::IsNotificationPermissionGranted());
        EXPECT_EQ(Preferences::GetInt("notificationPermission"), 1);
        const auto reports = AnalyticsSDK::Reported("notif");
        // Exactly one report, however many refusals came before the grant.
        ASSERT_EQ(reports.size(), 1u);
        EXPECT_EQ(reports[0].Properties, (EventProperties{.kingdom = "permission", .value3 = "True"}));
    }
};

}

TEST_F(PermissionPrompt, AYesLeadsToTheDevicesQuestion) {
    Ask();
    game.Picture("permission-1-prompt.png");
    EXPECT_TRUE(game.Sees("Want a quick reminder when your rewards are ready?"));
    EXPECT_FALSE(game.Sees("descriptionText2"));
    EXPECT_TRUE(asking);
    Tap({"yesButton"});
    // The prompt is done, but the answer is still open: it depends on the device's question.
    EXPECT_FALSE(asking);
    EXPECT_EQ(AnalyticsSDK::Reported("ui_action").back().Properties,
              (EventProperties{.kingdom = "notif_permission",
                               .phylum = "yes",
                               .order = "12",
                               .family = std::to_string(ServerDataConfig::CurrentLevelAttempts()),
                               .value3 = "button_click"}));
    game.Picture("permission-2-device.png");
    game.BeAway(1);  // is no answer
    Tap({"Allow"});
    EXPECT_EQ(answers, "yes ");
    ExpectGranted();
    EXPECT_FALSE(StackManager::Instance->HasActiveScreen());
}

TEST_F(PermissionPrompt, AfterTwoRefusalsItLeadsToTheSettings) {
    // The stored count must grow by one with each refusal; at 2 the device's question is no longer
    // offered.
    for (const int refusals : {1, 2}) {
        Ask();
        Tap({"yesButton", "Don't allow"});
        EXPECT_EQ(Refusals(), refusals);
    }
    Ask();
    // Now the yes leads to the settings, and going back from there without a change is a no as
    // well.
    Tap({"yesButton", "Back"});
    Ask("Your 12 Day Bonus Streak broke!");
    game.Picture("permission-3-streak.png");
    // The second text appears only when the asker gives a description.
    EXPECT_TRUE(game.Sees("descriptionText2"));
    Tap({"yesButton", "Turn on"});
    game.BeAway(1);
    // Two refusals, one return from the settings with nothing changed, and at last the grant.
    EXPECT_EQ(answers, "no no no yes ");
    ExpectGranted();
}

TEST_F(PermissionPrompt, ARefusalForGoodCountsAsTwo) {
    Ask();
    Tap({"yesButton", "Never ask"});
    // One tap reaches the limit of two, the count from which a yes leads to the settings.
    EXPECT_EQ(Refusals(), 2);
    EXPECT_EQ(answers, "no ");
}

TEST_F(PermissionPrompt, OnAnOlderDeviceAYesLeadsToTheSettings) {
    // Where the device has no question of its own, a yes leads to the settings without any refusal
    // before it.
    NotificationPermission::SetMustBeAsked(false);
    Ask();
    Tap({"yesButton", "Turn on"});
    EXPECT_EQ(answers, "yes ");
}

TEST_F(PermissionPrompt, NoAndTheBackKeyCancelButOnlyNoIsAClick) {
    Ask();
    // Drops the sounds of opening, so that only those of the Back key are compared.
    Heard();
    const size_t clicks = AnalyticsSDK::Reported("ui_action").size();
    game.Back();
    game.Pass(0.5);
    EXPECT_EQ(Heard(), SoundNames{"PanelPopUpClose_Clip"});
    EXPECT_EQ(AnalyticsSDK::Reported("ui_action").size(), clicks);
    Ask();
    Tap({"cancelButton"});
    EXPECT_EQ(AnalyticsSDK::Reported("ui_action").back().Properties.phylum, "no");
    EXPECT_EQ(answers, "no no ");
    EXPECT_FALSE(StackManager::Instance->HasActiveScreen());
}

TEST_F(PermissionPrompt, WithNothingToAskItCancelsAfterAMoment) {
    // Two reasons not to ask: the feature is switched off, or it is on and the permission is
    // already there.
    for (const bool isSwitchedOn : {false, true}) {
        FirebaseData::ConstantData()->IsNotifPermissionEnabled = isSwitchedOn;
        NotificationPermission::Set(isSwitchedOn);
        answers.clear();
        Ask();
        EXPECT_FALSE(asking || game.Sees("yesButton"));
        // The answer is not given at once: nothing has come after the 0.3 seconds in Ask(), and
        // the "no" arrives within the next 0.1.
        EXPECT_EQ(answers, "");
        game.Pass(0.1);
        EXPECT_EQ(answers, "no ");
    }
}

TEST_F(PermissionPrompt, EveryoneWhoAsksGetsExactlyOneAnswer) {
    Ask();
    Ask();
    // The second request costs one asker a "no"; the prompt stays open for the other.
    EXPECT_EQ(answers, "no ");
    NotificationPermission::Set(true);  // meanwhile, in the device's settings
    game.BeAway(1);
    game.Tap("yesButton");
    // The yes has been given, so neither this cancel nor the later return to the game may add
    // another answer.
    NotificationPermissionManager::Instance->OnCancelNotificationClick(false);  // while it closes
    game.Pass(1);
    game.BeAway(1);
    EXPECT_EQ(answers, "no yes ");
}

TEST_F(PermissionPrompt, ASecondPromptClosesTheDevicesQuestionOfTheFirst) {
    Ask();
    Tap({"yesButton"});
    ASSERT_TRUE(game.Sees("Don't allow"));
    Ask();
    // The question on screen belonged to the first asker, who gets a "no" as it closes; the cancel
    // below answers the second.
    EXPECT_FALSE(game.Sees("Don't allow"));
    Tap({"cancelButton"});
    EXPECT_EQ(answers, "no no ");
}

TEST_F(PermissionPrompt, APermissionThatWasTakenBackIsNotAskedForAgain) {
    // The stored value says granted but the device doesn't. On the return this counts as two
    // refusals at once, so a later yes would lead to the settings.
    Preferences::SetInt("notificationPermission", 1);
    game.BeAway(1);
    EXPECT_EQ(Refusals(), 2);
    EXPECT_EQ(AnalyticsSDK::Reported("notif").back().Properties.value3, "False");
}
