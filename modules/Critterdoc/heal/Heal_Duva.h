#pragma once
// A broken wing: its bones are put together, it flexes, and a bandage holds it.
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/tools/Bone.h"
#include "modules/Critterdoc/tools/ScrubObject.h"

namespace Critterdoc {

class Heal_Duva : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { StartRoutine(Begin()); }

 private:
  void BoneCorrect(float waitTime);
  void BandageCorrect(float waitTime) { StartRoutine(AllIsGut(waitTime)); }
  engine::Routine Begin();
  engine::Routine WingAnimate(float waitTime);
  engine::Routine AllIsGut(float waitTime);
  engine::Ref<engine::AudioClip> crackBones, wingMove;
  engine::Ref<ScrubObject> Bandage;
  engine::Ref<engine::Animation> WingAnim, WingFinishAnim;
  bool forceFinish = false;  // to look at the end
  int bonesAmount_ = 0;
};

}  // namespace Critterdoc
