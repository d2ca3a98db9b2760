/*
 * Draws a strand of gum after the finger and snaps it when it is long enough. MoveStrand shapes
 * the strand on each move and calls Snap at full length; a finger that lifts earlier sends it back
 * through TuggummiGoBack. Each snap lowers stepsToFinish, which also picks the lump, the bird's
 * height and the chirp, so those lists must reach as far as it does. grabbed_ says that a finger
 * holds the strand, and gumBusy_ keeps touches out while it slides back or the scene ends.
 */
#include "modules/Critterdoc/heal/Heal_Undulat.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;

namespace Critterdoc {

void Heal_Undulat::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("TuggummiObj", TuggummiObj), f("TuggummiRootJoint", TuggummiRootJoint),
      f("TuggummiSpetsJoint", TuggummiSpetsJoint), f("TuggummiScaleJoint", TuggummiScaleJoint),
      f("TuggummiGrabSpot", TuggummiGrabSpot), f("BirdTransform", BirdTransform),
      f("BigGumParts", BigGumParts), f("birdHeighOffsets", birdHeighOffsets), f("Chirps", Chirps),
      f("GumParticle", GumParticle), f("GumSplats", GumSplats), f("BirdAnim", BirdAnim),
      f("GumAnim", GumAnim), f("GumPick", GumPick), f("GumSound", GumSound), f("ChirpLong", ChirpLong),
      f("sizeToPick", sizeToPick), f("stepsToFinish", stepsToFinish);
}

void Heal_Undulat::OnStart() {
  Touchable_Abstract::OnStart();
  float z = TuggummiGrabSpot->Position().z, reach = PixelsOf(sizeToPick, z);
  TestDistSqr = reach * reach;
  constexpr float kPull = 0.29f;  // of the screen's height
  // Dividing by the pixels of one unit gives a length in the scene: a screen 1000 high with 50
  // pixels to the unit gives 5.8.
  distToPull = kPull * static_cast<float>(Screen::Height()) / PixelsOf(1, z);
  TuggummiSpetsLocalStartPos = TuggummiSpetsJoint->LocalPosition();
  TuggummiObj->SetActive(false);
  birdSavePos_ = BirdTransform->Position();
}

void Heal_Undulat::MyTouchTest(VTouch& touch) {
  // The spot can move between touches, so its place on the screen is taken anew before the test.
  TestPos = ScreenPoint(TuggummiGrabSpot->Position());
  Touchable_Abstract::MyTouchTest(touch);
}

float Heal_Undulat::PlayBoth(const char* clip) {
  for (const Ref<Animation>& animation : {GumAnim, BirdAnim}) {
    animation->Rewind(clip);
    animation->Play(clip);
  }
  return GumAnim->State(clip)->Length();
}

void Heal_Undulat::SayAt(const Ref<AudioClip>& clip, float pitch, float delay) {
  Ref<AudioSource> source = Get<AudioSource>();
  if (!source) return;
  source->SetPitch(pitch);
  Say(source, clip, delay);
}

void Heal_Undulat::OnTouchBegin(const VTouch& touch) {
  if (gumBusy_) return;
  grabbed_ = true;
  TuggummiObj->SetActive(true);
  // An idle that still waits from an earlier pull would cut into the clip that starts now.
  StopRoutine("PlayIdle");
  StartRoutine(PlayIdle(PlayBoth("Select")), "PlayIdle");
  SayAt(GumPick, 0.6f);
  MoveStrand(touch);
}
void Heal_Undulat::OnTouchMove(const VTouch& touch) {
  if (grabbed_ && !gumBusy_) MoveStrand(touch);
}
void Heal_Undulat::OnTouchFinish(const VTouch&) {
  if (!grabbed_ || gumBusy_) return;
  grabbed_ = false;
  StartRoutine(TuggummiGoBack());
}

// The longer, the thinner.
void Heal_Undulat::MoveStrand(const VTouch& touch) {
  Vector3 root = TuggummiRootJoint->Position(), finger = WorldPoint(touch.position, root.z);
  Vector3 way = finger - root;
  // So short a way has no useful direction, and the joint keeps the rotation it had.
  if (way.Length() > 0.01f)
    TuggummiRootJoint->SetRotation(Quaternion::LookRotation(way, Cross(way, {0, 0, -1})));
  // A squared share: at half the distance it is 0.25, which scales the middle to 0.75 and the tip
  // to about 0.94. The cap of 0.8 keeps the middle from shrinking below 0.2.
  float stretched = way.SqrLength() / (distToPull * distToPull);
  TuggummiScaleJoint->SetLocalScale(1 - std::min(stretched, 0.8f));
  TuggummiSpetsJoint->SetPosition(finger);
  TuggummiSpetsJoint->SetLocalScale(1 - 0.25f * stretched);
  // This happens while the finger is still down. Snap clears grabbed_, so the rest of the drag
  // does nothing and the next strand needs a new touch.
  if (stretched >= 1) Snap();
}

