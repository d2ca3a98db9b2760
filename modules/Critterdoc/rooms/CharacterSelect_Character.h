#pragma once
// The place of one animal in the waiting rooms, called by its name. The animal comes sick or healed; a short
// touch calls it in.
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

class CharacterSelect_Character : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void SpawnMyAnimal();
  void SendAway();  // another one may come
  void FallAsleep() { PlayAll("Sleepy"); }

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;
  void MyTouchTest(VTouch& touch) override;

 private:
  bool IsHealed();
  bool Ignores() const;
  void FitTouchArea();
  void PlayAll(const char* name);
  engine::Routine GoToHealScene();
  bool forceHealedAnimation = false, forceEatScene = false;  // to try things out
  engine::Ref<engine::SceneObject> animal_;
  std::vector<engine::Ref<SpriteAnimsHelper>> AnimalAnimationHelpers;
  float movedAmount_ = 0;  // pixels of this touch
  bool busy_ = false;
  engine::Vector3 offset_;  // of the touch area
};

}  // namespace Critterdoc
