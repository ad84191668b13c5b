/*
 * Gathers the fixed names and numbers of the live events as compile-time constants, so there is no
 * state and no order of calls to respect. Each event has a namespace with an Id and a Slug, and
 * some add limits, labels or endpoint names. The Experiment constants in Experiments.h take their
 * slugs from these namespaces, as does the Slugs list near the end, so an event's slug is changed
 * in one place.
 */
#pragma once

// The live events: their type ids, the names of their experiments and what is fixed about each.

namespace Constants::Event {
// Events that optional rewards are prepared for, while they run
inline constexpr const char* EventsThatReceiveOptionalRewards[] = {"008", "010"};

namespace ZuziruzUzazu {
// Ids are text, and their leading zeros count: "001" and "1" don't match.
inline constexpr auto Id = "001";
inline constexpr auto Slug = "zuziruz_uzazu";
}
namespace VozudChallenge {
inline constexpr auto Id = "002";
// This slug and that of StampCollection are the two that Slugs below leaves out.
inline constexpr auto Slug = "vozud_challenge";
}
namespace MonthlyPass {
inline constexpr auto Id = "003";
inline constexpr auto Slug = "monthly_pass_v2";
inline constexpr auto EventVersionWithEnvelopeRewards = 5;
}
namespace ZerirarCastle {
inline constexpr auto Id = "004";
inline constexpr auto Slug = "zerirar_castle";
}
namespace VozudChallengeV2 {
inline constexpr auto Id = "005";
inline constexpr auto Slug = "vozud_challenge_v2";
}
namespace SkyDash {
inline constexpr auto Id = "006";
inline constexpr auto Slug = "sky_dash";
}
namespace EndlessTreasures {
inline constexpr auto Id = "007";
inline constexpr auto Slug = "endless_treasures";
}
namespace JigsawPuzzle {
// EventsThatReceiveOptionalRewards repeats this id and that of StampCollection as literals,
// because it stands before both namespaces. Change them together.
inline constexpr auto Id = "008";
inline constexpr auto Slug = "jigsaw_puzzle";
inline constexpr auto INITIAL_NUMBER_OF_THEMES_TO_DOWNLOAD = 3;
inline constexpr auto THEMES_PER_PAGE = 3;
// The same text as ThemeIdentifier::FRANCE below; nothing ties the two together, so keep them
// equal.
inline constexpr auto DEFAULT_FIRST_THEME = "France Puzzle Theme";
namespace ThemeIdentifier {
inline constexpr auto FRANCE = "France Puzzle Theme";
}
}
namespace MovieNight {
inline constexpr auto Id = "009";
inline constexpr auto Slug = "movie_night";
}
namespace StampCollection {
inline constexpr auto Id = "010";
inline constexpr auto Slug = "stamp_collection";
}
namespace ZuziruzUzazuV3 {
inline constexpr auto Id = "011";
inline constexpr auto Slug = "zuziruz_uzazu_v3";
}
namespace VezavOrerez {
inline constexpr auto Id = "012";
inline constexpr auto Slug = "vezav_orerez";
inline constexpr auto AddressableLabel = "DoviDadede";
inline constexpr auto DashboardResolveTimeoutSeconds = 15.0f;
inline constexpr auto EndpointJoin = "VEZAV_OREREZ_JOIN";
inline constexpr auto EndpointLeaderboard = "VEZAV_OREREZ_LEADERBOARD";
}
namespace TrainRace {
inline constexpr auto Id = "013";
inline constexpr auto Slug = "train_race";
inline constexpr auto AddressableLabel = "TrainRace";
}

// The experiments that serve them. Two events have none of their own: they stand in the remote config.
inline constexpr const char* Slugs[] = {ZuziruzUzazu::Slug,     "zuziruz_uzazu_v2", ZuziruzUzazuV3::Slug,   ZerirarCastle::Slug,
                                        VozudChallengeV2::Slug, SkyDash::Slug,      EndlessTreasures::Slug, MonthlyPass::Slug,
                                        JigsawPuzzle::Slug,     MovieNight::Slug,   VezavOrerez::Slug,      TrainRace::Slug};

namespace XL {
namespace Text {
// The colour tags are part of the text, so the label has to be shown by something that reads rich
// text.
inline constexpr auto BADGE = "<color=#FFCB00>XL</color>";
inline constexpr auto BADGE_WHITE = "<color=#FFFFFF>XL</color>";
}
}
}

// What the dog companion likes to do
namespace Constants::DaviAcitivities {
inline constexpr auto FEED = "FEED";
inline constexpr auto PLAY = "PLAY";
inline constexpr auto LOOP = "LOOP";
inline constexpr auto GROOM = "GROOM";
inline constexpr auto ROPE = "ROPE";
}
