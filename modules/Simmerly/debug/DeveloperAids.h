#pragma once
// For developers: switched on in the scene by hand.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "toolkit/physics2d/B2DBody.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Simmerly {

// Which build this is, at the top right.
class Version : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("version", version), f("build", build); }
  void OnStart() override;
  void OnGui() override;

 private:
  std::string version, build;
  engine::Rect pos_;
};

// Opens two tools at once.
class TestGui : public engine::Component {
 public:
  void OnStart() override;
  void OnGui() override;
};

// Pulls its body towards the finger.
class ForceToMouse : public engine::Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<Toolkit::STTouch> touch_;
};

}  // namespace Simmerly
