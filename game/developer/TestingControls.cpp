#include "game/developer/TestingControls.h"

#include <charconv>

#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/settings/LanguageButton.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/localization/LocalizationManager.h"
#include "game/playerdata/LogData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"

COMPONENT(TestingControls, SetEnvelope, GetEnvelope, SetLanguage, ApplyLanguage);

ENLIST(TimeManager::OnAddMinutesSet, [](int minutes) {
    if (TestingControls::Instance) TestingControls::Instance->SetTimeDuration(minutes);
});

static constexpr const char* envelopeSequence[] = {"brown_envelope", "green_envelope", "blue_envelope", "purple_envelope",
                                                   "red_envelope"};
static constexpr const char* languageSequence[] = {"en", "fr", "pt", "it", "de", "es"};

void TestingControls::OnCreate() {
    Instance = this;
    addMinutesText->Accepted.Add(this, [this](const std::string& text) { OnAddMinutesChanged(text); });
}

void TestingControls::OnStart() {
    Object().SetActive(LogData::IsInternalUser());
    SetupCheatsToggle();
}

void TestingControls::SetupCheatsToggle() {
    if (cheatsToggleButton) cheatsToggleButton->SetActive(false);
}

void TestingControls::OnAddMinutesChanged(const std::string& text) {
    TimeManager& time = *TimeManager::Instance;
    int minutes = 0;
    const char* end = text.data() + text.size();
    if (const auto read = std::from_chars(text.data(), end, minutes); read.ec != std::errc() || read.ptr != end)
        return SyncMinutesTextWithTimeManager();
    time.SetTestingMode(minutes >= 1);
    if (minutes < 1) return time.ResetTimeDuration();
    time.SetTimeDuration(minutes);
    time.ForceApplyTimeDuration();
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EVENT,
                                   {.kingdom = "Time Updated",
                                    .phylum = "TestingControl.OnAddMinutesChanged",
                                    .analyticsClass = "minutes:" + std::to_string(minutes)});
}

void TestingControls::SyncMinutesTextWithTimeManager() { SetTimeDuration(TimeManager::Instance->GetTimeDuration()); }
void TestingControls::SetTimeDuration(int minutes) { addMinutesText->SetValue(std::to_string(minutes)); }

void TestingControls::SetEnvelope() {
    lastEnvelopeIndex = (lastEnvelopeIndex + 1) % std::size(envelopeSequence);
    envelopeSelect->SetText(envelopeSequence[lastEnvelopeIndex]);
}

void TestingControls::GetEnvelope() {
    if (!ServerDataConfig::Player().UserEventProgressList->StampCollection) return;
    StampCollectionRewardController::Instance->AddEnvelopeRewardToQueue(envelopeSequence[lastEnvelopeIndex]);
    StampCollectionRewardController::Instance->ShowReward();
}

void TestingControls::SetLanguage() {
    lastLanguageIndex = (lastLanguageIndex + 1) % std::size(languageSequence);
    languageSelect->SetText(languageSequence[lastLanguageIndex]);
}

void TestingControls::ApplyLanguage() {
    LocalizationManager::Instance->ChangeLanguage(languageSequence[lastLanguageIndex], true, LanguageButton::OnLanguageChanged);
}
