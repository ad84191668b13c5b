#include <fmt/format.h>

#include <algorithm>
#include <random>
#include <set>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/Journey.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/time/Clock.h"
#include "engine/time/Wait.h"
#include "engine/ui/Taps.h"
#include "game/ads/AdManager.h"
#include "game/areas/TaskController.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/developer/HintPlayer.h"
#include "game/developer/Words.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventUserProgress.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/movienight/MovieNightEventUserProgress.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/trainrace/TrainRaceEventUserProgress.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/experiments/StorePack.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/meta/lives/NoLivesPopup.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/remoteconfig/LevelDifficulty.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/Booster.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreUI.h"

// `live`: days of a person who plays for about twenty minutes each.

namespace {

using Words::TapIfReachable;

constexpr double Reaction = 0.3;  // seconds
constexpr int SittingHours[] = {8, 13, 20}, WinsOfASitting = 2, LossesOfASitting = 4;

using ServerDataConfig::Player;
const FirebaseData::EventUserProgressCollection& Events() { return *Player().UserEventProgressList; }

// ---- What is noted ----

// What a day has brought and cost. It looks as often as the person does.
class Day {
public:
    void Look() {
        if (!ServerDataConfig::IsGameActive()) return;
        const int coins = ServerDataConfig::TotalCoins();
        if (hasLooked_) (coins > coins_ ? earned_ : spent_) += std::abs(coins - coins_);
        coins_ = coins;
        fewestCoins_ = std::min(fewestCoins_, coins);

        // In the league a win leaves the player's level as it is.
        const int64_t won = Player().LastLevelCompletedAt;
        if (std::exchange(lastWin_, won) != won && hasLooked_) ++Wins;
        const int retries = ServerDataConfig::CurrentLevelRetries();  // a win starts them anew
        if (retries > std::exchange(retries_, retries) && hasLooked_) ++Losses;
        const std::set<std::string> finished = Finished();
        if (hasLooked_)
            for (const std::string& event : finished)
                if (!finished_.contains(event)) news_ += " " + event;
        finished_ = finished;
        hasLooked_ = true;
    }

    std::string Text() const {
        const auto owned = [](const Shared<ServerDataConfig::PowersData>& power) { return power ? power->Counts : 0; };
        const auto& castle = *ServerDataConfig::GetAreaData();
        std::string text = fmt::format(
            "{} level {} won {} lost {} coins {} (+{} -{}, least {}) undo {} wild {} five {} dice {} slicer {} windmill {} "
            "lives {} stars {} area {}.{}",
            DateTime::Now().ToText("yyyy-MM-dd"), ServerDataConfig::CurrentLevelIndex(), Wins, Losses, coins_, earned_, spent_,
            fewestCoins_, owned(ServerDataConfig::UndoData()), owned(ServerDataConfig::WildCardData()),
            owned(ServerDataConfig::ExtraCardData()), owned(ServerDataConfig::DiceData()),
            owned(ServerDataConfig::CrumpledData()), owned(ServerDataConfig::WindMillCardData()),
            ServerDataConfig::GetLivesData()->Lives, ServerDataConfig::TotalStars(), castle.CurrentAreaUnlockedIndex,
            castle.AreaProgressData ? castle.AreaProgressData->TaskData.Count() : 0);
        const auto& events = Events();
        const auto add = [&](const char* name, int progress) { text += fmt::format(" {} {}", name, progress); };
        if (const auto& one = events.ZuziruzUzazu) add("ladder", one->GetLastCompletedMilestoneOrder());
        if (const auto& one = events.SkyDash) add("skydash", one->NumberOfMilestonesCompleted());
        if (const auto& one = events.MonthlyPass) add("pass", one->NumberOfMilestonesCompleted());
        if (const auto& one = events.StampCollection) add("stamps", one->CurrentCollectedStamps);
        if (const auto& one = events.JigsawPuzzle) add("jigsaw", one->CurrentPuzzleIndex);
        if (const auto& one = events.TrainRace) add("trains", one->WinCount);
        if (const auto& one = events.EndlessTreasures) add("treasures", one->CurrentRewardOrder);
        if (const auto& one = events.MovieNight) add("movie", one->CurrentRewardOrder);
        if (const auto& one = events.VezavOrerez) add("shields", one->ShieldCount);
        return news_.empty() ? text : text + " finished" + news_;
    }

