/*
 * Runs a flea from its first hop to its end in the jar. Left alone, it is moved by the HopAbout
 * routine, which walks and jumps between random places. A finger stops that routine and hangs the
 * flea from a holder object; on release it either flies into the jar or is thrown and starts
 * HopAbout again. Flea and jar meet through the static fields of Burken, which the jar fills when
 * it starts and clears when it is destroyed. Touches and the jar's area are measured in screen
 * pixels, movement in world units.
 */
#include "modules/Critterdoc/tools/Bug.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Easing.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include "framework/base/values/MathUtil.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/Toy.h"
#include "modules/Critterdoc/game/GUI_Controller.h"
#include "modules/Critterdoc/heal/Heal_Dog.h"
#include "modules/Critterdoc/touch/ViewPlane.h"
#include "toolkit/motion/Follow.h"

using namespace engine;
using MirelNavigation::SceneObjectUtil;
using MirelUtils::MathUtil;

namespace Critterdoc {

constexpr float kGamePlane = 0, kHeldPlane = -2;
static const Vector3 kUp(0, 1, 0), kToEye(0, 0, -2);

void Bug::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("sizeToHit", sizeToHit), f("JumpSounds", JumpSounds), f("JarSounds", JarSounds),
      f("CatchSounds", CatchSounds);
}

void Bug::OnStart() {
  Touchable_Abstract::OnStart();
  TouchDepthTest = TouchTest::kHeight;
  startScale_ = Owner().LocalScale();
  onScreenSize_ = std::floor(PixelsOf(sizeToHit, kGamePlane));
  // The square of a radius a quarter larger than the flea's size: 80 pixels give a radius of 100
  // and a value of 10000.
  TestDistSqr = 1.25f * onScreenSize_ * 1.25f * onScreenSize_;
  MyAnim = GetBelow<SpriteAnimsHelper>();
  if (Ref<Camera> camera = Camera::Main()) Owner().SetRotation(camera->Owner().Rotation());
  // The upright pose, facing the camera; jumps turn back to it and the holder starts from it at
  // every move.
  saveQRot_ = Owner().Rotation();
  MyAudio = Get<AudioSource>();
  if (!MyAudio) Log::Error("No audio for bug");
  StartRoutine(HopAbout(), "HopAbout");
}

void Bug::OnDestroy() {
  // The holder is an object of its own and the flea is no longer below it after a release, so it
  // has to be removed separately.
  if (holder_) Destroy(holder_);
}

void Bug::SayAt(const Sounds& sounds, float volume) {
  if (!MyAudio) return;
  MyAudio->SetVolume(volume);
  Say(MyAudio, sounds);
}

// --- Under a finger

void Bug::MyTouchTest(VTouch& touch) {
  if (BugDone) return;
  // Touches are tested against a point half a unit above the flea's position.
  TestPos = ScreenPoint(Owner().Position() + kUp * 0.5f);
  Touchable_Abstract::MyTouchTest(touch);
}
void Bug::MyTouchFunction(VTouch& touch) {
  if (!BugDone) Touchable_Abstract::MyTouchFunction(touch);
}

// The first call puts the holder at the finger and hangs the flea 1.5 below it; later calls let
// the holder trail after the finger, and the flea swings along as its child.
void Bug::MoveIt(const VTouch& touch, bool finalMove) {
  constexpr float kHangs = 1.5f, kFollows = 25;
  if (!holder_) holder_ = SceneObjectUtil::CreateGameObject("bugholder");
  holder_->SetRotation(saveQRot_);
  Vector3 finger = WorldPoint(touch.position, kHeldPlane);
  if (Owner().Parent() != holder_.Get()) {
    holder_->SetPosition(finger);
    Owner().SetPosition(finger - kUp * kHangs);
    Owner().SetParent(holder_.Get());
  } else {
    holder_->SetPosition(Toolkit::Follow(holder_->Position(), finger, kFollows, Time::DeltaTime()));
  }
  // The tilt comes from the sideways step of this call: from x 5.0 to 5.1 gives -10 about z. It
  // doesn't add up, because the rotation was reset above.
  holder_->Rotate({0, 0, (prevPos_.x - holder_->Position().x) * 100});
  // The final move leaves prevPos_ one step behind, since ThrownTo needs that last step as the
  // direction of the throw.
  if (!finalMove) prevPos_ = holder_->Position();
}

void Bug::OnTouchBegin(const VTouch& touch) {
  prevPos_ = Owner().Position();
  // Must stop before MoveIt, or the routine would go on setting the position of a flea that hangs
  // from the finger.
  StopRoutine("HopAbout");
  MoveIt(touch, false);
  Owner().SetLayerBelow(LayerMask::NameToLayer("PickedObjects"));
  MyAnim->Play("Struggle");
  Owner().SetLocalScale(startScale_ * 1.25f);
  SayAt(CatchSounds, 1);
}

