#include <algorithm>
#include <limits>

#include "game/dashboard/autoopen/AutoOpenPopupEvent.h"

namespace {

using enum PopupName;

enum Urgency { Always, ByScore };  // before all others and never put off, or as the remote config ranks it
enum Cost { Free, Counted };       // whether it uses up one of the popups that a visit may bring

struct Place {
    PopupName name;
    Urgency urgency;
    Cost cost;
};

// Of two with the same score, the one that stands first here opens first.
constexpr Place Places[] = {
    {NOT_SAVED, Always, Free},
    {W2E_RECOVERY, Always, Free},
    {PET_ACTIVITY, Always, Free},
    {ZERIRAR_CASTLE_PROGRESSION, Always, Free},
    {ZERIRAR_CASTLE_REWARD, Always, Free},
    {STAMP_COLLECTION_REWARDS, Always, Counted},
    {STAMP_COLLECTION_PRIZE, Always, Counted},
    {STAMP_COLLECTION_GRAND_PRIZE, Always, Counted},
    {PROCESS_PURCHASE, Always, Counted},
    {LEVEL_COMPLETE_REWARD, Always, Free},
    {BALLOON_BASKET_REWARDS, Always, Free},
    {CHECK_EVENT_PROGRESS, Always, Free},
    {MONTHLY_PASS_STARTED, Always, Free},
    {MONTHLY_PASS_PROGRESSION, ByScore, Free},
    {MONTHLY_PASS_ENDED, Always, Free},
    {MONTHLY_PASS_XL_RESUME, Always, Free},
    {JIGSAW_PUZZLE_END, Always, Counted},
    {MONTHLY_PASS_VIP_PROFILE_REWARD, Always, Free},
    {ZERIRAR_CASTLE_STARTED, ByScore, Free},
    {ZERIRAR_CASTLE_ENDED, ByScore, Free},
    {JIGSAW_PUZZLE_ENTRY, Always, Counted},
    {JIGSAW_PUZZLE_DOWNLOADED, Always, Free},
    {LEADERBOARD_STARTED, Always, Free},
    {RESTORE_SPIN, Always, Free},
    {CRATE_PROGRESS, Always, Free},
    {PET_FEED_ME_STATE, Always, Free},
    {SKY_DASH_ENDED, Always, Free},
    {STAMP_COLLECTION_END, Always, Counted},
    {SKY_DASH_STARTED, Always, Free},
    {SKY_DASH_XL_STARTED, Always, Free},
    {TASK_TUTORIAL, ByScore, Counted},
    {INITIAL_CREDIT_FTUE, ByScore, Counted},
    {LEVEL_10_CHECKPOINT, ByScore, Counted},
    {WALLET_MYSTERY_REWARD, ByScore, Free},
    {INFINITE_DICE_REWARD, ByScore, Counted},
    {INFINITE_SLICER_REWARD, ByScore, Counted},
    {CRATE_ARRIVAL, ByScore, Counted},
    {SPIN_WHEEL_FTUE, ByScore, Counted},
    {PET_UNLOCK, Always, Counted},
    {PET_FEED_ME_FTUE, ByScore, Counted},
    {DAVI_LOST_POPUP, ByScore, Counted},
    {RATING_POPUP, ByScore, Counted},
    {DAILY_BONUS, ByScore, Counted},
    {AUTO_TASK_POPUP, ByScore, Counted},
    {PRE_DAVI_LEVEL_AUTO_OPEN_POPUP, ByScore, Free},
    {PRE_LEVEL_AUTO_OPEN_POPUP, ByScore, Free},
    {LEADERBOARD_COMPLETE, ByScore, Counted},
    {CRATE_REWARD_POPUP, Always, Counted},
    {LAPSER_GIFT, ByScore, Counted},
    {BACKEND_REWARD_GRANT, ByScore, Counted},
    {TIMED_NO_ADS_OFFER, Always, Counted},
    {TIMED_DYNAMIC_VOZUD_OFFER, Always, Counted},
    {STARTER_PACK, ByScore, Counted},
    {SKY_DASH_PROGRESSION, ByScore, Free},
    {JIGSAW_PUZZLE_PROGRESSION, ByScore, Free},
    {ENDLESS_TREASURES_PROGRESSION, ByScore, Counted},
    {NUDGE_TO_SAVE, ByScore, Counted},
    {MOVIE_NIGHT_START, ByScore, Counted},
    {STAMP_COLLECTION_START, ByScore, Counted},
    {JIGSAW_PUZZLE_XL_START, Always, Free},
    {DAVI_NOTIF_PERMISSION, Always, Free},
    {VEZAV_OREREZ_EVENT_COMPLETE, ByScore, Counted},
    {TRAIN_RACE_ENTRY_STAGE_1, ByScore, Counted},
    {TRAIN_RACE_ENTRY_STAGE_2, ByScore, Counted},
    {TRAIN_RACE_ENTRY_STAGE_3, ByScore, Counted},
    {TRAIN_RACE_PROGRESS_STAGE_1, ByScore, Counted},
    {TRAIN_RACE_PROGRESS_STAGE_2, ByScore, Counted},
    {TRAIN_RACE_PROGRESS_STAGE_3, ByScore, Counted},
    {TRAIN_RACE_END_STAGE_1, ByScore, Counted},
    {TRAIN_RACE_END_STAGE_2, ByScore, Counted},
    {TRAIN_RACE_END_STAGE_3, ByScore, Counted},
    {TRAIN_RACE_COOLDOWN, ByScore, Counted},
};

}

std::vector<AutoOpenPopupEvent> AutoOpenCatalogue::Build(const std::function<int(PopupName)>& configuredScore) const {
    std::vector<AutoOpenPopupEvent> events;
    for (const Place& place : Places) {
        const auto entry = std::ranges::find(entries_, place.name, &Entry::popupName);
        if (entry == entries_.end()) continue;
        const int usual = place.urgency == Always ? std::numeric_limits<int>::max() : configuredScore(place.name);
        const int score = entry->score ? entry->score().value_or(usual) : usual;
        events.push_back({entry->rule, entry->implementation, score, place.name, place.cost == Counted});
    }
    std::ranges::stable_sort(events, std::greater(), &AutoOpenPopupEvent::score);
    return events;
}
