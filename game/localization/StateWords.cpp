#include <map>

#include "engine/content/Strings.h"
#include "engine/ui/Text.h"
#include "game/localization/LocalizationData.h"

// Icons show a word in place of their countdown or count, and write it only when their state changes. On the screen where the
// language is changed, this says those words anew.
class StateWords : public Component {
    void OnCreate() override {
        Learn();
        Strings::Changed.Add(this, [this] {
            SayAnew(Object());
            Learn();
        });
    }

    void Learn() {
        using enum Localize;
        said_.clear();
        for (const Localize word :
             {FINISHED_TEXT, EVENT_ICON_COMPLETED_TEXT, EVENT_ICON_OPEN_TEXT, EVENT_ICON_START_TEXT, TEXT_KENNELUNLOCKTIMER_OPEN,
              LIFE_FULL_TEXT, FREE_TEXT, PREMIUM_TEXT, FEEDME_TEXT, PETME_TEXT})
            said_[LocalizationData::GetLocalizedString(word)] = word;
    }

    void SayAnew(const SceneObject& object) const {
        if (const Ref<Text> label = object.Get<Text>(); label && said_.contains(label->Content()))
            LocalizationData::SetLocalizedText(label, said_.at(label->Content()));
        for (const SceneObject* child : object.Children()) SayAnew(*child);
    }

    std::map<std::string, Localize> said_;  // in the language so far
};
COMPONENT(StateWords);