void Heal_Undulat::Snap() {
  // From 5 pulls left, part 4 goes, part 3 comes, and the bird takes offset 3. At the last pull
  // nothing is hidden here, as FinishScene hides the first part.
  if (stepsToFinish > 1) BigGumParts[stepsToFinish - 1]->SetActive(false);
  --stepsToFinish;
  StopRoutine("PlayIdle");
  if (stepsToFinish > 0) {
    BigGumParts[stepsToFinish - 1]->SetActive(true);
    StartRoutine(PlayIdle(PlayBoth("Select")), "PlayIdle");
    BirdTransform->SetPosition(birdSavePos_ + Vector3(0, birdHeighOffsets[stepsToFinish - 1], 0));
  }
  grabbed_ = false;
  Splash();
  TuggummiObj->SetActive(false);
  SayAt(GumSound, 1);
  StartRoutine(Chirp(LengthOf(GumSound)));
  if (stepsToFinish == 0) StartRoutine(FinishScene());
}

void Heal_Undulat::Splash() const {
  constexpr float kBefore = 1;
  const std::pair<Ref<ParticleSystem>, Ref<SceneObject>> splashes[] = {{GumSplats, TuggummiRootJoint},
                                                                       {GumParticle, TuggummiSpetsJoint}};
  for (const auto& [splash, joint] : splashes) {
    if (!splash) continue;
    splash->Owner().SetRotation(TuggummiRootJoint->Rotation());
    splash->Owner().SetPosition(joint->Position() - Vector3(0, 0, kBefore));
    splash->Stop();
    splash->Play();
  }
}

Routine Heal_Undulat::PlayIdle(float waitTime) {
  co_await Seconds(waitTime);
  PlayBoth("Idle");
}

Routine Heal_Undulat::Chirp(float waitTime) {
  co_await Seconds(waitTime);
  // The count is read after the wait, when Snap has already lowered it: the first of five pulls
  // leads to chirp 4, the last to chirp 0.
  SayAt(Chirps[stepsToFinish], 1);
}

Routine Heal_Undulat::TuggummiGoBack() {
  constexpr float kSeconds = 0.25f;
  // No new strand can be grabbed until this one is back, since both would move the same joints.
  gumBusy_ = true;
  SayAt(GumSound, 0.75f, 0.15f);
  Vector3 from = TuggummiSpetsJoint->LocalPosition();
  double start = Time::Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    // It starts slowly: half the time gives 0.125. The cap makes the last pass land exactly on the
    // start position.
    t = std::min(EaseIn(Easing::kCubic, static_cast<float>(Time::Now() - start) / kSeconds), 1.f);
    TuggummiSpetsJoint->SetLocalPosition(Lerp(from, TuggummiSpetsLocalStartPos, t));
    // Blends from the present scale, not from a stored one, so the scale recovers faster than the
    // tip travels.
    for (const Ref<SceneObject>& joint : {TuggummiScaleJoint, TuggummiSpetsJoint})
      joint->SetLocalScale(Lerp(joint->LocalScale(), {1, 1, 1}, t));
  }
  gumBusy_ = false;
  TuggummiObj->SetActive(false);
}

Routine Heal_Undulat::FinishScene() {
  BlockInput();
  // Stays set to the end, so no touch can bring the strand back.
  gumBusy_ = true;
  BigGumParts.front()->SetActive(false);
  for (const Ref<Animation>& animation : {GumAnim, BirdAnim}) animation->CrossFade("Fly");
  BeGlad();
  co_await Seconds(0.75f);
  SayAt(ChirpLong, 1);
  // Waits for the rest of the flight: 3 s of flying and a chirp of 1.2 s leave 1.8 s. A chirp
  // longer than the flight still leaves one second.
  co_await Seconds(std::max(BirdAnim->State("Fly")->Length() - LengthOf(ChirpLong), 1.f));
  GoToFeeding();
}

}  // namespace Critterdoc
