#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/Flight.h"
#include "game/cards/ThemeManager.h"
#include "game/device/AudioManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/specials/EffectsManager.h"
#include "game/specials/PowerBadge.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"
#include "game/tutorial/FirstTimeUserInterface.h"

namespace {

bool HasGhost() { return FirebaseData::ConstantData()->ShouldShowGhostCardAnimation; }

}

bool Card::IsShaking() const { return IsMoving(Ref<SceneObject>(Object())) || IsMoving(Visual()); }

void Card::Shake(bool IsHighlight, bool shouldScale, bool shouldRotate) {
    const Ref<SceneObject> self = Object();
    if (IsMoving(self) && IsMoving(Visual())) {
        Finish(self);
        Finish(Visual());
    }
    if (!IsHighlight) EffectsManager::PlayWrongMoveEffects();

    const bool scales = shouldScale && !IsBalloonCard;
    if (scales) ScaleTo(self, TargetScale * (IsHighlight ? 1.075f : 1.0125f), 0.15, Ease::OutBack);
    PunchRotate(Visual(), {0, 0, IsHighlight ? ShakeRotation : ShakeRotation / 2}, ShakeRotationTime,
                IsHighlight ? ShakeVibration : ShakeVibration + 1, ShakeElastic, Ease::InBack)
        .After(0.1)
        .With(this)
        .Then([=, this] {
            if (shouldRotate && !IsBalloonCard) Visual()->SetAngles({});
        });
    if (scales) ScaleTo(self, TargetScale, 0.2).After(0.6);
}

void Card::Highlight_Card() {
    if (!IsBalloonCard) Object().SetScale(Has_DoubleValue ? 1.35f : 1.0f);
    Shake(true, true, true);
}

void Card::Highlight_WildCard(float WaitTime) {
    const Ref<SceneObject> self = Object();
    if (IsMoving(self)) return;
    DisableCard();
    const float z = self->Angles().z;
    RotateTo(self, Vector3{0, 360, z}, 0.8)
        .After(WaitTime)
        .With(this)
        .Begin([] {
            AudioManager::Instance->Play_WildCardHighlightClip();
            ZovoraziWildCard::Instance->Badge->Count->SetActive(false);
        })
        .Each([this] {
            const float y = std::fmod(Object().Angles().y + 360, 360.0f);
            Card_Img->SetSprite(y > 90 && y < 270 ? ThemeManager::Instance->Get_Card_Back()
                                                  : ThemeManager::Instance->Get_Wild_Card(wildCardType));
        });
    MoveBy(self, {0, 50}, 0.4).After(WaitTime).With(this).Then([this] {
        MoveBy(Object(), {0, -50}, 0.4, Ease::Linear).With(this).Then([this] {
            EnableCard();
            ZovoraziWildCard::Instance->SetCounter(ZovoraziWildCard::Instance->CurrentCount() > 0);
        });
    });
}

// ---- The recommended move, played by a ghost of the card ----

void Card::ShowRecommendedCardUI() {
    if (RecommendedCardGlow) RecommendedCardGlow->SetActive(true);
    BoardManager::Instance->ActiveGhostCard = this;
    if (!HasGhost() || !GhostCard) return;
    // The last one may have been called off on its way.
    Stop(GhostCard);
    GhostCard->SetParent(Object());
    GhostCard->SetLocalPosition({});
    GhostCard->SetAngles({});
    GhostCardImage->SetSprite(Card_Img->Sprite());
    GhostCard->SetActive(true);
    _ghostCardRoutine = Run(GhostCardAnimation(1));
}

void Card::HideRecommendedCardUI() {
    BoardManager::Instance->ActiveGhostCard = nullptr;
    if (RecommendedCardGlow) RecommendedCardGlow->SetActive(false);
    if (!HasGhost() || !GhostCard) return;
    GhostCard->SetActive(false);
    StopGhostAnimation();
}

void Card::StopGhostAnimation() {
    FirstTimeUserInterface::Instance->DisableFtueHand();
    _ghostCardRoutine.Stop();
    _repeatGhostCardRoutine.Stop();
}

bool Card::IsStillRecommended() const { return IsOnTable() && BoardManager::Instance->ActiveGhostCard.Get() == this; }

Task<> Card::GhostCardAnimation(float delay) {
    GhostCard->SetParent(BoardManager::Instance->Current_Card_Parent);
    GhostCard->SetScale(1);
    co_await Seconds(delay);

    GhostCardImage->SetAlpha(1);
    if (Glow) Glow->SetActive(false);
    const Vector2 start(GhostCard->Position());
    const Vector2 control(GetAnchor(start));
    RotateBy(GhostCard, start.x < 0 ? -360.0f : 360.0f, 0.49).Then([ghost = GhostCard] { ghost->SetAngles({}); });
    Run(Scale_Animation(GhostCard, 1.35f));
    FadeTo(GhostCardImage, 0, 1.35);
    for (Flight way{Move_Speed * 1.125f, 0.0245f}; way.Advance();) {
        GhostCard->SetPosition(Flight::OnCurve(start, control, {}, way.part));
        co_await EndOfFrame();
    }
    if (IsMoving(Ref<SceneObject>(Object()))) Stop(GhostCard);
    GhostCard->SetAngles({});
    GhostCard->SetPosition({});
    co_await PunchScale(GhostCard, {0.1f, 0.1f, 0}, 0.2, 5, 0.2f);

    GhostCard->SetParent(Object());
    co_await NextFrame();
    GhostCard->SetLocalPosition({});
    GhostCard->SetAngles({});
    if (!IsStillRecommended())
        StopGhostAnimation();
    else if (delay == 1)
        _ghostCardRoutine = Run(GhostCardAnimation(1.05f));
    else
        _repeatGhostCardRoutine = Run(RepeatGhostAnimation());
}

Task<> Card::RepeatGhostAnimation() {
    co_await Seconds(0.7);
    FirstTimeUserInterface::Instance->GetHand()->SetActive(false);  // it only rests: the next hint comes no sooner
    co_await Seconds(1.5);
    if (IsStillRecommended()) {
        FirstTimeUserInterface::Instance->GetHand()->SetActive(true);
        _ghostCardRoutine = Run(GhostCardAnimation(1));
    } else {
        StopGhostAnimation();
    }
}
