/*
 * Writes small XML templates into a temporary content root and checks what Templates makes of
 * them: where objects stand, which settings components get, how references, parameters and slots
 * are filled, and which faults are reported. Wheel and Board are components made for these tests,
 * one to take settings and one to take references. The tests named Content go through the game's
 * own templates instead and check that they load and that the texts, sprites and operations they
 * name exist.
 */
#include "engine/content/Templates.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>
#include <regex>
#include <set>

#include "engine/content/Content.h"
#include "engine/content/Strings.h"
#include "engine/data/Problem.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Component.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Image.h"
#include "engine/ui/Styles.h"
#include "engine/ui/Text.h"

namespace {

struct Step {
    float At = 0;
    bool Loud = false;
    // The list is read from elements called note, one number from each, not from the name of the
    // field.
    List<int> Notes;
    FIELDS(At, Loud, (Notes, Key("note")))
};

class Wheel : public Component {
public:
    // The first argument is the name used in the XML, spelled exactly so: Fast is set by fast, and
    // Steps by step elements. The second is the value that stays when the XML gives none.
    Setting<float> Seconds{"Seconds", 1};
    Setting<Range> Speed{"Speed"};
    Setting<bool> Fast{"fast"};
    Setting<List<Step>> Steps{"step"};
    Setting<std::string> Words{"words", "none"};
};
COMPONENT(Wheel);

class Board : public Component {
public:
    // The name given here is only the default. An attribute called like the field, as in
    // Title="Mine", makes it look for another name or path.
    Ref<SceneObject> Title = InScene("Title");
    Ref<Wheel> Spinner = InScene("Spinner");
    Refs<SceneObject> Rows = InScene("Row");
    // Unlike the fields above, this one may stay empty without a fault being reported.
    Ref<Wheel> Extra = Maybe("Extra");
    bool wasComplete = false;

private:
    // Notes down whether the references were filled by the time OnCreate ran, which can't be told
    // any more once the object is finished.
    void OnCreate() override { wasComplete = Title && Spinner && Rows.Count() == 3; }
};
COMPONENT(Board);

struct TemplatesTest : testing::Test {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("templates-" + std::to_string(getpid()));

    // The folder needn't exist yet; the first Write creates it.
    TemplatesTest() { Content::AddRoot(folder); }
    // Stage, Templates and Content keep their state beyond a test, so objects and loaded templates
    // are cleared away before their root and its files go. A template left loaded could turn up in
    // the next test, which uses the same names.
    ~TemplatesTest() override {
        Stage::ClearAll();
        Templates::UnloadAll();
        Content::RemoveRoot(folder);
        std::filesystem::remove_all(folder);
    }
    void Write(const std::string& path, const std::string& text) {
        const auto file = folder / "templates" / (path + ".xml");
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }
    // What is reported when it is loaded; nothing when it is fine.
    std::string FaultsOf(const std::string& text) {
        Write("faulty", text);
        // Every text is written under the same name, so the one loaded before has to be forgotten,
        // or Find would answer with that. Old problems are cleared so that only those of this text
        // are counted.
        Templates::Unload("faulty");
        Problems::Clear();
        // Either a template comes back or a problem is reported, never both and never neither.
        EXPECT_EQ(!Templates::Find("faulty"), !Problems::All().empty());
        std::string all;
        // Cuts off what stands before the first ": ", so that each fault starts with the file and
        // the line.
        for (const std::string& problem : Problems::All()) all += problem.substr(problem.find(": ") + 2) + "\n";
        return all;
    }
};

}

