#pragma once

#include <string>

#include "game/events/MilestoneRewardStatus.h"

class SceneObject;
struct MonthlyPassThemeSO;

// Puts a theme on the screens of the pass. Their templates say what goes where:
//   <Image/> <MonthlyPassThemed is="HeaderBG"/>        a picture of MonthlyPassThemeSO
//   <Text/> <MonthlyPassThemed is="HeaderTitle"/>      its words, or with `tint` its colour
//   <MonthlyPassThemed only="XL"/>                     the object is there only in that version, or only in the "Plain" one
//   <MonthlyPassThemed buyer="GetsAds"/>               only for players who get ads, or for those who never do ("GetsNoAds")
//   <PlayerLook/>                                      the player, in the frame and name style of that version
namespace MonthlyPassThemeUIManager {

void ApplyTheme(const SceneObject& root, const MonthlyPassThemeSO& theme, bool isXL);
void ApplyOfferTheme(const SceneObject& root, bool isXL);  // for what sells a pass: the XL one is shown as it will be

// Of the current theme
std::string GetMilestoneIcon(MilestoneRewardStatus status);
std::string GetRewardBackgroundIcon(MilestoneRewardStatus status, bool isFree);

}
