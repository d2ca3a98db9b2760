#pragma once
// The ice around a frozen blob: it cracks with every grab and every landing, and breaks in the end.
#include "modules/Periodo/elements/Elements.h"
#include "modules/Periodo/view/Painter.h"

namespace Periodo {

class BlobIceBlock {
 public:
  // The body of a blob in its ice.
  static BlobDescription Around(BlobDescription description);
  void Reset() { hp_ = kMaxHp; }
  void Hit(float damage) { hp_ -= damage; }
  bool IsBroken() const { return hp_ <= 0; }
  void Paint(Painter& painter, const std::vector<Vector2>& outline, Vector2 middle, float angle) const;

 private:
  static constexpr float kMaxHp = 10;
  float hp_ = kMaxHp;
};

}  // namespace Periodo
