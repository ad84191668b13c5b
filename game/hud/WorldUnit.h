#pragma once

// Distances and heights of flights are given in steps of so many units of the design.
inline constexpr float WorldUnit = 18;
