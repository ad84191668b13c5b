/*
 * Paints a theme on everything below a root object. The theme becomes a JSON document once, and
 * each themed piece looks up in it the member that its template names, while player looks get the
 * frame and name style of the version. Offers first choose between the XL theme and the current
 * one, then take the same path.
 */
#include "game/events/monthlypass/MonthlyPassThemeUIManager.h"

#include "engine/data/Json.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/events/monthlypass/MonthlyPassThemeSO.h"
#include "game/foundation/constants/Resources.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/social/look/PlayerLook.h"

// Both and Anybody set no condition: such a piece keeps its active state.
ENUM(MonthlyPassVersion, Both, Plain, XL)
ENUM(MonthlyPassBuyer, Anybody, GetsAds, GetsNoAds)  // the last own "No Ads" for life

class MonthlyPassThemed : public Component {
public:
    void Apply(const Json& theme, bool isXL) {
        if (only_ != MonthlyPassVersion::Both) Object().SetActive(isXL == (only_ == MonthlyPassVersion::XL));
        const auto buyer =
            ServerDataConfig::Player().hasPurchasedNoAdsPack ? MonthlyPassBuyer::GetsNoAds : MonthlyPassBuyer::GetsAds;
        if (buyer_ != MonthlyPassBuyer::Anybody) Object().SetActive(buyer_ == buyer);
        // A colour that can't be parsed turns into white.
        if (!tint_->empty()) Get<Graphic>()->SetColor(Color::Parse(theme[tint_.Get()].AsText()).value_or(Color::White));
        // A piece may only tint or hide its object, and then has no content to set.
        if (is_->empty()) return;
        // The object's kind decides how the member is read: as a picture's name if it has an
        // Image, otherwise as localized words, for which it needs a Text.
        if (const Ref<Image> picture = Get<Image>())
            picture->SetSprite(theme[is_.Get()].AsText());
        else
            Get<Text>()->SetText(FromJson<LocalizedString>(theme[is_.Get()]).GetLocalizedString());
    }

private:
    Setting<std::string> is_{"is"}, tint_{"tint"};
    Setting<MonthlyPassVersion> only_{"only"};
    Setting<MonthlyPassBuyer> buyer_{"buyer"};
};
COMPONENT(MonthlyPassThemed);

namespace MonthlyPassThemeUIManager {

static Look VipLook(bool isXL) {
    using namespace Constants::Resources;
    // Starts from the player's own look, so all but the frame and the name style stays as they
    // have it.
    Look look = Look::Own();
    look.FrameID = isXL ? Images::Social::XL_VIP_FRAME_1 : Images::Social::VIP_FRAME_1;
    look.NameStyleID = isXL ? FontStyles::Social::XL_VIP_NAME_1 : FontStyles::Social::VIP_NAME_1;
    return look;
}

void ApplyTheme(const SceneObject& root, const MonthlyPassThemeSO& theme, bool isXL) {
    const Json members = ToDocument(theme);
    for (const Ref<MonthlyPassThemed>& piece : root.GetAllBelow<MonthlyPassThemed>()) piece->Apply(members, isXL);
    for (const Ref<PlayerLook>& player : root.GetAllBelow<PlayerLook>()) player->ShowPreview(VipLook(isXL));
}

void ApplyOfferTheme(const SceneObject& root, bool isXL) {
    // The XL theme is null until a theme was set. The current one then stands in, but isXL is
    // still passed on, so the pieces for XL show all the same.
    const auto xl = isXL ? MonthlyPassThemeManager::XLCurrentThemeSO() : nullptr;
    ApplyTheme(root, xl ? *xl : *MonthlyPassThemeManager::CurrentThemeSO(), isXL);
}

std::string GetMilestoneIcon(MilestoneRewardStatus status) {
    return MonthlyPassThemeManager::CurrentThemeSO()->GetMilestoneIcon(status);
}

std::string GetRewardBackgroundIcon(MilestoneRewardStatus status, bool isFree) {
    return MonthlyPassThemeManager::CurrentThemeSO()->GetRewardBackgroundIcon(status, isFree);
}

}
