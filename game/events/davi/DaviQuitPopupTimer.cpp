#include "engine/content/Strings.h"
#include "engine/time/Wait.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/davi/DaviTimer.h"

// The time left for today's puzzle, on a popup of the level. The level's DaviZovoraziManager keeps the timer running.
class DaviQuitPopupTimer : public Component {
    Ref<Text> TimerText = InScene("TimerText");
    Ref<SceneObject> NormalText = InScene("NormalText"), TimerOverText = InScene("TimerOverText");

    void OnEnable() override {
        UpdateTimerState();
        if (!DaviTimer::IsExpired()) Run(TimerTickRoutine());
    }

    void UpdateTimerState() {
        const bool isOver = DaviTimer::IsExpired();
        TimerText->SetText(isOver ? Strings::Find("screen_text/time_over") : DaviTimer::GetRemainingTimeText());
        TimerOverText->SetActive(isOver);
        NormalText->SetActive(!isOver);
    }

    Task<> TimerTickRoutine() {
        do {
            co_await RealSeconds(1);
            try {
                UpdateTimerState();
            } catch (...) {
                AnalyticsSDK::LogException("DaviQuitPopupTimer.TimerTickRoutine");
            }
        } while (!DaviTimer::IsExpired());
    }
};
COMPONENT(DaviQuitPopupTimer);
