#include "game/attempt/PlayOnOptions.h"

#include <fmt/format.h>

#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(PlayOnOptions);

void PlayOnOptions::ResetUI() {
    const Ref<SceneObject> parts[] = {Plus5Button, WildCardButton,    WatchAdButton, PlayOnCoinsButtonText, PlayOnCardsButtonText,
                                      BadgeIcon,   WildCardBadgeIcon, FTUEPLayTip,   FTUEHandOnly};
    for (const Ref<SceneObject>& part : parts) part->SetActive(false);
}

void PlayOnOptions::OnDisable() {
    for (const Ref<SceneObject>& hint : {FTUEPLayTip, FTUEHandOnly})
        if (hint) hint->SetActive(false);
}

static std::string WithPrice(std::string caption, int coins) {
    const std::string price = fmt::format("<sprite index=0>{}", coins);
    const size_t gap = caption.find("{0}");
    return gap == std::string::npos ? caption + " " + price : caption.replace(gap, 3, price);
}

void PlayOnOptions::ShowMainOffer(Localize caption) {
    if (const int owned = ServerDataConfig::ExtraCardData()->Counts; owned >= 1) {
        PlayOnCardsButtonText->Object().SetActive(true);
        BadgeIcon->SetActive(true);
        BadgeIconText->SetText(std::to_string(owned));
        Plus5Button->SetActive(true);
    } else if (GameManager::Instance->ShouldShowWildCardOption()) {
        WildCardBadgeIcon->SetActive(true);
        WildCardBadgeIconText->SetText(std::to_string(ServerDataConfig::WildCardData()->Counts));
        WildCardButton->SetActive(true);
    } else {
        PlayOnCoinsButtonText->SetText(
            WithPrice(LocalizationData::GetLocalizedString(caption), ZovoraziPlusCards::CurrentCost()));
        PlayOnCoinsButtonText->Object().SetActive(true);
        Plus5Button->SetActive(true);
    }
}

void PlayOnOptions::ShowHint(bool withWords) {
    FTUEPLayTip->SetActive(withWords);
    FTUEHandOnly->SetActive(!withWords);
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::FTUE,
                                   AnalyticsSDK::InLevel({.kingdom = Words::ScreenName::GAME,
                                                          .phylum = Words::Game::POWER,
                                                          .analyticsClass = Words::Game::PLAY_ON,
                                                          .value = GameManager::Instance->moveNumber}));
}
