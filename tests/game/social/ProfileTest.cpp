#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/device/Clipboard.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/outside/Browser.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextField.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/content/RequestOutcome.h"
#include "game/developer/Words.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/screens/StackManager.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/profile/BadgeReward.h"
#include "game/social/profile/ProfileStatsPopup.h"
#include "game/social/profile/ProfileTiles.h"
#include "game/social/signin/GoogleLogin.h"
#include "game/social/signin/LoginConfig.h"
#include "tests/game/content/ContentTest.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/social/JigsawFrames.h"

namespace {

using ServerDataConfig::LoginType;
using Texts = std::vector<std::string>;
const std::string Folder = "Social/Edit Profile/", Past = "2001-01-01 00:00:00", Future = "2999-01-01 00:00:00";

UserProfileInfo& Record() { return *ServerDataConfig::GetCurrentUserProfileInfo(); }
using ServerDataConfig::Player;

// A player at home who has seen the card before, unless `prepare` says otherwise.
struct Visit : AtHome {
    size_t told = 0;

    explicit Visit(const Prepare& prepare = nullptr, int level = 28)
        : AtHome(level, [&] {
              Player().hasSeenSocialFTUI = true;
              if (prepare) prepare();
          }) {}

    void Tap(std::initializer_list<const char*> names) {
        for (const char* name : names) game.Tap(name), game.Pass(0.5);
    }
    void Back() { game.Back(), game.Pass(0.5); }
    void Type(const std::string& text) { Input::Add({.kind = InputEvent::Kind::Text, .text = text}), game.Pass(0.05); }
    void Edit() { Tap({"ProfileBtn", "EditButton"}), Told(); }
    std::string Field() const { return game.Find("NameField")->Get<TextField>()->Value(); }
    std::string Sprite(const char* name) const { return game.Find(name)->Get<Image>()->Sprite(); }
    std::string Statistic(const std::string& name) const { return game.Find(name + "/Value")->Get<Text>()->Content(); }

    // What analytics have heard since the last time, each as "event kingdom/phylum/class/order/value3" without what is absent.
    Texts Told() {
        Texts all;
        for (const auto& [name, it, currency, transaction] : AnalyticsSDK::Reported()) {
            if (name != "ui_action" && name != "ui_viewed" && name != "ftue") continue;
            all.push_back(name + " " + it.kingdom.value_or(""));
            for (const auto& word : {it.phylum, it.analyticsClass, it.order, it.value3})
                if (word) all.back() += "/" + *word;
        }
        return {all.begin() + std::exchange(told, all.size()), all.end()};
    }
};

}

// ---- The icon ----

TEST(ProfileIcon, ComesWithItsLevelAndGivesAFrameThatStays) {
    Visit visit(nullptr, 27);
    EXPECT_FALSE(visit.game.Sees("ProfileBtn"));
    EXPECT_EQ(Record().FrameID, "");

    Words::BringPlayerTo(28);
    visit.Arrive(AtHome::Quiet);
    const std::string frame = Record().FrameID;
    EXPECT_EQ(visit.Sprite("ProfileBtn/Frame"), Folder + frame);
    EXPECT_EQ(Record().AvatarID, "Frame_BG");
    visit.Arrive(AtHome::Quiet);
    EXPECT_EQ(Record().FrameID, frame);
}

TEST(ProfileIcon, KeepsThePhotoAsTheChoiceUntilItHasArrived) {
    Visit visit([] { Record().AvatarID = "Avatar_FB_button", Record().BadgeID = "Badge_Gone"; });
    EXPECT_EQ(visit.Sprite("ProfileBtn/Avatar"), Folder + "Frame_BG");
    EXPECT_EQ(Record().AvatarID, "Avatar_FB_button");
    EXPECT_EQ(Record().BadgeID, "");
}

