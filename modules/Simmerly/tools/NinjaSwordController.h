#pragma once
// Quick strokes cut the food that they meet; slow ones leave the finger to the food.
#include "engine/render/TrailRenderer.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"

namespace Simmerly {

class NinjaSwordController : public Toolkit::SingleBehaviour<NinjaSwordController> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("SwishEffect", SwishEffect), f("foodSound", foodSound); }
  void OnStart() override;
  void OnFrame() override;
  // Along a line. False when nothing was cut in two.
  bool SliceFoodGameObject(FoodGameObject& food, engine::Vector2 touchPoint, engine::Vector2 origin,
                           engine::Vector2 direction);

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Move(engine::Vector2 to);
  void Stroke(engine::Vector2 to);
  void Swish(float way);
  static void MakeRoom(const FoodGameObject& half, engine::Vector2 start, engine::Vector2 aside);
  void ShowCut(const FoodInstance& half, engine::Vector2 touchPoint, engine::Vector2 hit,
               engine::Vector2 way) const;

  engine::Ref<engine::TrailRenderer> SwishEffect;
  bool foodSound = true;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 lastTouchP_;
  double timeAtTouch_ = 0, lastCutTime_ = 0, lastFastCutTime_ = 0;
  float swishPitchLerp_ = 1;
  bool hasLast_ = false, validData_ = false, playedFastCut_ = false;
  KeptLoop loopSource_;
};

}  // namespace Simmerly
