#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class LevelCreateCardData;
class TextField;
class Toggle;

// A table on which a designer lays out a level and marks its special cards: ./play --template Developer/LevelCreator
// Each card lies on the earlier ones that it touches.
class LevelCreator : public Component {
public:
    static inline Ref<LevelCreator> Instance;

    // ---- Laying out ----

    Ref<SceneObject> MapCardsParent = InScene("MapCardsParent");
    void AddCard();
    void Choose(Ref<LevelCreateCardData> card);
    // For the chosen card
    void RemoveCard();
    void BringToTop();
    void Turn(int degrees);
    void Mark(std::string kind);  // one with values goes through them before it comes off again

    // ---- The document ----

    Ref<TextField> Current_Level_IF = InScene("Current_Level_IF");
    Ref<TextField> Number_Of_Cards_In_Deal_IF = InScene("Number_Of_Cards_In_Deal_IF");
    Ref<TextField> Level_EntryFee_IF = InScene("Level_EntryFee_IF"), WildCard_Cost_IF = InScene("WildCard_Cost_IF");
    Ref<TextField> Plus5_Cost_IF = InScene("Plus5_Cost_IF"), Undo_Cost_IF = InScene("Undo_Cost_IF");
    Ref<Toggle> IsScrollableLevel_RB = InScene("IsScrollableLevel_RB");
    Setting<std::string> Folder{"Folder", "Assets/Levels"};
    std::string Data;  // the one that was built last

    void CreateLevelData();
    void Save_Level();
    void Write_Level_Data();

private:
    void OnCreate() override { Instance = this; }
    void OnFrame() override;

    void FindCovering();
    std::string Document() const;
    std::string FilePath() const;

    List<Ref<LevelCreateCardData>> Map_Cards;
    Ref<LevelCreateCardData> chosen;
};
