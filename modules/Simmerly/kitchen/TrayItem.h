#pragma once
// A shaker from the drawer. Shaken over food, it spices what lies below.
#include "engine/particles/ParticleSystem.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/kitchen/Grip.h"

namespace Simmerly {

class TrayItem : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Follow();
  void Shake();
  FoodGameObject* FoodBelow() const;  // the highest
  SpiceTaste taste = SpiceTaste::SALT;
  engine::Color color;
  engine::Ref<engine::Sprite> splat;
  engine::Ref<engine::ParticleSystem> sprinkles;
  engine::Ref<Toolkit::SAEffect> ShakeSoundEffect;
  Grip grip_;
  engine::Vector2 home_;
  float angle_ = 0, wayDown_ = 0;
};

}  // namespace Simmerly
