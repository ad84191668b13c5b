#include "game/specials/boosters/BoosterInfo.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/ui/Text.h"
#include "game/localization/LocalizationData.h"
#include "game/specials/boosters/Booster.h"

COMPONENT(BoosterInfo);

using LocalizationData::GetLocalizedString;

void BoosterInfo::UpdateBoosterInfo() {
    const Localize unlocked[] = {Localize::UNLOCKED_DICE_TEXT, Localize::UNLOCKED_SLICER_TEXT, Localize::UNLOCKED_WINDMILL_TEXT};
    const Localize locked[] = {Localize::LOCKED_BOOSTER_TEXT_1, Localize::LOCKED_BOOSTER_TEXT_2, Localize::LOCKED_BOOSTER_TEXT_3};
    for (const Booster& booster : Booster::All()) {
        const int kind = static_cast<int>(booster.Kind);
        const SceneObject& column = *Columns[kind];
        column.Find("Unlocked")->SetActive(booster.IsUnlocked());
        column.Find("Locked")->SetActive(!booster.IsUnlocked());
        column.Find("Locked")->GetBelow<Text>()->SetText(
            fmt::format("{}\n{}", GetLocalizedString(Localize::LEVEL_TEXT), booster.UnlockLevel()));
        column.Find("Label")->Get<Text>()->SetText(GetLocalizedString(booster.IsUnlocked() ? unlocked[kind] : locked[kind]));
    }
    SortBoostersInBoosterInfo();
}

void BoosterInfo::SortBoostersInBoosterInfo() {
    Boosters kinds[] = {Boosters::Crumpled, Boosters::WindMill, Boosters::Dice};
    std::ranges::stable_sort(kinds, {}, [](Boosters kind) { return Booster::Of(kind).UnlockLevel(); });
    for (Boosters kind : kinds) Columns[static_cast<int>(kind)]->SetLast();
}
