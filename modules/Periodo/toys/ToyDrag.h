#pragma once
// Lets a finger take a toy or a small blob and throw it. A toy that is let go above its box goes back there.
#include "toolkit/physics2d/B2DShape.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Periodo {

using engine::Ref;
using engine::Vector2;
using engine::Vector3;
using Toolkit::B2D;

class ToyBox;

class ToyDrag : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnStep() override;
  void OnDestroy() override;

  engine::Event<> OnToyDrag, OnToyStopDrag;
  bool IsMiniBlob = false;
  bool Draging = false;
  bool DestoyOnDrop = false;  // it is above the box
  Ref<ToyBox> Box;
  Ref<engine::SceneObject> Template;
  Toolkit::BodyHandle Body() const;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Register();
  void StartDrag(Vector2 at);
  void StopDrag();
  engine::Routine SpawnProtection();
  engine::Routine IntroBounce();
  engine::Routine OutroSeq(Vector3 target);
  Ref<Toolkit::STTouch> touch_;
  Toolkit::BodyHandle tempBody_;
  Toolkit::JointHandle mouseJoint_;
  float orgScale_ = 1, scale_ = 1;
  bool introDone_ = false;
};

// Magnets and magnetic or charged blobs draw each other.
class ToyMagnetic : public engine::Component {
 public:
  void OnFrame() override;

 private:
  float Radius();
  float radius_ = 0;
};

}  // namespace Periodo
