#pragma once
// The pan on the fire. What lies in it gets warm, then brown, then black.
#include "engine/audio/AudioSource.h"
#include "engine/render/Renderer.h"
#include "modules/Rollmira/stations/Station.h"

namespace Rollmira {

class FryingPan : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void ReceiveFood(Food& food, engine::Vector2 at) override;
  // From 0 to 1. It burns only while the pan is on the worktop.
  float GetFryingLevel() const { return level_; }
  void SetLevel(float level) { level_ = engine::Clamp01(level); }

  // It can be pushed about, and what lies in it hops.
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2) override { push_ = {}; }
  int TouchOrder() const override { return 45; }

 private:
  void ShowFire(float fire);
  engine::Ref<engine::SceneObject> pan;
  engine::Ref<StationManager> manager;
  engine::Ref<engine::Sprite> flame;
  engine::Ref<engine::AudioSource> sizzle;
  std::vector<engine::Ref<engine::SceneObject>> flames_;
  engine::Vector2 push_;
  float level_ = 0, fire_ = 0;
};

// Turned by a drag; a tap lights the fire or puts it out.
class FireKnob : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override { f("pan", pan); }
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return 70; }

 private:
  engine::Ref<FryingPan> pan;
  float moved_ = 0;
};

// Warm food steams, and cools away from the fire.
class HeatManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("steam", steam); }
  void Tick() override;

 private:
  engine::Ref<engine::Sprite> steam;
};

}  // namespace Rollmira
