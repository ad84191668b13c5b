#include <fmt/format.h>

#include <charconv>

#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/LevelMapData.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/LastLevel.h"
#include "game/dashboard/levelstart/BeforeLevel.h"
#include "game/dashboard/teasers/EventTeasers.h"
#include "game/events/davi/CoinHarvestUI.h"
#include "game/events/endlesstreasures/EndlessTreasuresThemeManager.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/localization/LocalizationData.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/LogData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardController.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

COMPONENT(DashboardUI, UpdateCurrentLevel);

// ---- The bars fade ----

static constexpr double FadeSeconds = 0.4, SlideSeconds = 0.25;

// An earlier fade must not end after this one, and undo it.
static Tween Fade(const Ref<Fading>& what, float alpha) {
    Stop(what);
    return FadeTo(what, alpha, FadeSeconds, Ease::InSine);
}

static void ShowTreasuresIcon(bool isShown) {
    const auto& treasures = EndlessTreasuresThemeManager::Instance;
    if (treasures && treasures->IconUIObject) treasures->IconUIObject->SetActive(isShown);
}

static void FadeDog(bool isShown) {
    const Ref<CoinHarvestUI> dog = CoinHarvestUI::Instance;
    if (!dog) return;
    Fade(dog->TimerTextCanvargroup, isShown);
    dog->ButtonHarvestIcon->SetInteractable(false);
    Fade(dog->DogIconFade, isShown).Then([dog, isShown] { dog->ButtonHarvestIcon->SetInteractable(isShown); });
}

void DashboardUI::FadeIn(bool /*HasCoins*/) {
    Teasers->EnableEventIconParentsIfApplicable();
    ShowTreasuresIcon(true);
    Fade(Headers->Get<FadeGroup>(), 1).Then([this] {
        if (Coins->Parent() != Headers) Coins->SetParent(Headers);
        ZovoraziBoosters::Instance->Enable2xEffects();
        Teasers->EnableEventIconParentsIfApplicable();
    });
    MoveTo(CoinButton, {ExperimentHelper::IsLivesApplicable() ? 325.f : 250.f, Keep}, SlideSeconds);
    Fade(Footers->Get<FadeGroup>(), 1);
    FadeDog(true);
}

void DashboardUI::FadeOut(bool HasCoins) {
    ZovoraziBoosters::Instance->Disable2xEffects();
    if (!HasCoins) Coins->SetParent(Headers->Parent());
    ShowTreasuresIcon(false);
    Run(EventTeasers::HideKlEventButton());
    Fade(Headers->Get<FadeGroup>(), 0).Then([this] { Teasers->HideEventIconParents(); });
    // Below the profile's level the header has moved the coins into its place.
    MoveTo(CoinButton, {135 - Coins->Position().x, Keep}, SlideSeconds);
    Fade(Footers->Get<FadeGroup>(), 0);
    FadeDog(false);
}

// ---- The counters ----

static std::string AsCoins(int coins) { return Money::ToMoney(coins, MoneyFormatSeperator::Comma); }
static std::string AsStars(int stars) { return std::to_string(stars); }

// An earlier, longer count would end last and leave its old total.
static void Count(const Ref<Text>& label, int& shown, int total, double seconds, std::string (*written)(int)) {
    const auto show = [label, &shown, written](double value) { label->SetText(written(shown = static_cast<int>(value))); };
    Stop(label);
    if (seconds <= 0) return show(total);
    CountTo(label, shown, total, seconds, show, Ease::InSine);
}

void DashboardUI::ShowTotals() {
    TotalTrophies = ServerDataConfig::TotalTrophies();
    Count(CoinText, TotalCoins, ServerDataConfig::TotalCoins() - Payment::CoinsOnTheirWay(), 0, AsCoins);
    Count(StarText, TotalStars, ServerDataConfig::TotalStars() - RewardController::StarsOnTheirWay(), 0, AsStars);
}

