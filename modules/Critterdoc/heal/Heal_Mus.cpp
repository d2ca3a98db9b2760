/*
 * Counts the bubbles at the start, takes one off for each report that comes back from them, and
 * runs the ending when none is left. The ending shuts off input first, plays its sounds and
 * animation in turn, and leaves for the feeding. A finger that no bubble has taken ends up here
 * and gets the miss sound and a burst of particles at its place.
 */
#include "modules/Critterdoc/heal/Heal_Mus.h"

#include <algorithm>

#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;

namespace Critterdoc {

void Heal_Mus::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("hitSize", hitSize), f("missPS", missPS), f("ostAnim", ostAnim), f("MissBubbleClip", MissBubbleClip),
      f("HitBubbleClips", HitBubbleClips), f("OstClip", OstClip), f("EatCrisp", EatCrisp);
}

void Heal_Mus::OnStart() {
  Touchable_Abstract::OnStart();
  float reach = PixelsOf(hitSize, TestDepth);
  // In squared pixels, so that distances are compared without a root.
  TestDistSqr = reach * reach;
  MyAudio = Get<AudioSource>();
  std::vector<Ref<Bubble>> bubbles = World::FindAll<Bubble>();
  for (const Ref<Bubble>& bubble : bubbles) bubble->CorrectCallback.Add(this, &Heal_Mus::BubblesCorrect);
  bubblesAmount_ = static_cast<int>(bubbles.size());
}

// As far as it reaches, so that any bubble under the finger is nearer.
float Heal_Mus::DistanceSqr(const VTouch& touch) const {
  return std::max(Touchable_Abstract::DistanceSqr(touch), TestDistSqr);
}

// No bubble has taken the finger.
void Heal_Mus::OnTouchBegin(const VTouch& touch) {
  constexpr float kPuffDepth = -1;
  if (busy_) return;
  Say(MyAudio, MissBubbleClip);
  if (!missPS) return;
  missPS->Owner().SetPosition(WorldPoint(touch.position, kPuffDepth));
  missPS->Stop();
  missPS->Play();
}

void Heal_Mus::BubblesCorrect(float) {
  Say(MyAudio, HitBubbleClips);
  if (--bubblesAmount_ < 1) StartRoutine(FinishMouse());
}

Routine Heal_Mus::FinishMouse() {
  BlockInput();
  busy_ = true;
  BeGlad();
  co_await Seconds(0.5f);
  Say(MyAudio, EatCrisp);
  co_await Seconds(0.5f);
  float length = ostAnim ? LengthOf(ostAnim) : 1;
  if (ostAnim) ostAnim->Play();
  // The sound starts a quarter of a second before the animation ends. Without an animation the
  // length counts as 1: the sound comes after 0.75 s, and the scene is left after 2.
  Say(MyAudio, OstClip, length - 0.25f);
  co_await Seconds(length + 1);
  GoToFeeding();
}

}  // namespace Critterdoc
