#pragma once
// The pan on the fire. What lies in it gets warm, then brown, then black, and slides when the pan is pushed;
// over the rim it's back on the tray. Sauces gather in it, and a piece of butter melts.
#include "engine/audio/AudioSource.h"
#include "engine/render/Renderer.h"
#include "modules/RollmiraFlat/game/Jelly.h"
#include "modules/RollmiraFlat/stations/Station.h"

namespace RollmiraFlat {

class FryingPan : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnStationStart() override;
  void ReceiveFood(Food& food, engine::Vector2 at) override;
  void OnCondimentParticleEnter(const engine::Color& color, engine::Vector2 at) override;
  engine::SceneObject& FoodRoot() const override { return *pan; }
  // From 0 to 1. It burns only while somebody stands here.
  float GetFryingLevel() const { return level_; }
  void SetLevel(float level) { level_ = engine::Clamp01(level); }

  // It can be pushed about, and what lies in it hops.
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2) override { push_ = {}; }

 private:
  bool IsInPan(engine::Vector2 at, float share) const;
  void ShowFire();
  void Slide();
  void FryAll();
  void MeltButter();
  void ShowOil();
  engine::Ref<engine::SceneObject> pan;
  engine::Ref<engine::SpriteRenderer> oil, butter, glow;
  engine::Ref<engine::Sprite> flame;
  engine::Ref<engine::AudioSource> sizzle;
  std::vector<engine::Ref<engine::SceneObject>> flames_;
  Jelly jelly_;
  engine::Vector2 home_, push_, speed_, butterAt_, butterSpeed_;
  engine::Color oilColor_{0.98f, 0.8f, 0.3f, 1}, oilColorTarget_ = oilColor_;
  float level_ = 0, fire_ = 0, butterLife_ = 1, liquidAmount_ = 0, liquidAmountTarget_ = 0;
};

// Turned by a drag; a tap lights the fire or puts it out.
class FryingPanFireKnob : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override { f("fryingPan", fryingPan); }
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return Order::kTool + 1; }

 private:
  engine::Ref<FryingPan> fryingPan;
  Jelly jelly_;
  float moved_ = 0;
};

}  // namespace RollmiraFlat
