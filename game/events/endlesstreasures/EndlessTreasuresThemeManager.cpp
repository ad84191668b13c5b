#include "game/events/endlesstreasures/EndlessTreasuresThemeManager.h"

#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/data/Json.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/endlesstreasures/EndlessTreasuresEvent.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventUserProgress.h"
#include "game/events/endlesstreasures/EndlessTreasuresPopupMapper.h"
#include "game/events/endlesstreasures/EndlessTreasuresPopupPack.h"
#include "game/foundation/constants/Animations.h"
#include "game/playerdata/ServerConfig.h"
#include "game/widgets/Countdown.h"
#include "game/widgets/HomeIcon.h"

COMPONENT(EndlessTreasuresThemeManager);

namespace {

std::optional<EndlessTreasuresThemeSO> Read(const std::string& name) {
    const std::string file = "EndlessTreasuresThemes/" + name + ".json";
    const bool isBuiltIn = name.find('/') == std::string::npos && Content::Exists(file);  // the name comes from the server
    return isBuiltIn ? std::optional(FromJson<EndlessTreasuresThemeSO>(*Content::Read(file))) : std::nullopt;
}

std::optional<EndlessTreasuresThemeSO> ReadOrDefault(const std::string& name) {
    if (auto theme = name.empty() ? std::nullopt : Read(name)) return theme;
    if (!name.empty())
        AnalyticsSDK::LogException(std::runtime_error(name + " does not exist in Resources, so defaulting to DefaultTheme"),
                                   "EndlessTreasuresThemeManager.ApplyTheme");
    return Read(Constants::THEMES::ENDLESS_TREASURES_DEFAULT_THEME);
}

}

void EndlessTreasuresThemeManager::SetTheme(const EndlessTreasuresEvent& event, HomeIcon& icon) try {
    std::string& name = event.Progress().CurrentTheme;
    if (name.empty()) {
        name = event.ThemeOfToday();
        ServerConfig::Instance->SaveLocalData();
    }
    CurrentThemeSO = ReadOrDefault(name);
    if (!CurrentThemeSO) throw std::runtime_error("DefaultThemeSO is null");
    ApplyIconTheme(icon);
} catch (...) {
    AnalyticsSDK::LogException("EndlessTreasuresThemeManager.SetTheme");
}

void EndlessTreasuresThemeManager::ApplyIconTheme(HomeIcon& icon) {
    const EndlessTreasuresThemeSO& theme = *CurrentThemeSO;
    if (IconUIObject) SceneObject::Destroy(IconUIObject);
    IconUIObject = Templates::Make(theme.IconUIObject, icon.Icon->Object());
    icon.Object().Find("Face/Frame")->Get<Image>()->SetSprite(theme.IconBG);
    icon.Timer->Object().Parent()->Get<Image>()->SetSprite(theme.IconBanner);
    icon.Timer->Get<Text>()->SetStyle(theme.IconBannerTextMaterial);
}

void EndlessTreasuresThemeManager::ApplyPopupTheme(EndlessTreasuresPopupMapper& popup) const try {
    if (!CurrentThemeSO) return;
    const EndlessTreasuresThemeSO& theme = *CurrentThemeSO;
    popup.ThemeTitleText->SetKey(theme.TitleText);
    popup.ThemeBG->SetSprite(theme.BG);
    popup.ThemeHeaderBG->SetSprite(theme.HeaderBG);
    popup.ThemeTimerPanel->SetSprite(theme.TimerPanel);
    Templates::Make(theme.PathObject, popup.ThemePathObject);
    for (const Ref<EndlessTreasuresPopupPack>& pack : popup.PopupPacks) pack->PackBG->SetSprite(theme.PackBG);
} catch (...) {
    AnalyticsSDK::LogException("EndlessTreasuresThemeManager.ApplyPopupThemeIfPending");
}
