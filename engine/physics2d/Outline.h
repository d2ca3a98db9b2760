#pragma once
// Outlines of filled areas, and their cutting into convex pieces.
#include <vector>

#include "engine/core/Math.h"

namespace engine {

using Outline = std::vector<Vector2>;

float SignedArea(const Outline& outline);  // above zero: counter-clockwise

// Of a counter-clockwise outline, whose points they keep.
std::vector<Outline> Triangles(Outline outline);

// Convex, counter-clockwise pieces of at most 8 corners. None when the outline holds no area to speak of.
// Where an outline crosses itself, what could be cut cleanly.
std::vector<Outline> ConvexPieces(Outline outline);

}  // namespace engine
