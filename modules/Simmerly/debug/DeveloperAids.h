#pragma once
// For developers: switched on in the scene by hand.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "toolkit/physics2d/B2DShape.h"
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

// Food that melts: it and its outline become as small as the liquid that is left in it.
class FoodGameObjectTest : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  float Liquidify(float strength);  // how much came out
  engine::Color color = engine::Color::White();
  float density = 1, LiquidAmount = 1;

 private:
  engine::Vector3 wholeScale_;
  float wholeAmount_ = 1;
};

}  // namespace Simmerly
