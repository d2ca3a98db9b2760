#pragma once
// Small behaviours that scenes place on their objects.
#include "engine/animation/Curve.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Drivlo {

// Shows the target exactly as long as the other one is switched on.
class UISynchronizer final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_ReplacementUIElement", replacementUIElement), f("m_TargetUIElement", targetUIElement);
  }
  void OnFrame() override { targetUIElement->SetActive(replacementUIElement->ActiveSelf()); }

 private:
  engine::Ref<engine::SceneObject> replacementUIElement, targetUIElement;
};

// Turns once about z when it is asked to; asked again meanwhile, it just goes on.
class ButtonRotator final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { Owner().SetLocalRotation({}); }
  void OnDisable() override;
  void Rotate();

 private:
  engine::Routine Spin();
  float m_AnimDuration = 2.2f;
  engine::Curve m_AnimationCurve = engine::Curve::Ease(0, 1);
  bool m_IsInAnim = false;
};

// Stands upright, however its parent turns.
class AlwaysFaceForward final : public engine::Component {
 public:
  void OnFrame() override { Owner().SetRotation({}); }
};

class AnimLoop final : public engine::Component {
 public:
  void OnStart() override;
};

class AutoKillParticle final : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace Drivlo
