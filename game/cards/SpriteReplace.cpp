#include "engine/ui/Image.h"
#include "game/cards/ThemeManager.h"

// Lets a card that only decorates a screen look like those of the current theme: its back, unless it is a plus or wild card.
class SpriteReplace : public Component {
    void OnStart() override {
        const ThemeManager& theme = *ThemeManager::Instance;
        if (IsPlusCard)
            Get<Image>()->SetSprite(theme.Get_Plus_Card(0));
        else if (!IsWildCard)
            Get<Image>()->SetSprite(theme.Get_Card_Back());
    }

    Setting<bool> IsPlusCard{"IsPlusCard"}, IsWildCard{"IsWildCard"};
};
COMPONENT(SpriteReplace);
