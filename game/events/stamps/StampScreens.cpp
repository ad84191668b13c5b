#include "game/events/stamps/StampScreens.h"

#include <fmt/format.h>

#include "engine/ui/Image.h"
#include "game/device/AudioManager.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/foundation/constants/Screens.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

namespace StampScreens {

void Open(Ref<SceneObject> popup, std::function<void()> onComplete) {
    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(popup, std::move(onComplete));
}

void Close(Ref<SceneObject> popup) {
    Closing::CloseSound(0);
    Extends::ClosePopup(popup);
}

void Dress(const Ref<Image>& image, const std::string& sprite) {
    if (image && !sprite.empty()) image->SetSprite(sprite);
}

std::string Say(Localize text, const std::string& first, const std::string& second) {
    return fmt::format(fmt::runtime(LocalizationData::GetLocalizedString(text)), first, second);
}

}

// ---- How they close when the player goes back ----

using namespace Closing;

ENLIST(StackManager::BackKeyPasses, [] {
    const auto& stamps = StampCollectionEventController::Instance;
    return stamps && stamps->isFtueRunning && !ProcessConfig::Instance->InProcess(true) && !StackExtension::IsNullable();
});
ENLIST(Ways,
       {Constants::Tags::STAMP_COLLECTION_LOBBY, WhenShown, By<&StampCollectionEventController::CloseStampCollectionLobbyPopup>});
ENLIST(Ways, {Constants::Tags::STAMP_PACK_DETAILS, WhenShown, By<&StampCollectionEventController::CloseStampPackDetailsPopup>});
ENLIST(Ways, {"StampHowToPlay", WhenShown, By<&StampCollectionEventController::OnCloseHTPPopup>});
ENLIST(Ways, {"StampPopup", WhenShown, [](const Ref<SceneObject>& popup) { StampScreens::Close(popup); }});
