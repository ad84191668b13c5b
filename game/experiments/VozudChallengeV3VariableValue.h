/*
 * Carries the challenge's settings as plain data with no logic of its own, and binds each member
 * to a short payload key.
 */
#pragma once

#include <map>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// The challenge in which the server makes the groups: their size, their mix, and how the bots in them score.
struct VozudChallengeV3VariableValue {
    bool IsEnabled = false;
    int LeaderboardSize = 30;
    std::map<std::string, std::map<std::string, float>> EngTagComposition;
    int BotCount = 3;
    List<int> BotStartScores;
    int ThresholdRank = 3;
    int AppLaunchCooldownMins = 15;
    int ScoringCutoffHours = 6;
    int ScoringCutoffTopHours = 3;
    int ScoringCutoffLowHours = 6;
    int BotDelay1Mins = 20;
    int BotDelay2Mins = 40;
    int BotOnlineDurationMins = 25;
    // In seconds, unlike the minutes just above: at 120, the 25 minutes of BotOnlineDurationMins
    // hold 12 full intervals.
    int BotUpdateIntervalSecs = 120;
    std::map<std::string, List<float>> BotScoreProbabilities;

    // A payload is matched by these keys and not by the member names, so a member can be renamed
    // freely, while a changed key no longer finds data stored under the old one.
    FIELDS((IsEnabled, Key("isEnabled")), (LeaderboardSize, Key("lbSz")), (EngTagComposition, Key("engTagComp")),
           (BotCount, Key("botCnt")), (BotStartScores, Key("botStrtScr")), (ThresholdRank, Key("thrRnk")),
           (AppLaunchCooldownMins, Key("appCD")), (ScoringCutoffHours, Key("scrCutHrs")),
           (ScoringCutoffTopHours, Key("scrCutTop")), (ScoringCutoffLowHours, Key("scrCutLow")), (BotDelay1Mins, Key("botDly1")),
           (BotDelay2Mins, Key("botDly2")), (BotOnlineDurationMins, Key("botDur")), (BotUpdateIntervalSecs, Key("botUpdInt")),
           (BotScoreProbabilities, Key("botScrProb")))
};
