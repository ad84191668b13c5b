#include "game/developer/LevelCreatorUIManager.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "game/developer/LevelCreator.h"

COMPONENT(LevelCreatorUIManager, Create_Level_Data, Save_Level_Data_Btn, Over_Write_Data_Btn, Cancel_Overwrite_Btn, ShowCostingUI,
          Clsoe_CostingUI);

static constexpr double PanelSeconds = 0.25;

void LevelCreatorUIManager::Create_Level_Data() {
    Level_Number_Error_Txt->SetActive(false);
    Costing_Error_Txt->SetActive(false);
    Dependency_Error_Txt->Object().SetActive(false);
    Outcome_Txt->SetText("");
    const bool hasTalon = !LevelCreator::Instance->Number_Of_Cards_In_Deal_IF->Value().empty();
    Number_Of_Cards_In_Deal_Error_Txt->SetActive(!hasTalon);
    if (hasTalon) LevelCreator::Instance->CreateLevelData();
}

void LevelCreatorUIManager::Save_Level_Data_Btn() { LevelCreator::Instance->Save_Level(); }

bool LevelCreatorUIManager::Check_Is_Level_Number_Set() {
    const bool isSet = !LevelCreator::Instance->Current_Level_IF->Value().empty();
    Level_Number_Error_Txt->SetActive(!isSet);
    return isSet;
}

void LevelCreatorUIManager::Show_Warning() {
    Warning_UI->SetActive(true);
    Stop(Warning_PopUp);
    ScaleTo(Warning_PopUp, 1, PanelSeconds).From(0);
}

void LevelCreatorUIManager::Over_Write_Data_Btn() { LevelCreator::Instance->Write_Level_Data(); }

void LevelCreatorUIManager::Cancel_Overwrite_Btn() {
    if (Warning_UI->IsActive()) ScaleTo(Warning_PopUp, 0, PanelSeconds).With(this).Then([this] { Warning_UI->SetActive(false); });
}

void LevelCreatorUIManager::ShowCostingUI() {
    OpenCostingUI_Btn->SetActive(false);
    CostingUI->SetActive(true);
    Stop(CostingPopUp);
    MoveTo(CostingPopUp, {0, 0}, PanelSeconds).From(Vector3{-CostingPopUp->Size().x, 0, 0});
}

void LevelCreatorUIManager::Clsoe_CostingUI() {
    MoveTo(CostingPopUp, {-CostingPopUp->Size().x, 0}, PanelSeconds).With(this).Then([this] {
        CostingUI->SetActive(false);
        OpenCostingUI_Btn->SetActive(true);
    });
}
