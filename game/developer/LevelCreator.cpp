#include "game/developer/LevelCreator.h"

#include <fmt/format.h>

#include <filesystem>
#include <fstream>

#include "engine/content/Templates.h"
#include "engine/data/Json.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "game/board/LayoutCheck.h"
#include "game/board/LevelLayout.h"
#include "game/developer/LevelCreateCardData.h"
#include "game/developer/LevelCreatorUIManager.h"

COMPONENT(LevelCreator, AddCard, RemoveCard, BringToTop, Turn, Mark);

// ---- Laying out ----

void LevelCreator::OnFrame() {
    for (int i = 0; i < MapCardsParent->ChildCount(); i++) {
        const Ref<SceneObject> card = MapCardsParent->Child(i);
        card->SetName(fmt::format("Card_{}", i));
        card->Get<LevelCreateCardData>()->CardIndex_Txt->SetText(std::to_string(i));
    }
}

void LevelCreator::AddCard() {
    const Ref<SceneObject> card = Templates::Make("Developer/LevelCreatorCard", MapCardsParent);
    if (chosen) card->SetPosition(chosen->Object().Position() + Vector3{110, 0, 0});
    Choose(card->Get<LevelCreateCardData>());
}

void LevelCreator::Choose(Ref<LevelCreateCardData> card) {
    if (chosen) chosen->Chosen->SetActive(false);
    chosen = card;
    chosen->Chosen->SetActive(true);
}

void LevelCreator::RemoveCard() {
    if (chosen) SceneObject::Destroy(chosen->Object());
}

void LevelCreator::BringToTop() {
    if (chosen) chosen->Object().SetLast();
}

void LevelCreator::Turn(int degrees) {
    if (chosen) chosen->Object().SetAngles(chosen->Object().Angles() + Vector3{0, 0, static_cast<float>(degrees)});
}

// Off, then each of the values, then off again.
template <class T>
static void StepThrough(bool& isOn, T& value, const List<T>& values) {
    const int next = isOn ? values.IndexOf(value) + 1 : 0;
    isOn = values.Has(next);
    if (isOn) value = values[next];
}

void LevelCreator::Mark(std::string kind) {
    if (!chosen) return;
    LevelCreateCardData& card = *chosen;
    if (kind == "wild") card.IsWildCard = !card.IsWildCard;
    if (kind == "lock") card.IsLocked = !card.IsLocked;
    if (kind == "blocker") card.IsBlockerLocked = !card.IsBlockerLocked;
    if (kind == "plus") StepThrough(card.IsPlusCard, card.Plus_Card_Value, {1, 2, 3, 4, 5});
    if (kind == "step") StepThrough(card.IsIncrementalCard, card.IncrementValue, {1, -1});
    if (kind == "bomb") StepThrough(card.IsBombCard, card.BombMoves, {6, 8, 10, 12, 15, 20});
    if (kind == "double") StepThrough(card.HasDoubleValue, card.doubleCardValue, List(ValuesOf<DOUBLE_CARD_VALUES>()));
    card.ShowMarks();
}

// ---- The document ----

void LevelCreator::CreateLevelData() {
    LevelCreatorUIManager& ui = *LevelCreatorUIManager::Instance;
    for (const Ref<TextField>& cost : {Level_EntryFee_IF, WildCard_Cost_IF, Plus5_Cost_IF, Undo_Cost_IF}) {
        if (!cost->Value().empty()) continue;
        ui.Costing_Error_Txt->SetActive(true);
        ui.ShowCostingUI();
        return;
    }
    Map_Cards = MapCardsParent->GetAllBelow<LevelCreateCardData>();
    FindCovering();
    for (const Ref<LevelCreateCardData>& card : Map_Cards)
        if (card->Depended_On.empty() && card->Plus_Card_Value == 0) card->IsPlusCard = false;
    Data = Document();
    ui.Save_Level->SetActive(true);

    // The designer learns now what the game would say to it.
    const MAP read = FromJson<MAP>(Data);
    std::string complaint = FaultOf(*read.data);
    if (complaint.empty()) complaint = FlawOf(*read.data);
    ui.Dependency_Error_Txt->SetText(complaint);
    ui.Dependency_Error_Txt->Object().SetActive(!complaint.empty());
}

