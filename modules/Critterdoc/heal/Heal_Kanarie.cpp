/*
 * Takes the canary from dizzy to healed. The ice bag's callback calms the body and plays BulaAnim,
 * and FinishBula then sends the bag away and switches on the plaster; the plaster's halfway call
 * turns the gaze up, and its last call ends the scene. Blink and BlinkLookUp are endless, so each
 * is stopped by name before the face moves on.
 */
#include "modules/Critterdoc/heal/Heal_Kanarie.h"

#include "engine/core/Random.h"

using namespace engine;

namespace Critterdoc {

void Heal_Kanarie::Fields(FieldVisitor& f) {
  f("IceBag", IceBag), f("BandAid", BandAid), f("EyesAnim", EyesAnim), f("MouthAnim", MouthAnim),
      f("DizzyEyes", DizzyEyes), f("BodySwayAnim", BodySwayAnim), f("BulaAnim", BulaAnim),
      f("PrickAnim", PrickAnim);
}

void Heal_Kanarie::OnStart() {
  if (MouthAnim) MouthAnim->Play("Dizzy");
  if (IceBag) IceBag->CorrectCallback.Add(this, &Heal_Kanarie::IceBagCorrect);
  if (!BandAid) return;
  BandAid->CorrectCallback.Add(this, &Heal_Kanarie::BandAidCorrect);
  BandAid->HalfwayCallback.Add(this, &Heal_Kanarie::BandAidHalfway);
}

void Heal_Kanarie::SaySceneSound() const {
  if (Ref<AudioSource> voice = Get<AudioSource>()) voice->Play();
}

Routine Heal_Kanarie::IceBagCorrectIEN(float waitTime) {
  constexpr float kSaysAfter = 0.2f;
  DizzyEyes->SetActive(false);
  BodySwayAnim->CrossFade("BodyStill", 0.75f);
  EyesAnim->Play("Icebag");
  MouthAnim->Play("Icebag");
  StartRoutine(Blink(EyesAnim->GetLengthSeconds()), "Blink");
  // As a child of the animated object, the bag moves along with it.
  IceBag->Owner().SetParent(&BulaAnim->Owner());
  co_await Seconds(kSaysAfter);
  SaySceneSound();
  // What is left of the wait: of 1 second, 0.2 went by before the sound, so 0.8 remain.
  co_await Seconds(waitTime - kSaysAfter);
  BulaAnim->Play();
  if (PrickAnim) PrickAnim->Play();
  StartRoutine(FinishBula(LengthOf(BulaAnim) + 1));
}

Routine Heal_Kanarie::FinishBula(float waitTime) {
  co_await Seconds(waitTime);
  float leaves = IceBag->FinishThis();
  co_await Seconds(leaves);
  BandAid->Owner().SetActive(true);
}

Routine Heal_Kanarie::BandAidHalfwayIEN(float waitTime) {
  co_await Seconds(waitTime);
  StopRoutine("Blink");
  EyesAnim->Play("LookUp");
  MouthAnim->Play("LookUp");
  co_await Seconds(EyesAnim->GetLengthSeconds());
  // The plaster may have been finished during the clip above. BandAidCorrectIEN has then stopped a
  // routine that did not run yet, and a blink started now would spoil the finish.
  if (!isDone_) StartRoutine(BlinkLookUp(0), "BlinkLookUp");
}

Routine Heal_Kanarie::BandAidCorrectIEN(float waitTime) {
  BlockInput();
  co_await Seconds(waitTime);
  isDone_ = true;
  StopRoutine("BlinkLookUp");
  EyesAnim->Play("Finish");
  MouthAnim->Play("Finish");
  co_await Seconds(0.5f);
  SaySceneSound();
  co_await Seconds(1);
  GoToFeeding();
}

Routine Heal_Kanarie::Blink(float waitTime) {
  co_await Seconds(waitTime);
  for (;;) {
    co_await Seconds(Random::Range(0.f, 2.5f));
    EyesAnim->Play("Blink");
  }
}
Routine Heal_Kanarie::BlinkLookUp(float waitTime) {
  co_await Seconds(waitTime);
  for (;;) {
    co_await Seconds(Random::Range(0.5f, 3.f));
    EyesAnim->Play("BlinkLookUp");
  }
}

}  // namespace Critterdoc
