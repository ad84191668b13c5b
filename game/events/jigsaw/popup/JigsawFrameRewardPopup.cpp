#include "game/events/jigsaw/popup/JigsawFrameRewardPopup.h"

#include "engine/motion/Tween.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/rewards/RewardController.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/social/look/EventDelegatesManager.h"
#include "game/social/look/PlayerLook.h"
#include "game/social/profile/ProfileIconScript.h"

COMPONENT(JigsawFrameRewardPopup, OnContinue);

using namespace JigsawScreens;

Task<> JigsawFrameRewardPopup::Present() {
    hasContinued_ = false;
    Object().SetActive(true);
    Show(frameObjectToAnimate);
    frameObjectToAnimate->Show(Look::Own());
    Extends::OpenPopup(popup);
    AudioManager::Instance->PlayKingTrumpetSound();
    co_await Until([this] { return hasContinued_; });

    const InputLock quiet;
    Closing::Click();
    Extends::ClosePopup(popup);
    co_await FlyToProfile();
    Object().SetActive(false);
}

Task<> JigsawFrameRewardPopup::FlyToProfile() {
    SceneObject &flying = frameObjectToAnimate->Object(), &icon = ProfileIconScript::Instance->Object();
    const Vector3 rest = flying.Position(), size = flying.Scale();
    ScaleTo(flying, 0.7f, 0.3, Ease::InQuad);
    co_await MoveTo(flying, InWorld(icon.WorldPosition()), 0.3, Ease::InBack);

    RewardController::Sparkle("StarExplosion", icon.WorldPosition());
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    AudioManager::Instance->Play_ScoreItemSetUpClip();
    EventDelegatesManager::PublishProfileUpdate();
    Stop(&flying);
    flying.SetActive(false);
    flying.SetPosition(rest);
    flying.SetScale(size);
    co_await ScaleTo(icon, 0.9f, 0.1).BackAndForth(2);
}
