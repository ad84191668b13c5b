#include "game/specials/freeze/Fires.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/device/AudioManager.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/Pools.h"
#include "game/hud/TalonTray.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/SpecialTip.h"
#include "game/specials/freeze/FireCard.h"
#include "game/specials/freeze/Ice.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/UndoManager.h"
#include "game/specials/windmill/Windmill.h"

COMPONENT(Fires);

namespace {

const Data& Layout() { return *LevelMapData::Instance->map.data; }

bool IsFire(const Ref<Card>& card) { return bool(card->Get<FireCard>()); }

bool IsInIce(const Ref<Card>& card) {
    const Ref<Ice> ice = card->Get<Ice>();
    return ice && ice->IsInSight();
}

// The boosters that were chosen for the level come first.
Task<> LetBoostersPlay() {
    const std::pair<const char*, double> boosters[] = {{StaticData::WindMillSelect, 3.2},
                                                       {StaticData::DiceSelect, 3.65},
                                                       {StaticData::CrumpledSelect, 3.5},
                                                       {StaticData::FishRemoverSelect, 1.4}};
    for (const auto& [key, seconds] : boosters)
        if (Preferences::GetInt(key) == 1) co_await Seconds(seconds);
}

Task<> WaitWhile(const char* what, bool (*goesOn)()) {
    co_await LevelEvents::WaitWhile(
        goesOn, 8, [what](const std::string& waited) { LevelEvents::LogTrouble("AddFireCard", what, waited, 1); });
}

Task<> LetTalonRest() {
    co_await WaitWhile("streak animation running", [] { return StreakRewardManager::Instance->isStreakAnimRunning(); });
    co_await WaitWhile("IsWindCardAnimRunningrunning", [] { return bool(Windmill::IsWindCardAnimRunning); });
    if (!Plus::IsPlusCardAnimating) co_return;
    co_await WaitWhile("GameManager.Instance.isAddExtraCardAnimRunning()", [] { return bool(Plus::IsPlusCardAnimating); });
    co_await Seconds(0.5);
}

// Anywhere below the top card, and if it can be helped not where another fire lies.
int PlaceForFire() {
    const List<Ref<Card>>& talon = BoardManager::Instance->Deck_Cards;
    const int count = talon.Count();
    if (count < 2) return 0;
    int place = Random::Range(1, count);
    while (IsFire(talon[place]) && !Fires::Instance->isAllCardFire()) place = Random::Range(0, count);
    return place;
}

}

void Fires::OnCreate() {
    Instance = this;
    BoardManager::CreateParticlePool(Constants::PoolKeys::PARTICLE_FREEZE_UNLOCK, FreezeUnlockParticleTemplate);
}

bool Fires::isAllCardFire() const { return std::ranges::all_of(BoardManager::Instance->Deck_Cards, IsFire); }

void Fires::SetFireCard(int NumberOfCards) {
    if (Layout().FreezeCards.empty()) return;
    const int half = NumberOfCards / 2, third = NumberOfCards / 3;
    const LevelEase ease = LevelManipulator::Instance->SelectedEase;
    if (ServerDataConfig::CurrentLevelIndex() == 251)
        FireCardIndex = NumberOfCards - 2;
    else if (ease == LevelEase::Medium || ease == LevelEase::MediumHard)
        FireCardIndex = Random::Range(third, half);
    else if (ease <= LevelEase::EasyMedium || (ease <= LevelEase::SuperHard && Layout().IsScrollableLevel))
        FireCardIndex = Random::Range(half, NumberOfCards - 1);
    else if (ease <= LevelEase::SuperHard)
        FireCardIndex = Random::Range(3, third);
}

// ---- Each card that freezes brings a fire card into the talon ----

void Fires::AwaitFire(Ref<Ice> ice) {
    ice->isFireCardAnimation = true;
    FlipFreezeCardList.Add(ice);
    BoardManager::Instance->Is_Card_Draw = true;
    if (BoardManager::Instance->isLevelLoaded) Run(FreezeCarAnimStart(0.6f));
}

Task<> Fires::StartFreezeAnimation() {
    if (!isFreezrCardAnimCallonce) co_return void(Run(FreezeCarAnimStart(0.6f)));

    constexpr float patience = 8, allBoosters = 12;  // seconds; an earlier fire lets the boosters of the level's start play first
    const auto isFireComing = []() -> bool { return isFreezrCardAnimCallonce; };
    co_await LevelEvents::WaitWhile(isFireComing, patience + allBoosters, [](const std::string& waited) {
        LevelEvents::LogTrouble("StartFreezeAnimation", "freeze card animation running", waited, 1);
    });
    if (!FlipFreezeCardList.empty()) Run(FreezeCarAnimStart(0.6f));
}

