#pragma once

#include "engine/scene/Component.h"

class Text;

// The buttons, complaints and panels of the level creator.
class LevelCreatorUIManager : public Component {
public:
    static inline Ref<LevelCreatorUIManager> Instance;

    Ref<SceneObject> Number_Of_Cards_In_Deal_Error_Txt = InScene("Number_Of_Cards_In_Deal_Error_Txt");
    Ref<SceneObject> Level_Number_Error_Txt = InScene("Level_Number_Error_Txt"), Costing_Error_Txt = InScene("Costing_Error_Txt");
    Ref<Text> Dependency_Error_Txt = InScene("Dependency_Error_Txt"), Outcome_Txt = InScene("Outcome_Txt");
    Ref<SceneObject> Save_Level = InScene("Save_Level");

    void Create_Level_Data();
    void Save_Level_Data_Btn();
    bool Check_Is_Level_Number_Set();

    // There is such a level already
    void Show_Warning();
    void Over_Write_Data_Btn();
    void Cancel_Overwrite_Btn();

    void ShowCostingUI();
    void Clsoe_CostingUI();

private:
    void OnCreate() override { Instance = this; }

    Ref<SceneObject> Warning_UI = InScene("Warning_UI"), Warning_PopUp = InScene("Warning_PopUp");
    Ref<SceneObject> CostingUI = InScene("CostingUI"), CostingPopUp = InScene("CostingPopUp");
    Ref<SceneObject> OpenCostingUI_Btn = InScene("OpenCostingUI_Btn");
};
