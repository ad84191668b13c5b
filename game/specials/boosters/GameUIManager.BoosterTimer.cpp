#include "game/hud/GameUIManager.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/playerdata/ServerConfig.h"

bool GameUIManager::setBoosterTimer(const std::string& timerKey, const std::string& selectionKey, Ref<SceneObject> display,
                                    Ref<Text> text, const std::string& infiniteKey, Ref<Image> /*background*/) {
    if (!Preferences::Has(timerKey)) return false;
    const DateTime now = UnbiasedTime::Instance()->Now();
    const DateTime end = ServerConfig::ReadTimestamp(timerKey, now);
    if (end <= now) return false;
    Run(boosterTimeCounter(end, selectionKey, display, text, infiniteKey));
    return true;
}

Task<> GameUIManager::boosterTimeCounter(DateTime end, std::string selectionKey, Ref<SceneObject> display, Ref<Text> text,
                                         std::string infiniteKey) {
    const auto mark = [&](int isOn) {
        Preferences::SetInt(selectionKey, isOn);
        Preferences::SetInt(infiniteKey, isOn);
    };
    display->SetActive(true);
    while (true) {
        const TimeSpan left = end - UnbiasedTime::Instance()->Now();
        if (left.TotalSeconds() <= 0) break;
        mark(1);
        text->SetText(Expression::ToTime(left));
        co_await Seconds(1);
    }
    mark(0);
    display->SetActive(false);
}
