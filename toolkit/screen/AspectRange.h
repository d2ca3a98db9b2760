#pragma once
// Where a screen lies between two others.
#include <optional>

#include "engine/core/Fields.h"
#include "toolkit/screen/ScreenFitted.h"

namespace Toolkit {

struct AspectRange {
  enum class Mode { LANDSCAPE, PORTRAIT };
  engine::Vector2 referenceMinAspect{960, 640},
      referenceMaxAspect{2688, 1242};  // sizes of screens held lengthwise
  Mode mode = Mode::LANDSCAPE;

  void Fields(engine::FieldVisitor& f);
  // 0 on the one, 1 on the other, and never beyond.
  float Share() const { return Share(ScreenAspect()); }
  float Share(float aspect) const;
};

// From 4:3 (0) to the longest phones (1): what the layouts of some modules go by.
class AspectManager {
 public:
  static float GetAspectRangeValue() {
    return debugRange.value_or(engine::InverseLerp(1.3333f, 2.1f, ScreenAspect()));
  }
  static inline std::optional<float> debugRange;  // to see the layouts of other screens on this one
};

}  // namespace Toolkit
