#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/board/SpeedHandles.h"
#include "game/cards/Card.h"
#include "game/cards/Flight.h"
#include "game/cards/Special.h"
#include "game/cards/ThemeManager.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/LevelFile.h"
#include "game/foundation/constants/Time.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/TalonTray.h"
#include "game/hud/Wallet.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/davi/DaviPath.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/UndoManager.h"

Task<> UndoManager::UndoCards() {
    switch (Top().Move_Type) {
        case MoveType::TalonDraw: co_await Draw_Undo(); break;
        case MoveType::Match: co_await Card_Match_Undo(); break;
        case MoveType::WildCard: co_await Draw_Wild_Card_Undo(); break;
        case MoveType::PlusCard: co_await Plus_Card_Undo(); break;
        case MoveType::Mirror: Mirror_Card_Undo(); break;
        case MoveType::GemMatch: co_await Match_Gem_Card_Undo(); break;
    }
}

void UndoManager::Set_Coins_And_Streak() {
    StreakMeter& meter = *StreakMeter::Instance;
    const Undo_Data& move = Top();
    const int times =
        GameManager::Instance->IsBonusLevel ? Constants::LevelConstants::BONUS_LEVEL_MATCH_CARD_REWARD_MULTIPLIER : 1;
    Wallet::Instance->AddCoins(-move.Coins * times, false);
    PlayingScore::Instance->CardBonus -= move.Coins;

    meter.Streak = move.Streak;
    meter.ResetPendingStreak();  // the record counts them in
    while (meter.StreakCards.Count() > meter.Streak) meter.RemoveLastStreakCard();
    if (move.IsMatch() && meter.Streak == meter.Streak_Reward_At - 1) --meter.Streak_Total;
    if (move.Move_Type != MoveType::PlusCard) PlayingScore::SetStreakCount(move.TotalStreak);
    meter.Update_Streak(StreakEvent::Undo);
}

Task<> UndoManager::PlayCardUndoSound() {
    co_await Seconds(0.1);
    AudioManager::Instance->Play_CardDrawClip();
}

// ---- A drawn card goes back on top of the talon ----

Task<> UndoManager::Draw_Undo() {
    BoardManager& board = *BoardManager::Instance;
    const Ref<Card> card = Top().Card;
    Set_Coins_And_Streak();
    board.ProcessHeadCard(card, true);
    card->Shadow->SetEnabled(true);
    board.Deck_Cards.Add(card);
    TalonTray::Instance->DeckResize(board.Deck_Cards.Count());
    card->EnableCard();
    GameStateHelper::AddCardInTalon(*card);

    ZovoraziPlusCards::HideIfShown();
    Run(PlayCardUndoSound());
    co_await Draw_Undo_Anim(card);
    Pop_Undo_Data(true);
}

Task<> UndoManager::Draw_Undo_Anim(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    const Ref<SceneObject> object = card->Object();
    Finish(object);
    board.Set_Card_Parent(card, board.Animation_Parent);
    co_await NextFrame();

    const Vector3 above = board.Deck_Parent->Position() + Vector3{0, 25, 0};
    RotateTo(object, Vector3{-30, -90, 10}, SpeedHandles::FlipCard, Ease::InSine);
    co_await MoveTo(object, {(object->Position().x + above.x) / 2, above.y}, SpeedHandles::FlipCard, Ease::InSine);
    AudioManager::Instance->Play_CardDrawClip();
    board.Set_Card_Parent(card, board.Deck_Parent);
    co_await NextFrame();

    // Wild cards lie face up in the talon.
    const ThemeManager& theme = *ThemeManager::Instance;
    if (!card->IsAnyWildCard()) card->Card_Img->SetSprite(card->Is_DiceCard ? theme.Get_Dice_Card() : theme.Get_Card_Back());
    if (card->BonusCardRim) card->BonusCardRim->SetActive(false);
    object->SetAngles({30, 90, -10});
    const double seconds = SpeedHandles::FlipCard * 1.165;
    RotateTo(object, Vector3{}, seconds, Ease::OutSine);
    const Tween landing = MoveTo(object, {0, 0, 0}, seconds, Ease::OutSine);
    const int count = board.Deck_Cards.Count();
    for (int i = 0; i < count - 1; i++) MoveTo(board.Deck_Cards[i], {-10.0f * (count - 1 - i), 0}, 0.1);
    co_await landing;
}

// ---- A played card goes back on the table ----

Task<> UndoManager::Card_Match_Undo() {
    const Ref<Card> card = Top().Card;
    if (card->IsRope) co_return co_await RopePairUndo();
    UnplayTopCard();
    if (card->isRopeButJointcardisColorCard) TieAgain(card);
    co_await Card_Match_Undo_Anim(card);
    Pop_Undo_Data(true);
}

