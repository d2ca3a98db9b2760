#include "modules/Critterdoc/heal/Heal_Leguan.h"

#include <algorithm>

#include "framework/play/navigation/SceneObjectUtil.h"

using namespace engine;

namespace Critterdoc {

void Heal_Leguan::OnStart() {
  animal = MirelNavigation::SceneObjectUtil::Find("leguan");
  flies = World::FindAll<LeguanFly>();
  for (const Ref<LeguanFly>& fly : flies) {
    fly->CorrectCallback.Add(this, &Heal_Leguan::FliesCorrect);
    fly->GrabCallback.Add(this, &Heal_Leguan::Grab);
    fly->SpitCallback.Add(this, &Heal_Leguan::Spit);
  }
  fliesAmount = static_cast<int>(flies.size());
  FaceAnim->Play("Idle");
}

bool Heal_Leguan::checkIfGrabbed() const {
  return std::any_of(flies.begin(), flies.end(), [](const auto& fly) { return fly && fly->IsPicked(); });
}

void Heal_Leguan::ShowHeld() {
  grabbed = checkIfGrabbed();
  FaceAnim->Play(grabbed ? "Open" : "Idle");
}

void Heal_Leguan::Grab(bool newGrab) {
  if (busy || newGrab == grabbed) return;
  StopRoutine("OpenToIdle");
  if (newGrab) {
    grabbed = true;
    FaceAnim->Play("Open");
    return;
  }
  grabbed = checkIfGrabbed();
  if (!grabbed) StartRoutine(OpenToIdle(), "OpenToIdle");
}

Routine Heal_Leguan::OpenToIdle() {
  FaceAnim->Play("OpenToIdle");
  co_await Seconds(FaceAnim->GetLengthSeconds());
  ShowHeld();
}

void Heal_Leguan::Spit() {
  busy = true;
  grabbed = checkIfGrabbed();
  React(animal, "leguan");
  FaceAnim->Play("Spit");
  StopRoutine("SpitToIdle");
  StopRoutine("OpenToIdle");
  StartRoutine(SpitToIdle(FaceAnim->GetLengthSeconds()), "SpitToIdle");
}

Routine Heal_Leguan::SpitToIdle(float waitTime) {
  co_await Seconds(waitTime);
  if (fliesAmount == 0) {
    StartRoutine(FinishLeguan());
    co_return;
  }
  FaceAnim->Play("SpitToIdle");
  co_await Seconds(FaceAnim->GetLengthSeconds());
  busy = false;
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