TEST_F(TemplatesTest, ObjectsStandWhereTheFileSays) {
    Write("a", R"(<object name="Root" tag="Screen" size="400 200">
        <object name="Corner" anchor="left bottom" at="30 40 5" turn="90" scale="2" active="no"/>
        <object name="Bar" anchor="top fill" pivot="top" size="-20 50"/>
        <object name="Point" anchor="0.25 1" turn="0 180 0"/>
    </object>)");
    Ref<SceneObject> root = Templates::Make("a");
    ASSERT_TRUE(root);
    EXPECT_EQ(root->Tag(), "Screen");
    EXPECT_TRUE(root->IsActiveInScene());
    // The loaded template itself is never part of the scene; only what Make builds from it is.
    EXPECT_FALSE(Templates::Find("a")->IsActiveInScene());
    // The root is 400 by 200 around the origin, so its left bottom corner is at -200, -100. Adding
    // 30 and 40 gives -170, -60, and the third number is the depth.
    EXPECT_EQ(root->Find("Corner")->WorldPosition(), Vector3(-170, -60, 5));
    // A single number turns around the z axis, while a single scale, as checked next, goes for all
    // three axes.
    EXPECT_EQ(root->Find("Corner")->Angles(), Vector3(0, 0, 90));
    EXPECT_EQ(root->Find("Corner")->Scale(), Vector3(2, 2, 2));
    EXPECT_FALSE(root->Find("Corner")->IsActive());
    // With fill, the width is added to that of the parent: 400 - 20 = 380. The height doesn't fill
    // and stays 50.
    EXPECT_EQ(root->Find("Bar")->Size(), Vector2(380, 50));
    // The pivot is at the top too, so the position is the middle of the root's upper edge, 100
    // above its centre.
    EXPECT_EQ(root->Find("Bar")->WorldPosition(), Vector3(0, 100, 0));
    // A quarter of 400 from the left edge is -200 + 100 = -100, and 1 is the upper edge.
    EXPECT_EQ(root->Find("Point")->WorldPosition(), Vector3(-100, 100, 0));
}

TEST_F(TemplatesTest, ComponentsTakeTheirSettings) {
    Write("a", R"(<object><Wheel Seconds="2.5" Speed="1 3" fast="yes" words="{0} of {1}">
        <step at="1" loud="yes"> <note>4</note> </step>
        <step at="2"> <note>5</note> <note>6</note> </step>
    </Wheel></object>)");
    Ref<Wheel> wheel = Templates::Make("a")->Get<Wheel>();
    EXPECT_EQ(wheel->Seconds, 2.5f);
    EXPECT_EQ(wheel->Speed.Get(), (Range{1, 3}));
    EXPECT_TRUE(wheel->Fast);
    // Numbers in braces are left alone for the code to fill in, whereas an undeclared name such as
    // {who} is a fault.
    EXPECT_EQ(wheel->Words.Get(), "{0} of {1}");
    ASSERT_EQ(wheel->Steps->size(), 2u);
    EXPECT_TRUE(wheel->Steps.Get()[0].Loud);
    EXPECT_EQ(wheel->Steps.Get()[0].Notes, List<int>({4}));
    EXPECT_EQ(wheel->Steps.Get()[1].Notes, List<int>({5, 6}));
}

TEST_F(TemplatesTest, ATemplateTakesWhatItDeclaresAndHasASlot) {
    // Of the names in takes, title has to be given, time falls back to 3 and words to an empty
    // text.
    Write("kit/Frame", R"(<object name="Frame" takes="title, time=3, words=" size="100 100">
        <Wheel Seconds="{time}" words="{words}"/>
        <object name="Head"> <Wheel words="* {title} *"/> </object>
        <object name="Body"> <slot/> <object name="Last"/> </object>
    </object>)");
    // Here the root is itself a use, so the label is handed on with a "!" as the title of
    // kit/Frame. The slot inside Inner is the one that users of kit/Box fill, while Inner as a
    // whole goes into the slot of kit/Frame.
    Write(
        "kit/Box",
        R"(<use template="kit/Frame" takes="label" title="{label}!"> <object name="Inner"> <slot/> <object/> </object> </use>)");
    Write("a", R"(<object>
        <use template="kit/Frame" name="One" title="Hello" at="5 6" size="300 200"> <object name="Mine"/> </use>
        <use template="kit/Box" label="Hi"> <Board Title="Mine" Spinner="Head" Row="Inner/*"/> <object name="Mine"/> <object name="Other"/> </use>
    </object>)");
    Ref<SceneObject> root = Templates::Make("a");
    ASSERT_TRUE(root) << Problems::All()[0];
    // The second object was given no name, neither in the file nor in kit/Box, and so keeps Frame
    // from the innermost template.
    Ref<SceneObject> one = root->Find("One"), box = root->Find("Frame");
    EXPECT_EQ(one->Get<Wheel>()->Seconds, 3);
    EXPECT_EQ(one->Get<Wheel>()->Words.Get(), "none");  // an empty value is as good as none
    EXPECT_EQ(one->Find("Head")->Get<Wheel>()->Words.Get(), "* Hello *");
    EXPECT_EQ(one->Size(), Vector2(300, 200));
    // What is put inside takes the very place of the slot, and so comes before Last.
    EXPECT_EQ(one->Find("Body")->Child(0)->Name(), "Mine");
    EXPECT_EQ(one->Find("Body")->Child(1)->Name(), "Last");
    // Traced through both templates: label "Hi" becomes title "Hi!", which becomes "* Hi! *".
    EXPECT_EQ(box->Find("Head")->Get<Wheel>()->Words.Get(), "* Hi! *");
    EXPECT_TRUE(box->Find("Body/Inner/Other"));
    EXPECT_EQ(box->Get<Board>()->Title, box->Find("Body/Inner/Mine"));
    EXPECT_TRUE(Templates::Find("kit/Frame"));  // alone, without what it takes
}

