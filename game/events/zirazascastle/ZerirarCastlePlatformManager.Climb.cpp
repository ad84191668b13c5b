#include "game/events/zirazascastle/ZerirarCastlePlatformManager.h"

#include <algorithm>
#include <map>

#include "engine/data/Random.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventScreens.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleFaces.h"
#include "game/events/zirazascastle/ZerirarCastleGameManager.h"
#include "game/events/zirazascastle/ZerirarCastleManager.h"
#include "game/events/zirazascastle/ZerirarCastleOptionalReward.h"
#include "game/foundation/DeviceTypeChecker.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Resources.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"
#include "game/social/look/PlayerLook.h"

// From one platform to the next, after a level.

using namespace Constants::ANIMATIONS;
using namespace Constants::Size;
namespace Words = Constants::AnalyticsConstants;

struct ZerirarCastlePlatformManager::Jump {
    int to;
    bool hasFailed;
    int previous = 0, remaining = 0;  // participants
    const char* marker = "start";     // how far it came
    bool isOver = false;

    int From() const { return to - 1; }
    bool IsToTop() const { return to == ZERIRAR_CASTLE_LEVELS_TO_WIN; }
    bool HasDrop() const { return previous != remaining || hasFailed; }

    void Log(const char* kingdom, AnalyticsSDK::Text family = {}, AnalyticsSDK::Text winners = {}) const {
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                       {.kingdom = kingdom,
                                        .phylum = Words::ZERIRAR_CASTLE,
                                        .analyticsClass = std::to_string(From()),
                                        .order = std::to_string(ServerDataConfig::CurrentLevelIndex()),
                                        .family = family,
                                        .value = remaining,
                                        .value2 = static_cast<float>(previous),
                                        .value3 = winners});
    }

    void ReportEarlyEnd() {
        isOver = true;
        AnalyticsSDK::LogException(std::runtime_error("Finally block"), "ZerirarCastelEventController.PlayersJumpAnimation",
                                   std::string("checkpoint ") + marker);
    }

    // A change of scene has stopped it.
    ~Jump() {
        if (!isOver && ProcessConfig::Instance && ProcessConfig::Instance->IsSceneUpdating) ReportEarlyEnd();
    }
};

Task<> ZerirarCastlePlatformManager::PlayersJumpAnimation(int platformNumber, int newPlayerCount, bool hasUserFailed,
                                                          float delay) {
    Jump jump{.to = platformNumber, .hasFailed = hasUserFailed, .remaining = newPlayerCount};
    try {
        GetReady(jump);
        co_await Seconds(delay);
        co_await Leap(jump);
        co_await Land(jump);
        TidyUp(jump);
        if (jump.IsToTop() && !hasUserFailed) {
            co_await Seconds(1.25);
            ZerirarCastleEventScreens::Instance->CloseMainEventScreenPopup();  // who goes on finds the prize owed
        }
        jump.isOver = true;
    } catch (...) {
        jump.ReportEarlyEnd();
        ZerirarCastleManager::Instance->TapToContinue->SetActive(true);
    }
}

void ZerirarCastlePlatformManager::GetReady(Jump& jump) {
    jump.marker = "c1";
    ZerirarCastleEventScreens::Instance->ShowMainEventScreenCloseButton(false);
    SuccessUserObject->Object().SetActive(!jump.hasFailed);
    FailedUserObject->Object().SetActive(jump.hasFailed);
    jump.marker = "c2";
    jump.previous = Climb().CurrentEventRemainingParticipantsCount;
    if (jump.IsToTop()) jump.remaining = Climb().CurrentEventFinalParticipantsCount;
    FailedPlayersParent->SetActive(jump.HasDrop());
}

Task<> ZerirarCastlePlatformManager::Leap(Jump& jump) {
    jump.marker = "c3";
    if (jump.IsToTop()) ToggleSuccessPlayersVisibility(std::min(jump.remaining, 7) - 1);
    jump.marker = "c4";
    if (!jump.IsToTop() && ZerirarCastleOptionalRewards[jump.From()]->Object().IsActive()) {
        const Ref<ZerirarCastleOptionalReward>& reward = ZerirarCastleOptionalRewards[jump.From()];
        jump.marker = jump.hasFailed ? "c5" : "c6";
        jump.hasFailed ? reward->PlayLoseAnimation() : reward->PlayVanishAnimation();
    }
    jump.marker = "c12";
    const Animator::Playing leap = SuccessPlayersAnimator->Play(JUMP_TO_N_PLATFORM(jump.to).value());
    if (!jump.hasFailed) {
        jump.marker = "c13";
        const bool blowsTrumpet = jump.IsToTop() || Random::Range(0, 2) == 0;
        PlayKingAnimation(blowsTrumpet ? ZERIRAR_CASTLE_KING_BLOWING_TRUMPET : ZERIRAR_CASTLE_KING_STICK_POINTING);
        if (jump.to == 1) ShowKingTooltip(Localize::ZERIRAR_PROGRESS_TOOLTIP2);
        if (jump.IsToTop()) ShowKingTooltip(Localize::ZERIRAR_PROGRESS_TOOLTIP3);
        jump.Log(Words::Home::MILESTONE_MOVE, std::to_string(jump.previous),
                 std::to_string(Climb().CurrentEventFinalParticipantsCount));
        ZerirarCastleManager::Instance->AnimateUserLevelProgress(jump.to);
    }
    jump.marker = "c14";
    co_await Seconds(1);
    if (jump.HasDrop()) DrownAnimationEmoticons(jump.From());
    jump.marker = "c15";
    co_await leap;
}

