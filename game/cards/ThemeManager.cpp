#include "game/cards/ThemeManager.h"

#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/match/GameManager.h"

COMPONENT(ThemeManager);

namespace {

bool IsRed(int type) { return type == 1 || type == 2; }
bool IsBonusLevel() { return GameManager::Instance && GameManager::Instance->IsBonusLevel; }

}

const std::string& ThemeManager::GetCardSprite(int type, int rank) const {
    try {
        switch (type) {
            case 1: return Current().Diamonds[rank - 1];
            case 2: return Current().Hearts[rank - 1];
            case 3: return Current().Clubs[rank - 1];
            case 4: return Get_Wild_Card(WildCardType::Regular);
            case 5: return Current().FireCard;
            default: return Current().Spades[rank - 1];
        }
    } catch (...) {
        AnalyticsSDK::LogException("ThemeManager.GetCardSprite", std::to_string(type), std::to_string(rank - 1),
                                   std::to_string(Themes.Count()), Current_Theme_Index);
        const List<std::string>& spades = Themes.front().Spades;
        return spades.Has(rank - 1) ? spades[rank - 1] : Themes.front().Card_Back;
    }
}

const std::string& ThemeManager::Get_Wild_Card(WildCardType wildCardType) const {
    switch (wildCardType) {
        case WildCardType::Black: return Current().BlackWildCard;
        case WildCardType::Red: return Current().RedWildCard;
        default: return Current().Wild_Card;
    }
}

const std::string& ThemeManager::GetTintCardSprite(int type, int rank) const {
    return (IsRed(type) ? Current().TintRed : Current().TintBlack)[rank - 1];
}

const std::string& ThemeManager::GetDoubleValueSprite(int type, int rank) const {
    return (IsRed(type) ? Current().Red_DoubleValueCards : Current().Black_DoubleValueCards)[rank - 11];
}

const std::string& ThemeManager::GetDoubleValueTintCardSprite(int type, int rank) const {
    return (IsRed(type) ? Current().TintRedDoubleValueCards : Current().TintBlackDoubleValueCards)[rank - 11];
}

const std::string& ThemeManager::Get_Card_Back() const { return IsBonusLevel() ? Current().BonusLevelCard : Current().Card_Back; }

const std::string& ThemeManager::Get_Dice_Card() const {
    return IsBonusLevel() ? Current().BonusLevelDiceCard : Current().Dice_Card;
}

const std::string& ThemeManager::GetWindMillSprite(bool NeedBack) const {
    return NeedBack ? Current().WindCardBack : Current().WindCardFront;
}

const std::string& ThemeManager::GetFishCardSprite(FishCardType fishCardType) const {
    return fishCardType == FishCardType::SharkCard ? Current().WindCard : Current().FlowerCard;
}

const std::string& ThemeManager::GetLeftForeground(LevelDifficulty tier) const {
    return Current().LeftForegrounds[static_cast<int>(tier)];
}

const std::string& ThemeManager::GetRightForeground(LevelDifficulty tier) const {
    return Current().RightForegrounds[static_cast<int>(tier)];
}

const std::string& ThemeManager::GetTalonBackground(LevelDifficulty tier, bool isDaviPuzzleLevel) const {
    if (isDaviPuzzleLevel && !daviDailyPuzzleTalonBG->empty()) return daviDailyPuzzleTalonBG;
    return Current().TalonBackgrounds[static_cast<int>(tier)];
}

void ThemeManager::SetBackground(int index) {
    const PlayingTheme& scenery = Background.Get()[index];
    for (Ref<Image> image : BackgroundImages) image->SetColor(scenery.BackgroundColor);
    for (Ref<Image> cloud : Clouds) cloud->SetColor(scenery.CloudColor);
    BackgroundImages[0]->SetSprite(scenery.GameBackground);
    BackgroundImages[1]->SetSprite(scenery.RightOffset);
    BackgroundImages[2]->SetSprite(scenery.LeftOffset);
    BackgroundImages[0]->Object().SetActive(true);
}

void ThemeManager::SetNewBackground(LevelDifficulty tier) {
    if (tier <= LevelDifficulty::MEDIUM) {
        SetBackground(0);
        return;
    }
    BackgroundImages[0]->Object().SetActive(false);
    for (Ref<Image> cloud : Clouds) cloud->SetColor(Current().CloudColors[static_cast<int>(tier)]);
    LeftForegroundImage->SetSprite(GetLeftForeground(tier));
    RightForegroundImage->SetSprite(GetRightForeground(tier));
    LeftForegroundImage->Object().SetActive(true);
    RightForegroundImage->Object().SetActive(true);
    if (const Ref<SceneObject> storm = Object().Find("Storm")) storm->SetActive(tier == LevelDifficulty::SUPER_HARD);
}
