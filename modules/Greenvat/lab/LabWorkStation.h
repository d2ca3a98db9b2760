/*
 * Declares a touchable machine that remembers one finger at a time and the scene it opens. Its
 * place and size for touching are set through Fields, apart from the shape of the object itself. A
 * touch is offered to ShouldReceiveTouch, kept by ReceiveTouch and then worked through in Tick.
 */
#pragma once
// A small machine on a shelf, which leads to its station.
#include "modules/Greenvat/room/LabShelf.h"
#include "modules/Greenvat/touch/TouchSystem.h"
#include "toolkit/motion/Curves.h"

namespace Greenvat {

class LabWorkStation : public UpdateManagedBehaviour, public ITickable, public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void Tick() override;
  // While one finger is held, a second one is refused, so panState_ is not overwritten in the
  // middle of a press.
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override { return !panState_ && IsOn(touch); }
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 2; }
  void Bounce() { shouldBounce_ = true; }
  const std::string& ToolScene() const { return toolScene; }
  LabShelf* Shelf() const { return shelf.Get(); }

 private:
  bool IsOn(const Toolkit::STTouch& touch) const;
  void Press();
  void Release();
  void LoadScene();
  std::string toolScene;
  engine::Ref<LabShelf> shelf;
  Vector3 center{0, 2, 0}, extents{2.4f, 2.2f, 1.5f};  // where it can be touched, from its object
  Toolkit::Vector2AnimationCurve onPressScaleCurve;

  HeldTouch panState_;
  Vector3 originalScale_;
  float pressScaleLerp_ = 0;
  bool shouldBounce_ = false, touchIn_ = false, playedStartingPress_ = false;
};

}  // namespace Greenvat
