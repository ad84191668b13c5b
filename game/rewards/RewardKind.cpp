#include "game/rewards/RewardKind.h"

#include <algorithm>

#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/PowersData.h"
#include "game/rewards/TimedPeriod.h"

std::span<const RewardKind> RewardKind::All() {
    using namespace Constants::Rewards;
    using namespace ServerDataConfig;
    using Id = FirebaseData::SpecialPowers;
    // clang-format off
    static const RewardKind all[] = {
        {COINS,               Coins,       "icons/coins",               Id::Coins,              2},
        {COIN_1,              Coins,       "rewards/coin1",             Id::Coins1,             5},
        {COIN_2,              Coins,       "rewards/coin2",             Id::Coins2,             6},
        {COIN_3,              Coins,       "rewards/coin3",             Id::Coins3,             7},
        {COIN_4,              Coins,       "rewards/coin4",             Id::None,               7},
        {COIN_5,              Coins,       "rewards/coin5",             Id::None,               7},
        {COIN_6,              Coins,       "rewards/coin6",             Id::None,               7},
        {LUCKY_DICE,          Stock,       "icons/lucky_dice",          Id::DiceCards,          0, DiceData},
        {SLICER,              Stock,       "icons/slicer",              Id::CrumpledCards,      1, CrumpledData},
        {UNDO,                Stock,       "icons/undo",                Id::Undo,               3, UndoData},
        {WILD,                Stock,       "icons/wild",                Id::WildCard,           4, WildCardData},
        {FIVE_CARDS,          Stock,       "icons/five_cards",          Id::Plus5Card,         12, ExtraCardData},
        {WINDMILL,            Stock,       "icons/windmill",            Id::WindMill,          13, WindMillCardData},
        {INFINITE_SLICER,     Timed,       "rewards/infinite_slicer",   Id::InfiniteSlicer,     8, CrumpledData,     &TimedPeriod::Slicer},
        {INFINITE_DICE,       Timed,       "rewards/infinite_dice",     Id::InfiniteDice,       9, DiceData,         &TimedPeriod::Dice},
        {INFINITE_WINDMILL,   Timed,       "rewards/infinite_windmill", Id::InfiniteWindMill,  10, WindMillCardData, &TimedPeriod::Windmill},
        {INFINITE_LIFE,       Timed,       "rewards/infinite_life",     Id::InfiniteLife,      11, nullptr,          &TimedPeriod::Lives},
        {X2,                  Timed,       "rewards/x2",                Id::x2,                14, nullptr,          &TimedPeriod::DoubleRewards},
        {NO_ADS,              Timed,       "icons/no_ads",              Id::None,              14, nullptr,          &TimedPeriod::NoAds},
        {JIGSAW_PUZZLE_PIECE, PuzzlePiece, "icons/puzzle",              Id::JigsawPuzzlePiece, 15},
        {BROWN_ENVELOPE,      Envelope,    "rewards/brown_envelope"},
        {GREEN_ENVELOPE,      Envelope,    "rewards/green_envelope"},
        {BLUE_ENVELOPE,       Envelope,    "rewards/blue_envelope"},
        {PURPLE_ENVELOPE,     Envelope,    "rewards/purple_envelope"},
        {RED_ENVELOPE,        Envelope,    "rewards/red_envelope"},
        {CHESTBOX_1,          Chest,       "rewards/chest_bronze"},
        {CHESTBOX_2,          Chest,       "rewards/chest_silver"},
        {CHESTBOX_3,          Chest,       "rewards/chest_gold"},
        {CHESTBOX_4,          Chest,       "rewards/chest_magic"},
        {CHESTBOX_5,          Chest,       "rewards/chest_crystal"},
        {CHESTBOX_BASIC,      Chest,       "rewards/chest_wood"},
        {CHESTBOX_GENERIC,    Chest,       "kit/chest"},
        {BUNDLE,              Bundle,      "icons/gift"},
        {MOVIE_NIGHT_TICKET,  Token,       "icons/ticket"},
        {LEADERBOARD_TROPHY,  Token,       "icons/trophy"},
        {MONTHLYPASS_GEM,     Token,       "icons/gem"},
        {RED_CARDS,           Token,       "rewards/red_cards"},
        {Star,                Token,       "icons/star"},
    };
    // clang-format on
    return all;
}

template <class Value, class Field>
static const RewardKind& RowWith(const Value& value, Field field) {
    static const RewardKind unknown;
    const auto all = RewardKind::All();
    const auto found = std::ranges::find_if(all, [&](const RewardKind& kind) { return kind.*field == value; });
    return found == all.end() ? unknown : *found;
}

const RewardKind& RewardKind::Of(std::string_view name) { return RowWith(name, &RewardKind::Name); }

const RewardKind& RewardKind::Of(FirebaseData::SpecialPowers id) {
    return id == FirebaseData::SpecialPowers::None ? Of("") : RowWith(id, &RewardKind::Id);
}

int RewardKind::Balance() const {
    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    switch (Is) {
        case Coins: return ServerDataConfig::TotalCoins();
        case Stock: return Powers()->Counts;
        case Timed: return Period->Duration();
        case PuzzlePiece: return events && events->JigsawPuzzle ? events->JigsawPuzzle->AvailablePuzzleTokens : 0;
        case Envelope:
            if (!events || !events->StampCollection) return 0;
            return int(std::ranges::count(events->StampCollection->RewardEnvelopeDetailsList, std::string(Name),
                                          &StampCollectionRewardEnvelopeDetails::EnvelopeName));
        case Unknown:
        case Chest:
        case Bundle:
        case Token: return 0;
    }
}
