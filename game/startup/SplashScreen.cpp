#include "game/startup/SplashScreen.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/content/Strings.h"
#include "engine/ui/Text.h"
#include "game/startup/ProcessConfig.h"

COMPONENT(SplashScreen, ExitGame, OnLeaveButton);

void SplashScreen::UpdateLoadingText(float percentage) {
    if (!ProcessConfig::Instance->IsLoading || !IsUserPermissionCatch) return;
    LoadingText->SetText(fmt::format("{}{:02}%", Strings::Find("screen_text/loading"), std::lround(percentage)));
}
