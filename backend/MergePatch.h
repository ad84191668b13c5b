#pragma once

class Json;

// Applies a JSON merge patch (RFC 7396): null removes a member, objects are merged, anything else takes the old value's place.
void ApplyMergePatch(Json& document, const Json& patch);
