#pragma once

#include <functional>

#include "engine/data/List.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "game/rewards/Reward.h"
#include "game/social/board/Competitor.h"

class LeaderboardUserRow;
class ScrollView;

// The standings of a small group that competes for prizes: a row for each, a pinned copy of the player's own for as long as that
// is further down, and the climb that the player hasn't seen yet. Its template is Social/Board/List. Indices are ranks less one.
//   board->Fill(GroupBoard::WithOwnAt(competitors, seen - 1));   the old standing; the rows are hidden
//   board->PreScrollToCenter(seen - 1);
//   ... board->userRows[i]->EnableRow(); board->ShowPinnedRow(); ...
//   co_await board->MoveUserRankUp(rank - 1, seen - 1);
class GroupBoard : public Component {
public:
    static std::string GetGiftboxSprite(int rank);  // the winners have their own, all others share one
    static List<Competitor> WithOwnAt(List<Competitor> competitors, int index);

    // ---- What its event says, before it fills it ----

    std::function<bool(int rank)> IsEligibleForReward;  // the row has a gift box
    std::function<List<Reward>(int rank)> RewardsOf;
    std::function<bool(const LeaderboardUserRow&)> OnAvatarTap;  // tells whether the way to the card may open
    std::function<void(const Competitor&, const std::string& photo)> OnViewProfile;
    bool AreRanksExchangedLate = false;  // in a climb: when a row has stepped down, not when it sets off

    // ---- The rows ----

    // A row that fails is reported under this tag, and the others still come.
    void Fill(const List<Competitor>& competitors, const char* tag = "GroupBoard.Fill");
    void Clear();
    List<Ref<LeaderboardUserRow>> userRows;
    int currentUserIndex = -1;

    void ShowPinnedRow();  // from now on, whenever the real one is out of sight below
    void PreScrollToCenter(int index);
    void OnCurrentUserRowClick();

    // The input is locked until it ends, however it ends. Tells whether the row has arrived. Throws for a row that isn't there.
    Task<bool> MoveUserRankUp(int targetIndex, int currentIndex, Ease rise = Ease::InOutCubic);

    Ref<LeaderboardUserRow> lastInteractedUserRow;  // whose tooltip is open
    bool CloseTooltipIfOpen();

private:
    void OnCreate() override;
    void OnScrollContent();
    Vector2 PlaceOf(int index) const;
    float PositionCentering(float rowY) const;
    void Pass(int index, float delay);
    void OnUserMoveUpAnimationComplete(int targetIndex, int currentIndex);

    Ref<ScrollView> contentScrollRect = InScene("List");
    Ref<SceneObject> content = InScene("Rows"), userRowTemplate = InScene("RowTemplate");
    Ref<LeaderboardUserRow> dummyCurrentUserRow = InScene("OwnRow");
    bool isPinned_ = false;
};
