/*
 * Parses a stored record and extracts its payload from whichever form it has: text in Value, text
 * in variableValue, or plain JSON.
 */
#include "game/experiments/loading/ExperimentVariableDetails.h"

#include "engine/data/Json.h"

Json ParsePayload(std::string_view text) { return text.empty() ? Json() : Json::Parse(text); }

ExperimentVariableDetails ExperimentVariableDetails::Parse(std::string_view text) {
    const Json document = Json::Parse(text);
    if (!document.IsObject()) throw BadJson("The text holds no record");
    return FromJson<ExperimentVariableDetails>(document);
}

Json ExperimentVariableDetails::Payload() const {
    // A Value that is present wins even when empty, and then gives a null payload.
    if (Value) return ParsePayload(*Value);
    return variableValue.IsText() ? ParsePayload(variableValue.TextView()) : variableValue;
}