TEST(ProfileIcon, TakesAwayWhatHasExpired) {
    const std::string vip = "Frame_VIP_01", xl = "Frame_XL_VIP", plain = "Frame_Basic_03";
    const struct {
        List<PremiumCollectionData> owned;
        std::string worn, previous, wornAfter;
        int ownedAfter;
    } cases[] = {
        {{{vip, Past}}, vip, plain, plain, 0},
        {{{vip, Past}}, "Frame_Basic_05", plain, "Frame_Basic_05", 0},
        {{{vip, Future}}, vip, plain, vip, 1},
        {{{vip, Future}, {xl, Past}}, xl, vip, vip, 1},
        {{{vip, Past}, {xl, Past}}, xl, vip, "Frame_Basic_", 0},
        {{{vip, Past}, {vip, Past}}, vip, vip, "Frame_Basic_", 0},
    };
    Visit visit([] {
        Record().PremiumNameStylesCollected = {{"Namestyle_VIP_01", Past}, {"Namestyle_XL_VIP_01", Past}};
        Record().NameStyleID = "Namestyle_XL_VIP_01";
    });
    EXPECT_EQ(Record().NameStyleID, "Namestyle_Basic_01");
    EXPECT_TRUE(Record().PremiumNameStylesCollected.empty());
    for (const auto& one : cases) {
        Record().PremiumFramesCollected = one.owned, Record().FrameID = one.worn, Record().PreviousFrameID = one.previous;
        visit.Arrive(AtHome::Quiet);
        EXPECT_TRUE(Record().FrameID.starts_with(one.wornAfter)) << &one - cases << ": " << Record().FrameID;
        EXPECT_EQ(Record().PremiumFramesCollected.Count(), one.ownedAfter) << &one - cases;
    }
}

// ---- The card ----

TEST(ProfileCard, TheFirstVisitAsksForANameAndAnAvatar) {
    Visit visit([] { Player().hasSeenSocialFTUI = false; });
    visit.Told();
    visit.Tap({"ProfileBtn", "ClearBtn"});
    EXPECT_TRUE(visit.game.Sees("You have 3 chances to change your username!"));
    visit.Type("Rose Red ");
    visit.Tap({"ContinueBtn", "GreyUseBtn"});
    EXPECT_TRUE(visit.game.Sees("ChooseFirstTip"));
    EXPECT_FALSE(visit.game.Sees("Avatar_FB_button"));
    visit.Tap({"Avatar_03", "UseBtn"});
    EXPECT_EQ(
        visit.Told(),
        (Texts{"ui_action home/profile", "ui_viewed profile", "ftue profile/dashboard", "ui_viewed edit_profile/change_name/ftue",
               "ui_action profile_name_save/Rose Red", "ui_action edit_profile/profile_name_continue/ftue/Rose Red",
               "ui_viewed change_avatar/profile/ftue", "ui_action edit_profile/avatar_selected/Avatar_03/unlocked",
               "ui_action change_avatar/avatar_selected/Avatar_03", "ui_action change_avatar/use_avatar"}));
    EXPECT_TRUE(visit.game.Sees("Rose Red"));
    EXPECT_EQ(Preferences::GetText("user_guest_login_name"), "Rose Red");
    EXPECT_EQ(Player().UserNameChangeCount, 1);

    const auto card = visit.game.Find("ProfileStats");
    visit.Back();
    EXPECT_FALSE(card);
    EXPECT_EQ(visit.Sprite("ProfileBtn/Avatar"), Folder + "Avatar_03");
    visit.Tap({"ProfileBtn"});
    EXPECT_FALSE(visit.game.Sees("EnterUserName"));
}

TEST(ProfileCard, TheFirstVisitCanBeLeftByTheBackKeyAtNoCost) {
    Visit visit([] { Player().hasSeenSocialFTUI = false; });
    visit.Tap({"ProfileBtn"});
    visit.Type("ina");
    for (const char* screen : {"EnterUserName", "ChooseAvatar", "ProfileStats"}) {
        EXPECT_TRUE(visit.game.Sees(screen)) << screen;
        visit.Back();
    }
    EXPECT_TRUE(StackExtension::IsNullable());
    EXPECT_FALSE(visit.game.Sees("Overlay"));
    EXPECT_EQ(ServerDataConfig::GetUserName(), "Guest");
    EXPECT_EQ(Player().UserNameChangeCount, 0);
}

TEST(WeeklyWins, AWeekPassesByTheGamesClock) {
    Game game("");
    GameClock::SetTime(DateTime(2026, 3, 10, 12, 0, 0, DateTime::Kind::Utc));
    WeeklyWinsData wins;
    wins.AddWin();
    Device::SetClock(Device::UtcNow().AddDays(8));
    EXPECT_EQ(wins.ThisWeek(), 1);
    GameClock::SetTime(GameClock::UtcNow().AddDays(7));
    EXPECT_EQ(wins.ThisWeek(), 0);
}

