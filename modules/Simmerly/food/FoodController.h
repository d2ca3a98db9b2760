#pragma once
// All the food of the kitchen: makes it, gives it to fingers, and takes the oldest away when it is too much.
#include "modules/Simmerly/food/FoodGameObject.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/sound/VezaraVeved.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Simmerly {

// Who sees a touch first.
struct TouchPriority {
  static constexpr int TRAY_ITEMS = 6, SHELVES_FOOD = 4, GLASS = 2, FOOD = 1, LAST = 0;
};

class FoodController : public Toolkit::SingleBehaviour<FoodController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

  engine::Ref<FoodGameObject> CreateFood(const engine::Ref<FoodBlueprint>& blueprint, engine::Vector2 at);
  engine::Ref<FoodGameObject> HitTestPoint(engine::Vector2 at) const;  // or near it
  void GiveTouch(Toolkit::STTouch& touch, FoodGameObject& food);
  void CheckMaxFood();

  static engine::Vector2 FingerOf(const Toolkit::STTouch& touch) { return touch.ScreenPositionAtZ(0).XY(); }
  static bool IsFresh(const Toolkit::STTouch& touch);  // just pressed, and nobody's yet

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void ReleaseForgottenFood(const Toolkit::TouchList& touches);
  void Drop(FoodGameObject& food);
  float ground = 0, fingerSize = 0.6f;
  size_t MaxPieces = 30;
  float MaxArea = 20;
  engine::Ref<Toolkit::SAEffect> pickUp, putDown;
};

// Nothing is heard when the kitchen has no sounds.
void PlayEffect(const engine::Ref<Toolkit::SAEffect>& effect, float volume = 1,
                float pitch = Toolkit::kOwnPitch);

}  // namespace Simmerly
