#pragma once

#include <string>

#include "engine/scene/Component.h"

class Image;
class PlayerLook;
class Text;

// What a row of any leaderboard shows: the rank, the player, and whether that is oneself. It stands on Social/LeaderboardRow,
// whose slot takes what the board counts. An image in there named "Tinted" is coloured with the row.
class LeaderboardRow : public Component {
public:
    static constexpr int winners = 3;
    static std::string GetMedalSprite(int rank);  // empty beyond the winners

    Ref<PlayerLook> Player = InScene("Player");
    Ref<Image> backgroundImage = InScene("Background");

    void ShowRank(int rank, bool isEligibleForMedal = true);
    void MarkAsOwn(bool isOwn);

private:
    Ref<Image> medalRankImage = InScene("Medal");
    Ref<SceneObject> normalRankImage = InScene("Rank");
    Ref<Text> normalRankText = InScene("Rank/Number");
};
