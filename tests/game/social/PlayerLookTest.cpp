#include "game/social/look/PlayerLook.h"

#include "engine/content/Templates.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/content/RequestOutcome.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/look/EventDelegatesManager.h"
#include "game/social/look/FrameView.h"
#include "game/social/look/ProfileFramesPool.h"
#include "game/social/look/ProfileHelper.h"
#include "tests/game/content/ContentTest.h"
#include "tests/game/social/JigsawFrames.h"

namespace {

const std::string Folder = "Social/Edit Profile/";

struct Looks : ContentTest {
    Ref<SceneObject> row;
    Ref<PlayerLook> look;

    Looks() {
        ServerConfig::Instance->ServerData = MakeShared<ServerDataConfig::ServerData>();
        ServerConfig::Instance->ServerData->UserProfileData = MakeShared<ServerDataConfig::UserProfile>();
        AddSeaTheme();
        MakeRow();
    }
    void MakeRow() {
        row = Templates::Make("Social/Player");
        look = row->Get<PlayerLook>();
    }
    std::string Sprite(const char* name) {
        const auto object = row->Find("Portrait")->Find(name);
        return object->IsActive() ? object->Get<Image>()->Sprite() : "hidden";
    }
    std::span<SceneObject* const> Worn() { return row->Find("Portrait/FrameParent")->Children(); }
    Ref<Text> Name() {
        for (const auto& text : row->GetAllBelow<Text>())
            if (text->IsOn()) return text;
        return nullptr;
    }
    void DownloadFrames() { Await(RequestOutcome<TemplateAsset>::Of("Frame_Sea_Gold", {.LoadIntoMemory = false})); }
};

}

TEST_F(Looks, ARowThatIsUsedAgainKeepsNothingOfItsLastPlayer) {
    look->Show({"Avatar_03", "Frame_VIP_01", "Badge_Kingdom", "Namestyle_XL_VIP_01", "Rose"});
    ASSERT_EQ(Worn().size(), 1u);
    const Ref<SceneObject> vip = Worn()[0];
    EXPECT_TRUE(vip->IsActiveInScene());
    EXPECT_EQ(Sprite("Frame"), "hidden");
    EXPECT_EQ(Sprite("Badge"), Folder + "Badge_Kingdom");
    EXPECT_EQ(Name()->Name(), "Name");
    EXPECT_EQ(Name()->Content(), "Rose");

    look->Show({"Avatar_FB_button", "Frame_Basic_04", "", "", "Tom"});
    EXPECT_TRUE(Worn().empty());
    EXPECT_EQ(Sprite("Avatar"), Folder + "Frame_BG");
    EXPECT_EQ(Sprite("Frame"), Folder + "Frame_Basic_04");
    EXPECT_EQ(Sprite("Badge"), "hidden");
    EXPECT_EQ(Name()->Name(), "PlainName");

    look->Show({.FrameID = "Frame_VIP_01"});
    SceneObject::Destroy(row);
    MakeRow();
    look->Show({.FrameID = "Frame_VIP_01"});
    EXPECT_EQ(Worn()[0], vip.Get());
}

TEST_F(Looks, UnknownIdsFallBackAndStayTheSame) {
    const Look stranger{"../../kit/star", "Frame_Of_Tomorrow", "Badge_Of_Tomorrow", "Namestyle_Of_Tomorrow", "Ann"};
    look->Show(stranger);
    EXPECT_EQ(Sprite("Avatar"), Folder + "Frame_BG");
    EXPECT_EQ(Sprite("Badge"), "hidden");
    const std::string frame = Sprite("Frame");
    EXPECT_TRUE(frame.starts_with(Folder + "Frame_Basic_"));
    for (int i = 0; i < 5; ++i) {
        look->Show(stranger);
        EXPECT_EQ(Sprite("Frame"), frame);
    }
    EXPECT_EQ(ProfileHelper::GetFrameSprite("Frame_Sea_Gold"), Folder + "JigsawFrameFallback");
    EXPECT_EQ(ProfileHelper::GetAvatarSprite("Avatar_FB_button", false), "");
}

TEST_F(Looks, ANameIsOnlyLetters) {
    for (const char* style : {"", "Namestyle_VIP_01"})
        for (const std::string name : {"<size=900>A", "<sprite=77>", "a<br>b", "a\nb", "<lt>", "btn/btn_yes"}) {
            look->Show({.NameStyleID = style, .UserName = name});
            EXPECT_EQ(Name()->LetterCount(), int(name.size())) << name;
            EXPECT_EQ(Name()->LineCount(), 1) << name;
        }
    look->Show({.UserName = std::string(5000, 'x')});
    EXPECT_EQ(Name()->LetterCount(), 23);
}

TEST_F(Looks, FollowsTheOwnPlayerOnlyWhileItShowsThem) {
    const auto profile = ServerDataConfig::GetCurrentUserProfileInfo();
    look->ShowOwn();
    profile->AvatarID = "Avatar_07";
    EventDelegatesManager::PublishProfileUpdate();
    EXPECT_EQ(Sprite("Avatar"), Folder + "Avatar_07");
    look->Show({.AvatarID = "Avatar_02"});
    EventDelegatesManager::PublishProfileUpdate();
    EXPECT_EQ(Sprite("Avatar"), Folder + "Avatar_02");
}

TEST_F(Looks, AJigsawFrameIsNotDownloadedForARow) {
    look->Show({.FrameID = "Frame_Sea_Gold"});
    game.Pass(1);
    EXPECT_TRUE(Worn().empty());
    EXPECT_EQ(Sprite("Frame"), "hidden");
    EXPECT_FALSE(Await(AddressablesRequestManager::Instance->IsAssetCachedAsync("Frame_Sea_Gold")));
}

TEST_F(Looks, AJigsawFrameThatComesLateGoesBack) {
    DownloadFrames();
    for (const char* frame : {"Frame_Sea_Gold", "Frame_Sea_Silver", "Frame_Sea_Gold", "Frame_Sea_Silver"})
        look->Show({.FrameID = frame});
    game.Pass(1);
    ASSERT_EQ(Worn().size(), 1u);
    EXPECT_EQ(Worn()[0]->Get<FrameView>()->frameId.Get(), "Frame_Sea_Silver");
    EXPECT_TRUE(Worn()[0]->IsActiveInScene());
    EXPECT_EQ(ProfileFramesPool::Instance->Object().ChildCount(), 3);
}

TEST_F(Looks, AJigsawFrameForARowThatIsGoneIsAnsweredWithNothing) {
    DownloadFrames();
    std::vector<bool> answers;
    ProfileFramesPool::Instance->ReturnRemoteFrameFromPool("Frame_Sea_Gold", row,
                                                           [&](auto frame) { answers.push_back(bool(frame)); });
    SceneObject::Destroy(row);
    game.Pass(1);
    EXPECT_EQ(answers, std::vector{false});
    EXPECT_EQ(ProfileFramesPool::Instance->Object().ChildCount(), 0);
}

TEST_F(Looks, WhatHasNoReadableEndHasExpired) {
    const auto in = [](int minutes) { return GameClock::Now().AddMinutes(minutes).ToText("yyyy-MM-dd HH:mm:ss"); };
    for (const std::string& expiry : {std::string(), std::string("2999-13-01 00:00:00"), in(-1)})
        EXPECT_TRUE((PremiumCollectionData{"Frame_VIP_01", expiry}.IsExpired())) << expiry;
    for (const std::string& expiry : {in(1), std::string("9999-12-31 23:59:59")})
        EXPECT_FALSE((PremiumCollectionData{"Frame_VIP_01", expiry}.IsExpired())) << expiry;
}
