#include <gtest/gtest.h>

#include "engine/StoryTexts.h"
#include "engine/content/Strings.h"
#include "engine/ui/TextFit.h"
#include "game/localization/LanguageManager.h"
#include "tests/game/widgets/WidgetTest.h"

using Labels = WidgetTest;

TEST_F(Labels, OneWithAFixedTextFollowsTheLanguage) {
    Make(
        R"(<object name="Label" size="400 80"> <Text text="?"/> <Localization ID="TIME_DAYS"/> <Button tap="SetLocalText"/> </object>)");
    game.Tap("?");
    EXPECT_TRUE(game.Sees("days"));
    Strings::SetLanguage("de");
    EXPECT_TRUE(game.Sees(Strings::TableOf("de").at("screen_text/time_days")));
}

TEST_F(Labels, ASceneWithItsOwnDictionaryShowsTheNameOfWhatThatLacks) {
    Make(R"(<object>
      <LanguageManager LanguageIndex="1"/>
      <object name="NOI_TapToClose_Txt" size="400 80"> <Text/> </object>
      <object name="LockCardIntroTxt" size="400 80"> <Text/> </object>
    </object>)");
    LanguageManager& manager = *LanguageManager::Instance;
    manager.Landuage_Dictionary.Dictionary = {{"Tap to close!", {"Close", "Fermer"}}, {"Ok", {"Okay"}}, {"Ok", {"A", "B"}}};
    manager.SetLockCardIntro_Language();
    manager.SetWinUI_Language();  // none of its labels is there
    EXPECT_TRUE(game.Sees("Fermer") && game.Sees("Lock Card Intro"));
    EXPECT_EQ(manager.Translate("Ok"), "Ok");
    manager.LanguageIndex = 0;
    EXPECT_EQ(manager.Translate("Ok"), "Okay");
    manager.LanguageIndex = -1;
    EXPECT_EQ(manager.Translate("Ok"), "Ok");
}

TEST_F(Labels, OneThatDoesNotFitAtItsSmallestIsReportedOnce) {
    Problems::Expect(std::string(TextFit::Tag));
    TextFit::Watch();
    Make(R"(<object>
      <object name="Shrinks" size="200 40"> <Text text="Weiterspielen" size="60" smallest="20"/> </object>
      <object name="Wide" size="100 200"> <Text text="Weiterspielen"/> </object>
      <object name="High" size="200 40"> <Text text="eins zwei drei vier eins zwei drei vier"/> </object>
      <object name="Hidden" size="100 40" active="no"> <Text text="Weiterspielen"/> </object>
    </object>)");
    game.Pass(2);
    ASSERT_EQ(Problems::All().size(), 2u);
    EXPECT_NE(Problems::All()[0].find("/Wide has 100 x 200"), std::string::npos);
    EXPECT_NE(Problems::All()[1].find("/High has 200 x 40"), std::string::npos);
}

TEST_F(Labels, AStorysEnglishIsPutTogetherInThePlayersLanguage) {
    std::filesystem::create_directories(content / "strings");
    std::ofstream(content / "strings/en.json") << R"({"t": {"a": "Take {0} from <u>{1}</u>!", "b": "Dog", "c": "Hut"}})";
    std::ofstream(content / "strings/de.json") << R"({"t": {"a": "Aus <u>{1}</u> nimm {0}!", "b": "Hund", "c": "Hütte"}})";
    Content::AddRoot(content);
    EXPECT_EQ(StoryTexts::For("Dog"), std::vector<std::string>{"Dog"});
    Strings::SetLanguage("de");
    for (auto [english, german] :
         {std::pair{"Take Dog from Hut 2!", "Aus Hütte 2 nimm Hund!"}, {"2,000", "2.000"}, {"Rosalind", "Rosalind"}})
        EXPECT_EQ(std::ranges::count(StoryTexts::For(english), german), 1) << english;
    EXPECT_EQ(StoryTexts::For("Give Dog from Hut?").size(), 1u);
}
