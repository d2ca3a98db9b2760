#pragma once
// Shapes that the basement is painted with, beyond those of the painter.
#include <vector>

#include "toolkit/pictures/FlatPainter.h"

namespace Creakhall::Shapes {

using engine::Color;
using engine::Vector2;
using Pictures::FlatPainter;

inline constexpr Color kInk{0.17f, 0.14f, 0.25f, 1}, kWhite{1, 1, 1, 1};

// On an outline between an ellipse (power 2) and a box (many).
Vector2 RoundBox(float degrees, Vector2 radii, float power);
std::vector<Vector2> RoundBoxArc(Vector2 middle, Vector2 radii, float power, float from, float to);
void Box(FlatPainter& painter, Vector2 middle, Vector2 radii, float power, const Color& color);
// From its foot outwards, rounder than a leaf; its size is its length and its width.
void Petal(FlatPainter& painter, Vector2 foot, float degrees, Vector2 size, const Color& color);
// The part of a disc above a height, -1 (all of it) to 1 (nothing).
void Cap(FlatPainter& painter, Vector2 middle, float radius, float height, const Color& color);
// An eye that looks somewhere; `look` within a disc of 1.
void Eye(FlatPainter& painter, Vector2 middle, float radius, Vector2 look, float open = 1);
void Note(FlatPainter& painter, Vector2 at, float size, const Color& color);

}  // namespace Creakhall::Shapes
