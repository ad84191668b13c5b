#include "engine/outside/Browser.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/events/stamps/StampScreens.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/rewards/Payment.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"

namespace Home = Constants::AnalyticsConstants::Home;
using StampScreens::Dress;

static const Ref<StampCollectionEventController>& stamps = StampCollectionEventController::Instance;

// What the popups at the two ends of a season share.
class SeasonPopup : public Component {
protected:
    static Shared<EventMotdDetails> Theme() { return stamps->GetCollection() ? stamps->GetCollection()->MotdDetails : nullptr; }

    void Wear(const EventMotdDetails& theme, const std::string& picture) {
        Dress(MOTDImage, picture);
        Dress(PopupBg, theme.PopupBg);
        Dress(TimerBg, theme.TimerBg);
        PopupHeaderBg->SetColor(theme.PopupHeaderColor);
    }

    void Tell(Localize description) {
        const std::string name = stamps->GetCurrentCollectionName();
        if (name.empty()) throw std::runtime_error("Collection Name is null or empty");
        TitleText->SetText(name);
        PopupDescriptionText->SetText(StampScreens::Say(description, name));
    }

    Ref<Image> MOTDImage = InScene("MOTDImage"), PopupBg = InScene("PopupBg"), PopupHeaderBg = InScene("Header/Cloth");
    Ref<Image> TimerBg = InScene("Timer");
    Ref<Text> TitleText = InScene("Header/Title"), PopupDescriptionText = InScene("Description"),
              TimerText = InScene("Timer/Time");
};

// Announces a collection, and hands over its first envelope.
class StampCollectionEventStartPopup : public SeasonPopup {
public:
    void OnContinueButtonClick() try {
        if (!Closing::Pop(Object())) return;
        Closing::Click();
        Extends::ClosePopup(Object(), HandOverEnvelope);
        if (const auto& pass = MonthlyPassEventController::Instance; pass && !stamps->IsGrandCollectionRunning())
            pass->CheckForMissedEnvelopeRewards();
    } catch (...) {
        Fail();
    }

private:
    void OnCreate() override {
        const auto showTime = [this](bool, const std::string& text) { TimerText->SetText(text); };
        if (!stamps) return;
        stamps->OnTimerUpdate.Add(this, showTime);
        stamps->NotifyTimerTo(showTime);
    }

    void OnEnable() override {
        if (!stamps) return;
        try {
            if (!Theme()) throw std::runtime_error("No theme details found");
            Wear(*Theme(), Theme()->StartMotdImage);
            Tell(Localize::NEW_COLLECTION_STARTED);
        } catch (...) {
            AnalyticsSDK::LogException("StampCollectionEventStartPopup.SetupTheme");
        }
        StampAnalytics::Log(Constants::AnalyticsEvents::UI_VIEWED, Home::EVENT_START);
    }

    static void HandOverEnvelope() try {
        Pay({{stamps->GetStampCollectionEvent()->EventStartRewardStamps, 1}},
            [] { stamps->GetUserStampCollectionEventProgress()->HasSeenEventStartPopup = true; });
        StampCollectionRewardController& envelopes = *StampCollectionRewardController::Instance;
        envelopes.SetupEntryRewardsScreen();
        envelopes.ShowReward(
            [hasSeenGuide = ServerDataConfig::Player().hasSeenStampFTUI] { stamps->ShowFtueIfApplicable(hasSeenGuide); });
    } catch (...) {
        Fail();
    }

    static void Fail() { AnalyticsSDK::LogException("StampCollectionEventStartPopup.OnContinueButtonClick"); }
};
COMPONENT(StampCollectionEventStartPopup, OnContinueButtonClick);

// Tells that the season is over, and leads to what the last stars buy. Without the album it keeps its own pictures.
class StampCollectionEventEndPopup : public SeasonPopup {
public:
    void OnContinueButtonClick() {
        if (!Closing::Pop(Object())) return;
        Extends::ClosePopup(Object(), [] {
            if (DashboardAutoOpen::IsCurrent(PopupName::STAMP_COLLECTION_END)) stamps->OpenUnclaimedRewardsPopup();
        });
    }

private:
    void OnEnable() override {
        if (!stamps) return;
        try {
            if (Theme()) Wear(*Theme(), Theme()->EndMotdImage);
            Tell(Localize::COLLECTION_ENDED_NEW_STARTING);
        } catch (...) {
            AnalyticsSDK::LogException("StampCollectionEventEndPopup.SetupTheme");
        }
        StampAnalytics::Log(Constants::AnalyticsEvents::UI_VIEWED, Home::EVENT_END);
    }
};
COMPONENT(StampCollectionEventEndPopup, OnContinueButtonClick);

// Sends the player to the app's store page, for a collection that needs a newer game.
class StampCollectionUpdate : public Component {
public:
    void OnClose() {
        Closing::Click();
        ClosePopup(nullptr);
    }
    void OnUpdate() {
        Closing::Click();
        ClosePopup([] { Browser::Open(Constants::URL::APP_STORE()); });
    }

private:
    void ClosePopup(std::function<void()> onClose) {
        Closing::CloseSound(0);
        Extends::ClosePopup(Object(), std::move(onClose));
    }
};
COMPONENT(StampCollectionUpdate, OnClose, OnUpdate);
