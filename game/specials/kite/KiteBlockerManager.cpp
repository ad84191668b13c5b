#include "game/specials/kite/KiteBlockerManager.h"

#include "engine/content/Templates.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/hud/WorldUnit.h"
#include "game/match/LevelEvents.h"
#include "game/specials/kite/CloudPatchObject.h"
#include "game/specials/kite/CloudType.h"
#include "game/specials/kite/KiteObject.h"

COMPONENT(KiteBlockerManager);
COMPONENT(CloudPatchObject);

namespace {

const Data& Layout() { return *LevelMapData::Instance->map.data; }

}

// ---- The deal ----

void KiteBlockerManager::DisplayKiteBlockers() try {
    KiteBlockersInGame.clear();
    for (const CloudPatchData& cloud : Layout().CloudPatches) Display(cloud);
} catch (const std::exception& problem) {
    LevelEvents::LogTrouble("DisplayKiteBlockers", problem.what());
}

void KiteBlockerManager::Display(const CloudPatchData& data) {
    const std::optional<CloudType> form = ByName<CloudType>(data.CloudForm);
    if (!form) return;
    const Ref<SceneObject> holder = SceneObject::Create("Cloud", KiteBlockersParentInBoard);
    holder->SetLocalPosition({data.GetPosition().x, data.GetPosition().y, 0});

    const Ref<CloudPatchObject> cloud = Templates::Make("Specials/Cloud", holder)->Get<CloudPatchObject>();
    cloud->Data = data;
    cloud->FGCloudImage->SetSprite("clouds/front" + NameOf(*form));
    cloud->BGCloudImage->SetSprite("clouds/back" + NameOf(*form));
    for (const Ref<Image>& image : {cloud->FGCloudImage, cloud->BGCloudImage}) image->SetNativeSize();
    Run(CloudPatchFadeInAnimation(cloud, 0.6f));
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards)
        if (card->Object().IsActive() && data.CardIndexes.Contains(card->Card_Index)) cloud->CardObjectsUnderCloud.Add(card);

    for (const KiteData& record : data.KiteDatas) {
        const Ref<KiteObject> kite = Templates::Make("Specials/Kite", holder)->Get<KiteObject>();
        const Vector2 place{record.GetPosition().x, record.GetPosition().y};
        kite->SetData(record);
        kite->Object().SetLocalPosition(place);
        if (Layout().IsScrollableLevel) kite->IsKiteOutsideOfViewArea = IsObjectOutsideOfViewArea(kite->Object());
        Run(KiteFlyingInAnimation(kite, place, record.Rotation));
        cloud->KiteObjects.Add(kite);
    }
    KiteBlockersInGame.Add(cloud);
}

void KiteBlockerManager::Clear() {
    StopTasks();
    KiteBlockersInGame.clear();
    KiteAnimationStates.clear();
    while (const Ref<SceneObject> holder = KiteBlockersParentInBoard->Child(0)) SceneObject::Destroy(holder);
    KiteBlockersParentInBoard->SetPosition(BoardManager::Instance->Map_Parent->Position());
}

bool KiteBlockerManager::IsObjectOutsideOfViewArea(const SceneObject& object) {
    return !Screen::GetView().area.Contains(Vector2(object.WorldPosition()));
}

void KiteBlockerManager::IsKiteOutsideOfViewAreaSetter() {
    if (!Layout().IsScrollableLevel) return;
    for (const Ref<CloudPatchObject>& cloud : KiteBlockersInGame)
        for (const Ref<KiteObject>& kite : cloud->KiteObjects)
            kite->IsKiteOutsideOfViewArea = IsObjectOutsideOfViewArea(kite->Object());
}

bool KiteBlockerManager::AreKitesInView() const {
    for (const Ref<CloudPatchObject>& cloud : KiteBlockersInGame)
        for (const Ref<KiteObject>& kite : cloud->KiteObjects)
            if (!kite->IsKiteOutsideOfViewArea) return true;
    return false;
}

// ---- Letting go ----

void KiteBlockerManager::Release(Ref<CloudPatchObject> cloud, Ref<KiteObject> kite) {
    if (kite) {
        Run(KiteFlyingOffAnimation(kite, kite->Data.Rotation, 0.3f));
        cloud->KiteObjects.Remove(kite);
    }
    if (!cloud->KiteObjects.empty() || !KiteBlockersInGame.Remove(cloud)) return;
    Run(CloudPatchFadeOutAnimation(cloud, 0.6f, 0.6f));
    for (const Ref<Card>& card : cloud->CardsLeft()) FlipCardOnCloudFadeAndSetVariables(card);
}

void KiteBlockerManager::FlyOffAll() {
    for (const Ref<CloudPatchObject>& cloud : std::exchange(KiteBlockersInGame, {})) {
        for (const Ref<KiteObject>& kite : cloud->KiteObjects) Run(KiteFlyingOffAnimation(kite, kite->Data.Rotation, 0));
        Run(CloudPatchFadeOutAnimation(cloud, 0, 0.6f));
    }
}

// ---- Clouds ----

