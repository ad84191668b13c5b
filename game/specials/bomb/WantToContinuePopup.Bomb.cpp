#include "game/attempt/WantToContinuePopup.h"

#include <fmt/format.h>

#include "engine/ui/Text.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/bomb/BombRevive.h"
#include "game/specials/bomb/Bombs.h"

namespace Words = Constants::AnalyticsConstants;

// The last chance after a bomb: whoever has declined the revive is asked once more.

void WantToContinuePopup::SetupBombConfirmationOption() {
    const bool isOwned = BombRevive::IsOwned();
    BombReviveInventoryOption->SetActive(isOwned);
    BombReviveButtonText->Object().SetActive(!isOwned);
    BombReviveButtonText->SetText(fmt::format("{}\n<sprite index=0>{}",
                                              LocalizationData::GetLocalizedString(Localize::POPUP_BOMBREVIVEBUTTON_PLAY_ON),
                                              BombRevive::Price()));
}

void WantToContinuePopup::OnBombReviveClick() {
    if (ProcessConfig::Instance->InProcess(true)) return;
    BombReviveInventoryOption->IsActive() ? OnContinueButtonClick() : OnPlayOnButtonClick();
}

void WantToContinuePopup::OnContinueButtonClick() {
    LogButtonClickEvent(Words::Game::PLAY_ON);
    OnCloseButtonClick([] { Bombs::Instance->ReviveBombCard(); });
}

void WantToContinuePopup::OnPlayOnButtonClick() {
    LogButtonClickEvent(Words::Game::PLAY_ON_COINS);
    BombRevive::PayAndRevive({.Close = [this](Action closed) { OnCloseButtonClick(std::move(closed)); },
                              .Continue = [this] { OnContinueButtonClick(); },
                              .PlayOn = [this] { OnPlayOnButtonClick(); },
                              .Reopen = [] { PlayOnOffer::Instance->ShowWantToContinuePopup(true, nullptr); }});
}
