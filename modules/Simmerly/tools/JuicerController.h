#pragma once
// The juicer: its button shuts the lid and turns all that is in the jar into juice, which pours into the
// glass.
#include "engine/render/LineRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/tools/Liquid.h"

namespace Simmerly {

class JuicerController : public Toolkit::SingleBehaviour<JuicerController> {
 public:
  enum class State { Default, PreMixing, Mixing, EmptyMixing, ClosingLid };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void OnFoodGameObjectSpawned(FoodGameObject* food);
  engine::Routine CloseLid();
  engine::Routine EmptyMix();
  void Mix();
  void Press(FoodGameObject& food);  // into juice
  void OnMixFinished();
  void RunStream();
  void Shake();
  engine::Rect Jar() const;

  engine::Ref<engine::SceneObject> machine, lid, button;
  engine::Ref<engine::SkinnedMeshRenderer> body;
  engine::Ref<engine::SpriteRenderer> jarLiquid;
  engine::Ref<engine::LineRenderer> stream;
  engine::Ref<Liquid> liquid;
  engine::Rect jar;  // its inside, from the object
  engine::Vector2 spout;
  engine::Color color_;
  State state = State::Default;
  float mixingTime = 0, untilNext_ = 0, streamTime_ = 0, pressed_ = 0, lidAngle_ = 158, jarLevel_ = 0,
        startTime = 0;
  KeptLoop motor_, pour_;
};

// The tap's nozzle. While it is held, the glass fills with water.
class Hose : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void ShowHose() const;
  engine::Ref<engine::SceneObject> root;
  engine::Ref<engine::LineRenderer> pipe, water;
  engine::Ref<Liquid> liquid;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 originalPosition, finger_, speed_;
  KeptLoop drag_;
};

}  // namespace Simmerly