// All that the match had changed is as before; only the card still lies on the waste pile.
Ref<Card> UndoManager::UnplayTopCard() {
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    const Undo_Data move = Top();
    const Ref<Card> card = move.Card;
    if (move.IsTrainTrackCard) ReturnTrainTrack(card, Constants::Time::TRACK_PIECE_COLLECT_ANIM_DURATION);
    if (move.KiteBlockerUndoData) ReturnKite(*move.KiteBlockerUndoData);
    StreakMeter::Instance->RemoveLastStreakIcon();
    StreakMeter::Instance->RemoveLastStreakCard();
    Set_Coins_And_Streak();
    Run(PlayCardUndoSound());
    if (ServerDataConfig::CurrentLevelIndex() >= ProcessConfig::Instance->ScoreOnLevelStart)
        game.Score = std::max(0, game.Score - card->Card_Number());

    board.ProcessHeadCard(card, true);
    if (card->IsBalloonCard) {
        NoteInBalloon(*card);
    } else {
        ScrollBackFor(card);
        board.Map_Cards.Add(card);
        GameStateHelper::AddCardInBoard(*card);
    }
    card->EnableCard();
    RaiseAmongRopes(card);
    card->Fold_Determined_Card();
    DaviPath::Instance->UndoPavedPathDependencies(card->Card_Index);
    return card;
}

Task<> UndoManager::Card_Match_Undo_Anim(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    const Ref<SceneObject> object = card->Object();
    std::erase(ProcessConfig::Instance->MovingCards, object);
    game.RemoveCanvasFromWildCard(board.Current_Card_Parent);
    co_await NextFrame();

    Stop(object);
    game.AddCanvasInCard(object, 21);
    board.Set_Card_Parent(card, board.Animation_Parent);
    co_await NextFrame();

    if (card->Has_DoubleValue) ScaleTo(object, 1.35f, 0.75);
    card->Shadow->SetEnabled(true);
    if (card->IsRope) {
        co_await GlideWithRope(card);
    } else if (card->IsBalloonCard) {
        ReturnToBalloon(card);
        co_await Seconds(0.75);
    } else {
        co_await FlyToTable(card);
    }

    OrderAmongRopes(card);
    card->Tell(&Special::OnPutBack);
    game.RemoveCanvasFromCard(object);
    co_await NextFrame();
}

Task<> UndoManager::FlyToTable(Ref<Card> card) {
    const BoardManager& board = *BoardManager::Instance;
    const Vector2 target = board.Animation_Parent->FromWorld(board.Map_Parent->ToWorld(PlaceOnTable(*card)));
    const float turn = card->Object().Position().x < target.x ? -360 : 360;
    for (const Ref<Image>& part : {card->Card_Img, card->Shadow})
        RotateBy(part, turn, 0.6).Then([part] { part->Object().SetAngles({}); });
    RotateTo(card, card->Rotation, 0.6);
    Running way = Run(Move_Card(card, target));
    Run(Scale_Animation(card->Card_Img, 1.5f));
    Run(Scale_Animation(card->Shadow, 1.75f));

    co_await MoveTo(card->Shadow, InParent({50, 50, 50}), 0.3);
    co_await MoveTo(card->Shadow, InParent({2, -1, 0}), 0.3);
    way.Stop();
    LayOnTable(card);
    co_await Seconds(0.15);
}

Task<> UndoManager::Move_Card(Ref<Card> card, Vector2 target) {
    const Vector2 start(card->Object().Position());
    for (Flight way{card->Move_Speed}; way.Advance();) {
        card->Object().SetPosition(Flight::OnCurve(start, Vector2(Card::GetAnchor(target)), target, way.part));
        co_await EndOfFrame();
    }
    card->Object().SetPosition(target);
}

Task<> UndoManager::Scale_Animation(Ref<SceneObject> object, float scale) {
    ScaleTo(object, scale, 0.4);
    co_await Seconds(0.4);
    ScaleTo(object, 1, 0.2);
}

// In its slot, and among its neighbours as it was dealt.
void UndoManager::LayOnTable(Ref<Card> card) {
    const Ref<SceneObject> table = BoardManager::Instance->Map_Parent;
    SceneObject& object = card->Object();
    object.SetParent(table);
    object.SetPosition(PlaceOnTable(*card));
    object.SetAngles(card->Rotation);
    for (SceneObject* other : table->Children())
        if (const Ref<Card> later = other->Get<Card>(); later && later->Card_Index > card->Card_Index) {
            object.SetPlace(other->Place());
            break;
        }
    GameStateHelper::UpdateCardInBoard(*card);
}
