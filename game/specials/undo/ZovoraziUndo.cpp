#include "game/specials/undo/ZovoraziUndo.h"

#include "engine/ui/Button.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/dashboard/AnimationData.h"
#include "game/foundation/Money.h"
#include "game/match/GameManager.h"
#include "game/match/Unrest.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/PowerBadge.h"
#include "game/specials/undo/UndoManager.h"
#include "game/tutorial/FirstTimeUserInterface.h"

COMPONENT(ZovoraziUndo, OnUndoButtonClick);

namespace {

bool IsBeingTaught() {
    const FirstTimeUserInterface& tutorial = *FirstTimeUserInterface::Instance;
    return tutorial.IsUndoTutorialProcessing && tutorial.IsTutorialProcessing;
}

bool IsPlayGoingOn() {
    const BoardManager& board = *BoardManager::Instance;
    return GameManager::Instance->Current_Game_State == Game_States::PLAY && board.GetMapCardCount() > 0 &&
           board.Map_Parent->ChildCount() > 0;
}

}

void ZovoraziUndo::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
}

int ZovoraziUndo::CurrentCost() {
    return FirebaseData::StaticRemoteData::GetEconomyData()->UndoValues(ServerDataConfig::CurrentLoadLevelIndex(),
                                                                        GameManager::Instance->UndoCount);
}

int ZovoraziUndo::CurrentCount() { return ServerDataConfig::UndoData()->Counts; }

void ZovoraziUndo::OnShowUndo() {
    if (GameManager::Instance->Current_Game_State != Game_States::PLAY) return;
    if (!IsBeingTaught() && !ServerDataConfig::Player().IsUndoActivated) return;
    isShown_ = true;
    MakeUndoInteractable();
    AnimationData::OnScale(Undo);
    SetUndoData();
}

void ZovoraziUndo::OnHideUndo() {
    isShown_ = false;
    UndoBtn->SetInteractable(false);
    AnimationData::DownScale(Undo);
}

void ZovoraziUndo::SetUndoData() {
    const int count = CurrentCount();
    Badge->SetCount(count);
    SetCounter(count > 0);
    Badge->Cost->SetActive(count < 1);
    Badge->SetPrice(Money::ToMoney(CurrentCost(), MoneyFormatSeperator::Comma));
}

void ZovoraziUndo::SetUndoCost() {
    // The badge is still that from before the charge.
    if (!Badge->ShowsStock()) GameStateManager::SetUsedUndoCount(++GameManager::Instance->UndoCount);
    SetUndoData();
}

void ZovoraziUndo::SetCounter(bool IsEnoughCount) { Badge->SetCounter(IsEnoughCount, IsBeingTaught()); }

void ZovoraziUndo::OnUndoButtonClick() {
    if (!IsPlayGoingOn() || ProcessConfig::IsBusy() || Unrest::Any()) return;
    UndoBtn->SetInteractable(false);
    undoCooldownRoutine.Stop();
    undoCooldownRoutine = Run(CoolDown());
    UndoManager::Instance->Pop(true);
}

Task<> ZovoraziUndo::CoolDown() {
    co_await Seconds(1);
    MakeUndoInteractable();
}

void ZovoraziUndo::MakeUndoInteractable() { UndoBtn->SetInteractable(true); }
