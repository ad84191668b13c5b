#include "engine/ui/Text.h"
#include "game/foundation/constants/Languages.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"

// The words of the rating popup. Only on an English device do they ask for five stars, in a second line.
class RatingPopupContentController : public Component {
    static constexpr auto MAIN_CONTENT_TEXT = "Show your support by giving us";

    void OnEnable() override {
        const auto& profile = ServerDataConfig::Data() ? ServerDataConfig::Data()->UserProfileData : nullptr;
        const bool isEnglish = profile && profile->DeviceLanguage == Constants::LanguageCodes::ENGLISH;
        fiveStarContentText->SetActive(isEnglish);
        mainContentText->SetText(isEnglish ? MAIN_CONTENT_TEXT
                                           : LocalizationData::GetLocalizedString(Localize::POPUP_RATE_US_INFO_01));
        mainContentText->Object().SetPosition({mainContentText->Object().Position().x, isEnglish ? 117.0f : 80.0f, 0});
    }

    Ref<Text> mainContentText = InScene("MainContentText");
    Ref<SceneObject> fiveStarContentText = InScene("FiveStarContentText");
};
COMPONENT(RatingPopupContentController);