// Where the ball sweeps the platform that is left behind, that sinks afterwards; elsewhere it takes its people down with it.
Task<> ZerirarCastlePlatformManager::Land(Jump& jump) {
    if (jump.IsToTop()) {
        Climb().HasUserWonEvent = !jump.hasFailed;
        if (!jump.hasFailed) GrandPriceAnimator->Play(WIN_CONFETTI_BLAST);
    }
    const bool hasBall = std::ranges::count(BALL_OBSTACLE_PLATFORMS, jump.to) > 0;
    const Running sinking = jump.to > 1 && !hasBall ? Run(PlatformSinkAnimation(jump.From())) : Running();
    if (jump.HasDrop()) FailedPlayersAnimator->Play(DROWN_FROM_N_PLATFORM(jump.From()).value());
    jump.marker = "c16";
    ZerirarCastleEventController::Instance->WonLevelDuringEvent(jump.remaining, jump.hasFailed);
    if (jump.hasFailed) {
        jump.Log(Words::Home::MILESTONE_DROP);
        PlayKingAnimation(ZERIRAR_CASTLE_KING_LAUGH);
        ShowKingTooltip(Localize::ZERIRAR_PROGRESS_TOOLTIP4);
    }
    if (jump.HasDrop())
        co_await Until([this] { return !FailedPlayersAnimator->IsPlaying(); });
    else
        co_await sinking;
    if (hasBall) co_await PlatformSinkAnimation(jump.From());
}

void ZerirarCastlePlatformManager::TidyUp(Jump& jump) {
    FailedPlayersParent->SetActive(false);
    if (!jump.IsToTop()) FailedPlayersAnimator->Play(FAILED_PLAYERS_TO_N_PLATFORM(jump.to).value());
    jump.marker = "c17";
    ZerirarCastleManager::Instance->TapToContinue->SetActive(true);
    if (!ZerirarCastleGameManager::Instance) ZerirarCastleEventScreens::Instance->ShowMainEventScreenCloseButton(true);
    ZerirarCastleFaces::SetFailedlayersImages(Droppers);
    for (const Ref<SceneObject>& bubble : EmoticonsAndTextObjects) bubble->SetActive(false);
    jump.marker = "c18";
}

Task<> ZerirarCastlePlatformManager::PlatformSinkAnimation(int platform) {
    const Ref<Animator> raft = PlatformAnimator[platform - 1];
    co_await raft->Play(PLATFORM_SINK);
    raft->Object().SetActive(false);
}

// ---- What those say who stay behind ----

// Of the five places over a platform, some are too near the screen's edge.
static bool IsBubbleAllowed(int platform, int slot) {
    static const std::map<int, List<int>> onPhone{{0, {2}}}, onTablet{{0, {0, 1, 2}}, {1, {0, 1}}, {2, {0, 1}}, {6, {3, 4}}};
    const auto& notAllowed = DeviceTypeChecker::GetDeviceType() == DeviceType::Phone ? onPhone : onTablet;
    return !notAllowed.contains(platform) || !notAllowed.at(platform).Contains(slot);
}

static void Fill(SceneObject& bubble, bool withWords) {
    using namespace Constants::Resources;
    const Ref<SceneObject> words = bubble.Find("Words"), emoticon = bubble.Find("Emoticon");
    words->SetActive(withWords);
    emoticon->SetActive(!withWords);
    if (withWords)
        words->GetBelow<Text>()->SetText(Random::Pick(Strings::ZerirarCastle::DrownExpressions));
    else
        emoticon->Get<Image>()->SetSprite("ZerirarCastle/Emoticons/" +
                                          Images::ZerirarCastle::GetEmoticonSpriteName(Random::Range(0, NO_OF_EMOJIS)));
    bubble.SetActive(true);
}

void ZerirarCastlePlatformManager::DrownAnimationEmoticons(int platform) {
    std::vector<Ref<SceneObject>> free;
    for (int slot = 0; const Ref<SceneObject>& bubble : EmoticonsAndTextObjects)
        if (IsBubbleAllowed(platform, slot++) && !bubble->IsActive()) free.push_back(bubble);
    Random::Shuffle(free);
    free.resize(std::min<size_t>(free.size(), Random::Range(1, 4)));

    bool textFirst = Random::Range(0, 2) == 1;
    for (const Ref<SceneObject>& bubble : free) Fill(*bubble, std::exchange(textFirst, false));
    EmoticonsAnimator->Play(EMOTICONS_FOR_N_PLATFORM(platform).value());
}
