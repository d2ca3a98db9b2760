#pragma once
// What lies in the toy box.
#include <span>

#include "modules/Periodo/view/Painter.h"

namespace Periodo {

struct ToyFace {
  float open = 1;        // of its eyes, 0 to 1
  bool isHappy = false;  // in somebody's hand
};

struct ToyTemplate {
  float radius;                  // around its middle
  std::vector<Vector2> corners;  // at most 8; none: it is round
  float density, restitution;
  bool isMagnetic;
  float pitch;                              // of its noises
  void (*Paint)(Painter&, const ToyFace&);  // with its middle at the origin
};
std::span<const ToyTemplate> ToyTemplates();

}  // namespace Periodo
