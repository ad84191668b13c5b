#include "game/cards/Card.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ParticlePoolHelper.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"

// ---- A lock: the waste card that would match opens it, and is gone ----

static void ShowLock(Card& card) {
    if (!card.Lock) {
        card.Lock = card.Wear("Specials/Lock");
        card.LockImage = card.Lock->Get<Image>();
    }
    card.Lock->SetActive(true);
}

void Card::Lock_Card() {
    if (Lock && Lock->IsActive()) return;
    if (!Is_Folded && !isColorCard) {
        ShowLock(*this);
        FadeTo(LockImage, 1, 0.5).From(0.0f);
    }
    Is_CardLocked = true;
    GameStateHelper::UpdateCardInBoard(*this);
}

static void StandStill(Card& card) {
    Finish(&card);  // on a table that scrolls it must not stay behind
    card.Shadow->SetEnabled(false);
    if (!card.Has_DoubleValue) card.Object().SetScale(1);
}

void Card::CardUnlock() {
    GameManager& game = *GameManager::Instance;
    game.LogValidMoveEconomy(this, 0);
    Is_CardLocked = false;
    StandStill(*this);
    BoardManager::Instance->HideShadowOfLastWasteCard();
    if (Lock) Lock->SetActive(false);
    GameStateHelper::UpdateCardInBoard(*this);
    if (!game.IsBonusLevel) GameUIManager::Instance->Show_End_Game_UI();
}

void Card::LockUnlockParticle(Ref<SceneObject> parent) try {
    ParticlePoolHelper::PlayAndReturn(Constants::PoolKeys::PARTICLE_LOCK_UNLOCK, parent->WorldPosition(), parent, 2);
} catch (...) {
    AnalyticsSDK::LogException("Card.LockUnlockParticle.Pool");
}

// ---- A blocker lock: after each move one of its leaves locks another card ----

void Card::BlockerLock_Card() {
    Is_BlockerCardLocked = true;
    Run(BlockerCardLockAnim());
}

Task<> Card::BlockerCardLockAnim() {
    if (!BlockerLock) {
        BlockerLock = Wear("Specials/BlockerLock");
        BlockerLock_1 = BlockerLock->Find("BlockerLock_1")->Get<Image>();
        BlockerLock_2 = BlockerLock->Find("BlockerLock_2")->Get<Image>();
        BlockerLockCounterDisplay = BlockerLock->Find("BlockerLockCounterDisplay");
        Leaves.clear();
        for (SceneObject* leaf : BlockerLock->Find("Leaves")->Children()) Leaves.Add(leaf);
        LeafIndex = 0;
    }
    co_await LockAnim(BlockerLock, BlockerLock_1, BlockerLock_2);
    for (const Ref<SceneObject>& leaf : Leaves) Run(LeafScaleAnim(leaf));
    BlockerLockCounterDisplay->SetScale(0);
    co_await Seconds(0.25);
    BlockerLockCounterDisplay->SetActive(true);
    GameUIManager::Instance->Object_Bounce_Anim(BlockerLockCounterDisplay);
}

static constexpr float FillEachFrame = 0.04f;

Task<> Card::LockAnim(Ref<SceneObject> border, Ref<Image> first, Ref<Image> second) {
    Hold busy(IsLockAnimRunning);
    first->SetAmount(0);
    second->SetAmount(0);
    border->SetActive(true);
    for (Ref<Image> half : {first, second}) {
        for (float amount = 0.01f; amount <= 1; amount += FillEachFrame) {
            half->SetAmount(amount);
            co_await NextFrame();
        }
        half->SetAmount(1);
    }
}

Task<> Card::UnlockAnim(Ref<SceneObject> border, Ref<Image> first, Ref<Image> second) {
    for (Ref<Image> half : {second, first}) {
        for (float amount = 1; amount > 0; amount -= FillEachFrame) {
            half->SetAmount(amount);
            co_await NextFrame();
        }
        half->SetAmount(0);
    }
    border->SetActive(false);
}

Task<> Card::LeafScaleAnim(Ref<SceneObject> leaf) {
    leaf->SetScale(0);
    leaf->SetActive(true);
    co_await ScaleTo(leaf, 1, 0.25);
}

void Card::ChangeBlockerLockCardCount() { GameManager::Instance->BlockOtherCard(this); }

void Card::ConertBlockCardIntoLockCard() {
    Is_BlockerCardLocked = false;
    Is_CardLocked = true;
    ShowLock(*this);
    BlockerLock->SetActive(false);
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::BlockerCardUnlock() {
    Is_BlockerCardLocked = false;
    StandStill(*this);
    Run(UnlockAnim(BlockerLock, BlockerLock_1, BlockerLock_2));
    GameStateHelper::UpdateCardInBoard(*this);
}

// ---- Taps that came while the streak's reward was shown ----

static void LogBlockedTap(std::optional<std::string> kind) {
    LevelEvents::LogMove("blocked",
                         {.phylum = "streak", .analyticsClass = kind, .value3 = GameManager::Instance->Head_Card->GetCardCode()});
}

void Card::LogBlockStreakCardClick() { LogBlockedTap("quick_streak"); }
void Card::LogBlockCardClick() { LogBlockedTap({}); }
