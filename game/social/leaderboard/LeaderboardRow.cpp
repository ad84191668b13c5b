/*
 * Draws what marks a leaderboard row: a medal or a plain number for the rank, and a tint for the
 * player's own row.
 */
#include "game/social/leaderboard/LeaderboardRow.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/foundation/constants/Layers.h"
#include "game/social/look/PlayerLook.h"

COMPONENT(LeaderboardRow);

std::string LeaderboardRow::GetMedalSprite(int rank) {
    return rank >= 1 && rank <= winners ? fmt::format("icons/medal_{}", rank) : "";
}

void LeaderboardRow::ShowRank(int rank, bool isEligibleForMedal) {
    // An empty name means no medal, for a rank past the winners or a row not eligible, and the
    // number shows instead.
    const std::string medal = isEligibleForMedal ? GetMedalSprite(rank) : "";
    medalRankImage->SetSprite(medal);
    medalRankImage->Object().SetActive(!medal.empty());
    normalRankImage->SetActive(medal.empty());
    normalRankText->SetText(std::to_string(rank));
}

void LeaderboardRow::MarkAsOwn(bool isOwn) {
    static const Color own = *Color::Parse(Constants::Colors::LeaderboardCurrentUserColor);
    backgroundImage->SetColor(isOwn ? own : Color::White);
    // Optional part; it copies the background, so that has to be coloured first.
    if (const auto tinted = Object().Find("Tinted")) tinted->Get<Image>()->SetColor(backgroundImage->Color());
}
