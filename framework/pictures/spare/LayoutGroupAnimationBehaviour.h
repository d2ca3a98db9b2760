#pragma once
// Draws the eye to a row or column: now and then its parts move apart and back.
#include "engine/animation/Curve.h"
#include "engine/core/Routine.h"
#include "engine/ui/LayoutGroup.h"

namespace MirelUI {

class LayoutGroupAnimationBehaviour : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  engine::Routine Bounce();
  float StartingWidth = 0;  // the space between them at rest

 private:
  float m_TimeBeforeBounce = 6, m_BounceDuration = 1;
  float m_BounceDistance = 10;     // more space where the curve is 1
  engine::Curve m_AnimationCurve;  // over a bounce, which lasts from 0 to 1
  engine::Ref<engine::HorizontalOrVerticalLayoutGroup> m_HorizontalOrVerticalLayoutGroup;
  engine::Routine m_Bounce;
};

}  // namespace MirelUI