TEST(ProfileCard, TellsOfThePlayerOrOfAnother) {
    Visit visit([] {
        Preferences::SetText("SignupDate", "2026-07-15T12:00:00Z");
        Record().FirstTryWins = 11, Record().LeaderboardWins = 2;
        for (int win = 0; win < 5; ++win) ServerDataConfig::UpdateWeeklyWins();
    });
    const auto statistics = [&] {
        Texts all;
        for (const char* name : {"Levels", "JoinDate", "FirstTryWins", "WeeklyWins", "TotalWins", "PodiumFinishes"})
            all.push_back(visit.Statistic(name));
        return all;
    };
    visit.Tap({"ProfileBtn"});
    EXPECT_EQ(statistics(), (Texts{"28", "07/2026", "11", "5", "27", "2"}));
    visit.Tap({"Card/CloseBtn"});

    Player().hasSeenSocialFTUI = false;
    ProfileStatsPopup::Instance->OpenOtherUserProfileStatsPopup(
        {{"Avatar_FB_button", "Frame_XL_VIP", "Badge_Kingdom_Grand", "Namestyle_XL_VIP_01", "Sir Whiskers"},
         Folder + "Avatar_10",
         412,
         "2025-03-15T12:00:00Z",
         260,
         31,
         14,
         9,
         6});
    visit.game.Pass(1.2);
    visit.game.Picture("profile_other.png");
    EXPECT_EQ(statistics(), (Texts{"412", "03/2025", "260", "31", "411", "6"}));
    EXPECT_EQ(visit.Statistic("DailyStreak") + " " + visit.Statistic("AreasCompleted"), "14 9");
    EXPECT_EQ(visit.Sprite("ProfileStats/Avatar"), Folder + "Avatar_10");
    EXPECT_FALSE(visit.game.Sees("EditButton"));
    EXPECT_FALSE(visit.game.Sees("EnterUserName"));
}

// ---- The name ----

TEST(ProfileName, IsCheckedAsItIsTyped) {
    Visit visit;
    visit.Edit();
    visit.Tap({"EditNameButton"});
    const struct {
        std::string typed, shown, warning;
    } cases[] = {{" ", "", "Type at least 3 characters."},
                 {"Jö ", "Jö ", "Type at least 3 characters."},
                 {"<u>!😀", "u", "Type at least 3 characters."},
                 {"Яна", "Яна", ""},
                 {"Ann 2", "Ann 2", ""},
                 {"Big Shit", "Big Shit", "The user name is not available."}};
    for (const auto& one : cases) {
        visit.Tap({"ClearBtn"});
        for (const char* letter = one.typed.c_str(); *letter;) {
            const char* first = letter;
            while ((*++letter & 0xc0) == 0x80) {
            }
            visit.Type({first, letter});
        }
        EXPECT_EQ(visit.Field(), one.shown);
        EXPECT_EQ(visit.game.Sees("ContinueBtn"), one.warning.empty()) << one.typed;
        EXPECT_EQ(visit.game.Sees("Warning") ? visit.game.Find("Warning")->Get<Text>()->Content() : "", one.warning);
    }
    visit.Told();
    visit.Tap({"GreyContinueBtn"});
    EXPECT_EQ(visit.Told(), Texts{"ui_action profanity_filter/profile/manual/Big Shit"});
}

TEST(ProfileName, OneThatThePlayerCameWithIsCheckedToo) {
    Visit visit([] { Player().hasSeenSocialFTUI = false, ServerDataConfig::Data()->UserProfileData->UserName = "Wanker"; });
    visit.Tap({"ProfileBtn"});
    visit.Told();
    visit.Tap({"ContinueBtn"});
    EXPECT_EQ(visit.Told(), Texts{"ui_action profanity_filter/profile/ftue/Wanker"});
    EXPECT_TRUE(visit.game.Sees("The user name is not available."));
}

TEST(ProfileName, CanBeChangedThreeTimesAndCountsOnlyWhenSaved) {
    Visit visit([] { Player().UserNameChangeCount = 2; });
    for (const bool saves : {false, true}) {
        visit.Edit();
        visit.Tap({"EditNameButton"});
        EXPECT_TRUE(visit.game.Sees("You have 1 chance to change your username!"));
        EXPECT_EQ(visit.Field(), "");
        visit.Type("Robin");
        visit.Tap({"ContinueBtn", "Editor/CloseBtn", saves ? "ConfirmBtn" : "CancelBtn"});
        EXPECT_EQ(ServerDataConfig::GetUserName(), saves ? "Robin" : "Guest");
        EXPECT_EQ(Player().UserNameChangeCount, saves ? 3 : 2);
        visit.Back();
    }
    visit.Edit();
    EXPECT_FALSE(visit.game.Sees("EditNameIcon"));
    EXPECT_FALSE(visit.game.Find("EditNameButton")->Get<Button>()->CanBeTapped());
    visit.Tap({"Avatar_02", "SaveBtn"});
    EXPECT_EQ(Player().UserNameChangeCount, 3);
}

