#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Image.h"
#include "game/events/monthlypass/MonthlyPassTheme.h"
#include "game/foundation/constants/PreferenceKeys.h"

// Decks the first screen for the ball that the player saw last. Without an entry for it, the screen stays as its template says.
class SplashScreenThemeManager : public Component {
    struct SplashScreenThemeData {
        MonthlyPassTheme key{};
        std::string CenterImage, Left, Right;
        FIELDS(key, CenterImage, Left, Right)
    };

    void OnCreate() override {
        const auto last = static_cast<MonthlyPassTheme>(Preferences::GetInt(Constants::PlayerPrefsKeys::MONLTY_PASS_THEME, -1));
        const auto* background = themes->Find([&](const SplashScreenThemeData& theme) { return theme.key == last; });
        if (!background) return;
        CenterImage->SetSprite(background->CenterImage);
        Left->SetSprite(background->Left);
        Right->SetSprite(background->Right);
    }

    Setting<List<SplashScreenThemeData>> themes{"theme"};
    Ref<Image> CenterImage = InScene("CenterImage"), Left = InScene("Left"), Right = InScene("Right");
};
COMPONENT(SplashScreenThemeManager);
