#include "engine/motion/Animator.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>

#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"

namespace {

std::string heard;

class Gift : public Component {
public:
    void OnGift(int number) { heard += std::to_string(number); }
    Task<> Open() {
        co_await Get<Animator>()->Play("Open");
        heard += "open";
    }
};
COMPONENT(Gift, OnGift);

constexpr const char* Chest = R"xml(<object name="Chest" active="no">
  <Gift/>
  <Animator start="Idle" wears="plain">
    <state name="Blink" layer="1"/>
    <state name="Idle" time="1.2" loop="yes"> <key of="Box" scale="0:1 0.6:1.05 1.2:1"/> <event at="0" call="OnGift(0)"/> </state>
    <state name="Open" time="0.5" on="IsOpen" next="Shake">
      <key of="Burst" active="0:no 0.3:yes" turn="0:0 0.5:90 line"/>
      <key at="0:0 0 0.5:0 40 line"/>
      <key of="Box" sprite="0:kit/closed 0.3:kit/open" color="0:#fff 0.5:#f00"/>
      <event at="0.3" call="OnGift(1)"/> <event at="0.5" call="OnGift(2)"/>
    </state>
    <state name="Shake" time="0.4" on="moves"/>
    <skin name="plain"> <wear of="Box" sprite="kit/plain"/> </skin>
    <skin name="golden"> <wear of="Box" sprite="kit/golden"/> </skin>
  </Animator>
  <object name="Lid"> <object name="Box" size="180 180" scale="2"> <Image sprite="kit/none"/> </object> </object>
  <object name="Burst" active="no"/>
</object>)xml";

struct AnimatorTest : testing::Test {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("animator-" + std::to_string(getpid()));
    Ref<SceneObject> chest, box, burst;
    Ref<Animator> animator;

    void SetUp() override {
        heard.clear();
        for (const char* name : {"kit/plain", "kit/closed", "kit/open", "kit/golden"}) Sprites::Add(name, Bitmap(1, 1));
        std::filesystem::create_directories(folder / "templates");
        std::ofstream(folder / "templates/Chest.xml") << Chest;
        Content::AddRoot(folder);
        chest = Templates::Make("Chest");
        ASSERT_TRUE(chest) << Problems::All().front();
        box = chest->Find("Lid/Box");
        burst = chest->Find("Burst");
        animator = chest->Get<Animator>();
        chest->SetPosition({100, 0, 0});
        chest->SetActive(true);
    }
    void TearDown() override {
        EXPECT_EQ(Problems::All(), std::vector<std::string>());
        Stage::ClearAll();
        Content::RemoveRoot(folder);
        std::filesystem::remove_all(folder);
    }
    void Pass(double seconds, double frame = 0.1) {
        for (int frames = static_cast<int>(seconds / frame + 0.5); frames > 0; --frames) {
            Clock::Step(frame);
            Routine::RunDue();
            Stage::Frame();
        }
    }
    std::string Picture() const { return box->Get<Image>()->Sprite(); }
};

}

TEST_F(AnimatorTest, PlaysItsStatesWithTheirEvents) {
    EXPECT_EQ(animator->Current(), "Idle");
    EXPECT_EQ(animator->LayerCount(), 2);
    EXPECT_EQ(box->Scale().x, 1);
    Pass(0.6);
    EXPECT_NEAR(box->Scale().x, 1.05f, 0.001);
    EXPECT_NEAR(animator->Part(), 0.5f, 0.001);
    EXPECT_TRUE(animator->IsPlaying());
    Pass(0.6);
    EXPECT_FALSE(animator->IsPlaying());  // a loop goes on, but has come to its end once
    Pass(0.7);
    EXPECT_NEAR(animator->Part(), 1 + 0.7f / 1.2f, 0.001);
    EXPECT_EQ(heard, "00");

    heard.clear();
    animator->Get<Gift>()->Run(animator->Get<Gift>()->Open());
    EXPECT_EQ(box->Scale().x, 2);  // as it was at first
    EXPECT_FALSE(burst->IsActive());
    Pass(0.2);
    EXPECT_FALSE(burst->IsActive()) << "not before its time";
    Pass(0.1);
    EXPECT_TRUE(burst->IsActive());
    EXPECT_NEAR(burst->Angles().z, 54, 0.01);
    EXPECT_EQ(Picture(), "kit/open");
    EXPECT_EQ(chest->Position(), Vector3(100, 24, 0));
    EXPECT_EQ(heard, "1");
    Pass(0.2);
    EXPECT_EQ(heard, "12open");
    EXPECT_EQ(animator->Current(), "Shake");
    EXPECT_FALSE(burst->IsActive());
    EXPECT_EQ(Picture(), "kit/plain");
    EXPECT_EQ(box->Get<Image>()->Color(), Color::White);
    EXPECT_EQ(chest->Position(), Vector3(100, 0, 0));
    Pass(1);
    EXPECT_EQ(animator->Part(), 1);
    EXPECT_EQ(animator->Current(), "Shake");
}

TEST_F(AnimatorTest, TriggersFlagsSpeedAndSkins) {
    animator->SetTrigger("IsOpen");
    EXPECT_EQ(animator->Current(), "Open");
    animator->SetSpeed(0);
    Pass(1);
    EXPECT_EQ(animator->Part(), 0);
    // However fast it runs, no event is left out.
    animator->SetSpeed(100);
    Pass(0.1);
    EXPECT_EQ(heard, "12");
    EXPECT_EQ(animator->Part(), 1);

    animator->SetSpeed(1);
    animator->SetSkin("golden");
    EXPECT_EQ(Picture(), "kit/golden");
    animator->Play("Open", 0.5f);
    EXPECT_EQ(Picture(), "kit/closed");
    Pass(0.1);
    EXPECT_NEAR(animator->Part(), 0.7f, 0.001);
    animator->SetFlag("moves", true);
    EXPECT_EQ(animator->Current(), "Shake");
    EXPECT_EQ(Picture(), "kit/golden");

    // Switched off by itself it goes on afterwards; with its object it begins again.
    Pass(0.2);
    animator->SetEnabled(false);
    Pass(1);
    animator->SetEnabled(true);
    EXPECT_NEAR(animator->Part(), 0.5f, 0.001);
    animator->SetFlag("moves", false);
    chest->SetActive(false);
    chest->SetActive(true);
    EXPECT_EQ(animator->Current(), "Idle");
}

TEST_F(AnimatorTest, WhatIsMissingIsReported) {
    animator->Play("Nothing");
    EXPECT_EQ(Problems::All().size(), 1u);
    EXPECT_FALSE(animator->Has("Nothing"));
    EXPECT_EQ(animator->Length("Open"), 0.5f);
    Problems::Clear();
}