TEST_F(TemplatesTest, NamesAreFoundNearbyFirst) {
    Write("kit/Row", R"(<object name="Row"> <object name="Title"/> <object name="Spinner"> <Wheel/> </object> </object>)");
    Write("a", R"(<object name="Root"> <Board Title="Root/Title" Spinner="Row2/Spinner"/>
        <use template="kit/Row"/> <use template="kit/Row" name="Row2"/>
        <object name="Title" active="no"/>
        <object name="Row"/> <object name="Row"/> <object name="Row"/>
        <object name="Inner"> <Board/> <object name="Title"/> </object>
        <object name="Spinner"> <Wheel/> </object>
    </object>)");
    Ref<SceneObject> root = Templates::Make("a");
    ASSERT_TRUE(root) << Problems::All()[0];
    Ref<Board> board = root->Get<Board>(), inner = root->Find("Inner")->Get<Board>();
    EXPECT_EQ(inner->Title, root->Find("Inner/Title"));  // its own first, then all of the file
    EXPECT_EQ(inner->Spinner, root->Find("Spinner")->Get<Wheel>());
    EXPECT_EQ(board->Spinner, root->Find("Row2/Spinner")->Get<Wheel>());
    // The first two children come from kit/Row, so the third is the file's own Title. The path
    // from Root leads past the titles inside the rows, and being inactive doesn't keep an object
    // from being found.
    EXPECT_EQ(board->Title, root->Child(2));
    ASSERT_EQ(board->Rows.Count(), 3);  // those of the file itself, not the one that a template brings
    EXPECT_EQ(board->Rows[0], root->Child(3));
    EXPECT_FALSE(board->Extra);
    EXPECT_TRUE(board->wasComplete);  // before OnCreate
}

TEST_F(TemplatesTest, WhatIsWrongIsToldByFileAndLine) {
    Problems::Expect("Template faulty");
    Write("kit/Plain", R"(<object takes="title"/>)");
    const std::string file = "content/templates/faulty.xml:";
    const std::pair<std::string, std::string> cases[] = {
        {"<object><Wheel/></object>", ""},
        {"<object>\n<Whel/></object>", "2: there is no component Whel"},
        {"<object><Wheel Second=\"1\"/></object>", "1: Wheel has no Second"},
        {"<object><Wheel Seconds=\"fast\"/></object>", "1: Wheel: Seconds=\"fast\" can't be read"},
        {"<object><Wheel>\n<step at=\"1\" what=\"2\"/></Wheel></object>", "2: Wheel: what is unknown"},
        {"<object>\n\n<object at=\"1 x\"/></object>", "3: at=\"1 x\" can't be read"},
        {"<object colour=\"red\"/>", "1: an object has no colour"},
        {"<object anchor=\"up\"/>", "1: anchor=\"up\" can't be read"},
        {"<object>\n<thing/></object>", "2: <thing> is no object"},
        {"<object>\n<use template=\"kit/None\"/></object>", "2: the template \"kit/None\" is missing or broken"},
        {"<object><use template=\"kit/Plain\"/></object>", "1: \"kit/Plain\" needs a title"},
        {"<object><use template=\"kit/Plain\" title=\"a\" titel=\"b\"/></object>", "1: \"kit/Plain\" takes no titel"},
        {"<object><use template=\"kit/Plain\" title=\"a\"><object/></use></object>",
         "1: \"kit/Plain\" has no slot for the objects inside"},
        {"<object name=\"{who}\"/>", "1: {who} isn't in the root's takes"},
        {"<object><use template=\"faulty\"/></object>", "1: \"faulty\" uses itself"},
        {"<object>\n<object></object>", "2: Start-end tags mismatch"},
        {"<object><Board/><object name=\"Title\"/><object name=\"Row\"/></object>", "1: Board: Spinner is missing"},
        {"<object><Board/><object name=\"Title\"/><object name=\"Row\"/><object name=\"Spinner\"/></object>",
         "1: Board: Spinner has no Wheel"},
        {"<object><Board Spinner=\"Title\"/><object name=\"Title\"><Wheel/></object><object name=\"Title\"/><object "
         "name=\"Row\"/></object>",
         "1: Board: Title is there 2 times"},
    };
    // The whole text is compared, so a case fails as well when a second fault is reported beside
    // the expected one.
    for (const auto& [text, fault] : cases) EXPECT_EQ(FaultsOf(text), fault.empty() ? "" : file + fault + "\n") << text;
}

