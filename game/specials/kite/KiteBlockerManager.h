#pragma once

#include <map>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

class Card;
class CloudPatchObject;
class KiteObject;
struct CloudPatchData;

// The clouds over the cards of a level, and the kites that hold them: how they come, go, and come back with an undo.
class KiteBlockerManager : public Component {
public:
    static inline Ref<KiteBlockerManager> Instance;

    List<Ref<CloudPatchObject>> KiteBlockersInGame;
    Ref<SceneObject> KiteBlockersParentInBoard = InScene("KiteBlockersParentInBoard");  // scrolls with a wide table

    static inline Unrest::Kind IsCloudAnimRunning{"IsCloudAnimRunning", Unrest::Play | Unrest::Undo},
        IsKiteFlyOffAnimRunning{"IsKiteFlyOffAnimRunning", Unrest::Play | Unrest::Undo},
        IsKiteFlyBackInAnimRunning{"IsKiteFlyBackInAnimRunning", Unrest::Play | Unrest::Undo},
        IsKiteBlockersFadeOffOnBoardEmptyAnimRunning{"IsKiteBlockersFadeOffOnBoardEmptyAnimRunning", Unrest::Play | Unrest::Undo};

    void SetIsCardUnderCloud();  // for each card under one
    void DisplayKiteBlockers();
    void Clear();  // for the next table of a train

    static bool IsObjectOutsideOfViewArea(const SceneObject& object);
    void IsKiteOutsideOfViewAreaSetter();
    bool AreKitesInView() const;  // then a booster lets them come in first

    // The kite flies off. If it was the last of its cloud, that fades and the cards under it turn face up.
    void Release(Ref<CloudPatchObject> cloud, Ref<KiteObject> kite);
    // When nothing else is left to play, they go by themselves.
    void AllKiteBlockersFlyOffWhenBoardIsEmpty() { Run(LeaveEmptyBoard()); }
    // The level is over: every kite flies away, and its cloud fades.
    void FlyOffAll();

    Task<> CloudPatchFadeInAnimation(Ref<CloudPatchObject> cloud, float duration);
    Task<> CloudPatchFadeOutAnimation(Ref<CloudPatchObject> cloud, float delay, float duration);
    Task<> KiteFlyingInAnimation(Ref<KiteObject> kite, Vector2 kitePosition, float kiteRotation);
    Task<> KiteFlyingOffAnimation(Ref<KiteObject> kite, float OriginalRotation, float Delay);
    Task<> KiteFlyingBackAnimation(Ref<KiteObject> kite, Vector3 OriginalPosition, float OriginalRotation);

private:
    // A kite's flight along its circle
    struct KiteAnimationState {
        Vector2 Pivot;  // in its cloud's space, so that it scrolls along
        float CurrentAngle = 0;
        Running CurrentAnimation;
    };

    void OnCreate() override { Instance = this; }

    void Display(const CloudPatchData& data);
    static void FlipCardOnCloudFadeAndSetVariables(Ref<Card> card);
    Task<> LeaveEmptyBoard();
    Task<> RotateAroundRoutine(Ref<KiteObject> kite, float angle, float duration);

    std::map<int, KiteAnimationState> KiteAnimationStates;  // by the id of the kite's object
};
