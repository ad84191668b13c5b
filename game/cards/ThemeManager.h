#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "game/cards/FishCardType.h"
#include "game/cards/Theme.h"
#include "game/cards/WildCardType.h"
#include "game/match/LevelDifficulty.h"

class Image;

// The scenery behind the table.
struct PlayingTheme {
    std::string GameBackground, LeftOffset, RightOffset;
    Color BackgroundColor, CloudColor;  // seen from above, the dog's lawn has no clouds
    FIELDS(GameBackground, LeftOffset, RightOffset, BackgroundColor, CloudColor)
};

// Knows what every card of the level looks like, and what lies behind the table. Suits and ranks are those of Card.
class ThemeManager : public Component {
public:
    static inline Ref<ThemeManager> Instance;

    List<Theme> Themes{Theme("cards")};
    int Current_Theme_Index = 0;
    List<std::string> SuitIcon{"level/streak_spade", "level/streak_diamond", "level/streak_heart", "level/streak_club"};

    const std::string& GetCardSprite(int type, int rank) const;
    const std::string& Get_Wild_Card(WildCardType wildCardType) const;
    const std::string& GetTintCardSprite(int type, int rank) const;
    const std::string& GetDoubleValueSprite(int type, int rank) const;
    const std::string& GetDoubleValueTintCardSprite(int type, int rank) const;
    const std::string& Get_Card_Back() const;
    const std::string& Get_Dice_Card() const;
    const std::string& Get_Plus_Card(int index) const { return Current().PlusCard[index]; }
    const std::string& GetStreakCardIcon(int index) const { return Current().StreakCardSprite[index]; }
    const std::string& GetPlusCardBtnSprite() const { return Current().Plus_Card_Btn; }
    const std::string& GetWindMillSprite(bool NeedBack) const;
    const std::string& GetplainCardForMirror() const { return Current().MirrorPlain; }
    const std::string& GetWildCardForMirror() const { return Current().MirrorWild; }
    const std::string& GetFishCardSprite(FishCardType fishCardType) const;
    const std::string& GetSuitIcon(int type) const { return SuitIcon[type]; }

    // ---- The scenery ----
    Setting<List<PlayingTheme>> Background{"Background"};          // of normal levels, bonus levels and the dog's puzzle
    Refs<Image> BackgroundImages = InScene("BackgroundImages/*");  // the middle, the right edge, the left edge
    Refs<Image> Clouds = Maybe("Clouds/*");                        // they drift, in the light of the hour
    Ref<Image> LeftForegroundImage = InScene("LeftForegroundImage"), RightForegroundImage = InScene("RightForegroundImage");
    Setting<std::string> daviDailyPuzzleTalonBG{"daviDailyPuzzleTalonBG"};

    const std::string& GetLeftForeground(LevelDifficulty tier) const;
    const std::string& GetRightForeground(LevelDifficulty tier) const;
    const std::string& GetTalonBackground(LevelDifficulty tier, bool isDaviPuzzleLevel) const;
    void SetBackground(int index);
    void SetNewBackground(LevelDifficulty tier);

private:
    void OnCreate() override { Instance = this; }
    const Theme& Current() const { return Themes[Current_Theme_Index]; }
};