TEST_F(TemplatesTest, ASceneTakesThePlaceOfTheLast) {
    Problems::Expect("Template none");
    Write("a", "<object name='A'/>");
    Write("b", "<object name='B'/>");
    Ref<SceneObject> first = Templates::MakeScene("a");
    EXPECT_FALSE(Templates::MakeScene("none"));
    // A scene that can't be made leaves the last one standing.
    EXPECT_TRUE(first);
    Templates::MakeScene("b");
    // The reference turns empty by itself when its object goes with the old scene.
    EXPECT_FALSE(first);
    EXPECT_EQ(Stage::Scene().ChildCount(), 1);
}

// All that the game comes with can be loaded.
TEST(Content, EveryTemplateIsWhole) {
    Styles::Load("content/styles.json");
    Sprites::AddRoot("content/sprites");
    // Only what the templates themselves cause is wanted below, not what was reported earlier.
    Problems::Clear();
    for (const std::string& path : Templates::All()) {
        const Ref<SceneObject> loaded = Templates::Find(path);
        // Nothing is lost by skipping it, as loading has already reported why it failed.
        if (!loaded) continue;
        for (const Ref<Text>& text : loaded->GetAllBelow<Text>()) text->FontSize();  // reports an unknown style
        for (const Ref<Image>& image : loaded->GetAllBelow<Image>())
            EXPECT_TRUE(image->IsEmpty() || Sprites::Exists(image->Sprite())) << path << " shows " << image->Sprite();
    }
    std::set<std::string> faults;  // one in the kit breaks many
    // The part before the first ": " differs by template. Without it, the same fault met through
    // many templates falls together in the set and is told once.
    for (const std::string& problem : Problems::All()) faults.insert(problem.substr(problem.find(": ") + 2));
    for (const std::string& fault : faults) ADD_FAILURE() << fault;
}

// "btn/btn_play" in any attribute, where the string tables have a "btn".
TEST(Content, EveryTextOfATemplateIsWritten) {
    for (const std::string& path : Templates::All()) {
        const std::string text = *Content::Read("templates/" + path + ".xml");
        // Every quote is tried as a beginning, closing ones too, so the stretches between
        // attributes are looked at as well. They drop out below unless the part before their first
        // slash names a string table. After the last quote the inner find gives npos, and substr
        // then runs to the end of the text.
        for (size_t start = text.find('"'); start != text.npos; start = text.find('"', start + 1)) {
            const std::string value = text.substr(start + 1, text.find('"', start + 1) - start - 1);
            const size_t slash = value.find('/');
            if (slash != value.npos && Strings::HasTable(value.substr(0, slash)))
                EXPECT_TRUE(Strings::Has(value)) << path << ": " << value;
        }
    }
}

// tap="OnClaim" and call="SpinWheelPopup.OnSpin(1)" name what some component can do.
TEST(Content, EveryOperationOfATemplateExists) {
    std::set<std::string> known;
    for (const ComponentType* type : ComponentType::All())
        for (const ComponentType::Operation& operation : type->operations) {
            // An operation is known by its bare name and also with its component in front, as
            // templates may use either form.
            known.emplace(operation.name);
            known.insert(std::string(type->name) + "." + std::string(operation.name));
        }
    // The group takes letters, digits, underscores and dots, so it stops before a bracket:
    // "SpinWheelPopup.OnSpin(1)" gives SpinWheelPopup.OnSpin. An empty attribute doesn't match at
    // all.
    const std::regex call(R"re(\b(?:tap|call|changes|accepts)="([\w.]+))re");
    for (const std::string& path : Templates::All()) {
        // Kept in a variable because the matches point into this text while the loop runs.
        const std::string text = *Content::Read("templates/" + path + ".xml");
        for (std::sregex_iterator found(text.begin(), text.end(), call), end; found != end; ++found)
            EXPECT_TRUE(known.contains((*found)[1])) << path << ": " << (*found)[1];
    }
}
