#pragma once
// A rabbit full of holes. Who is patched up sees flying saucers.
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/tools/Bone.h"

namespace Critterdoc {

class Heal_Kanin : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  void FinishPatch(float waitTime);
  engine::Routine Idle();
  engine::Routine Happy(float waitTime);
  engine::Routine FinishPatchIEN(float waitTime);
  engine::Ref<SpriteAnimsHelper> MouthAnim, LeftEyeAnim, RightEyeAnim, UfoAnim;
  engine::Ref<engine::AudioClip> UfoSound, HappySound;
  float ufoSoundVolume = 1;
  engine::Ref<engine::SceneObject> animal_;
  int patchesAmount_ = 0;
  Face face_;
};

}  // namespace Critterdoc
