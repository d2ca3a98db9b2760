#pragma once
// An iguana that can't abide flies, until they are brought to its mouth: then it spits them far away.
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/tools/Flies.h"

namespace Critterdoc {

class Heal_Leguan : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("FaceAnim", FaceAnim); }
  void OnStart() override;

 private:
  void FliesCorrect(float) { --fliesAmount_; }
  void Grab(bool newGrab);
  void Spit();
  bool checkIfGrabbed() const;
  void ShowHeld();  // an open mouth while a fly is held
  engine::Routine SpitToIdle(float waitTime);
  engine::Routine OpenToIdle();
  engine::Routine FinishLeguan();
  engine::Ref<SpriteAnimsHelper> FaceAnim;
  engine::Ref<engine::SceneObject> animal_;
  std::vector<engine::Ref<LeguanFly>> flies_;
  int fliesAmount_ = 0;
  bool busy_ = false, grabbed_ = false;
};

}  // namespace Critterdoc
