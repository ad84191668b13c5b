#include "game/specials/windmill/Windmill.h"

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/ThemeManager.h"
#include "game/device/HapticManager.h"
#include "game/hud/TalonTray.h"
#include "game/match/GameManager.h"
#include "game/specials/boosters/Booster.h"
#include "game/specials/boosters/BoosterManager.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/slicer/Slicer.h"

COMPONENT(Windmill);

namespace {

void Show(Card& card, bool isBack) { card.Card_Img->SetSprite(ThemeManager::Instance->GetWindMillSprite(isBack)); }

Task<> RiseAndWhirl(Ref<Card> card) {
    const Ref<SceneObject> wind = Templates::Make("Boosters/WindParticles", card->Object());
    MoveTo(card, InWorld({Keep, 0, Keep}), 1.2, Ease::OutBack.With(0.5f));
    ScaleTo(card, 1.7f, 0.9);
    RotateBy(card, Vector3{0, 360, 0}, 1.2, Ease::OutBack);
    Show(*card, false);
    co_await Seconds(0.08);
    Show(*card, true);
    co_await Seconds(0.15);
    Show(*card, false);
    co_await Seconds(0.5);
    wind->Get<Particles>()->Stop();
    co_await Seconds(0.5);
    SceneObject::Destroy(wind);
}

Task<> TurnIntoTalon(Ref<Card> card, float x) {
    const Ref<SceneObject> shadow = card->Shadow->Object();
    ScaleTo(card, 1, 0.6);
    MoveTo(card, {x, 0, 0}, 0.6).Then([card] { card->Shadow->SetEnabled(true); });
    Sequence().Append(MoveTo(shadow, InParent({30, 30, 0}), 0.3)).Append(MoveTo(shadow, InParent({}), 0.3));
    co_await RotateTo(card, Vector3{30, 90, 10}, 0.3, Ease::InSine);
    Show(*card, true);
    co_await RotateTo(card, Vector3{}, 0.15, Ease::OutSine);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
}

}

Task<> Windmill::WindMillAddAnimation() {
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    if (KiteBlockerManager::Instance->AreKitesInView()) {
        HasDelayForWindMill = true;
        co_await Seconds(0.6);
    }
    Preferences::SetInt("WindMillUnlocked", 1);
    const Ref<Card> card = board.NewTalonCard(WindMillCardPos, 0);
    game.AddCanvasInWildCard(card, 50);
    game.AddCanvasInWildCard(board.Deck_Parent, 51);
    card->Shadow->SetEnabled(false);
    card->SetWindMill();
    co_await NextFrame();
    co_await RiseAndWhirl(card);

    // It is the fourth or the fifth card to be drawn.
    const int count = board.Deck_Cards.Count();
    const int place = count >= 4 ? Random::Range(count - 4, count - 2) : 0;
    board.InsertIntoTalon(card, place);
    // At once: a level that is interrupted from here on has its windmill.
    Booster::Of(Boosters::WindMill).UseUp();
    TalonTray::Instance->DeckResize(board.Deck_Cards.Count());
    co_await TurnIntoTalon(card, BoardManager::TalonPlace(place, board.Deck_Cards.Count()));
    game.RemoveCanvasFromWildCard(card);
    game.RemoveCanvasFromWildCard(board.Deck_Parent);
    co_await NextFrame();

    for (int i = 0; i < board.Deck_Cards.Count(); i++) {
        MoveTo(board.Deck_Cards[i], {BoardManager::TalonPlace(i, board.Deck_Cards.Count()), 0, 0}, 0.1);
        co_await Seconds(0.025);
    }
    co_await Seconds(0.8);

    BoosterManager& boosters = *BoosterManager::Instance;
    if (Booster::Of(Boosters::Dice).IsSelected())
        boosters.DiceBooster();
    else if (Booster::Of(Boosters::Crumpled).IsSelected())
        Slicer::Instance->CrumpledPaper_Booster();
    else
        boosters.Run(boosters.OnBoosterAnimationComplete());
}
