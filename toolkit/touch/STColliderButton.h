#pragma once
// Makes a button of the 3D collider on its object. It holds one touch at a time. A finger that slides from
// one button to another of the same layer presses that one, too, unless it refuses.
#include "engine/core/Event.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Camera.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Toolkit {

class STColliderButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnDestroy() override;

  using STColliderButtonDelegate = engine::Event<STColliderButton*, STTouch*>;
  STColliderButtonDelegate OnSTColliderButtonPress;
  STColliderButtonDelegate OnSTColliderButtonRelease,
      OnSTColliderButtonCancel;  // lifted on it, or beside it; no touch
  // Of a touch that it holds, with AllowMouseout.
  STColliderButtonDelegate OnSTColliderButtonMouseout, OnSTColliderButtonMousein, OnSTColliderButtonMouseMove;

  bool AllowRollover = false;              // fingers that came down elsewhere may slide onto it
  bool AllowHandover = true;               // fingers may slide onto it from another button of its layer
  bool AllowRollout = false;               // lifted beside it is released, too
  bool AllowMouseout = false;              // tells of leaving, coming back and moving
  engine::Ref<engine::Camera> MainCamera;  // none: the touch router's
  int Priority = 0;
  bool Rollover = false;  // the last touch that it looked at came down elsewhere

  bool IsDown() const { return static_cast<bool>(touch); }
  void Enable() { takesTouches = true; }
  bool TakesTouches() const { return takesTouches; }
  void Disable();  // leaves the touch to others; tells nobody
  void ReleaseTouch();
  void CaptureTouch(STTouch& touch) { Process({&touch}); }

 private:
  void OnTouch(const TouchList& touches);
  void Process(const TouchList& touches);
  void Follow();
  bool Wants(STTouch& candidate);
  bool Hits(const STTouch& touch) const;
  void Drop();
  engine::Ref<engine::Collider3D> coll_;
  engine::Ref<STTouch> touch;
  bool isInside_ = false;
  bool takesTouches = false;  // its own switch, beside the component's
};

}  // namespace Toolkit
