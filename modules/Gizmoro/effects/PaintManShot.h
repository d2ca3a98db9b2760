#pragma once
// A blob of paint that flies in an arc and colours the block that it lands on.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace Gizmoro {

class PaintManShot : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("ball", ball), f("trail", trail); }
  static constexpr float shotHeight = 8;  // of the arc's middle
  static void StartShot(int blockColor, const engine::Vector3& source, const engine::Vector3& target);
  // The arc from 0 to 1; the points lie at 0, 0.5 and 1.
  static engine::Vector3 CatmullRomStep(const engine::Vector3 (&points)[3], float t);
  static void Arc(const engine::Vector3& source, const engine::Vector3& target, engine::Vector3 (&points)[3]);

 private:
  engine::Routine Fly(int blockColor, engine::Vector3 source, engine::Vector3 target);
  engine::Ref<engine::Renderer> ball, trail;
};

}  // namespace Gizmoro
