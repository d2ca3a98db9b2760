#pragma once
// A module's icon in the row: hops on arrival, and a shine sweeps over it when its module is new.
#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"
#include "framework/base/scenes/Layer.h"

namespace VornaletBundle {

class MenuViewIcon : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

  void SetOptionContent(engine::SceneObject& content);
  void PlayAnimation(float delay);      // the hop
  void PlayReflectionStripAnimation();  // the shine

 private:
  engine::Routine Hop(float delay);
  engine::Routine Shine();
  engine::Ref<MirelCore::Layer> m_ContentRootLayer;
  engine::Curve m_IntroAnimationCurve, m_IconReflectionStripAnimationCurve;  // heights over a time of 0..1
  float m_IntroAnimationDuration = 0.22f;
  engine::Ref<engine::SceneObject> m_IconReflectionStrip, m_IconReflectionStripMask;
  float m_IconReflectionStripAnimationDuration = 0.22f, m_ReflectionStripAnimationDelay = 0;
  engine::Ref<engine::SceneObject> m_SelectionMark;  // behind the chosen one
};

}  // namespace VornaletBundle
