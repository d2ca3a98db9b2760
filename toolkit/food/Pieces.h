#pragma once
// Closed nets that are made directly: there are hundreds of seeds.
#include "toolkit/food/FoodNet.h"

namespace Toolkit {

// With its normals.
struct Piece {
  Net net;
  std::vector<engine::Vector3> normals;
};

// A small one gets by with few triangles. One that is cut off above is a drop that points along its x axis.
Piece BallPiece(const Form& ball, bool small = false);
// A box whose edges are no longer than `longest` along each axis, so that it can be bent.
Piece BoxPiece(const Form& box, engine::Vector3 longest);
Piece PieceOf(Net net, const Shape& shape);

}  // namespace Toolkit