void LevelCreator::FindCovering() {
    for (int below = 0; below < Map_Cards.Count(); below++) {
        Map_Cards[below]->Depended_On.clear();
        for (int above = below + 1; above < Map_Cards.Count(); above++)
            if (Map_Cards[below]->Touches(*Map_Cards[above])) Map_Cards[below]->Depended_On.Add(above);
    }
}

std::string LevelCreator::Document() const {
    List<std::string> places, turns, covered, plus, locked, doubles, steps, wild, bombs, blockers;
    for (int i = 0; i < Map_Cards.Count(); i++) {
        const LevelCreateCardData& card = *Map_Cards[i];
        const auto with = [i](const char* key, const auto& value) {
            return fmt::format(R"({{"index":{},"{}":{}}})", i, key, value);
        };
        places.Add(fmt::format("\"({},{})\"", card.Object().Position().x, card.Object().Position().y));
        turns.Add(fmt::format("{}", card.Object().Angles().z));
        if (!card.Depended_On.empty()) covered.Add(with("depend", fmt::format("[{}]", fmt::join(card.Depended_On, ","))));
        if (card.IsPlusCard) plus.Add(with("Value", card.Plus_Card_Value));
        if (card.IsLocked) locked.Add(std::to_string(i));
        if (card.HasDoubleValue) doubles.Add(with("Value", static_cast<int>(card.doubleCardValue) - 1));
        if (card.IsIncrementalCard) steps.Add(with("Value", card.IncrementValue));
        if (card.IsWildCard) wild.Add(std::to_string(i));
        if (card.IsBombCard) bombs.Add(with("maxMoves", card.BombMoves));
        if (card.IsBlockerLocked) blockers.Add(std::to_string(i));
    }

    List<std::string> members;
    const auto number = [&](const char* key, int value) { members.Add(fmt::format(R"("{}":{})", key, value)); };
    const auto typed = [&](const char* key, const Ref<TextField>& field) { number(key, std::atoi(field->Value().c_str())); };
    const auto list = [&](const char* key, const List<std::string>& entries) {
        members.Add(fmt::format(R"("{}":[{}])", key, fmt::join(entries, ",")));
    };
    const auto ifAny = [&](const char* key, const List<std::string>& entries) {
        if (!entries.empty()) list(key, entries);
    };
    typed("EntryFee", Level_EntryFee_IF);
    typed("WildCardCost", WildCard_Cost_IF);
    typed("Plus5Cost", Plus5_Cost_IF);
    typed("UndoCost", Undo_Cost_IF);
    number("NumOfCards", Map_Cards.Count());
    list("CardPosition", places);
    list("CardRotation", turns);
    list("DependedOn", covered);
    ifAny("PlusCards", plus);
    ifAny("LockedCards", locked);
    ifAny("DoubleValueCardsV2", doubles);
    ifAny("IncrementalCards", steps);
    ifAny("WildCards", wild);
    if (IsScrollableLevel_RB->IsChosen()) number("IsScrollableLevel", 1);
    ifAny("BC", bombs);
    ifAny("BlockerLockedCards", blockers);
    typed("NumberOfDeckCards", Number_Of_Cards_In_Deal_IF);
    return fmt::format(R"({{"en":"MAP","data":{{{}}}}})", fmt::join(members, ","));
}

// ---- The file ----

std::string LevelCreator::FilePath() const {
    return fmt::format("{}/Level_{}.json", Folder.Get(), std::atoi(Current_Level_IF->Value().c_str()));
}

void LevelCreator::Save_Level() {
    LevelCreatorUIManager& ui = *LevelCreatorUIManager::Instance;
    if (!ui.Check_Is_Level_Number_Set()) return;
    if (std::filesystem::exists(FilePath()))
        ui.Show_Warning();
    else
        Write_Level_Data();
}

void LevelCreator::Write_Level_Data() {
    LevelCreatorUIManager& ui = *LevelCreatorUIManager::Instance;
    std::error_code shownBelow;
    std::filesystem::create_directories(Folder.Get(), shownBelow);
    std::ofstream file(FilePath());
    file << Data << std::endl;
    ui.Outcome_Txt->SetText((file ? "Saved as " : "Can't write ") + FilePath());
    ui.Cancel_Overwrite_Btn();
}