void DashboardUI::ScoreUpdated(int CoinCount, int StarCount, int /*TroffeCount*/, float coinDuration) {
    Count(CoinText, TotalCoins, CoinCount - Payment::CoinsOnTheirWay(), coinDuration, AsCoins);
    Count(StarText, TotalStars, StarCount - RewardController::StarsOnTheirWay(), 0.05, AsStars);
}

// ---- The coins stay in sight above the store ----

static constexpr int AboveStore = 26;

void DashboardUI::OnCoinInStore(int SortOrder) {
    if (!CoinButton->IsInteractable()) return;
    CoinCanvas->SetLayer(Constants::Layers::UI);
    CoinCanvas->SetOrder(CoinCanvas->Order() + SortOrder + AboveStore);
    Stop(CoinPurchaseIcon);
    CoinPurchaseIcon->SetActive(false);
    CoinButton->SetInteractable(false);
    FadeOut(false);  // which also slides the counter to the edge
}

void DashboardUI::CloseCoinInStore(int SortOrder) {
    if (CoinButton->IsInteractable()) return;
    CoinCanvas->SetLayer(Constants::Layers::DEFAULT);
    CoinCanvas->SetOrder(CoinCanvas->Order() - SortOrder - AboveStore);
    CoinPurchaseIcon->SetActive(true);
    ScaleTo(CoinPurchaseIcon, 1, 0.5, Ease::OutBack).From(0.0f);
    CoinButton->SetInteractable(true);
    FadeIn(false);
}

// ---- The level button ----

std::string DashboardUI::GetLevelHeaderText() try {
    using namespace ServerDataConfig;
    const bool isInLeague = IsVezavOrerezRunning();
    return fmt::format("{} {}", LocalizationData::GetLocalizedString(isInLeague ? Localize::ROUND_TEXT : Localize::LEVEL_TEXT),
                       isInLeague ? CurrentVezavOrerezRoundIndex() : CurrentLevelIndex());
} catch (...) {
    AnalyticsSDK::LogException("DashboardUI.GetLevelHeaderText");
    return "";
}

void DashboardUI::RefreshLevelHeaderUI() try {
    UpdateLevelButtonTextUI();
    const std::string header = GetLevelHeaderText();
    LevelCountText->SetText(header);
    BeforeLevel::Instance->LevelCountPopupText->SetText(header);
} catch (...) {
    AnalyticsSDK::LogException("DashboardUI.RefreshLevelHeaderUI");
}

static bool DoesLeagueGoOn() try {
    if (VezavOrerezEventController::IsUserEligibleForEventByData()) return true;
    const Shared<VezavOrerezEvent> league = VezavOrerezEventController::GetEventFromAllEvents();
    return league && league->GetEventUnlockLevel() == -1;
} catch (...) {
    AnalyticsSDK::LogException("DashboardUI.UpdateLevelButtonTextUI");
    return false;
}

void DashboardUI::UpdateLevelButtonTextUI() {
    const bool hasLevel = !HasPlayedAllLevels() || DoesLeagueGoOn();
    LevelNumberTextUI->SetActive(hasLevel);
    LevelComingSoonTextUI->SetActive(!hasLevel);
}

void DashboardUI::UpdateCurrentLevel() {
    const std::string& typed = LoadingLevelText->Value();
    int level = 0;
    const auto [end, fault] = std::from_chars(typed.data(), typed.data() + typed.size(), level);
    const bool isLevel = fault == std::errc() && end == typed.data() + typed.size() && level >= 1 && level <= LastLevel + 1;
    if (!isLevel || !LogData::IsInternalUser()) return;

    ServerDataConfig::ServerData& record = *ServerDataConfig::Data();
    record.ConstantData->CurrentLevelIndex = level;
    LevelDifficultyIndicator::Instance->UpdateDashboardDifficultyIndicator();
    LevelMapData::Instance->LoadMapData(ServerDataConfig::CurrentLoadLevelIndex(), -1);
    record.CurrentData->TurnToNextLevel();
    RefreshLevelHeaderUI();
    Preferences::SetInt(Constants::PlayerPrefsKeys::KENNEL::SHOULD_SHOW_USER_LEVEL_PROGRESS, 1);
}
