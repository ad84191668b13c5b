#include "engine/ui/Text.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/IEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassOffer.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/screens/Closing.h"
#include "game/widgets/Countdown.h"

// The offer of a pass as the store opens it in a level, where there is no controller.
class MonthlyPassVIPPassLevelView : public Component {
public:
    void OnBuyButtonClicked() {
        Closing::Click();
        MonthlyPassOffer::Buy(isXL_);
    }

private:
    void OnCreate() override {
        Timer->Ended.Add(this, [this] {
            EventAnalytics::LogEventEndWithoutLevel(*monthlyPassEvent, Constants::AnalyticsConstants::Home::TIME_COMPLETE,
                                                    monthlyPassEvent->CurrentMilestone().MilestoneOrder - 1);
        });
    }

    void OnEnable() override {
        monthlyPassEvent = EventManager::Instance ? EventManager::Instance->GetMonthlyPassEvent() : nullptr;
        if (!monthlyPassEvent) return;
        isXL_ = EventManager::Instance->ShouldShowXLVIPStorePass();
        MonthlyPassOffer::Show(Object(), isXL_);
        if (monthlyPassEvent->UserProgress->JoinTime() != DateTime::Min)
            Timer->Follow([pass = monthlyPassEvent] { return pass->RemainingPlayableEventTime1(); });
    }

    Ref<Countdown> Timer = InScene("Timer/Time");
    Shared<MonthlyPassEvent> monthlyPassEvent;
    bool isXL_ = false;
};
COMPONENT(MonthlyPassVIPPassLevelView, OnBuyButtonClicked);
