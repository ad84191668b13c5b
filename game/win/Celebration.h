#pragma once

#include <optional>
#include <string>

#include "engine/data/Enum.h"
#include "engine/scene/Component.h"
#include "game/screens/Animating.h"
#include "game/win/GameWinType.h"

class Animator;
class Card;
class Text;
enum class Localize;

// How far the celebration has come.
ENUM(LevelWinAnimationSequence, NONE, TALON_TO_CLUTCH, TALON_TO_TEXT, FIREWORKS, SHOW_LEVEL_REWARD_POPUP, STAR_APPEAR,
     CLUTCH_TO_POPUP, COIN_FALL_TEXT_TO_CLUTCH, LEVEL_DIFFICULTY_REWARD_TO_CLUTCH, NEXT_BUTTON_APPEAR)

// How a won level is celebrated, from the last card to the popup: the talon turns into coins, then come the title, fireworks,
// trumpets and the king. The player can skip it at any moment.
class Celebration : public Component {
public:
    static inline Ref<Celebration> Instance;

    // `card`: the last one, which is still on its way, or none
    Task<> OnGameComplete(Ref<Card> card);
    void On_Game_Win();
    bool IsOn() const { return isOn_.has_value(); }

    LevelWinAnimationSequence levelWinAnimationSequence = LevelWinAnimationSequence::NONE;
    std::optional<std::string> GetLevelWinAnimationOrder() const;  // for analytics

    // ---- The title says how the level was won: one for each GameWinType ----

    GameWinType GetWinType() const { return _gameWinType; }
    void ShowLevelWinText(bool isAnimated = false);
    void ShakeTitle();

    // ---- A tap anywhere skips it, or leads on: Celebration.Skip.cpp ----

    Ref<SceneObject> TapToSkip = InScene("TapToSkip");
    void OfferTap(Localize words);
    void OnTapToSkipClick();

    void LetKingLeave();
    void DisableLevelWinUI();

private:
    void OnCreate() override { Instance = this; }

    void DimTable();
    Task<> InactiveLastCard(Ref<Card> card);
    void PayTalonCard(Ref<Card> card, int value);
    Task<> DeckCardRewardAnim();
    Task<> GameComplete();
    Task<> Celebrate();

    void ShowLevelWinTextAnimation();
    GameWinType ChooseWinType() const;

    void SkipDogPuzzle(bool wasShown);
    Task<> SkipWinAnimation();
    void ShowEnd();

    Ref<SceneObject> LevelWinCompletedTextAnimation = InScene("LevelWinCompletedTextAnimation");
    Ref<SceneObject> VozudWinAnim = InScene("VozudWinAnim"), SuperWinAnim = InScene("SuperWinAnim");
    Ref<SceneObject> ThrillingWinAnim = InScene("ThrillingWinAnim"), FlawlessWinAnim = InScene("FlawlessWinAnim");
    Ref<SceneObject> JackpotWinAnim = InScene("JackpotWinAnim");
    Ref<SceneObject> LevelWinCompletedFireWork = InScene("LevelWinCompletedFireWork"), TrumpetAnim = InScene("TrumpetAnim");
    Ref<Animator> LevelWinCompletedKingAnimator = InScene("LevelWinCompletedKingAnimation");
    Ref<Text> TapToSkipText = InScene("TapToSkipText");

    GameWinType _gameWinType = GameWinType::VOZUD;
    Running payingTalon_;
    std::optional<Animating> isOn_;  // until the level is left
};
