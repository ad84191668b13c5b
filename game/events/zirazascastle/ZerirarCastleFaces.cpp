#include "game/events/zirazascastle/ZerirarCastleFaces.h"

#include "engine/data/Random.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/foundation/constants/Resources.h"
#include "game/social/look/PlayerLook.h"

namespace ZerirarCastleFaces {

namespace Images = Constants::Resources::Images;

static List<int>& Remembered() { return EventManager::Instance->zerirarCastleSuccessAvatarNumbers; }

static int GetAvatarNumber(bool shouldSkip) { return shouldSkip ? -1 : EventManager::Instance->GetRandomAvatarNumber(); }
static bool ShouldSkipAvtar() { return Random::Range(1, 80) % 3 == 0; }

void SetProfileIcons(const Portraits& crowd) {
    EventManager::Instance->ResetAvtarsList();
    for (int place = crowd.Count() - 1; place >= 0; place--) {
        Remembered().Add(GetAvatarNumber(Random::Range(1, 101) <= 50));
        SetProfileSprite(*crowd[place], Remembered().back(), place);
    }
}

void SetSuccessPlayersImages(const Portraits& climbers) {
    for (int place = 0; const Ref<Portrait>& climber : climbers) {
        if (!Remembered().Has(place)) Remembered().Add(GetAvatarNumber(ShouldSkipAvtar()));
        SetProfileSprite(*climber, Remembered()[place], place);
        place++;
    }
}

void SetFailedlayersImages(const Portraits& droppers) {
    for (int place = 0; const Ref<Portrait>& dropper : droppers)
        SetProfileSprite(*dropper, GetAvatarNumber(ShouldSkipAvtar()), place++);
}

void SetWinnerImage(Portrait& winner, int place) {
    SetProfileSprite(winner, Remembered().Has(place) ? Remembered()[place] : GetAvatarNumber(false), place);
}

void SetProfileSprite(Portrait& portrait, int avatarNumber, int place) try {
    const auto& frames = Images::Social::BASIC_FRAMES::AllBasicFrames;
    if (avatarNumber >= 0) {
        portrait.ShowPhoto("ZerirarCastle/Profile_Images/" + Images::ZerirarCastle::GetProfileAvtarSpriteName(avatarNumber));
        portrait.ShowFrame(frames[avatarNumber % frames.size()]);
    } else {
        const size_t basic = place % frames.size();
        portrait.ShowAvatar(Images::Social::BASIC_AVATARS::AllBasicAvatars[basic], false);
        portrait.ShowFrame(place % 2 == 1 ? std::string(frames[basic]) : Images::Social::VIP_FRAME_1);
    }
} catch (...) {
    AnalyticsSDK::LogException("ZerirarCastleEventScreens.SetProfileSprite");
}

}