    int Wins = 0, Losses = 0;

private:
    static std::set<std::string> Finished() {
        const auto& events = Events();
        std::set<std::string> all;
        if (events.ZuziruzUzazu && events.ZuziruzUzazu->IsEventCompleted) all.insert("ladder");
        if (events.SkyDash && (events.SkyDash->HasCollectedAllRewards || events.SkyDash->IsXLVersionRunning))
            all.insert("skydash");
        if (events.MonthlyPass && events.MonthlyPass->HasUserCompletedAllMilestones()) all.insert("pass");
        if (events.StampCollection && events.StampCollection->HasCompletedAllPacks) all.insert("stamps");
        if (events.JigsawPuzzle && events.JigsawPuzzle->WasWeekCompleted()) all.insert("jigsaw");
        if (events.TrainRace && events.TrainRace->CooldownType == 2) all.insert("trainrace");
        if (events.ZerirarCastle && events.ZerirarCastle->HasUserWonEvent) all.insert("climb");
        return all;
    }

    bool hasLooked_ = false;
    int coins_ = 0, earned_ = 0, spent_ = 0, fewestCoins_ = 1'000'000'000, retries_ = 0;
    int64_t lastWin_ = 0;
    std::set<std::string> finished_;
    std::string news_;
};

// ---- What the person does ----

class Person {
public:
    Person(bool buys, int day) : buys_(buys), day_(day), whims_(unsigned(day)) {}

    Task<> Sit() {
        isOutOfLives_ = false;
        co_await GoHome();
        co_await LookAround();
        if (buys_ && std::exchange(isNewDay_, false)) co_await GoShopping();
        co_await PlayLevels();
        co_await Words::BuildWithOwnStars();
        Today.Look();
    }

    Day Today;

private:
    // One tap on what the person has an opinion about, or else on what stands in the way.
    Task<> Step(const std::function<void()>& walk) {
        Today.Look();
        if (!Decide() && !TapFittingCard()) walk();
        co_await RealSeconds(Reaction);
    }

    Task<> GoHome() {
        const std::function<void()> walk = Words::Walk(false, true);
        const double start = Clock::RealNow();
        for (int rested = 0; rested < 4;) {
            rested = Words::IsAtHome() ? rested + 1 : 0;
            rested ? co_await RealSeconds(Reaction) : co_await Step(walk);
            if (Clock::RealNow() - start > 600) throw std::runtime_error("the game doesn't come to rest");
        }
    }

    Task<> PlayLevels() {
        const std::function<void()> walk = Words::Walk(true, true);
        const int wins = Today.Wins + WinsOfASitting, losses = Today.Losses + LossesOfASitting;
        const double start = Clock::RealNow();
        while (Today.Wins < wins && Today.Losses < losses && !isOutOfLives_) {
            co_await Step(walk);
            if (Clock::RealNow() - start > 3600) throw std::runtime_error("the levels take for ever");
        }
        co_await GoHome();
    }

    Task<> LookAround() {
        if (const auto& puzzles = Player().DaviDailyPuzzleProgress) co_await HelpDog(puzzles->CurrentLevel);
        for (const char* icon :
             {"SpinBtn", "HarvestIcon", "DailyBonusButton", "VozudChallengeIcon", "ZerirarCastleIcon", "SkyDashIcon",
              "MonthlyPassIcon/Button", "JigsawIcon", "TrainRaceIcon", "EndlessTreasuresIcon", "MovieNightIcon"})
            co_await LookInto(icon);
    }

    // Takes whatever the icon's screen gives, until that shows nothing more for a while.
    Task<> LookInto(const char* icon) {
        constexpr int longEnough = 8;
        if (!Words::IsAtHome() || !TapIfReachable(icon)) co_return;
        isTooDear_ = false;
        for (int idle = 0, taps = 0; idle < longEnough && taps < 1000; ++taps) {
            co_await RealSeconds(Reaction);
            Today.Look();
            // An advert plays, or the next of the movie night is being loaded.
            const bool isWatching =
                Words::IsInSight("SkipAdBtn") || (Words::IsInSight("MovieNightPopup") && !AdManager::IsRewardedEnable());
            idle = isWatching || Decide() || Words::TapOnward() || TakeGift() ? 0 : idle + 1;
        }
        co_await GoHome();
    }

    // The puzzle of the day, which may take a few tries.
    Task<> HelpDog(int puzzle) {
        const std::function<void()> walk = Words::Walk(false, false);
        if (!TapIfReachable("DailyPuzzleEventIcon")) co_return;
        const double start = Clock::RealNow();
        for (int retries = 0; Player().DaviDailyPuzzleProgress->CurrentLevel == puzzle && Clock::RealNow() - start < 600;) {
            co_await RealSeconds(Reaction);
            if (TapIfReachable("DaviRetryButton") && ++retries > 3) break;
            if (!TapIfReachable("SolveButton")) co_await Step(walk);
            if (Words::IsAtHome()) break;
        }
        co_await GoHome();
    }

