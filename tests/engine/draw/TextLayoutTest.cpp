#include "engine/draw/TextLayout.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>

#include "engine/draw/Bitmap.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprites.h"

namespace {

constexpr Rect wide{-500, -100, 1000, 200};

std::string Plain(TextLayout& layout) {
    std::string text;
    for (const auto& letter : layout.Letters()) text += letter.character ? char(letter.character) : '*';
    return text;
}

TextLayout Set(std::string_view text, const TextStyle& style = {}, const Rect& box = wide) {
    TextLayout layout;
    layout.Set(text, style, box);
    return layout;
}

}

TEST(TextLayout, MarksAreNoLetters) {
    Sprites::Add("coin", Bitmap(20, 20));
    TextLayout::SetPictures({"coin"});
    const std::pair<const char*, const char*> cases[] = {
        {"<size=100><color=#FFCB00>XL</color></size> Bonus", "XL Bonus"},
        {"+5 <sprite index=0>", "+5 *"},
        {"<sprite=0> 3 Tickets!", "* 3 Tickets!"},
        {"<font=\"Some Face\" material=\"GREEN\">$</font>4.99", "$4.99"},
        {"<#A44430>a</color><u>b</u>", "ab"},
        {"3 < 4 > 2 <b> <color=nothing>", "3 < 4 > 2 <b> <color=nothing>"},
        {"</color></size>open<", "open<"},
    };
    for (const auto& [text, expected] : cases) {
        TextLayout layout = Set(text);
        EXPECT_EQ(Plain(layout), expected) << text;
        EXPECT_EQ(layout.LineCount(), 1) << text;
    }
    EXPECT_EQ(Set("Grand<br>Prize!\nNow").LineCount(), 3);
}

TEST(TextLayout, ASizeHoldsUntilItsEnd) {
    TextLayout layout = Set("a<size=88>a</size>a");
    EXPECT_NEAR(layout.Letters()[1].box.width, 2 * layout.Letters()[0].box.width, 0.1);
    EXPECT_EQ(layout.Letters()[2].box.width, layout.Letters()[0].box.width);
    EXPECT_EQ(layout.Size().y, 88);
}

TEST(TextLayout, LinesBreakBetweenWordsAndJapaneseAnywhereButBeforeAStop) {
    const auto lineStarts = [](TextLayout& layout) {
        std::vector<size_t> starts;
        for (size_t i = 1; i < layout.Letters().size(); ++i)
            if (layout.Letters()[i].line != layout.Letters()[i - 1].line) starts.push_back(i);
        return starts;
    };
    TextLayout layout = Set("Type atleast 3 characters.", {}, {0, 0, 220, 300});
    EXPECT_EQ(lineStarts(layout), (std::vector<size_t>{13, 15}));
    EXPECT_LE(layout.Size().x, 220);

    for (float width = 90; width < 300; width += 7) {
        layout = Set("毎日、コインを受け取ろう。", {}, {0, 0, width, 900});
        EXPECT_GT(layout.LineCount(), 1);
        for (const size_t start : lineStarts(layout)) {
            const char32_t first = layout.Letters()[start].character;
            EXPECT_TRUE(first != U'、' && first != U'。') << width;
        }
    }
}

TEST(TextLayout, JapaneseKeepsItsPhrasesWholeWhereThatTakesNoMoreLines) {
    const auto linesOf = [](const char* text, float letters) {
        TextLayout layout = Set(text, {}, {0, 0, (letters + 0.5f) * Set("勝").Size().x, 900});
        std::u32string lines;
        for (int line = 0; const TextLayout::Letter& letter : layout.Letters()) {
            if (std::exchange(line, letter.line) != letter.line) lines += U'|';
            lines += letter.character;
        }
        return lines;
    };
    EXPECT_EQ(linesOf("ラウンドで勝利", 6), U"ラウンドで|勝利");
    EXPECT_EQ(linesOf("バッジをもらおう！", 7), U"バッジを|もらおう！");
    EXPECT_EQ(linesOf("次はダイヤを全部", 4), U"次はダイ|ヤを全部");      // three lines otherwise
    EXPECT_EQ(linesOf("盾とトロフィー集め", 6), U"盾とトロ|フィー集め");  // the phrase is wider than the box
}

TEST(TextLayout, ALongTextShrinksIntoItsBoxButNotBelowItsSmallest) {
    TextStyle style;
    style.smallest = 20;
    const std::string text = "You have completed all the puzzles successfully! The next puzzles are starting soon!";
    TextLayout layout = Set(text, style, {0, 0, 400, 120});
    EXPECT_LT(layout.Scale(), 1);
    EXPECT_GT(layout.Scale(), 20.0f / 44);
    EXPECT_LE(layout.Size().x, 400.1f);
    EXPECT_LE(layout.Size().y, 120.1f);
    EXPECT_EQ(Set("Short", style, {0, 0, 400, 120}).Scale(), 1);
    EXPECT_NEAR(Set(text, style, {0, 0, 100, 30}).Scale(), 20.0f / 44, 0.01);
}

TEST(TextLayout, WordsAreNumberedForReveals) {
    TextLayout layout = Set("Tap  the card\nnow", {}, wide);
    std::vector<int> words;
    for (const auto& letter : layout.Letters())
        if (letter.character != ' ') words.push_back(letter.word);
    EXPECT_EQ(words, (std::vector{0, 0, 0, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3}));
}

TEST(TextLayout, ArabicNamesRunFromRightToLeftAndTheirLettersJoin) {
    TextLayout name = Set("سلام 12 <color=red>Ali</color>");
    const std::vector<TextLayout::Letter>& letters = name.Letters();
    std::vector<size_t> fromLeft(letters.size());
    std::iota(fromLeft.begin(), fromLeft.end(), 0);
    std::ranges::sort(fromLeft, {}, [&](size_t i) { return letters[i].box.x; });
    // "lam alef" is one letter; the number and the Latin name keep their own direction.
    EXPECT_EQ(fromLeft, (std::vector<size_t>{7, 8, 9, 6, 4, 5, 3, 2, 1, 0}));
    EXPECT_EQ(letters[0].character, U'\ufeb3');  // seen, joined to what follows
    EXPECT_EQ(letters[1].character, U'\ufefc');
}

TEST(TextLayout, BrokenTextStillShows) {
    for (const std::string text : {"\xff\xfe", "a\xe3\x81", "\xf0\x9f", "\xc3(", ""}) {
        TextLayout layout = Set(text);
        EXPECT_LE(layout.Letters().size(), text.size());
        DrawList list;
        list.Start({});
        layout.Draw(list, {});
    }
}

TEST(TextLayout, ARimLiesBelowTheLettersAndAroundThem) {
    TextStyle style;
    style.size = 100;
    const auto count = [&](uint32_t color) {
        DrawList list;
        list.Start({{-200, -100, 400, 200}, 1, true});
        list.Fill({}, {-200, -100, 400, 200}, {0, 0, 1});
        Set("HI", style).Draw(list, {});
        const Bitmap picture = Screen::Paint(list);
        return std::count(picture.pixels.begin(), picture.pixels.end(), color);
    };
    const auto plain = count(0xffffffff);
    EXPECT_GT(plain, 1500);
    style.rim = 8;
    style.rimColor = {1, 0, 0};
    EXPECT_NEAR(double(count(0xffffffff)), double(plain), double(plain) * 0.02);
    EXPECT_GT(count(0xff0000ff), 2000);
}
