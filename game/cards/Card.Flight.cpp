#include <algorithm>
#include <cmath>

#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/Flight.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/tutorial/FTUERules.h"
#include "game/tutorial/FirstTimeUserInterface.h"

namespace {

constexpr Vector3 ShadowAtRest{2, -1, 0}, ShadowInFlight{50, 50, 50};

// While a tutorial hides the talon, it comes back as soon as nothing on the table can be played.
void ShowHiddenTalon() {
    if (!GameManager::Instance->IsFTUI || ServerDataConfig::CurrentLevelIndex() != 3 || !BoardManager::Instance) return;
    BoardManager& board = *BoardManager::Instance;
    if (board.GetMapCardCount() == 0 || AIManager::Instance->Get_Matching_Cards(*GameManager::Instance->Head_Card).empty())
        board.Deck_Parent->SetActive(true);
}

Unrest::Kind flight{"flight", Unrest::Buttons, [] { return !ProcessConfig::Instance->MovingCards.empty(); }};

bool HasTableCards() { return BoardManager::Instance && BoardManager::Instance->GetMapCardCount() > 0; }

}

void Card::Spin(double seconds) {
    const float turn = Object().Position().x < 0 ? -360 : 360;
    RotateBy(Card_Img, turn, seconds).With(this).Then([this] {
        Object().SetAngles({});
        Card_Img->Object().SetAngles({});
        Shadow->Object().SetAngles({});
    });
    RotateBy(Shadow, turn, seconds);
}

void Card::LiftShadow(double seconds) {
    Shadow->SetEnabled(true);
    MoveTo(Shadow, InParent(ShadowInFlight), seconds).With(this).Then([=, this] {
        MoveTo(Shadow, InParent(ShadowAtRest), seconds);
    });
}

void Card::ComeToRest(Vector2 place) {
    Shadow->SetEnabled(false);
    Object().SetAngles({});
    Object().SetPosition(place);
}

Task<> Card::Move_Card_Anim(Action action, bool IsCanvasNeeded) {
    ProcessConfig& process = *ProcessConfig::Instance;
    GameManager::Instance->RemoveCanvasFromWildCard(Object());
    const float speed = shouldSpeedUpCardAnim ? 1.5f : 1.0f;
    const Ref<SceneObject> self = Object();
    if (IsCanvasNeeded && std::ranges::find(process.MovingCards, self) == process.MovingCards.end())
        process.MovingCards.push_back(self);

    const Vector2 start(Object().Position());
    const Vector2 control(GetAnchor(start));
    Shadow->SetEnabled(true);
    Run(FlipAnimationDone_CheckIsRopeCard());
    CardStartAngelPos = Object().Angles();

    if (IsRope && IsSecondCardMove) {
        RotateTo(Object(), start.x < 0 ? 50.0f : -50.0f, 0.25, Ease::InOutSine).With(this).Then([this] {
            RotateTo(Object(), 0, 0.15);
        });
        for (Flight way{2.7f, 0.035f}; way.Advance();) {
            Object().SetPosition(Lerp(start, {}, way.part));
            co_await EndOfFrame();
        }
        HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    } else {
        Spin(0.49 / speed);
        if (IsRope)
            for (Ref<SceneObject> part : {self, Ref<SceneObject>(Card_Img), Ref<SceneObject>(Shadow)})
                RotateTo(part, 0, 0.1 / speed).After(0.65 / speed);
        else
            // It straightens on the way, instead of jerking upright when it lands.
            RotateTo(Object(), Vector3{}, 0.4 / speed);
        if (!IsCardKiteClearingCard) {
            Run(Scale_Animation(Card_Img, 1.3f));
            Run(Scale_Animation(Shadow, 1.3f));
        }
        LiftShadow(0.21 / speed);

        const Vector2 kite = IsCardKiteClearingCard ? KitePlace() : Vector2();
        for (Flight way{speed * Move_Speed * 1.125f}; way.Advance();) {
            if (!IsCardKiteClearingCard)
                Object().SetPosition(Flight::OnCurve(start, control, {}, way.part));
            else if (way.part < 0.5f)
                Object().SetPosition(Flight::OnGreatCircle(start, kite, way.part * 2));
            else
                Object().SetPosition(Flight::OnGreatCircle(kite, {}, way.part * 2 - 1));
            co_await EndOfFrame();
        }
        IsCardKiteClearingCard = false;
    }
    KiteBlockerManager::Instance->AllKiteBlockersFlyOffWhenBoardIsEmpty();

    ShowHiddenTalon();
    Stop(self);
    ComeToRest({});
    Run(Land(std::move(action)));

    const int level = ServerDataConfig::CurrentLevelIndex();
    const auto hasNoMatch = [] { return AIManager::Instance->Get_Matching_Cards(*GameManager::Instance->Head_Card).empty(); };
    if (FTUERules::ShouldShowWildCardFTUE(level) && !FirstTimeUserInterface::Instance->isFTUEShown && HasTableCards() &&
        hasNoMatch()) {
        co_await Seconds(0.5);
        FirstTimeUserInterface::Instance->ShowFTUE(FTUENames::WILD_CARD);
    }
    if (FTUERules::ShouldShowDrawCardFTUE(level) && hasNoMatch()) {
        co_await Seconds(0.8);
        FirstTimeUserInterface::Instance->ShowFTUE(FTUENames::DRAW_CARD);
    }
}