TEST(ProfileName, OneChosenInAnyAccountIsMarkedToOutlastItsNextLogin) {
    Visit visit;
    visit.Edit();
    bool& isMarked = ServerDataConfig::Data()->UserProfileData->UpdatedNamePostLogin;
    for (const LoginType type : {LoginType::Guest, LoginType::Facebook, LoginType::Google, LoginType::Apple}) {
        ServerConfig::Instance->SignIn(type, "Ann Archer", "", "ann");
        isMarked = false;
        visit.Tap({"EditNameButton", "ClearBtn"});
        visit.Type("Robin");
        visit.Tap({"ContinueBtn"});
        EXPECT_EQ(isMarked, type != LoginType::Guest) << int(type);
    }
}

// ---- The editor ----

TEST(ProfileEditor, ChangesNothingUntilItIsSaved) {
    Visit visit([] { Record().AvatarID = "Avatar_01", Record().FrameID = "Frame_Basic_01"; });
    visit.Tap({"ProfileBtn"});
    visit.Told();
    visit.Tap({"EditButton"});
    visit.Back();
    EXPECT_EQ(visit.Told(), (Texts{"ui_action profile/edit_profile", "ui_action edit_profile/toggle/avatar",
                                   "ui_viewed edit_profile", "ui_action edit_profile/back_button", "ui_viewed profile"}));

    visit.Tap({"EditButton", "Avatar_05"});
    EXPECT_TRUE(visit.game.Sees("SaveBtn"));
    visit.Tap({"Avatar_01"});
    EXPECT_FALSE(visit.game.Sees("SaveBtn"));
    visit.Tap({"FrameTab", "Frame_Basic_07"});
    EXPECT_EQ(visit.Sprite("Editor/Frame"), Folder + "Frame_Basic_07");
    visit.Back(), visit.Back();  // the question, and away with it
    EXPECT_EQ(StackManager::Instance->PeekScreen()->Tag(), "EditProfile");
    EXPECT_EQ(Record().FrameID, "Frame_Basic_01");

    visit.Back();
    visit.Told();
    visit.game.Tap("ConfirmBtn");
    visit.game.Find("ConfirmBtn")->Get<Button>()->OnTap();  // a second tap while it closes
    visit.game.Pass(0.5);
    EXPECT_EQ(visit.Told(),
              (Texts{"ui_action edit_profile/save_profile", "ui_viewed profile", "ui_action edit_profile/quit_editing/save"}));
    EXPECT_EQ(visit.Sprite("ProfileStats/Frame"), Folder + "Frame_Basic_07");
    EXPECT_EQ(visit.Sprite("ProfileBtn/Frame"), Folder + "Frame_Basic_07");
    EXPECT_EQ(StackManager::Instance->Stacks.size(), 1u);
}

TEST(ProfileEditor, AGuestsPhotoLeadsToTheSignIn) {
    Visit visit;
    visit.Edit();
    visit.Tap({"Avatar_FB_button"});
    const Texts told = visit.Told();
    ASSERT_GE(told.size(), 2u);
    EXPECT_EQ(told[0], "ui_action edit_profile/avatar_selected/fb_profile/unlocked");
    EXPECT_EQ(told[1], "ui_action change_avatar/fb_connect");
    EXPECT_TRUE(LoginConfig::isLoginTriedFromProfile);
    EXPECT_FALSE(visit.game.Sees("SaveBtn"));
}

TEST(ProfileEditor, AnOfflineTapOnThePhotoChangesNothingAtALaterSignIn) {
    Visit visit;
    visit.Edit();
    Device::SetInternet(false);
    visit.Tap({"Avatar_FB_button"});
    EXPECT_TRUE(LoginConfig::isLoginTriedFromProfile);
    Device::SetInternet(true);
    GoogleLogin::OnSignIn();
    EXPECT_FALSE(LoginConfig::isLoginTriedFromProfile) << "or the photo would take the avatar's place";
}

