#include "engine/ui/Text.h"
#include "game/localization/LocalizationData.h"

// Gives the label beside it one of the fixed texts, when a button or an animation says so.
class Localization : public Component {
public:
    void SetLocalText() { LocalizationData::SetLocalizedText(Get<Text>(), ID); }

private:
    Setting<Localize> ID{"ID"};
};
COMPONENT(Localization, SetLocalText);
