#pragma once
// The lab: the way to the five stations, and the way home.
#include "engine/physics3d/Collider3D.h"
#include "toolkit/physics2d/B2DBody.h"
#include "toolkit/registry/MultiBehaviour.h"
#include "toolkit/touch/STColliderButton.h"

namespace Periodo {

using engine::Ref;
using Toolkit::STColliderButton;
using Toolkit::STTouch;

class BlobController;

class LabController : public engine::Component {
 public:
  void OnCreate() override;
  void OnStart() override;

 private:
  void OnSTColliderButton(STColliderButton* button, STTouch* touch);
  void OnBackButton();
  bool isLeaving_ = false;
};

// Whether the blob touches the collider on the same object.
class BlobCollider : public engine::Component {
 public:
  void OnFrame() override;
  bool Hit = false;
};

// A tool that opens its station.
class ToolButton : public Toolkit::MultiBehaviour<ToolButton> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("SceneName", SceneName); }
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void Select();
  // The finger came down on something before it.
  bool IsTakenByOther() const { return isTakenByOther_; }
  std::string SceneName;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool isTakenByOther_ = false;
};

// Under the shelf: it gives way when the blob comes from below.
class LabShelfCollider : public engine::Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  bool Touches(const BlobController& blob) const;
  bool HangsOnEnd(const BlobController& blob) const;
  Ref<Toolkit::B2DBody> body_;
  float home_ = 0;
  bool isRaised_ = false;
};

}  // namespace Periodo
