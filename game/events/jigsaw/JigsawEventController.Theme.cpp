/*
 * Supplies the week's pictures, titles and look from the loaded theme pack, and falls back to
 * stock sprites, a localized title or an empty result when the pack or a part of it is absent. The
 * pack is read afresh from PuzzleThemeManager on each call, so answers can change once a load ends
 * or the week is reset. While the XL run is on, the same week can show other art.
 */
#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/content/JigsawLook.h"
#include "game/events/jigsaw/content/PuzzleThemeManager.h"
#include "game/localization/LocalizationData.h"

// Copies the theme first and then fills only the sprites that are empty, so a theme that names a
// few of its sprites keeps those.
JigsawLook::JigsawLook(const Theme& theme) : Theme(theme) {
    static constexpr std::pair<std::string Theme::*, const char*> Defaults[] = {
        {&Theme::TitleBG, "jigsaw/title"},
        {&Theme::DashboardIcon, "icons/puzzle"},
        {&Theme::Background, "jigsaw/wall"},
        {&Theme::SidePanelTop, "jigsaw/panel_top"},
        {&Theme::SidePanelBottom, "jigsaw/panel_bottom"},
        {&Theme::PuzzleBG, "jigsaw/mat"},
        {&Theme::PuzzleFrame, "jigsaw/frame"},
        {&Theme::PuzzleRewardHeaderBG, "jigsaw/reward_header"},
        {&Theme::GrandPrizeTitle, "jigsaw/prize_title"},
        {&Theme::GrandPrizeBackground, "jigsaw/prize"},
        {&Theme::GrandPrizeCoinsBackground, "jigsaw/prize_coins"},
        {&Theme::AllPuzzlesButton, "jigsaw/button"},
        {&Theme::TimerBg, "kit/pill"}};
    for (const auto& [sprite, standIn] : Defaults)
        if ((this->*sprite).empty()) this->*sprite = standIn;
    // All four channels at zero count as "not set". Black with any alpha above zero is kept.
    if (TimerFontColor == Color{0, 0, 0, 0}) TimerFontColor = Color::White;
}

Shared<PuzzleThemePack> JigsawEventController::CurrentPuzzlePack() { return PuzzleThemeManager::Instance->CurrentPuzzlePack; }

List<Shared<PuzzleItem>> JigsawEventController::GetPuzzles() {
    const auto pack = CurrentPuzzlePack();
    return pack ? pack->content.Puzzle : List<Shared<PuzzleItem>>();
}

std::string JigsawEventController::GetPuzzleTitle() {
    const auto pack = CurrentPuzzlePack();
    const std::string title = pack ? pack->content.Title.GetLocalizedString() : "";
    return title.empty() ? LocalizationData::GetLocalizedString(Localize::JIGSAW_PUZZLE_TITLE) : title;
}

std::string JigsawEventController::GetDooberSprite() { return JigsawThemeManager::GetDooberSprite(); }

// The index counts from 1 and the list from 0, so index 1 reads puzzles[0]. Without a pack the
// list is empty and the result is null.
Shared<PuzzleItem> JigsawEventController::GetCurrentPuzzleContent() const {
    const auto puzzles = GetPuzzles();
    return puzzles.Has(GetCurrentPuzzleIndex() - 1) ? puzzles[GetCurrentPuzzleIndex() - 1] : nullptr;
}

JigsawLook JigsawEventController::GetCurrentTheme() const {
    const auto pack = CurrentPuzzlePack();
    if (!pack) return JigsawLook();
    return JigsawLook(IsXLVersionRunning() && pack->xlTheme ? *pack->xlTheme : pack->theme);
}

std::string JigsawEventController::GetHtpGrandPrizeImage() const {
    return IsXLVersionRunning() ? grandPrizeHtpXl.Get() : grandPriceHtp.Get();
}

// Goes by the bundle name in the player's record and not by the loaded pack, so it can answer
// before the pictures are there.
Shared<JigsawThemeDetails> JigsawEventController::GetCurrentThemeDetails() const {
    return jigsawEvent ? JigsawHelper::ThemeOf(jigsawEvent->ThemeDetails, GetUserJigsawEventProgress()->BundleName) : nullptr;
}

std::string JigsawEventController::GetCurrentThemeIdentifier() const {
    const auto theme = GetCurrentThemeDetails();
    return theme ? theme->Identifier : "";
}
