#pragma once
// Slides something in from an offset, after a delay, each time it is started.
#include "app/menu/controls/Positionable.h"
#include "app/menu/effects/EaseCurve.h"
#include "engine/core/Routine.h"

namespace VornaletBundle {

// Moves along a curve in a fixed time, instead of a spring.
class CurvePositionable : public engine::Component, public IPositionable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  engine::Vector2 LocalPosition() const override { return Owner().LocalPosition().XY(); }
  void SetLocalPosition(engine::Vector2 position) override;
  engine::Vector2 TargetLocalPosition() const override { return m_TargetLocalPosition; }
  void SetTargetLocalPosition(engine::Vector2 target) override;  // a new move, from where it is
  void UpdatePosition() override;
  void ForceStop() override;
  void StartAnimation();  // from where it is
  void StopAnimation();   // it is there at the next step

 private:
  void Place(engine::Vector2 position);
  float m_Duration = 2;
  engine::Ref<IParameterizedCurve> m_EaseCurve;
  engine::Vector2 m_TargetLocalPosition, m_StartLocalPosition;
  double m_StartTime = 0;
};

class PositionableAnimator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;
  void StartAnimation();
  void StopAnimation() { m_Routine.Stop(); }
  void ForceStop();

 private:
  engine::Routine Run();
  engine::Ref<IPositionable> m_Positionable;
  float m_StartDelay = 0;
  engine::Vector2 m_Offset;
  bool m_IsInitialPositionTarget = false;  // it ends where it stands in the scene, else it begins there
  engine::Vector2 m_TargetLocalPosition, m_StartLocalPosition;
  bool m_KnowsEnds = false;  // since the first start: where it stands later may be half way
  engine::Routine m_Routine;
};

}  // namespace VornaletBundle
