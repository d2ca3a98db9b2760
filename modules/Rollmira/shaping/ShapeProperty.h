#pragma once
// What the shape machine can be told.
#include "engine/animation/Curve.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

enum class ShapeProperty {
  None,
  Girth,
  Twist,
  SpawnFullShape,
  ShapingMode,
  SpawnRice,
  ExtrudeShape,
  ExtrusionSpeed
};

struct ShapePropertyInfo {
  ShapeProperty shapeProperty = ShapeProperty::None;
  engine::Curve valueMappingCurve = engine::Curve::Linear(0, 1);
  float initialValue = 0;
  float value = 0, finalValue = 0;  // 0 to 1; what the curve makes of it
  void SetValue(float next) {
    value = next;
    finalValue = valueMappingCurve(next);
  }
  void Fields(engine::FieldVisitor& f) {
    f("shapeProperty", shapeProperty), f("valueMappingCurve", valueMappingCurve),
        f("initialValue", initialValue);
  }
};

}  // namespace Rollmira
