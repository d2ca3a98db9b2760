/*
 * Turns a progress into an eased value that is then stretched over a chosen range. Users hold the
 * interface, so other curves can take the place of EaseCurve.
 */
#pragma once
// Shapes a progress of 0 to 1.
#include "engine/animation/Easing.h"
#include "engine/scene/Component.h"

namespace VornaletBundle {

class IParameterizedCurve {
 public:
  virtual ~IParameterizedCurve() = default;
  virtual float Evaluate(float t) const = 0;
};

class EaseCurve : public engine::Component, public IParameterizedCurve {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_CurveType", m_CurveType), f("m_EasingType", m_EasingType), f("m_Range", m_Range);
  }
  float Evaluate(float t) const override {
    // A range of 1 to 0 runs the curve backwards: an eased 0.25 becomes 0.75.
    return m_Range.x + (m_Range.y - m_Range.x) * engine::Ease(m_CurveType, m_EasingType, t);
  }

 private:
  engine::Easing m_CurveType = engine::Easing::kQuadratic;
  engine::EaseSide m_EasingType = engine::EaseSide::kInOut;
  engine::Vector2 m_Range{0, 1};
};

}  // namespace VornaletBundle
