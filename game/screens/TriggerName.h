#pragma once

#include "engine/data/Enum.h"

// What just happened, for the popups that open by themselves on the home screen.
ENUM(TriggerName, APP_LAUNCH, LEVEL_PROGRESS, LEVEL_WIN, LEVEL_LOSE, LEVEL_ABANDON, IN_APP_PURCHASE, IDLE_TIME,
     PROLONGED_INACTIVITY, TIMER_EXPIRES, FOREGROUND, AFTER_AD_PLAYED, STATE_CHANGE, DAVI_LEVEL_WIN)