TEST(ProfileEditor, OffersThePhotoOfAnAccountThatHasPictures) {
    Visit visit;
    const std::string photo = "icons/crown";
    for (const LoginType type : {LoginType::Facebook, LoginType::Google}) {
        ServerConfig::Instance->SignIn(type, "Ann Archer", "", "ann");
        ServerConfig::Instance->ProfileImage = photo;
        Record().AvatarID = "Avatar_01";
        visit.Edit();
        EXPECT_EQ(visit.Sprite("Avatar_FB_button/Background"), photo);
        visit.Tap({"Avatar_FB_button", "SaveBtn"});
        EXPECT_EQ(Record().AvatarID, "Avatar_FB_button");
        EXPECT_EQ(visit.Sprite("ProfileStats/Avatar"), photo);
        visit.Back();
    }
    ServerConfig::Instance->SignIn(LoginType::Apple, "Ann Archer", "", "ann");
    visit.Edit();
    EXPECT_TRUE(visit.game.Sees("Avatar_01"));
    EXPECT_FALSE(visit.game.Sees("Avatar_FB_button"));
}

TEST(ProfileCard, ASignInThatFailsCoversItAndLeavesThePlayerThere) {
    Visit visit([] { Player().hasSeenSocialFTUI = false; });
    visit.Tap({"ProfileBtn", "ContinueBtn", "ConnectBtn", "Cancel"});
    EXPECT_TRUE(visit.game.Sees("SignInFailed"));
    EXPECT_TRUE(visit.game.Sees("SignInFailed/CustomOverlay"));
    visit.Back();
    EXPECT_FALSE(visit.game.Sees("CustomOverlay"));
    EXPECT_EQ(StackManager::Instance->PeekScreen()->Name(), "ChooseAvatar");
}

TEST(ProfileEditor, ALockedLookTellsWhy) {
    Visit visit;
    visit.Edit();
    visit.Tap({"FrameTab", "Frame_VIP_01"});
    EXPECT_FALSE(visit.game.Sees("Frame_XL_VIP"));
    EXPECT_TRUE(visit.game.Sees("Unavailable"));
    EXPECT_EQ(visit.Told(),
              (Texts{"ui_action edit_profile/toggle/frame", "ui_viewed edit_profile/frame_selected/tooltip_viewed/locked",
                     "ui_action edit_profile/frame_selected/Frame_VIP_01/locked"}));
    visit.Tap({"Frame_VIP_01"});
    EXPECT_FALSE(visit.game.Sees("Tooltip"));
    visit.Tap({"NameTab", "Namestyle_VIP_01"});
    EXPECT_TRUE(visit.game.Sees("Unavailable"));
    EXPECT_FALSE(visit.game.Sees("SaveBtn"));
}

TEST(ProfileEditor, ALentLookIsChosenFirstAndThenTellsHowLong) {
    Visit visit([] {
        Record().AvatarID = "Avatar_02";
        Record().PremiumFramesCollected = {{"Frame_VIP_01", Future}};
        Record().PremiumNameStylesCollected = {{"Namestyle_VIP_01", Future}};
    });
    visit.Edit();
    for (const auto& [tab, tile] : {std::pair{"FrameTab", "Frame_VIP_01"}, {"NameTab", "Namestyle_VIP_01"}}) {
        visit.Tap({tab, tile});
        EXPECT_TRUE(visit.game.Sees(tile + std::string("/Timer")));
        EXPECT_FALSE(visit.game.Sees("Tooltip"));
        visit.Tap({tile});
        EXPECT_TRUE(visit.game.Sees("Tooltip"));
    }
    visit.game.Picture("profile_vip.png");
    visit.Tap({"SaveBtn"});
    EXPECT_EQ(Record().FrameID + " " + Record().NameStyleID, "Frame_VIP_01 Namestyle_VIP_01");
}

TEST(ProfileEditor, OffersTheBadgesThatAreOwned) {
    Visit visit([] {
        Record().PremiumBadgesCollected = {{{"Badge_Kingdom", Future}}, {{"Badge_Kingdom_Grand", Past}}};
        Record().BadgeID = "Badge_Kingdom";
    });
    visit.Edit();
    visit.Tap({"BadgeTab"});
    EXPECT_FALSE(visit.game.Sees("Badge_Kingdom_Grand"));
    EXPECT_FALSE(visit.game.Sees("NoneYet"));
    EXPECT_EQ(Record().PremiumBadgesCollected.Count(), 1);
    const auto tile = visit.game.Find("Badge_Kingdom")->Get<EditProfileBadgeTile>();
    EXPECT_TRUE(tile->IsSelected());
    visit.Told();
    tile->SetEquipped(false);
    EXPECT_EQ(visit.Told(), Texts{"ui_action edit_profile/name_selected/unlocked"});
    EXPECT_FALSE(visit.game.Sees("Editor/Badge"));
    visit.Tap({"SaveBtn"});
    EXPECT_EQ(Record().BadgeID, "");
}

