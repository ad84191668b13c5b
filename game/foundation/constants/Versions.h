#pragma once

// App versions that switch behaviour, compared with the version in which a player started.

namespace Constants::VersionInfo {
inline constexpr auto UnbiasedTimeFixVersion = "1.40";  // players who started later have a trustworthy device time
inline constexpr auto LivesStartVersion = "1.65";       // lives are tried with players who started from here on ...
// players who started earlier move to the new device id at login
inline constexpr auto SocialLoginReinstallSupportVersion = "1.71";
inline constexpr auto LivesEndVersion = "1.71";  // ... up to, but not including, here
}
