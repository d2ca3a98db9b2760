/*
 * Ties the flask to the eyes: OnStart hands them the flask's object, and each grab or release is
 * passed on to them. An eye that reports back lowers the count and makes the head react; at the
 * last one the flask is told to finish. Finish passes its waiting time to the eyes and starts the
 * routine that leaves for the feeding.
 */
#include "modules/Critterdoc/heal/Heal_Spider.h"

#include "framework/play/navigation/SceneObjectUtil.h"

using namespace engine;

namespace Critterdoc {

void Heal_Spider::OnStart() {
  animal_ = MirelNavigation::SceneObjectUtil::Find("SpiderHead");
  MyFlask = World::FindFirst<FlaskNew>();
  MyFlask->GrabCallback.Add(this, &Heal_Spider::GrabbedFlask);
  eyes_ = World::FindAll<Eye>();
  for (const Ref<Eye>& eye : eyes_) {
    eye->CorrectCallback = {this, &Heal_Spider::EyesCorrect};
    eye->FlaskTransform = &MyFlask->Owner();
  }
  eyesAmount = static_cast<int>(eyes_.size());
}

void Heal_Spider::GrabbedFlask(bool isGrabbed) {
  for (const Ref<Eye>& eye : eyes_) eye->HoldingFlask(isGrabbed);
}

bool Heal_Spider::EyesCorrect() {
  --eyesAmount;
  React(animal_, "spindel", 0.1f, 0.2f);
  if (eyesAmount < 1) MyFlask->FinishThis();
  // Tells the eye whether it was the last: of two eyes the first gets false, the second true.
  return eyesAmount < 1;
}

void Heal_Spider::Finish(float waitTime) {
  for (const Ref<Eye>& eye : eyes_) eye->Finish(waitTime);
  StartRoutine(FinishIE(waitTime));
}

Routine Heal_Spider::FinishIE(float waitTime) {
  BlockInput();
  if (Ref<AudioSource> voice = Get<AudioSource>()) voice->PlayDelayed(waitTime);
  co_await Seconds(waitTime);
  BeGlad();
  co_await Seconds(2);
  GoToFeeding();
}

}  // namespace Critterdoc
