#pragma once
// A shaker or a bottle from the tray. Outside the tray it turns upside down; shaken, it spices what lies
// below.
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "modules/Simmerly/tray/TrayGrip.h"

namespace Simmerly {

class TrayItem : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  bool IsOutside() const { return outsideTray_; }

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void OnTrayClose() { grip_.Release(); }
  void Follow();
  void FeelShake(float down);
  void Shake();
  void Drip();
  void Sprinkle(int count);
  engine::Vector2 Opening() const;
  engine::Routine Fall(engine::Vector2 from, int count);
  void Spice(FoodGameObject& food, engine::Vector2 at) const;
  engine::Ref<FoodGameObject> FoodBelow(engine::Vector2 at) const;  // the highest
  static engine::Ref<FoodGameObject> FoodAt(engine::Vector2 at);    // the one in front

  SpiceTaste taste = SpiceTaste::SALT;
  engine::Color SplatColor;
  Effect ShakeSoundEffect, FartSoundEffect;
  int FartChansIn = 4, ShakeEmitRate = 10;
  float SoundEffectDelay = 0;  // seconds
  TrayGrip grip_;
  engine::Vector2 orgPos_;  // in the tray
  float angle_ = 0, wayDown_ = 0, lastShake_ = 1, untilDrip_ = 0;
  bool outsideTray_ = false, waitingForSound_ = false;
};

}  // namespace Simmerly
