#pragma once
// Where a guest looks: at a finger, at food that it is shown, or straight ahead. Its head follows slowly.
#include "modules/Simmerly/character/CharacterFace.h"
#include "modules/Simmerly/food/FoodGameObject.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Simmerly {

class CharacterEyesController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("face", face), f("neck", neck), f("watchesFingers", watchesFingers);
  }
  void OnStart() override;
  void OnLateFrame() override;

  void LookAtFood(const engine::Ref<FoodGameObject>& food, float time) {
    lookFood = food;
    lookTimer = time;
  }
  void LookAtTransform(const engine::Ref<engine::SceneObject>& thing, float time) {
    lookTransform = thing;
    lookTimer = time;
  }
  void SetActive(bool active) { isActive = active; }
  bool ReverseBending = false;  // turns away from what it sees

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool FindTarget(engine::Vector2& target) const;
  void Blink();
  engine::Ref<CharacterFace> face;
  engine::Ref<engine::SceneObject> neck, lookTransform;
  engine::Ref<FoodGameObject> lookFood;
  engine::Vector2 finger_;
  float lookTimer = 0, touchTimer = 0, untilBlink_ = 0, lean_ = 0;
  bool isActive = true, touched_ = false, watchesFingers = true;
};

}  // namespace Simmerly
