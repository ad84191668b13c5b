#pragma once

#include "engine/scene/Component.h"

class Button;
class PowerBadge;

// The undo button: there while a move can be taken back, with the number of undos that the player owns, or a price that rises
// with each one bought in the level.
class ZovoraziUndo : public Component {
public:
    static inline Ref<ZovoraziUndo> Instance;

    Ref<SceneObject> Undo = InScene("Undo");
    Ref<Button> UndoBtn = InScene("UndoBtn");
    Ref<PowerBadge> Badge = InScene("UndoBadge");

    static int CurrentCost();
    static int CurrentCount();

    void OnShowUndo();  // during play, to a player who has met it
    void OnHideUndo();
    bool IsShown() const { return isShown_; }

    void SetUndoData();  // after the player got some
    void SetUndoCost();  // after one was paid for
    void SetCounter(bool IsEnoughCount);

    void OnUndoButtonClick();
    void MakeUndoInteractable();

private:
    void OnCreate() override;
    Task<> CoolDown();

    bool isShown_ = false;  // not any more while it fades out
    Running undoCooldownRoutine;
};
