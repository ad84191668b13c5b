/*
 * Defines how the whole config is read and written, here where the sections' full types are
 * included.
 */
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

#include "engine/data/Json.h"
#include "game/playerdata/remoteconfig/AllSections.h"

template <>
const ValueType& TypeOf<FirebaseData::StaticRemoteData>() {
    using Type = ValueTypeOf<FirebaseData::StaticRemoteData>;
    static constexpr ValueType type{&Type::Write, &Type::Read};
    return type;
}
