#include "game/events/monthlypass/MonthlyPassStorePackUI.h"

COMPONENT(MonthlyPassStorePackUI);