void Bug::OnTouchFinish(const VTouch& touch) {
  MoveIt(touch, true);
  Owner().SetParent(SceneObjectUtil::RootTransform());
  Vector2 way = touch.position - Burken::BurkOnScreenPos;
  // The drop counts within BurkOnScreenSize to either side of the jar's position. Without a jar
  // the size is zero, the comparison fails and the flea is thrown instead.
  if (std::abs(way.x) < Burken::BurkOnScreenSize.x && std::abs(way.y) < Burken::BurkOnScreenSize.y) {
    StartRoutine(PutBugInJar());
    return;
  }
  Owner().SetLayerBelow(0);
  // Has to be set before HopAbout starts, as its first jump reads it.
  curJumpStyle_ = JumpStyle::Finger;
  StartRoutine(HopAbout(), "HopAbout");
}

// --- By itself

// The band at the top of the screen stays free.
static Vector2 IntoBox(Vector2 place, float margin) {
  // On a screen of 800 by 600 with a margin of 50, x is kept within 50 to 750 and y within 50 to
  // 400. The inner max keeps the upper limit from falling below the lower one on tiny screens.
  float width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
  return {Clamp(place.x, margin, std::max(margin, width - margin)),
          Clamp(place.y, margin, std::max(margin, height - 4 * margin))};
}

Vector3 Bug::RandomPlace() const {
  // Clamping the origin and a point far outside yields the two corners of the permitted box.
  Vector2 low = IntoBox({}, onScreenSize_), high = IntoBox({1e6f, 1e6f}, onScreenSize_);
  return WorldPoint({Random::Range(low.x, high.x), Random::Range(low.y, high.y)}, kGamePlane);
}

// Ten times as far as the finger went last.
Vector3 Bug::ThrownTo() const {
  // Without a holder the way is zero and the flea comes down where it is, as far as the box
  // permits.
  Vector3 way = holder_ ? holder_->Position() - prevPos_ : Vector3();
  return WorldPoint(IntoBox(ScreenPoint(Owner().Position() + way * 10), onScreenSize_), kGamePlane);
}

Routine Bug::HopAbout() {
  // This first jump keeps the style it was given, scratched out or thrown. Later ones are Normal,
  // and about seven walks in ten are followed by one.
  co_await JumpToNewPos();
  for (;;) {
    co_await RunToNewPos();
    curJumpStyle_ = JumpStyle::Normal;
    if (Random::Value() > 0.3f) co_await JumpToNewPos();
  }
}

Routine Bug::JumpToNewPos() {
  MyAnim->Play("Jump");
  float length = MyAnim->GetLengthSeconds();
  CallAfter(length, [this] {
    if (!BugDone) MyAnim->Play("Idle");
  });
  bool isThrown = curJumpStyle_ == JumpStyle::Finger, isOwn = curJumpStyle_ == JumpStyle::Normal;
  // A jump of its own waits for the first fifth of the clip before the flea leaves its place;
  // thrown or scratched out, it flies at once.
  if (isOwn) co_await Seconds(0.2f * length);
  Vector3 from = Owner().Position(), to = isThrown ? ThrownTo() : RandomPlace();
  // A way of 2 takes 0.55 seconds, or half of that when thrown; the limits are 0.3 and 0.8 before
  // halving.
  float way = Distance(from, to), seconds = Clamp(way * 0.275f, 0.3f, 0.8f) * (isThrown ? 0.5f : 1);
  if (isOwn) SayAt(JumpSounds, 1);
  // The arc grows with the way but its control points rise by at least 1: a way of 5 gives 2, and
  // a throw over 5 would give 0.5 and is lifted to 1.
  Vector3 rise = kUp * std::max(way * (isThrown ? 0.1f : 0.4f), 1.f) +
                 (curJumpStyle_ == JumpStyle::Foot ? Vector3() : kToEye);
  Vector3 scale = Owner().LocalScale();
  Quaternion turn = Owner().Rotation();
  double start = Time::Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    // Capped at 1, so the last pass lands exactly on the target with the starting size and upright
    // pose.
    t = std::min(static_cast<float>(Time::Now() - start) / seconds, 1.f);
    Owner().SetPosition(MathUtil::Bezier(from, from + rise, to + rise, to, t));
    Owner().SetLocalScale(MathUtil::Bezier(scale, scale * 1.5f, startScale_ * 1.5f, startScale_, t));
    Owner().SetRotation(Slerp(turn, saveQRot_, t));
  }
  co_await Seconds(Random::Range(0.5f, 4.f));
}

Routine Bug::RunToNewPos() {
  MyAnim->Play("Walk");
  Vector3 from = Owner().Position(), to = RandomPlace();
  float seconds = Clamp(Distance(from, to) * 0.4f, 0.5f, 3.5f);
  double start = Time::Now();
  // Ends at nine tenths of the way, which cuts off the slow tail of the easing; the flea therefore
  // stops a little short of the chosen place.
  for (float t = 0; t < 0.9f; co_await NextFrame()) {
    t = std::min(EaseOut(Easing::kCubic, static_cast<float>(Time::Now() - start) / seconds), 1.f);
    Owner().SetPosition(Lerp(from, to, t));
  }
  MyAnim->Play("Idle");
  co_await Seconds(static_cast<float>(Random::Range(0, 4)));
}

