/*
 * Turns what happens to the flies into the iguana's face: open while one is held, spitting when
 * one is brought, idle otherwise. Grab and Spit come from the callbacks of the flies; busy_ shuts
 * Grab out while a spit plays, and ShowHeld then catches up with what is held by now. When no
 * flies remain, the spit ends in the smile and the way to feeding.
 */
#include "modules/Critterdoc/heal/Heal_Leguan.h"

#include <algorithm>

#include "framework/play/navigation/SceneObjectUtil.h"

using namespace engine;

namespace Critterdoc {

void Heal_Leguan::OnStart() {
  animal_ = MirelNavigation::SceneObjectUtil::Find("leguan");
  flies_ = World::FindAll<LeguanFly>();
  for (const Ref<LeguanFly>& fly : flies_) {
    fly->CorrectCallback.Add(this, &Heal_Leguan::FliesCorrect);
    fly->GrabCallback.Add(this, &Heal_Leguan::Grab);
    fly->SpitCallback.Add(this, &Heal_Leguan::Spit);
  }
  fliesAmount_ = static_cast<int>(flies_.size());
  FaceAnim->Play("Idle");
}

bool Heal_Leguan::checkIfGrabbed() const {
  // An empty reference counts as not held.
  return std::any_of(flies_.begin(), flies_.end(), [](const auto& fly) { return fly && fly->IsPicked(); });
}

void Heal_Leguan::ShowHeld() {
  grabbed_ = checkIfGrabbed();
  FaceAnim->Play(grabbed_ ? "Open" : "Idle");
}

void Heal_Leguan::Grab(bool newGrab) {
  if (busy_ || newGrab == grabbed_) return;
  StopRoutine("OpenToIdle");
  if (newGrab) {
    grabbed_ = true;
    FaceAnim->Play("Open");
    return;
  }
  // Another fly may still be held, so the mouth closes when none is.
  grabbed_ = checkIfGrabbed();
  if (!grabbed_) StartRoutine(OpenToIdle(), "OpenToIdle");
}

Routine Heal_Leguan::OpenToIdle() {
  FaceAnim->Play("OpenToIdle");
  co_await Seconds(FaceAnim->GetLengthSeconds());
  ShowHeld();
}

void Heal_Leguan::Spit() {
  busy_ = true;
  grabbed_ = checkIfGrabbed();
  React(animal_, "leguan");
  FaceAnim->Play("Spit");
  StopRoutine("SpitToIdle");
  StopRoutine("OpenToIdle");
  StartRoutine(SpitToIdle(FaceAnim->GetLengthSeconds()), "SpitToIdle");
}

Routine Heal_Leguan::SpitToIdle(float waitTime) {
  co_await Seconds(waitTime);
  // The last fly leaves busy_ set, so no grab can disturb the smile.
  if (fliesAmount_ == 0) {
    StartRoutine(FinishLeguan());
    co_return;
  }
  FaceAnim->Play("SpitToIdle");
  co_await Seconds(FaceAnim->GetLengthSeconds());
  busy_ = false;
  ShowHeld();
}

Routine Heal_Leguan::FinishLeguan() {
  BlockInput();
  co_await Seconds(0.25f);
  FaceAnim->Play("Smile");
  if (Ref<AudioSource> voice = Get<AudioSource>()) voice->Play();
  co_await Seconds(FaceAnim->GetLengthSeconds() + 2);
  GoToFeeding();
}

}  // namespace Critterdoc