    // Nobody counts ahead all the time: then any card that fits will do.
    bool TapFittingCard() {
        const Ref<Card> best = HintPlayer::NextCard();
        if (!best) return false;
        if (!best->IsOnTable()) return TapMirror();
        if (whims_() % 2) return false;
        const List<Ref<Card>> fitting = AIManager::Instance->Get_Hint_Card(*GameManager::Instance->Head_Card, false);
        return Tap(*fitting[int(whims_() % fitting.size())]);
    }

    // The hints know no way on where only mirrors are left: one has to become a plain card.
    static bool TapMirror() {
        const List<Ref<Card>>& table = BoardManager::Instance->Map_Cards;
        const auto isOpen = [](const Ref<Card>& card) { return AIManager::IsOpen(*card); };
        const auto isMirror = [](const Ref<Card>& card) { return Mirror::IsAtWork(*card) && !card->IsAnyWildCard(); };
        const Ref<Card> mirror = table.Find([&](const Ref<Card>& card) { return isOpen(card) && isMirror(card); });
        return mirror && std::ranges::all_of(table, [&](const Ref<Card>& card) { return !isOpen(card) || isMirror(card); }) &&
               Tap(*mirror);
    }

    static bool Tap(const Card& card) {
        const Vector2 place = card.Object().ToWorld({});
        if (!Taps::WouldReach(card.Object(), place)) return false;
        Input::Tap(place);
        return true;
    }

    // ---- Decisions; each tells whether something was tapped ----

    bool Decide() { return AnswerPrice() || AnswerNoLives() || AnswerOfferToPlayOn() || ChooseBooster() || TakeOffer(); }

    // Who has tapped a thing once doesn't try again before another screen has come.
    bool TapOnce(const std::string& name) {
        const Ref<SceneObject> top = StackExtension::IsNullable() ? nullptr : StackManager::Instance->PeekScreen();
        if (top != lastScreen_) lastScreen_ = top, tapped_.clear();
        return !tapped_.contains(name) && TapIfReachable(name) && tapped_.insert(name).second;
    }

    bool AnswerPrice() {
        if (buys_) return TapIfReachable("Pay");
        if (!Words::IsInSight("Answer") || !Journey::Find("Pay")) return false;
        return isTooDear_ = TapIfReachable("Cancel");
    }

    bool AnswerNoLives() {
        const Ref<NoLivesPopup> offer = LivesFeature::Instance ? LivesFeature::Instance->NoLivesPopup_ : nullptr;
        if (!offer || !offer->IsOpen() || ServerDataConfig::GetLivesData()->Lives > 0) return false;
        if (ServerDataConfig::TotalCoins() > 6000 && TapOnce("RefillButton")) return true;
        if (AdManager::IsRewardedEnable() && TapOnce("WatchAdsButton")) return true;
        if (!TapIfReachable("NoLivesPopup/CloseBtn")) return false;
        return isOutOfLives_ = true;
    }

    // Worth it while few cards are left on the table; the richer the person, the more readily they pay.
    bool AnswerOfferToPlayOn() {
        const Ref<PlayOnOffer>& offer = PlayOnOffer::Instance;
        if (!offer || !offer->WantToContinueCanvas || !offer->WantToContinueCanvas->IsActiveInScene()) return false;
        const int cards = BoardManager::Instance->GetMapCardCount();
        if (buys_ && TapOnce("Fail_Offer_Parent/PurchaseButton")) return true;
        if (cards > 10) return false;
        if (AdManager::IsRewardedEnable() && TapOnce("WatchAdButton")) return true;
        const bool isOwned = ZovoraziPlusCards::CurrentCount() > 0;
        const bool isWorthIt = GameManager::Instance->Plus5CardCount < 2 &&
                               ServerDataConfig::TotalCoins() > cards * ZovoraziPlusCards::CurrentCost();
        return TapOnce("WildCardButton") || ((isOwned || isWorthIt) && TapOnce("Plus5Button"));
    }

