/*
 * Turns an unhandled exception into one set of event properties and logs it twice, in the game's
 * own analytics and in the store's.
 */
#include "engine/device/ExitRecords.h"
#include "game/analytics/AnalyticsSDK.Extras.h"
#include "game/analytics/GameAnalyticsConfig.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AnalyticsEvents.h"

// Reports the exception that ends the game. The service hears of it after the next launch.
class ExceptionHandler : public Component {
public:
    static inline Ref<ExceptionHandler> Instance;

private:
    void OnCreate() override {
        if (!Persist(*this)) return SceneObject::Destroy(Object());
        ExitRecords::OnUnhandledException.Add(this, &ExceptionHandler::OnUnhandledException);
    }

    void OnUnhandledException(const UnhandledException& exception) {
        const EventProperties properties = {
            .kingdom = exception.Message, .phylum = exception.StackTrace, .analyticsClass = exception.Source};
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::APP_CRASH, properties);
        // Comes right after the event is logged, since the process is about to end and may not
        // reach a later write. The mirror to the store follows, so it can't delay this step.
        AnalyticsSDK::WriteEventsNow();
        GameAnalyticsConfig::LogActivityEvent(Constants::AnalyticsEvents::APP_CRASH, properties);
    }
};
COMPONENT(ExceptionHandler);
