/*
 * Leads through the treatment of the cat: when the cotton and then the flask are done, they call
 * back here, and after a wait the object for the next step is switched on, from cotton to flask to
 * patch. The face runs beside this in named routines: Blink yields to Angry at the first hit on
 * the wound, and Angry to Happy once the patch is on. After the patch the scene goes on to
 * feeding.
 */
#include "modules/Critterdoc/heal/Heal_Cat.h"

#include "engine/core/Random.h"

using namespace engine;

namespace Critterdoc {

void Heal_Cat::Fields(FieldVisitor& f) {
  f("cottonPiece", cottonPiece), f("flask", flask), f("wound", wound), f("patch", patch),
      f("patchAnim", patchAnim), f("EyeAnim", EyeAnim), f("WhiskersAnim", WhiskersAnim),
      f("CarHorn", CarHorn), f("carHornVolume", carHornVolume), f("carHornDelay", carHornDelay);
}

void Heal_Cat::OnStart() {
  face_ = Face({EyeAnim, WhiskersAnim});
  cottonPiece->CorrectCallback.Add(this, &Heal_Cat::FinishCotton);
  wound->FirstHitCallback.Add(this, &Heal_Cat::WoundFirstHit);
  wound->CorrectCallback = {this, &Heal_Cat::FinishWound};
  flask->CorrectCallback.Add(this, &Heal_Cat::FinishFlask);
  patch->CorrectCallback.Add(this, &Heal_Cat::FinishPatch);
  StartRoutine(Blink(), "Blink");
}

Routine Heal_Cat::FinishCottonIEN(float waitTime) {
  co_await Seconds(waitTime);
  // The flask waits for the time that FinishThis returns too, so that the cotton can leave first.
  float leaves = cottonPiece->FinishThis();
  co_await Seconds(leaves);
  flask->Owner().SetActive(true);
}

void Heal_Cat::WoundFirstHit() {
  StopRoutine("Blink");
  StartRoutine(Angry(), "Angry");
}
bool Heal_Cat::FinishWound() {
  flask->FinishThis();
  return false;
}

Routine Heal_Cat::FinishFlaskIEN(float waitTime) {
  co_await Seconds(waitTime);
  patch->Owner().SetActive(true);
}

Routine Heal_Cat::FinishPatchIEN() {
  BlockInput();
  StopRoutine("Angry");
  StartRoutine(Happy(), "Happy");
  patch->FinishThis();
  if (Ref<AudioSource> voice = Get<AudioSource>()) {
    voice->Stop();
    // Angry cries through this same source, so it is silenced before the horn's volume is set.
    voice->SetVolume(carHornVolume);
    Say(voice, CarHorn, carHornDelay);
  }
  patchAnim->Play("Patch");
  co_await Seconds(patchAnim->GetLengthSeconds() + 1);
  GoToFeeding();
}

Routine Heal_Cat::Blink() {
  for (;;) {
    co_await Seconds(Random::Range(0.f, 4.f));
    face_.Play("Blink");
  }
}

Routine Heal_Cat::Angry() {
  constexpr float kCries = 0.35f;
  float length = face_.Play("Angry0");
  co_await Seconds(kCries);
  if (Ref<AudioSource> voice = Get<AudioSource>()) voice->Play();
  // The rest of the clip: of 1 second, 0.35 are gone at the cry and 0.65 remain, so Angry1 follows
  // as Angry0 ends.
  co_await Seconds(length - kCries);
  length = face_.Play("Angry1");
  co_await Seconds(length);
  face_.Play("Angry2");
}

Routine Heal_Cat::Happy() {
  float length = face_.Play("Happy0");
  co_await Seconds(length);
  face_.Play("Happy1");
}

}  // namespace Critterdoc