    // For a hard level, or one that was lost before; the rich take some along every time. Who has coins to spare buys new ones.
    bool ChooseBooster() {
        if (Words::IsInSight("LocalBuyButton")) return TapIfReachable("LocalBuyButton"), true;
        if (!Words::IsInSight("BoostersGroup")) return false;
        const int level = ServerDataConfig::CurrentLevelIndex();
        const auto& levels = *FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData->LevelDifficulty;
        const int coins = ServerDataConfig::TotalCoins();
        const bool isHard = levels.IsHardLevel(level) || levels.IsSuperHardLevel(level);
        if (!isHard && ServerDataConfig::CurrentLevelRetries() < 1 && coins < 15'000) return false;
        return std::ranges::any_of(Booster::All(), [&](const Booster& booster) {
            return (booster.IsUsable() || coins > 5000) && booster.IsUnlocked() && !booster.IsSelected() &&
                   TapOnce(std::string(NameOf(booster.Kind)));
        });
    }

    bool TakeOffer() {
        return buys_ && StoreUI::Instance && !StoreUI::Instance->Store->IsActiveInScene() && TapOnce("PurchaseButton");
    }

    bool TakeGift() {
        for (const char* name : {"FreeSpinBtn", "GiftBtn", "PillarClaimBtn", "ClaimButton", "PlayXlBtn", "StartBtn"})
            if (TapIfReachable(name)) return true;
        if (TapOnce("Feed") || (AdManager::IsRewardedEnable() && TapOnce("AdSpinBtn"))) return true;
        return TakePack() || UncoverPiece();
    }

    // Of the treasure trail or the movie night: all but the next one are locked.
    bool TakePack() const {
        if (isTooDear_ || !Words::IsInSight("TakeBtn")) return false;
        for (int pack = 1; pack <= 6; ++pack)
            if (const std::string name = fmt::format("Pack{}/", pack);
                !Journey::Find(name + "Lock") && TapIfReachable(name + "TakeBtn"))
                return true;
        return false;
    }

    static bool UncoverPiece() {
        const auto& jigsaw = Events().JigsawPuzzle;
        if (!jigsaw || jigsaw->AvailablePuzzleTokens < 1) return false;
        const auto& rows = jigsaw->CurrentPuzzleProgress;
        for (int row = 0; row < rows.Count(); ++row)
            for (int column = 0; column < rows[row].Count(); ++column)
                if (rows[row][column] == 0 && TapIfReachable(fmt::format("Piece{}x{}", row + 1, column + 1))) return true;
        return false;
    }

    // Each pack once, every day another.
    Task<> GoShopping() {
        const List<StorePack> packs = StoreConfig::Packs();
        if (!packs.Has(day_) || !Words::IsAtHome() || !TapIfReachable("ShopBtn")) co_return;
        co_await Seconds(1.5);
        TapIfReachable("MoreButton");
        const std::string button = packs[day_].id + "/PurchaseButton";
        for (int turns = 0; turns < 30 && !TapIfReachable(button); ++turns) {
            Input::Add({.kind = InputEvent::Kind::Scroll, .at = {0, 0}, .by = {0, -1}});
            co_await RealSeconds(Reaction);
        }
        co_await RealSeconds(2);
        co_await GoHome();
    }

    bool buys_;
    int day_;
    std::mt19937 whims_;  // its own, so that the game's luck stays what it is
    bool isNewDay_ = true, isOutOfLives_ = false, isTooDear_ = false;
    Ref<SceneObject> lastScreen_;
    std::set<std::string> tapped_;
};

// The game lies there until that hour comes again.
TimeSpan UntilHour(int hour) {
    const DateTime now = DateTime::Now();
    const DateTime then = now.Date().AddHours(hour);
    return (then > now ? then : then.AddDays(1)) - now;
}

}

// `live 30 buying 12`: twelve days were before. Each night the system ends the game.
static Task<> Live(std::string line) {
    const int days = std::stoi(Journey::TakeWord(line));
    const bool buys = line.starts_with("buying");
    if (buys) Journey::TakeWord(line);
    const int day = line.empty() ? 0 : std::stoi(Journey::TakeWord(line));
    if (!line.empty()) throw std::runtime_error("\"" + line + "\" is too much");

    Person person(buys, day);
    for (const int hour : SittingHours) {
        if (hour != SittingHours[0]) Engine::BeAway(UntilHour(hour));
        co_await person.Sit();
    }
    Journey::Note(person.Today.Text());
    Engine::Pause(true);
    Device::PassBy(UntilHour(SittingHours[0]));
    Journey::StartAgain(days > 1 ? fmt::format("live {}{} {}", days - 1, buys ? " buying" : "", day + 1) : "");
}
static const bool isWordKnown = (Journey::Register("live", Live), true);
