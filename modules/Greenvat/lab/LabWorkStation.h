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
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override { return !_panState && IsOn(touch); }
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 2; }
  void Bounce() { _shouldBounce = true; }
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

  HeldTouch _panState;
  Vector3 _originalScale;
  float _pressScaleLerp = 0;
  bool _shouldBounce = false, _touchIn = false, _playedStartingPress = false;
};

}  // namespace Greenvat
