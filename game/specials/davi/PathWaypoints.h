#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/draw/Geometry.h"
#include "game/board/LevelLayout.h"

// Where a paved path leads. The levels' recipe uses it as well, without the rest of the game.
namespace PathWaypoints {

inline Vector2 ToVector2(Vec2 place) { return {place.x, place.y}; }

inline Vector2 DirToDelta(const std::string& dir) {
    return {float((dir == "EAST") - (dir == "WEST")), float((dir == "NORTH") - (dir == "SOUTH"))};
}

// As the dog's animations call it
inline std::string ToToken(const std::string& dir) {
    return dir == "NORTH" ? "Up" : dir == "SOUTH" ? "Down" : dir == "WEST" ? "Left" : "Right";
}

inline std::string GetTransition(const std::string& from, const std::string& to) {
    return "P-Davi_Run_Transition_" + ToToken(from) + "-" + ToToken(to);
}

// One for each step. The extra steps go straight on beyond the last stone.
inline List<std::string> BuildStepDirs(const MainPathJson& path, int extraEndSteps) {
    List<std::string> dirs;
    for (const RunJson& run : path.runs)
        for (int step = 0; step < run.steps; step++) dirs.Add(run.dir);
    for (int step = 0; step < extraEndSteps && !path.runs.empty(); step++) dirs.Add(path.runs.back().dir);
    return dirs;
}

// The start, and where each step ends.
inline List<Vector2> Build(const MainPathJson& path, float yOffset, int extraEndSteps) {
    List<Vector2> points{Vector2{path.startPoint.x, path.startPoint.y + yOffset}};
    for (const std::string& dir : BuildStepDirs(path, extraEndSteps))
        points.Add(points.back() + DirToDelta(dir) * path.stoneSize);
    return points;
}

}