// The jar is seen by the camera of the buttons: from now on the flea is, too, in the same place and as
// large. Returns where the jar opens.
Vector3 Bug::JoinJar() {
  const Camera& camera = *GUI_Controller::GUICamera;
  Vector3 here = Owner().Position();
  Vector2 seen = ScreenPoint(here);
  float depth = Burken::BurkEntrance.z, pixels = PixelsOf(1, here.z);
  Vector3 place = camera.ScreenToWorld({seen.x, seen.y, depth});
  Vector3 beside = camera.ScreenToWorld({seen.x + pixels, seen.y, depth});
  Owner().SetPosition(place);
  // The difference is the width, for the buttons' camera, of what one unit covered on screen
  // before. If one unit was 80 pixels and those are 0.5 units there, the flea is halved.
  Owner().SetLocalScale(Owner().LocalScale() * (beside.x - place.x));
  Owner().SetLayerBelow(LayerMask::NameToLayer("GUIObjects"));
  return camera.ScreenToWorld(Burken::BurkEntrance);
}

Routine Bug::PutBugInJar() {
  // Set first: it shuts out further touches and keeps a pending jump callback from switching to
  // "Idle".
  BugDone = true;
  SayAt(JarSounds, 0.4f);
  double soundEnds = Time::Now() + (MyAudio ? LengthOf(MyAudio->Clip()) : 0);
  Vector3 to = JoinJar(), from = Owner().Position();
  Vector3 scale = Owner().LocalScale();
  Quaternion turn = Owner().Rotation();
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = std::min(t + Time::DeltaTime() * 2.5f, 1.f);
    Owner().SetPosition(MathUtil::Bezier(from, from + kUp * 2, to + kUp * 2, to, t));
    Owner().SetLocalScale(MathUtil::Bezier(scale, scale * 1.5f, startScale_ * 0.5f, startScale_, t));
    Owner().SetRotation(Slerp(turn, saveQRot_, t));
  }
  if (Burken::BurkAnim) Burken::BurkAnim->PlayQueued("hundBucketShake");
  // The sound plays from the flea's own source, so the flea has to outlast it. The flight takes
  // about 0.4 seconds; a sound of 1 second leaves some 0.6 to wait.
  co_await Seconds(std::max(0.f, static_cast<float>(soundEnds - Time::Now())));
  Heal_Dog::BugDone();
  Destroy(&Owner());
}

Routine BugTest::Repeat() {
  for (;; co_await NextFrame()) {
    g_ = Instantiate(pref);
    g_->SetPosition(Owner().Position());
    g_->SetRotation(Owner().Rotation());
    Owner().SetPosition({100, 100, 100});
    // The copy is inactive for one frame and active for the next, then destroyed, so a round takes
    // three frames.
    g_->SetActive(false);
    co_await NextFrame();
    g_->SetActive(true);
    co_await NextFrame();
    g_->SetPosition({});
    Destroy(g_);
  }
}

// --- The jar

void Burken::Fields(FieldVisitor& f) {
  GUI_Element::Fields(f);
  f("BugEnterPos", BugEnterPos), f("StickerAnim", StickerAnim), f("FinishAnimName", FinishAnimName),
      f("OpenClip", OpenClip);
  f.Operation("OpenSound", this, &Burken::OpenSound);
}

// Publishes the jar's place, size, entrance and animation for the fleas. The statics hold one jar,
// so a second one would overwrite them.
void Burken::OnStart() {
  GUI_Element::OnStart();
  TouchPosTest = TouchTest::kBox;
  BurkOnScreenPos = onScreenPos;
  BurkOnScreenSize = TestSize = onScreenSize;
  if (GUI_Controller::GUICamera)
    BurkEntrance = GUI_Controller::GUICamera->WorldToScreen(BugEnterPos->Position());
  BurkAnim = GetBelow<Animation>();
  StartRoutine(OpenJar());
}

void Burken::OnDestroy() {
  // A size of zero means that no drop can hit the jar any more, and the static reference no longer
  // holds on to its Animation.
  BurkOnScreenPos = BurkOnScreenSize = {};
  BurkEntrance = {};
  BurkAnim = nullptr;
}

// It stands shut until the first fleas are out.
Routine Burken::OpenJar() {
  BurkAnim->Play();
  co_await Seconds(0.05f);
  BurkAnim->Stop();
}

Routine Burken::AnimateFinishBurk() {
  float length = BurkAnim->Clip()->Length();
  BurkAnim->Play(FinishAnimName);
  co_await Seconds(length);
  StickerAnim->Owner().SetActive(true);
  // Whoever awaits this gets control back one second after the sticker's clip has run its length.
  co_await Seconds(StickerAnim->Clip()->Length() + 1);
}

void Burken::OpenSound() { SayLike(Get<AudioSource>(), OpenClip); }

}  // namespace Critterdoc