List<Ref<Card>> CloudPatchObject::CardsLeft() const {
    List<Ref<Card>> cards = CardObjectsUnderCloud;
    cards.RemoveWhere([](const Ref<Card>& card) { return !card->IsOnTable(); });
    return cards;
}

Task<> KiteBlockerManager::CloudPatchFadeInAnimation(Ref<CloudPatchObject> cloud, float duration) {
    const Unrest::Work fading(IsCloudAnimRunning);
    cloud->FGCloudImage->SetAlpha(0);
    cloud->BGCloudImage->SetAlpha(0);
    GameStateManager::AddCloudPatch(cloud->Data.Index);
    co_await Seconds(0.4);
    cloud->Object().SetActive(true);
    FadeTo(cloud->FGCloudImage, 1, duration);
    FadeTo(cloud->BGCloudImage, 1, duration);
    co_await Seconds(duration);
}

Task<> KiteBlockerManager::CloudPatchFadeOutAnimation(Ref<CloudPatchObject> cloud, float delay, float duration) {
    const Unrest::Work fading(IsCloudAnimRunning);
    GameStateManager::RemoveCloudPatch(cloud->Data.Index);
    co_await Seconds(delay);
    FadeTo(cloud->FGCloudImage, 0, duration);
    FadeTo(cloud->BGCloudImage, 0, duration);
    cloud->CloudPuffEffect->SetActive(true);
    co_await Seconds(duration);
    cloud->CloudPuffEffect->SetActive(false);
    cloud->Object().SetActive(false);
}

// ---- Kites ----

Task<> KiteBlockerManager::KiteFlyingInAnimation(Ref<KiteObject> kite, Vector2 kitePosition, float kiteRotation) {
    SceneObject& object = kite->Object();
    object.SetActive(false);
    object.SetAngles({0, 0, kiteRotation});
    co_await Seconds(0.6);
    if (KiteAnimationStates.contains(object.Id())) co_return;  // it was cut before it came
    object.SetLocalPosition(kitePosition - Matrix::Turn(kiteRotation).up * 400);
    object.SetActive(true);
    MoveTo(object, InParent(kitePosition), 0.6);
    FadeTo(kite->Images, 1, 0.6).From(0);
}

Task<> KiteBlockerManager::KiteFlyingOffAnimation(Ref<KiteObject> kite, float OriginalRotation, float Delay) {
    SceneObject& object = kite->Object();
    KiteAnimationStates[object.Id()].CurrentAnimation.Stop();
    Finish(&object);
    Finish(kite->Images);
    const Unrest::Work leaving(IsKiteFlyOffAnimRunning);
    GameStateManager::RemoveKite(kite->Data.CloudIndex, kite->Data.Index);
    co_await Seconds(Delay);

    KiteAnimationState& state = KiteAnimationStates[object.Id()];
    const Vector2 toPivot = Matrix::Turn(OriginalRotation) * Vector2{-50 * WorldUnit, 0};
    state.Pivot = object.Parent()->FromWorld(Vector2(object.WorldPosition()) + toPivot);
    state.CurrentAngle = 0;
    state.CurrentAnimation = Run(RotateAroundRoutine(kite, 50, 1));
    AudioManager::Instance->PlayKiteFlyOffSound();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    FadeTo(kite->Images, 0, 0.6).After(0.2);
    co_await Seconds(0.8);
}

Task<> KiteBlockerManager::KiteFlyingBackAnimation(Ref<KiteObject> kite, Vector3 OriginalPosition, float OriginalRotation) {
    const auto [entry, isNew] = KiteAnimationStates.try_emplace(kite->Object().Id());
    if (isNew) co_return;
    KiteAnimationState& state = entry->second;
    state.CurrentAnimation.Stop();
    Finish(kite->Images);
    GameStateManager::AddKite(kite->Data.CloudIndex, kite->Data.Index);

    const Unrest::Work returning(IsKiteFlyBackInAnimRunning);
    kite->Object().SetActive(true);
    Running flight = state.CurrentAnimation = Run(RotateAroundRoutine(kite, -state.CurrentAngle, 0.5f));
    FadeTo(kite->Images, 1, 0.5);
    co_await Seconds(0.5);
    flight.Stop();
    kite->Object().SetLocalPosition(OriginalPosition);
    kite->Object().SetAngles({0, 0, OriginalRotation});
}

Task<> KiteBlockerManager::RotateAroundRoutine(Ref<KiteObject> kite, float angle, float duration) {
    SceneObject& object = kite->Object();
    for (float elapsed = 0; elapsed < duration;) {
        co_await NextFrame();
        const float seconds = std::min<float>(Clock::Delta(), duration - elapsed), step = angle * seconds / duration;
        KiteAnimationState& state = KiteAnimationStates[object.Id()];
        object.SetLocalPosition(state.Pivot + Matrix::Turn(step) * (Vector2(object.LocalPosition()) - state.Pivot));
        object.SetAngles(object.Angles() + Vector3{0, 0, step});
        state.CurrentAngle += step;
        elapsed += Clock::Delta();
    }
}
