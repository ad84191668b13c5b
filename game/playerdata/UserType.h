#pragma once

#include <optional>

#include "engine/data/Enum.h"

// The economy a player lives in. It decides which of a reward's variants they get.
ENUM(UserType, None, BUY_IN, NO_BUY_IN, NO_BUY_IN_WITH_LIVES, EARLY_LEVELS_WITH_LIVES)

// This player's; the experiments decide it.
inline UserType CurrentUserType = UserType::NO_BUY_IN;

// Of what designers wrote down for each economy, the player's own, or else the default. That may be absent.
template <class Variant>
const std::optional<Variant>& VariantFor(UserType userType, const std::optional<Variant>& buyIn,
                                         const std::optional<Variant>& noBuyIn, const std::optional<Variant>& withLives,
                                         const std::optional<Variant>& otherwise) {
    const std::optional<Variant>& own = userType == UserType::BUY_IN                 ? buyIn
                                        : userType == UserType::NO_BUY_IN            ? noBuyIn
                                        : userType == UserType::NO_BUY_IN_WITH_LIVES ? withLives
                                                                                     : otherwise;
    return own ? own : otherwise;
}
