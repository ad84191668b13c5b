#include "engine/device/Clipboard.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/screens/Closing.h"

// A label that is copied by a tap: the player's id, for a letter to the support.
class TextCopyOnClick : public Component {
    void OnCreate() override {
        Get<Button>()->Tap.Add(this, [this] {
            Closing::Click();
            CopyUserID();
        });
    }

    void CopyUserID() const {
        const std::string& id = Get<Text>()->Content();
        if (!id.empty() && id != "0") Clipboard::Copy(id);
    }
};
COMPONENT(TextCopyOnClick);
