/*
 * Keeps the frog's mouth and eyes going in two named routines, Idle and Blink, and swaps their
 * clips as the cream is grabbed or let go. Dabs of cream are hooked up through the static
 * SetCallBacks, which needs the frog to have started. When the cream is done, both routines are
 * stopped, and the final clips and croak lead on to feeding.
 */
#include "modules/Critterdoc/heal/Heal_Grodilainen.h"

#include <algorithm>

#include "engine/core/Random.h"

using namespace engine;

namespace Critterdoc {

void Heal_Grodilainen::Fields(FieldVisitor& f) {
  f("mouthAnim", mouthAnim), f("stomachAnim", stomachAnim), f("eyesAnim", eyesAnim),
      f("croakFinal", croakFinal), f("croakSmall", croakSmall);
}

void Heal_Grodilainen::SetCallBacks(FrogCream& Cream) {
  if (!grodilainen) return;
  Cream.CorrectCallback.Add(grodilainen.Get(), &Heal_Grodilainen::FinishCream);
  Cream.GrabCallback.Add(grodilainen.Get(), &Heal_Grodilainen::GrabCream);
}

void Heal_Grodilainen::OnStart() {
  grodilainen = this;
  StartRoutine(Idle(0), "Idle");
  StartBlink({});
}

void Heal_Grodilainen::StartBlink(std::string startAnim) {
  // One blinker at a time, or two would restart the same eyes.
  StopRoutine("Blink");
  StartRoutine(Blink(std::move(startAnim)), "Blink");
}

void Heal_Grodilainen::GrabCream(bool newGrabbed) {
  isGrabbed_ = newGrabbed;
  StopRoutine("Idle");
  if (isGrabbed_) {
    mouthAnim->Play("Happy");
    StartBlink("BlinkOpenTOBlinkSatisfaction");
  } else {
    mouthAnim->Play("HappyToAnnoyed");
    // The annoyed clip waits until the change of mood has played out.
    StartRoutine(Idle(mouthAnim->GetLengthSeconds()), "Idle");
    StartBlink("BlinkSatisfactionTOBlinkOpen");
  }
}

Routine Heal_Grodilainen::Idle(float waitTime) {
  co_await Seconds(waitTime);
  for (;;) {
    mouthAnim->Play("Annoyed");
    Say(Get<AudioSource>(), croakSmall, 0.333f);
    co_await Seconds(Random::Range(5.f, 12.f));
  }
}

Routine Heal_Grodilainen::Blink(std::string startAnim) {
  if (!startAnim.empty()) {
    eyesAnim->Play(startAnim);
    co_await Seconds(LengthOf(eyesAnim));
  }
  for (;;) {
    co_await Seconds(Random::Range(0.5f, 4.f));
    eyesAnim->Play(isGrabbed_ ? "BlinkSatisfaction" : "BlinkOpen");
  }
}

Routine Heal_Grodilainen::FinishCreamIE(float waitTime) {
  constexpr float kBellyAfter = 0.2f;
  BlockInput();
  co_await Seconds(waitTime);
  StopRoutine("Idle");
  StopRoutine("Blink");
  mouthAnim->Play("VeryHappy");
  eyesAnim->Play("BlinkSatisfactionTOBlinkOpen");
  Say(Get<AudioSource>(), croakFinal);
  // The longest of the three decides when to leave: of 3 seconds, 0.2 pass before the belly shows
  // and 2.8 after.
  float length = std::max({LengthOf(eyesAnim), mouthAnim->GetLengthSeconds(), LengthOf(croakFinal)});
  co_await Seconds(kBellyAfter);
  stomachAnim->Owner().SetActive(true);
  DestroyAfter(&stomachAnim->Owner(), LengthOf(stomachAnim));
  co_await Seconds(length - kBellyAfter);
  GoToFeeding();
}

}  // namespace Critterdoc
