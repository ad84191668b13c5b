#include "game/screens/SplashScreenLoader.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/Strings.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/ReportToDevelopers.h"

COMPONENT(SplashScreenLoader);

static constexpr int Steps[] = {0, 20, 30, 40, 80, 85, 90};

void SplashScreenLoader::OnStart() {
    slider->SetRange(0, Constants::Size::COMPLETE_PROGRESS);
    slider->SetValue(0);
    progressValueText->SetText(Extensions::InPercent("0"));
}

bool SplashScreenLoader::IsFull() const { return slider->Value() >= slider->Max(); }

// The screen around a full bar may close before it: then it is gone for the next loading as well.
void SplashScreenLoader::OnDisable() {
    if (IsFull()) Object().SetActive(false);
}

void SplashScreenLoader::Initialize() { messageText->SetText(GetLocalizedMessage(0)); }

std::string SplashScreenLoader::GetLocalizedMessage(int step) {
    const std::string key = "screen_text/loading_" + std::to_string(step);
    return Strings::Has(key) ? Strings::Find(key) : "";
}

void SplashScreenLoader::UpdateProgress(int progress) try {
    const auto above = std::upper_bound(std::begin(Steps), std::end(Steps), progress);
    if (above == std::begin(Steps)) throw std::out_of_range("No step for " + std::to_string(progress));
    const int shown = std::min(progress, Constants::Size::COMPLETE_PROGRESS);
    slider->SetValue(shown);
    progressValueText->SetText(Extensions::InPercent(std::to_string(shown)));
    messageText->SetText(GetLocalizedMessage(above[-1]));
    if (Object().IsActiveInScene())
        Run(Hide());
    else
        Object().SetActive(false);
} catch (const std::exception& problem) {
    ReportToDevelopers("SplashScreenLoader.UpdateProgress", problem);
}

Task<> SplashScreenLoader::Hide() {
    if (!IsFull()) co_return;
    co_await Seconds(1);
    Object().SetActive(false);
}
