/*
 * Counts down the holes of the rabbit, which are the Bone objects found at start. Each one patched
 * restarts Happy, which leads back to Idle by itself; the last also starts FinishPatchIEN for the
 * finale and the way to feeding. These routines share one face, so FinishPatch and the finale stop
 * the others before they take it over.
 */
#include "modules/Critterdoc/heal/Heal_Kanin.h"

#include "engine/core/Random.h"
#include "framework/play/navigation/SceneObjectUtil.h"

using namespace engine;

namespace Critterdoc {

void Heal_Kanin::Fields(FieldVisitor& f) {
  f("MouthAnim", MouthAnim), f("LeftEyeAnim", LeftEyeAnim), f("RightEyeAnim", RightEyeAnim),
      f("UfoAnim", UfoAnim), f("UfoSound", UfoSound), f("HappySound", HappySound),
      f("ufoSoundVolume", ufoSoundVolume);
}

void Heal_Kanin::OnStart() {
  face_ = Face({LeftEyeAnim, RightEyeAnim, MouthAnim});
  animal_ = MirelNavigation::SceneObjectUtil::Find("kanin");
  std::vector<Ref<Bone>> MyPatches = World::FindAll<Bone>();
  for (const Ref<Bone>& patch : MyPatches) patch->CorrectCallback.Add(this, &Heal_Kanin::FinishPatch);
  patchesAmount_ = static_cast<int>(MyPatches.size());
  StartRoutine(Idle(), "Idle");
}

void Heal_Kanin::FinishPatch(float waitTime) {
  --patchesAmount_;
  StopRoutine("Idle");
  // A second patch may come while the first still pleases: the old routine would otherwise bring
  // Idle back in the middle of the new one.
  StopRoutine("Happy");
  StartRoutine(Happy(waitTime), "Happy");
  React(animal_, "kanin");
  if (patchesAmount_ < 1) StartRoutine(FinishPatchIEN(waitTime));
}

Routine Heal_Kanin::Idle() {
  for (;;) {
    co_await Seconds(Random::Range(0.25f, 4.f));
    face_.Play(Random::Value() < 0.5f ? "Sniff" : "Blink");
  }
}

Routine Heal_Kanin::Happy(float waitTime) {
  co_await Seconds(waitTime);
  float length = face_.Play("Happy");
  co_await Seconds(length + 0.75f);
  length = face_.Play("HappyToIdle");
  co_await Seconds(length);
  StartRoutine(Idle(), "Idle");
}

Routine Heal_Kanin::FinishPatchIEN(float waitTime) {
  BlockInput();
  co_await Seconds(waitTime);
  StopRoutine("Idle");
  // FinishPatch has just started a Happy with the same wait; left running, it would play over the
  // finale.
  StopRoutine("Happy");
  Ref<AudioSource> voice = Get<AudioSource>();
  Say(voice, HappySound, 0.1f);
  float length = face_.Play("VeryHappy");
  co_await Seconds(length + 0.5f);
  if (voice) voice->SetVolume(ufoSoundVolume);
  Say(voice, UfoSound, 0.175f);
  UfoAnim->Play("Ufo");
  co_await Seconds(UfoAnim->GetLengthSeconds() + 1);
  GoToFeeding();
}

}  // namespace Critterdoc
