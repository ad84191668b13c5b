#include "game/specials/kite/KiteObject.h"

#include <fmt/format.h>

#include <cstdlib>

#include "engine/ui/Image.h"
#include "game/cards/TintCardType.h"
#include "game/foundation/constants/LevelFile.h"
#include "game/specials/drape/ColorCardTypes.h"

COMPONENT(KiteObject);

void KiteObject::SetData(const KiteData& data) {
    Data = data;
    const auto show = [this](const Ref<Image>& face, const std::string& name, int target) {
        RankOrSuitOrColorValue = target;
        face->SetSprite("kites/" + name);
        for (const Ref<Image>& one : {RankImage, SuitImage, ColorImage}) one->Object().SetActive(one == face);
    };
    const ColorCardTypes suit = ByName<ColorCardTypes>(data.Value).value_or(ColorCardTypes::NONE);
    if (data.Type == Constants::LevelJsonValues::KITE_RANK) {
        if (const int rank = std::atoi(data.Value.c_str()) + 1; rank >= 1 && rank <= 13)
            show(RankImage, fmt::format("rank_{}", rank), rank);
    } else if (data.Type == Constants::LevelJsonValues::KITE_SUIT && suit != ColorCardTypes::NONE) {
        show(SuitImage, NameOf(suit), static_cast<int>(suit) - 1);
    } else if (const auto color = ByName<TintCardType>(data.Value)) {
        show(ColorImage, NameOf(*color), static_cast<int>(*color));
    }
}
