/*
 * Holds the parts of the canary's scene. The tools' callbacks come to plain handlers, each of
 * which starts a routine that carries out the wait it was given; eyes and mouth are separate
 * players, which the routines set off together when the mood changes.
 */
#pragma once
// A dizzy canary: ice for its bump, then a plaster that it watches.
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/tools/DragDropObject.h"
#include "modules/Critterdoc/tools/ScrubObject.h"

namespace Critterdoc {

class Heal_Kanarie : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  void IceBagCorrect(float waitTime) { StartRoutine(IceBagCorrectIEN(waitTime)); }
  void BandAidHalfway(float waitTime) { StartRoutine(BandAidHalfwayIEN(waitTime)); }
  void BandAidCorrect(float waitTime) { StartRoutine(BandAidCorrectIEN(waitTime)); }
  engine::Routine IceBagCorrectIEN(float waitTime);
  engine::Routine FinishBula(float waitTime);
  engine::Routine BandAidHalfwayIEN(float waitTime);
  engine::Routine BandAidCorrectIEN(float waitTime);
  engine::Routine Blink(float waitTime);
  engine::Routine BlinkLookUp(float waitTime);
  void SaySceneSound() const;
  engine::Ref<DragDropObject> IceBag;
  engine::Ref<ScrubObject_SpriteAnim> BandAid;
  engine::Ref<SpriteAnimsHelper> EyesAnim, MouthAnim;
  engine::Ref<engine::SceneObject> DizzyEyes;
  engine::Ref<engine::Animation> BodySwayAnim, BulaAnim, PrickAnim;
  // Tells BandAidHalfwayIEN, which runs without a name and is not stopped, to start no blinking
  // after the finish.
  bool isDone_ = false;
};

}  // namespace Critterdoc
