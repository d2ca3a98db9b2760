/*
 * Mends a wing in order: bones, a flexing clip, then the bandage, whose callback ends the scene.
 * Begin counts the bones found in the world, and the last one put right starts WingAnimate, which
 * switches the bandage on.
 */
#include "modules/Critterdoc/heal/Heal_Duva.h"

using namespace engine;

namespace Critterdoc {

void Heal_Duva::Fields(FieldVisitor& f) {
  f("crackBones", crackBones), f("wingMove", wingMove), f("Bandage", Bandage), f("WingAnim", WingAnim),
      f("WingFinishAnim", WingFinishAnim), f("forceFinish", forceFinish);
}

Routine Heal_Duva::Begin() {
  std::vector<Ref<Bone>> myBones = World::FindAll<Bone>();
  for (const Ref<Bone>& bone : myBones) bone->CorrectCallback.Add(this, &Heal_Duva::BoneCorrect);
  bonesAmount_ = static_cast<int>(myBones.size());
  if (Bandage) Bandage->CorrectCallback.Add(this, &Heal_Duva::BandageCorrect);
  // The wing hangs as its clip begins.
  WingAnim->Play();
  co_await Seconds(0.05f);
  WingAnim->Stop();
  WingAnim->Rewind();
  // With forceFinish the last clip is shown after 2 more seconds, without leaving the scene.
  if (!forceFinish) co_return;
  co_await Seconds(2);
  WingFinishAnim->Play();
}

void Heal_Duva::BoneCorrect(float waitTime) {
  if (--bonesAmount_ < 1) StartRoutine(WingAnimate(waitTime));
}

Routine Heal_Duva::WingAnimate(float waitTime) {
  co_await Seconds(waitTime);
  float length = LengthOf(WingAnim);
  WingAnim->Play();
  Say(Get<AudioSource>(), crackBones, 0.22f * length);
  // The two waits add up to the clip: of 2 seconds, the crack comes at 0.44, the move at 1.5 and
  // the bandage at 2.
  co_await Seconds(0.75f * length);
  Say(Get<AudioSource>(), wingMove);
  co_await Seconds(0.25f * length);
  Bandage->Owner().SetActive(true);
}

Routine Heal_Duva::AllIsGut(float waitTime) {
  BlockInput();
  co_await Seconds(waitTime);
  WingFinishAnim->Play();
  BeGlad();
  co_await Seconds(LengthOf(WingFinishAnim));
  GoToFeeding();
}

}  // namespace Critterdoc