// The card settles on the pile. Undo may take it away meanwhile; the game goes on all the same.
Task<> Card::Land(Action action) {
    co_await PunchScale(Object(), {0.1f, 0.1f, 0}, 0.18, 5, 0.2f);
    if (Has_DoubleValue) Object().SetScale(1);
    if (action) action();

    ProcessConfig& process = *ProcessConfig::Instance;
    GameManager& game = *GameManager::Instance;
    std::erase(process.MovingCards, Ref<SceneObject>(Object()));
    if (process.MovingCards.empty() && HasTableCards()) {
        game.RemoveCanvasFromWildCard(BoardManager::Instance->Current_Card_Parent);
        co_await NextFrame();
    }
    if (!IsRope) ropeMove.reset();
}

Task<> Card::Move_Last_Card_Anim(Action action) {
    const Unrest::Work flying(flight);
    const float speed = shouldSpeedUpCardAnim ? 1.5f : 1.0f;
    const Vector2 start(Object().Position());
    const Vector2 control(GetAnchor(start));
    if (Glow) Glow->SetActive(false);
    Object().SetAngles({});
    Card_Img->Object().SetAngles({});
    Shadow->Object().SetAngles({});
    GameManager::Instance->RemoveCanvasFromCard(Object());
    if (IsRope) Run(FlipAnimationDone_CheckIsRopeCard());
    co_await NextFrame();

    Run(Scale_Last_Card_Animation(Card_Img, speed));
    Run(Scale_Last_Card_Animation(Shadow, speed));
    Shadow->SetEnabled(true);
    MoveTo(Shadow, InParent(ShadowInFlight), 0.3 / speed).With(this).Then([=, this] {
        MoveTo(Shadow, InParent(ShadowAtRest), 0.3 / speed).Then([] { AudioManager::Instance->PlayTaskCheckSound(); });
    });
    for (Flight way{Move_Speed * speed, 0.025f}; way.Advance();) {
        Object().SetPosition(Flight::OnCurve(start, control, {}, way.part));
        co_await EndOfFrame();
    }

    ShowHiddenTalon();
    Stop(Ref<SceneObject>(Object()));
    PunchScale(Object(), {0.1f, 0.1f, 0}, 0.25, 5, 0.2f / speed).With(this).Then([this, action = std::move(action)] {
        ShowBack();
        if (action) action();
    });
    ComeToRest({});
}

Task<> Card::Splin_Anim(Vector2 targetPos, std::function<void(Ref<Card>)> OnComplete) {
    const Vector2 start(Object().Position());
    const Vector2 control(GetAnchor(start));
    Spin(0.42);
    Run(Scale_Animation(Card_Img, 1.5f));
    Run(Scale_Animation(Shadow, 1.75f));
    LiftShadow(0.21);
    for (Flight way{Move_Speed * 1.125f}; way.Advance();) {
        Object().SetPosition(Flight::OnCurve(start, control, targetPos, way.part));
        co_await EndOfFrame();
    }
    Shadow->SetEnabled(false);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    GameManager::Instance->RemoveCanvasFromWildCard(Object());
    co_await NextFrame();
    Object().SetPosition(targetPos);
    if (OnComplete) OnComplete(this);
}

Task<> Card::Scale_Animation(Ref<SceneObject> object, float scale) {
    ScaleTo(object, scale, 0.35, Ease::Linear);
    co_await Seconds(0.35);
    ScaleTo(object, 1, 0.35, Ease::Linear);
}

Task<> Card::Scale_Last_Card_Animation(Ref<SceneObject> object, float timeDivider) {
    const auto seconds = [=](double normally) { return normally / timeDivider; };
    co_await Seconds(seconds(0.1));
    ScaleTo(object, 1.2f, seconds(0.3), Ease::Linear);
    co_await Seconds(seconds(0.3));
    MoveBy(object, {0, 1}, seconds(0.5), Ease::Linear);
    ScaleTo(object, 1.3f, seconds(0.5), Ease::Linear);
    co_await Seconds(seconds(0.5));
    MoveBy(object, {0, -1}, seconds(0.1), Ease::Linear);
    ScaleTo(object, 0.9f, seconds(0.2), Ease::Linear);
    co_await Seconds(seconds(0.2));
    ScaleTo(object, 1, seconds(0.2), Ease::Linear);
}

void Card::FallCard() {
    const Vector2 at(Object().Position());
    const int side = at.x > -75 && at.x < 75 ? 0 : at.x < -75 ? 2 : 1;
    const Ref<SceneObject> target = BoardManager::Instance->card_fall[(at.y > 0 ? 0 : 3) + side];
    const Vector2 scatter{Random::Between(-300, 300), Random::Between(-250, 250)};
    MoveTo(Object(), InWorld(target->WorldPosition() + Vector3(scatter)), 1.75, Ease::InOutSine).With(this).Then([this] {
        Shadow->SetEnabled(false);
        Object().SetActive(false);
    });
    MoveTo(Shadow, InParent(Vector3{25, -25, -25}), 1.5, Ease::InOutSine);
    const auto any = [] { return Random::Between(0, 360); };
    RotateBy(Object(), Vector3{any(), any(), any()}, 2, Ease::OutSine).Loops();
}
