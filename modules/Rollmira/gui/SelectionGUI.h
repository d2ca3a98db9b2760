/*
 * Holds the ring and the rotation guide, with the small growth state they share. A caller sets
 * positions and calls Appear or Disappear, and the components do the rest in each frame. The ring
 * uses one growth; the guide uses two, one for itself and one for the button that hints at it.
 */
#pragma once
// The ring under what a finger carries over the plate, and the guide that shows how a second finger turns it.
#include "engine/animation/Curve.h"
#include "modules/Rollmira/gui/CircularMesh.h"
#include "modules/Rollmira/gui/LineGUI.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

// Something that grows when it comes and shrinks when it goes.
struct GuiGrowth {
  // None is the state at rest, Disappear the way back to it.
  enum class State { None, Appear, Disappear } state = State::None;
  // Shares of the way in and out. The first may start below zero, which delays the growing.
  float appearT = 0, disappearT = 0;
  // Stays true while shrinking, until Tick reaches the end or Disable is called.
  bool enabled = false;
  // 0 to 1, by its curves; past its end it is gone.
  float Tick(const engine::Curve& appear, const engine::Curve& disappear, float appearTime,
             float disappearTime);
  void Leave();
  // Puts every value back to its default, the shares included.
  void Disable() { *this = {}; }
};

class SelectionGUI final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  void Appear();
  // Lets the ring shrink, while Disable takes it away at once.
  void Disappear() { growth_.Leave(); }
  void Disable();
  void SetPosition(const engine::Vector3& position) { Owner().SetPosition(position); }
  bool IsEnabled() const { return growth_.enabled; }
  float GetLastTimeInteracted() const { return lastTimeInteracted_; }

 private:
  engine::Ref<CircularMesh> circularMesh;
  engine::Curve appearCurve, disappearCurve;
  float appearTime = 0.5f, disappearTime = 0.3f, ringAppearTime = 0.3f, uvOffsetTime = 3;
  GuiGrowth growth_;
  // The owner's scale at creation, which is the ring's full size.
  engine::Vector3 endScale_;
  float circleAmountT_ = 0, uvOffset_ = 0, lastTimeInteracted_ = 0;
};

class RotationGUI final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void Appear();
  // With true the button comes back, after its wait, as the guide goes.
  void Disappear(bool appearRotationButton);
  void AppearRotationButton();
  void DisappearRotationButton() { button_.Leave(); }
  void SetFoodPosition(const Vector3& position);
  // Stores the place without moving anything; TickGuide reads it each frame while the guide is
  // enabled.
  void SetTouchPosition(const Toolkit::STTouch& touch) { touchPos_ = touch.ScreenPositionAtDepth(3); }

 private:
  void TickButton();
  void TickGuide();
  void Show(bool guide);
  engine::Ref<engine::SceneObject> rotationButton;
  engine::Ref<CircularMesh> backMesh, touchPositionDiscMesh;
  engine::Ref<engine::Material> lineMaterial;
  engine::Curve appearCurve, disappearCurve, rotationButtonChangePosCurve;
  float appearTime = 0.5f, disappearTime = 0.3f, lineAppearTime = 0.25f;
  std::unique_ptr<LineGUI> touchPositionLine_;
  // Appear sends the button away as the guide comes, so for a short time both can be seen.
  GuiGrowth guide_, button_;
  Vector3 foodPos_, touchPos_, buttonOffset_, discScale_, buttonScale_;
  // A changePosT_ below zero means that the curve for a new place isn't running.
  float lineLerpT_ = 0, changePosT_ = -1, buttonWaits_ = 0;
};

}  // namespace Rollmira