TEST(ProfileEditor, AJigsawFrameGetsOneTileOnceItIsOnTheDevice) {
    Visit visit([] { Record().PremiumFramesCollected = {{"Frame_Sea_Gold"}, {"Frame_Sea_Gold"}}; });
    AddSeaTheme();
    visit.game.Backend().ServeFiles("build/test-downloads");
    Await(visit.game, AddressablesRequestManager::Instance->LoadCatalogAsync(TestCatalog));
    visit.Edit();
    visit.Tap({"FrameTab"});
    const auto tiles = visit.game.Find("FrameWindow/Tiles");
    const int fixed = tiles->ChildCount();
    EXPECT_FALSE(visit.game.Sees("Frame_Sea_Gold"));

    Await(visit.game, RequestOutcome<TemplateAsset>::Of("Frame_Sea_Gold", {.LoadIntoMemory = false}));
    for (int opening = 0; opening < 2; ++opening) visit.Back(), visit.Tap({"EditButton", "FrameTab"});
    EXPECT_EQ(tiles->ChildCount(), fixed + 1);
    visit.Tap({"Frame_Sea_Gold"});
    EXPECT_TRUE(visit.game.Sees("FrameWindow/Outline"));
    visit.Tap({"SaveBtn"});
    EXPECT_TRUE(visit.game.Sees("ProfileBtn/Frame_Sea_Gold"));
}

TEST(ProfileEditor, TheFramesOfTheCurrentJigsawThemeAreLockedUnlessEarned) {
    using enum FirebaseData::JigsawFrameType;
    Visit visit;
    const auto theme = AddSeaTheme();
    const auto tile = Templates::Make("Social/Profile/JigsawTile")->Get<EditProfileOptionTile>();
    const auto locks = [&] {
        std::string all;
        for (const char* id : {"Frame_Sea_Silver", "Frame_Sea_Gold", "Frame_Of_Last_Month"}) {
            tile->optionId = id;
            tile->SetupJigsawFrame(theme);
            all += tile->IsLocked() ? 'x' : '-';
        }
        return all;
    };
    EXPECT_EQ(locks(), "xx-");
    Player().JigsawThemeProgress = MakeShared<FirebaseData::JigsawThemeProgress>();
    for (const auto& [medal, expected] : {std::pair{NONE, "xx-"}, {SILVER, "-x-"}, {GOLD, "---"}}) {
        Player().JigsawThemeProgress->GetFrameProgress("Sea").CurrentFrameAchieved = medal;
        EXPECT_EQ(locks(), expected);
    }
}

TEST(BadgeReward, FliesBackIntoItsCell) {
    Game game("");
    const auto cell = Templates::Make("Social/BadgeReward")->Get<BadgeReward>();
    const auto chest = SceneObject::Create("Chest");
    chest->SetPosition({300, -200, 0});
    cell->Init("Badge_Kingdom");
    cell->Rewards->SetParent(chest, false);
    cell->Move();
    EXPECT_EQ(cell->Rewards->WorldPosition().x, 300);
    game.Pass(0.4);
    EXPECT_EQ(cell->Rewards->WorldPosition(), Vector3());
    EXPECT_EQ(game.Find("BadgeImage")->Get<Image>()->Sprite(), Folder + "Badge_Kingdom");
}

// ---- In the settings ----

TEST(SocialLinks, ShareFollowAndCopyTheId) {
    Visit visit([] { Preferences::SetText("user_unique_id", "4711"); });
    visit.Tap({"SettingsBtn"});
    visit.Told();
    visit.Tap({"UserId"});
    EXPECT_EQ(Clipboard::LastCopied(), "4711");
    visit.Tap({"ShareButton", "Instagram"});
    EXPECT_TRUE(Clipboard::LastCopied().ends_with("https://www.hollowmint.example/solitaire-dozarodev"));
    EXPECT_EQ(Browser::LastOpened(), "https://www.hollowmint.example/follow/instagram");
    EXPECT_EQ(visit.Told(),
              (Texts{"ui_action settings/invite/button_click", "ui_action settings/follow/Instagram/button_click"}));
}
