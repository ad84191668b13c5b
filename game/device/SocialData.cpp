#include "game/device/SocialData.h"

#include "engine/content/Content.h"
#include "engine/data/Json.h"

SocialData SocialData::Load() { return FromJson<SocialData>(Content::Read("defaults/social.json").value()); }
