#pragma once
// Convex outlines of food, counter-clockwise.
#include <utility>
#include <vector>

#include "engine/core/Math.h"

namespace engine {
class Mesh;
class Sprite;
}  // namespace engine

namespace RollmiraFlat {

using Outline = std::vector<engine::Vector2>;

Outline HullOf(std::vector<engine::Vector2> points);
Outline HullOf(const engine::Sprite& picture);
float AreaOf(const Outline& outline);
engine::Vector2 MiddleOf(const Outline& outline);
bool Contains(const Outline& outline, engine::Vector2 point);
// What lies to the left and to the right of the line through both points. One is empty when it misses.
std::pair<Outline, Outline> Cut(const Outline& outline, engine::Vector2 from, engine::Vector2 to);
void FillMesh(engine::Mesh& mesh, const Outline& outline, engine::Vector2 middle);
// That part of the picture, around `middle`.
void FillMesh(engine::Mesh& mesh, const engine::Sprite& picture, const Outline& outline,
              engine::Vector2 middle);

}  // namespace RollmiraFlat
