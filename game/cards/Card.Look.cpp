#include "game/cards/Card.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/cards/Special.h"
#include "game/cards/ThemeManager.h"
#include "game/match/GameManager.h"

void Card::SetCardSprite(bool setCardFormirror) {
    const ThemeManager& theme = *ThemeManager::Instance;
    const auto face = [&]() -> std::string {
        if (Has_DoubleValue) {
            if (IsTintCard) return theme.GetDoubleValueTintCardSprite(Card_Type, cardNumber);
            SetTableCardSuitAsPerLevelJson();
            return theme.GetDoubleValueSprite(Card_Type, cardNumber);
        }
        for (const Ref<Special>& special : Specials())
            if (const std::string own = special->Face(setCardFormirror); !own.empty()) return own;
        if (IsColorWildCard) return theme.Get_Wild_Card(wildCardType);
        if (isWindMillCard) return theme.GetWindMillSprite(false);
        if (IsTintCard) return theme.GetTintCardSprite(Card_Type, cardNumber);
        SetTableCardSuitAsPerLevelJson();
        ValidateAndFixCardData();
        return theme.GetCardSprite(Card_Type, cardNumber);
    };
    Card_Img->SetSprite(face());

    if (BonusCardRim && GameManager::Instance->IsBonusLevel) BonusCardRim->SetActive(true);
}

void Card::ShowBack() {
    Card_Img->SetSprite(ThemeManager::Instance->Get_Card_Back());
    if (BonusCardRim) BonusCardRim->SetActive(false);
}

void Card::EnableCard() { Card_Img->SetTakesTaps(true); }
void Card::DisableCard() { Card_Img->SetTakesTaps(false); }

void Card::HideCard() {
    CardMask->SetActive(false);
    Shadow->SetEnabled(false);
}

void Card::EnableCardMaskAndShadow() {
    CardMask->SetActive(true);
    Shadow->SetEnabled(true);
}

void Card::ShowStreakGlow() {
    if (StreakCardGlow) StreakCardGlow->SetActive(true);
}

void Card::ChangeColor(Color color) {
    const Color now = Card_Img->Color();
    const auto square = [](float x) { return x * x; };
    if (square(now.r - color.r) + square(now.g - color.g) + square(now.b - color.b) + square(now.a - color.a) < 1e-10f) return;
    ColorTo(Card_Img, color.WithAlpha(1), 0.25);
}
