#pragma once
// The toy's name: its letters pop in, sway, and can be pressed.
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Greenvat/touch/TouchSystem.h"
#include "toolkit/motion/Spring.h"

namespace Greenvat {

class LogoInteractiveObject {
 public:
  using Vector3 = engine::Vector3;
  explicit LogoInteractiveObject(engine::SceneObject& letter);
  bool IsInterestedIn(const Toolkit::STTouch& touch) const { return !touch_ && IsUnder(touch); }
  void OnTouchStart(Toolkit::STTouch& touch);
  void Tick(float seconds, float shown, float idleTime);

 private:
  bool IsUnder(const Toolkit::STTouch& touch) const;
  void OnTouchUpdate();
  void OnTouchEnd();
  engine::Ref<engine::SceneObject> letter_;
  Vector3 place_;
  float scale_, turn_;
  Toolkit::Spring squash_;
  HeldTouch touch_;
  bool isOn_ = false;  // the finger may leave it and come back
};

class Logo : public engine::Component, public ITouchReceiver {
 public:
  void OnStart() override;
  void OnDestroy() override { TouchSystem::RemoveTouchReceiver(*this); }
  void OnFrame() override;
  void Show() { introTime_ = 0; }
  void Bump() { bumpTime_ = 0; }
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override { return IsIdling() && LetterAt(touch); }
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 0; }

 private:
  bool IsIdling() const;  // all letters have come
  LogoInteractiveObject* LetterAt(const Toolkit::STTouch& touch) const;
  std::vector<std::unique_ptr<LogoInteractiveObject>> letters_;
  float introTime_ = -1, bumpTime_ = 10;
};

}  // namespace Greenvat
