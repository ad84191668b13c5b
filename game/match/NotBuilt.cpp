// Stands in until the match engine is in place.
#include "engine/data/NotBuiltYet.h"
#include "game/match/AIManager.h"
#include "game/match/Easy_LevelManipulator.h"
#include "game/match/GameManager.h"
#include "game/match/Hard_LevelManipulator.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/match/LevelManipulator.h"
#include "game/match/Medium_LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/match/TalonCardManipulation.h"

// Parameter names are commented out, which keeps them readable without unused-parameter warnings.
// A linked program may hold just one definition of a non-inline member, so a body has to leave
// this list once the member is defined elsewhere.
void GameManager::Check_Card(Ref<Card> /*card*/, bool /*isCardSeconRopeCard*/) { NotBuiltYet(); }
void GameManager::LogInvalidMove(Ref<Card> /*card*/) { NotBuiltYet(); }
// The `co_return` makes this a coroutine. Without it the function would run off its end without
// returning a `Task<>`, which is undefined behaviour.
Task<> GameManager::On_Card_Match(Ref<Card> /*card*/) {
    NotBuiltYet();
    co_return;
}
// The handle is taken by value, so the coroutine frame holds its own copy and doesn't depend on
// the caller's variable.
Task<> GameManager::On_Color_Card_Match(Ref<Card> /*card*/) {
    NotBuiltYet();
    co_return;
}
void GameManager::PostCardMatchAction(Ref<Card> /*cardMatched*/) { NotBuiltYet(); }
void GameManager::MoveUsed() { NotBuiltYet(); }
Task<> GameManager::Shake(Ref<SceneObject> /*object*/) {
    NotBuiltYet();
    co_return;
}
void GameManager::OnCardMatchStreakUpdate(Ref<Card> /*card*/) { NotBuiltYet(); }
void GameManager::UpdateMatchStreak(Ref<Card> /*cardMatched*/, bool /*IsDependendCardChecked*/) { NotBuiltYet(); }
// `action` isn't run by this body, so a caller that puts its next step in the callback can't count
// on it. The same goes for `Check_Streak`.
void GameManager::StreakUpdateAnim(std::function<void()> /*action*/) { NotBuiltYet(); }
void GameManager::Check_Streak(std::function<void()> /*action*/) { NotBuiltYet(); }
void GameManager::Update_Streak(Ref<Card> /*currentCard*/, bool /*IsCardLocked*/) { NotBuiltYet(); }
void GameManager::resetStreak() { NotBuiltYet(); }
void GameManager::setStreakDotEnable() { NotBuiltYet(); }
// The result of `NotBuiltYet()` has to convert implicitly to the declared type. Across this list
// that covers optionals, lists, pairs, strings, numbers, enums and structs.
std::optional<std::string> GameManager::GetStreakCode() const { return NotBuiltYet(); }
void GameManager::ShowCardClickRewardAnim(Ref<Card> /*currentCard*/) { NotBuiltYet(); }
void GameManager::Calculate_Posible_Streak() { NotBuiltYet(); }
int GameManager::Get_Highest_Possible_Sequence_Count(Ref<Card> /*card*/) { return NotBuiltYet(); }
// `nonMatchStreaks` is an output, but nothing is written to it here: the caller's list keeps what
// it held before the call.
List<List<CardInfo>> GameManager::GetPossibleStreaks(const Card& /*headCard*/, const List<Ref<Card>>& /*openCards*/,
                                                     List<List<CardInfo>>& /*nonMatchStreaks*/) {
    return NotBuiltYet();
}
CardInfo GameManager::GetCardInfo(const Card& /*card*/) { return NotBuiltYet(); }
bool GameManager::DoesCardInfoMatch(const CardInfo& /*card*/, const CardInfo& /*other*/, int /*target*/) { return NotBuiltYet(); }
std::optional<std::string> GameManager::GetLevelWinAnimationOrder() const { return NotBuiltYet(); }
void GameManager::RefreshIsHintEnabled() { NotBuiltYet(); }
bool GameManager::IsTalonValuesDefined() const { return NotBuiltYet(); }
// The flag and the text both come out of one converted value, so neither is chosen here.
std::pair<bool, std::string> GameManager::ShouldPersonalizedTalonChangeSkipped() const { return NotBuiltYet(); }
bool GameManager::ShouldShowWildCardOption() { return NotBuiltYet(); }
void GameManager::LogValidMoveEconomy(Ref<Card> /*card*/, int /*coinsEarned*/) { NotBuiltYet(); }
void GameManager::Card_Match_Anim(Ref<Card> /*cardObject*/) { NotBuiltYet(); }
// What `NotBuiltYet()` does happens inside the coroutine body, so an exception from it would go to
// the promise of the `Task<>` and not straight to the caller.
Task<> GameManager::OnBoardComplete(Ref<Card> /*card*/) {
    NotBuiltYet();
    co_return;
}
Task<> GameManager::OnGameComplete(Ref<Card> /*card*/) {
    NotBuiltYet();
    co_return;
}
Task<> GameManager::InactiveLastCard(Ref<Card> /*card*/) {
    NotBuiltYet();
    co_return;
}
// The sorting order and the raycast flag have no effect in this body, so calls that differ only in
// these behave alike.
void GameManager::AddCanvas(Ref<SceneObject> /*card*/, int /*sortingOrder*/, bool /*shouldAddRaycast*/) { NotBuiltYet(); }
void GameManager::AddCanvasInCard(Ref<SceneObject> /*card*/, int /*SortingOrder*/) { NotBuiltYet(); }
void GameManager::AddCanvasInWildCard(Ref<SceneObject> /*card*/, int /*SortingOrder*/) { NotBuiltYet(); }
void GameManager::RemoveCanvasFromWildCard(Ref<SceneObject> /*card*/) { NotBuiltYet(); }
void GameManager::RemoveCanvasFromCard(Ref<SceneObject> /*card*/) { NotBuiltYet(); }
void GameManager::RemoveCanvas(Ref<SceneObject> /*Icon*/) { NotBuiltYet(); }
Task<> GameManager::OnReviveCancel(Ref<Card> /*card*/) {
    NotBuiltYet();
    co_return;
}
// `text` isn't handed back from here; the string returned comes from `NotBuiltYet()` alone.
std::string GameManager::TrainStationForLog(std::string /*text*/) const { return NotBuiltYet(); }
// The lifecycle hooks are left empty and don't call `NotBuiltYet()`, so creating, starting,
// pausing or destroying the component doesn't reach it.
void GameManager::OnCreate() {}
void GameManager::OnStart() {}
void GameManager::OnPause(bool /*paused*/) {}
void GameManager::OnDestroy() {}
void GameManager::Accept(Ref<Card> /*card*/) { NotBuiltYet(); }
void GameManager::Refuse(Ref<Card> /*card*/) { NotBuiltYet(); }
void GameManager::LogPersonalizedLevelAnalytics() { NotBuiltYet(); }
void GameManager::LogPersonalizedV3LevelAnalytics() { NotBuiltYet(); }
void GameManager::SendInitialItemsAnalytics() { NotBuiltYet(); }
// The empty `OnPause` above doesn't lead here, so a pause by itself saves nothing through this
// class.
void GameManager::SaveAtPause() { NotBuiltYet(); }
// Two overloads share this name: one takes whole cards, the other bare ranks, and the argument
// types choose. The card version is what `Get_Matching_And_Non_Matching_Card_List` asks about each
// open card, so that sorting depends on it.
bool AIManager::Does_Card_Match(const Card& /*card*/, const Card& /*cardToMatchWith*/) { return NotBuiltYet(); }
bool AIManager::Does_Card_Match(int /*rank*/, int /*rankToMatchWith*/) { return NotBuiltYet(); }
bool AIManager::DoesColorWildCardMatch(const Card& /*colorWildCard*/, const Card& /*other*/) { return NotBuiltYet(); }
bool AIManager::DoesTintCardMatch(const Card& /*tintCard*/, const Card& /*other*/) { return NotBuiltYet(); }
bool AIManager::DoesDoubleCardMatch(const Card& /*card*/, const Card& /*card2*/) { return NotBuiltYet(); }
bool AIManager::DoesDoubleValueTintCardMatch(const Card& /*tintCard*/, const Card& /*other*/) { return NotBuiltYet(); }
bool AIManager::DoesDoubleCardNumberMatch(const Card& /*card*/, const Card& /*card2*/) { return NotBuiltYet(); }
bool AIManager::Does_Color_Card_Match(int /*suit*/, ColorCardTypes /*drape*/) { return NotBuiltYet(); }
bool AIManager::DoesCardTypeMatch(int /*type1*/, int /*type2*/) { return NotBuiltYet(); }
// The list comes back by value, so the caller owns it and may change it freely. The handles in
// such a list still refer to shared cards.
List<Ref<Card>> AIManager::Get_Matching_Cards(const Card& /*waste*/) const { return NotBuiltYet(); }
List<Ref<Card>> AIManager::Get_Matching_Balloon_Cards(const Card& /*waste*/) const { return NotBuiltYet(); }
List<Ref<Card>> AIManager::Get_Matching_Color_Cards(const Card& /*waste*/) const { return NotBuiltYet(); }
bool AIManager::IsMatchAvailableInBoard() const { return NotBuiltYet(); }
bool AIManager::is_head_card_Match_with_map_card(const Card& /*waste*/) const { return NotBuiltYet(); }
bool AIManager::IsWildCardAvailableInBoard() const { return NotBuiltYet(); }
bool AIManager::Check_Match_Posibilities(const Card& /*waste*/) { return NotBuiltYet(); }
void AIManager::Check_Match_ColorCard_Posibilities(const Card& /*waste*/) { NotBuiltYet(); }
int AIManager::GetOpenCardsCount() const { return NotBuiltYet(); }
int AIManager::GetClosedCardsCount() const { return NotBuiltYet(); }
bool AIManager::CanCardBeUsedForPossibleStreaks(const Card& /*card*/) { return NotBuiltYet(); }
// `obstacleCards` isn't assigned here. A caller has to initialise its counter before the call, or
// it would read an indeterminate number afterwards.
List<Ref<Card>> AIManager::GetOpenCardsAtPlayOn(int& /*obstacleCards*/) const { return NotBuiltYet(); }
int AIManager::GetOpenThreadsCount(const Card& /*waste*/) const { return NotBuiltYet(); }
List<Ref<Card>> AIManager::Get_Hint_Card(const Card& /*waste*/, bool /*shouldFindBestMatch*/) const { return NotBuiltYet(); }
// Here the obstacles are a list instead of a count, and it too is left exactly as the caller
// passed it.
List<Ref<Card>> AIManager::GetOpenCardsListAndObstacle(const Card& /*waste*/, List<Ref<Card>>& /*obstacleCards*/) const {
    return NotBuiltYet();
}
void AIManager::Check_Wild_Card_Suggestion() { NotBuiltYet(); }
void AIManager::OnCreate() {}
List<Ref<Card>> AIManager::GetImmediateMatches(const Card& /*waste*/, const List<CardInfo>& /*rest*/,
                                               const List<Ref<Card>>& /*open*/) {
    return NotBuiltYet();
}
void AIManager::LogInvalidMoveFeedback(const std::string& /*codes*/) const { NotBuiltYet(); }
void AIManager::ShowUndoTutorial() const { NotBuiltYet(); }
// Takes no arguments, but still needs its `co_return` to be a coroutine like the other `Task<>`
// members.
Task<> AIManager::Highlight_Wild_Card() {
    NotBuiltYet();
    co_return;
}
// This body moves no ease: `SelectedEase`, `FirstSegmentEase` and the stored attempt number are
// not assigned in it.
void LevelManipulator::SetLevelMode() { NotBuiltYet(); }
void LevelManipulator::SetSegmentEaseForCurrentSegmentInTrainLevel() { NotBuiltYet(); }
void LevelManipulator::Map_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void LevelManipulator::DeckCardManipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void LevelManipulator::FirstTalonCardManipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void LevelManipulator::ManipulationForPlus5(Ref<Card> /*card*/) { NotBuiltYet(); }
// Neither argument is used, so `SelectedEase` isn't changed and the trigger isn't logged by this
// body.
void LevelManipulator::SetTableDifficultyMidGame(LevelEase /*ease*/, const std::string& /*trigger*/) { NotBuiltYet(); }
void LevelManipulator::OnWildCardMistakeManipulate() { NotBuiltYet(); }
int LevelManipulator::PickOverflowLevel() const { return NotBuiltYet(); }
// `nonMatching` is neither emptied nor filled, so a list that is used again would still show its
// earlier cards.
List<Ref<Card>> LevelManipulator::Get_Matching_And_Non_Matching_Card_List(List<Ref<Card>>& /*nonMatching*/,
                                                                          const Card& /*card*/) const {
    return NotBuiltYet();
}
List<int> LevelManipulator::Get_Card_Numbers_List(const List<Ref<Card>>& /*cards*/) { return NotBuiltYet(); }
// Doesn't set `Instance` or fill `Number_Sequence`, so code that relies on either can't take it
// from this hook.
void LevelManipulator::OnCreate() {}
void LevelManipulator::OnDestroy() {}
void LevelManipulator::OnStart() {}
void LevelManipulator::ChooseEase() { NotBuiltYet(); }
void LevelManipulator::OldTalonCardManipulator(Ref<Card> /*card*/) { NotBuiltYet(); }
// `modifier` is passed by reference, for which the forward declaration in the header is enough to
// declare the method.
void LevelManipulator::TalonCardManipulator(Ref<Card> /*card*/, const FirebaseData::TalonModifier& /*modifier*/) {
    NotBuiltYet();
}
// `ease` isn't looked at, so no ease is told apart from another here.
void Easy_LevelManipulator::Map_Manipulation(LevelEase /*ease*/, Ref<Card> /*card*/) { NotBuiltYet(); }
void Easy_LevelManipulator::Deck_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Easy_LevelManipulator::Easy_Map_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
// The rules for medium ease call this and the easy rule above through
// `Easy_LevelManipulator::Instance`. Neither body gives the card a rank.
void Easy_LevelManipulator::Medium_Map_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Easy_LevelManipulator::Easy_Deck_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Easy_LevelManipulator::Map_Best_Match_Card(Ref<Card> /*card*/) { NotBuiltYet(); }
void Easy_LevelManipulator::Set_Best_Matching_For_Card_Draw(Ref<Card> /*card*/) { NotBuiltYet(); }
// Leaves `Instance` unset, though the medium rules reach this class through it.
void Easy_LevelManipulator::OnCreate() {}
void Medium_LevelManipulator::Map_Manipulation(LevelEase /*ease*/, Ref<Card> /*card*/) { NotBuiltYet(); }
void Medium_LevelManipulator::Deck_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Medium_LevelManipulator::Easy_Map_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Medium_LevelManipulator::Hard_Map_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Medium_LevelManipulator::Easy_Deck_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Medium_LevelManipulator::Hard_Deck_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Medium_LevelManipulator::Map_Random_Match_Card(Ref<Card> /*card*/) { NotBuiltYet(); }
void Medium_LevelManipulator::Set_Random_Matching_For_Card_Draw(Ref<Card> /*card*/) { NotBuiltYet(); }
void Medium_LevelManipulator::OnCreate() {}
void Hard_LevelManipulator::Map_Manipulation(LevelEase /*ease*/, Ref<Card> /*card*/) { NotBuiltYet(); }
void Hard_LevelManipulator::Deck_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
// `Medium` ease arrives here for turned cards, and at `Easy_Deck_Card_Manipulation` for drawn
// ones.
void Hard_LevelManipulator::Easy_Map_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Hard_LevelManipulator::Medium_Map_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Hard_LevelManipulator::Hard_Map_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Hard_LevelManipulator::Easy_Deck_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Hard_LevelManipulator::Medium_Deck_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Hard_LevelManipulator::Hard_Deck_Card_Manipulation(Ref<Card> /*card*/) { NotBuiltYet(); }
void Hard_LevelManipulator::Map_Non_Matching_Card(Ref<Card> /*card*/) { NotBuiltYet(); }
void Hard_LevelManipulator::Check_Duplication(Ref<Card> /*card*/) { NotBuiltYet(); }
void Hard_LevelManipulator::Set_Not_Matching_For_Card_Draw(Ref<Card> /*card*/) { NotBuiltYet(); }
List<int> Hard_LevelManipulator::Get_Map_Card_Numbers() const { return NotBuiltYet(); }
// `candidates` is a copy, so the list could be sorted or thinned out inside without touching the
// caller's.
int Hard_LevelManipulator::Get_Non_Matching_Number(List<int> /*candidates*/) const { return NotBuiltYet(); }
void Hard_LevelManipulator::OnCreate() {}
void TalonCardManipulation::SetNonMatchingCard(Ref<Card> /*card*/) { NotBuiltYet(); }
void TalonCardManipulation::SetRandomMatchingCard(Ref<Card> /*card*/, float /*karmaResetMultiple*/) { NotBuiltYet(); }
void TalonCardManipulation::SetBestMatchingCard(Ref<Card> /*card*/, float /*karmaResetMultiple*/) { NotBuiltYet(); }
// The multiple is ignored, so no value of it, zero included, makes a difference in this body.
void TalonCardManipulation::ResetKarmaCount(float /*karmaResetMultiple*/) { NotBuiltYet(); }
void TalonCardManipulation::OnCreate() {}
// Matches the empty `OnCreate`: nothing is acquired there, so nothing has to be released here.
void TalonCardManipulation::OnDestroy() {}
void TalonCardManipulation::ChangeNonMatchCards(int /*by*/) { NotBuiltYet(); }
void TalonCardManipulation::ManipulateKarma(Ref<Card> /*card*/) { NotBuiltYet(); }
void TalonCardManipulation::RollKarma(Ref<Card> /*card*/, const FirebaseData::TalonKarma& /*entry*/) { NotBuiltYet(); }
int PlayingScore::GetCardMatchCoinCount(int /*needIncremented*/) { return NotBuiltYet(); }
// The coin, star and trophy methods below have the same shape: no total is changed and `count`
// isn't checked, whether zero or negative.
void PlayingScore::AddMistake() { NotBuiltYet(); }
void PlayingScore::AddCoins(int /*count*/) { NotBuiltYet(); }
void PlayingScore::DeductCoins(int /*count*/) { NotBuiltYet(); }
void PlayingScore::AddCoinsSilently(int /*count*/) { NotBuiltYet(); }
void PlayingScore::AddStars(int /*count*/) { NotBuiltYet(); }
void PlayingScore::DeductStar(int /*count*/) { NotBuiltYet(); }
void PlayingScore::AddTrophy(int /*count*/) { NotBuiltYet(); }
void PlayingScore::OnCreate() {}
void PlayingScore::OnStart() {}
// The bodies above don't call this themselves, so no change of score leads to it from here.
void PlayingScore::Notify() { NotBuiltYet(); }
LevelDifficulty LevelDifficultyIndicator::GetLevelDifficulty() { return NotBuiltYet(); }
// The castle and league tests in `LevelManipulator.cpp` use this overload with an explicit level,
// and compare the result with `BONUS` before they allow a harder ease.
LevelDifficulty LevelDifficultyIndicator::GetLevelDifficulty(int /*levelNumber*/) { return NotBuiltYet(); }
int LevelDifficultyIndicator::GetLevelDifficultyMultyRewardMultiplier(LevelDifficulty /*levelDifficulty*/) {
    return NotBuiltYet();
}
// An `int` argument selects this overload by exact match, and a `LevelDifficulty` selects the one
// above, so a level number and a difficulty aren't confused.
int LevelDifficultyIndicator::GetLevelDifficultyMultyRewardMultiplier(int /*currentLevel*/) { return NotBuiltYet(); }
