#pragma once
// Quick strokes cut the food that they meet; slow ones carry it.
#include "engine/render/TrailRenderer.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/food/FoodController.h"

namespace Simmerly {

class NinjaSwordController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("SwishEffect", SwishEffect); }
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Follow(engine::Vector2 to);
  void Stroke(engine::Vector2 from, engine::Vector2 to);
  engine::Ref<FoodGameObject> HitTestLine(engine::Vector2 from, engine::Vector2 to) const;  // the topmost
  void SliceFoodGameObject(FoodGameObject& food, engine::Vector2 from, engine::Vector2 to);

  engine::Ref<engine::TrailRenderer> SwishEffect;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 lastTouchP;
  double timeAtTouch = 0, lastCutTime = -1, lastFastCutTime = -1;
  bool hasLast_ = false;
  KeptLoop swipe_;
};

}  // namespace Simmerly