Task<> Fires::FreezeCarAnimStart(float WaitForTime) {
    if (isFreezrCardAnimCallonce || Layout().FreezeCards.empty()) co_return;
    const Unrest::Work busy(isFreezrCardAnimCallonce);
    const InputLock quiet;
    co_await Seconds(WaitForTime);
    if (FlipFreezeCardList.empty()) co_return;

    BoardManager& board = *BoardManager::Instance;
    const Ref<Card> first = board.Map_Cards.Find(IsInIce);
    {
        const Unrest::Work inserting(IsFireCardAnimRunning);
        // More may freeze meanwhile, as when the slicer uncovers them.
        while (!FlipFreezeCardList.empty()) co_await BringFire(std::exchange(FlipFreezeCardList, {}));
    }
    board.Is_Card_Draw = false;
    if (first) SpecialTip::ShowOnce("IsFreezeCardIntroduced", "Specials/FreezeTip", first);
    // Without a new fire card the talon may still be empty.
    board.Run(board.CheckDeckCards());
}

Task<> Fires::BringFire(List<Ref<Ice>> frozen) {
    BoardManager& board = *BoardManager::Instance;
    board.Is_Card_Draw = true;
    // After an interruption the fire is there already.
    auto missing = std::ranges::count_if(board.Map_Cards, IsInIce) - std::ranges::count_if(board.Deck_Cards, IsFire) -
                   (isFireSpent ? 0 : std::ranges::count_if(board.Current_Cards, IsFire));
    std::vector<Task<>> arrivals;
    // Not only for these: the last fire may have thawed one of them in place of an older one.
    for (const Ref<Card>& card : board.Map_Cards)
        if (IsInIce(card) && missing-- > 0) arrivals.push_back(AddFireCard(card, static_cast<int>(arrivals.size()) + 1));
    if (!arrivals.empty()) co_await All(std::move(arrivals));
    GameManager::Instance->RemoveCanvasFromWildCard(board.Deck_Parent);
    for (const Ref<Ice>& ice : frozen)
        if (ice) ice->isFireCardAnimation = false;
}

Task<> Fires::AddFireCard(Ref<Card> card, int index) {
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    co_await LetBoostersPlay();
    co_await LetTalonRest();
    if (!card->IsOnTable()) co_return;
    SetFireCard(board.Deck_Cards.Count());
    ZovoraziPlusCards::HideIfShown();
    co_await Seconds(0.5);

    // A new one, since it will be destroyed: a used card may still stand for its slot on the table.
    const Ref<Card> fire = CardsManager::Instance->GetCard(board.Animation_Parent);
    fire->SetCardData(0, 0, 0, 0, 0, 0);
    FireCard::Set_Fire_Card(*fire);
    // They wait side by side above the talon.
    fire->Object().SetWorldPosition(board.Deck_Parent->WorldPosition());
    fire->Object().SetPosition(fire->Object().Position() + Vector3{-112.0f * (index - 1), 165, 0});
    fire->Object().SetScale(0);
    game.AddCanvasInWildCard(fire, 52);
    game.AddCanvasInWildCard(board.Deck_Parent, 51);
    co_await NextFrame();

    AudioManager::Instance->Play_CardDrawClip();
    ScaleTo(fire, 1, 0.5, Ease::OutBack);
    co_await Seconds(0.4 + index * 0.5);

    // Chosen only now: the first waste card may have been drawn meanwhile.
    const int place = PlaceForFire();
    board.InsertIntoTalon(fire, place);
    fire->isCardBeingAddedToTalon = true;
    TalonTray::Instance->DeckResize(board.Deck_Cards.Count());
    Run(fire->Splin_Anim({BoardManager::TalonPlace(place, board.Deck_Cards.Count()), 0}));
    co_await Seconds(0.6);

    fire->isCardBeingAddedToTalon = false;
    board.RearrangeDecks();
    co_await NextFrame();
}

void Fires::FreezeCardUndo() {
    BoardManager& board = *BoardManager::Instance;
    const int place = board.Deck_Cards.IndexWhere(IsFire);
    if (place < 0) return;
    board.TakeFromTalon(place)->Object().SetActive(false);
    board.RearrangeDecks();
    board.Run(board.CheckDeckCards());
}

// ---- A drawn fire card thaws one card, and is gone ----

Task<> Fires::CheckAndUnlockFreezeCard() {
    ProcessConfig::Instance->IsViewing = true;
    co_await RealSeconds(0.4);
    const Ref<Card> frozen = BoardManager::Instance->Map_Cards.Find(IsInIce);
    isFireSpent = true;
    if (!frozen) co_return co_await BurnOut();
    frozen->Get<Ice>()->UnFreezeCard([this] { Run(BurnOut()); });
}

Task<> Fires::BurnOut() {
    BoardManager& board = *BoardManager::Instance;
    UndoManager::Instance->Clear_UndoData();
    const Ref<Card> fire = GameManager::Instance->Head_Card;
    const bool hasWasteCard = board.ConsumeWasteCard();
    isFireSpent = false;
    SceneObject::Destroy(fire->Object());
    board.RearrangeDecks();
    co_await Seconds(0.25);
    if (hasWasteCard) board.EnablePlaying();
    ProcessConfig::Instance->IsViewing = IsFire(GameManager::Instance->Head_Card);  // the next one may have turned up
}
