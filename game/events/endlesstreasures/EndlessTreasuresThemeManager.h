#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class HomeIcon;
struct EndlessTreasuresEvent;
struct EndlessTreasuresPopupMapper;

// A look of the endless treasures: content/EndlessTreasuresThemes/NAME.json
struct EndlessTreasuresThemeSO {
    std::string IconUIObject, PathObject;  // templates
    std::string IconBG, IconBanner, BG, HeaderBG, TimerPanel, PackBG;
    std::string IconBannerTextMaterial;  // a text style
    std::string TitleText;               // a key

    FIELDS(IconUIObject, IconBG, IconBanner, IconBannerTextMaterial, TitleText, BG, HeaderBG, TimerPanel, PackBG, PathObject)
};

// How the endless treasures look. A run keeps the theme with which it began.
class EndlessTreasuresThemeManager : public Component {
public:
    static inline Ref<EndlessTreasuresThemeManager> Instance;

    void SetTheme(const EndlessTreasuresEvent& event, HomeIcon& icon);
    void ApplyPopupTheme(EndlessTreasuresPopupMapper& popup) const;

    Ref<SceneObject> IconUIObject;  // on the home screen

private:
    void OnCreate() override { Instance = this; }
    void ApplyIconTheme(HomeIcon& icon);

    std::optional<EndlessTreasuresThemeSO> CurrentThemeSO;  // without one, all looks as in the templates
};
