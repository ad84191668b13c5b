#pragma once

// The live events: their type ids and what is fixed about each.

namespace Constants::Event {
// Events that optional rewards are prepared for, while they run
inline constexpr const char* EventsThatReceiveOptionalRewards[] = {"008", "010"};
inline constexpr const char* Slugs[] = {"zuziruz_uzazu",      "zuziruz_uzazu_v2", "zuziruz_uzazu_v3",  "zerirar_castle",
                                        "vozud_challenge_v2", "sky_dash",         "endless_treasures", "monthly_pass_v2",
                                        "jigsaw_puzzle",      "movie_night",      "vezav_orerez",      "train_race"};

namespace ZuziruzUzazu {
inline constexpr auto Id = "001";
}
namespace VozudChallenge {
inline constexpr auto Id = "002";
}
namespace MonthlyPass {
inline constexpr auto Id = "003";
inline constexpr auto EventVersionWithEnvelopeRewards = 5;
}
namespace ZerirarCastle {
inline constexpr auto Id = "004";
}
namespace VozudChallengeV2 {
inline constexpr auto Id = "005";
}
namespace SkyDash {
inline constexpr auto Id = "006";
}
namespace EndlessTreasures {
inline constexpr auto Id = "007";
}
namespace JigsawPuzzle {
inline constexpr auto Id = "008";
inline constexpr auto INITIAL_NUMBER_OF_THEMES_TO_DOWNLOAD = 3;
inline constexpr auto THEMES_PER_PAGE = 3;
inline constexpr auto DEFAULT_FIRST_THEME = "France Puzzle Theme";
namespace ThemeIdentifier {
inline constexpr auto FRANCE = "France Puzzle Theme";
}
}
namespace MovieNight {
inline constexpr auto Id = "009";
}
namespace StampCollection {
inline constexpr auto Id = "010";
}
namespace ZuziruzUzazuV3 {
inline constexpr auto Id = "011";
}
namespace VezavOrerez {
inline constexpr auto Id = "012";
inline constexpr auto AddressableLabel = "DoviDadede";
inline constexpr auto DashboardResolveTimeoutSeconds = 15.0f;
inline constexpr auto EndpointJoin = "VEZAV_OREREZ_JOIN";
inline constexpr auto EndpointLeaderboard = "VEZAV_OREREZ_LEADERBOARD";
}
namespace TrainRace {
inline constexpr auto Id = "013";
inline constexpr auto AddressableLabel = "TrainRace";
}
namespace XL {
namespace Text {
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
