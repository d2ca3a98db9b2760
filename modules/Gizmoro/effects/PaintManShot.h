#pragma once
// A blob of paint that flies in an arc and colours the block that it lands on.
#include "engine/scene/Component.h"

namespace Gizmoro {

class PaintManShot : public engine::Component {
 public:
  static constexpr float shotHeight = 8;  // of the arc's middle
  static void StartShot(int blockColor, const engine::Vector3& source, const engine::Vector3& target);
  // The arc from 0 to 1; the points lie at 0, 0.5 and 1.
  static engine::Vector3 CatmullRomStep(const engine::Vector3 (&points)[3], float t);
  static void Arc(const engine::Vector3& source, const engine::Vector3& target, engine::Vector3 (&points)[3]);

 private:
  engine::Routine Fly(int blockColor, engine::Vector3 source, engine::Vector3 target);
};

}  // namespace Gizmoro
