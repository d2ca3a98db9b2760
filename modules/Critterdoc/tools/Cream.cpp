/*
 * A tube of cream slides to the right edge of the screen, gives a dab when it is tapped and leaves
 * again. The dab follows the finger over the spots, and the rubbing that wears a spot away also
 * uses up the dab. What runs out first decides what comes next: an empty dab calls the tube back,
 * while the last spot to go raises CorrectCallback. Touches are shut out by busy_, the tube's
 * until it is in place and the dab's once it shrinks away.
 */
#include "modules/Critterdoc/tools/Cream.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/physics2d/Colliders2D.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/heal/Heal_Grodilainen.h"
#include "modules/Critterdoc/touch/ViewPlane.h"
#include "toolkit/motion/Follow.h"

using namespace engine;

namespace Critterdoc {

// --- The tube

void CreamTube::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("OutTransform", OutTransform), f("CreamObj", CreamObj), f("CreamSpawnPos", CreamSpawnPos),
      f("CreamGoTo", CreamGoTo), f("InAudioClip", InAudioClip), f("PickAudioClip", PickAudioClip),
      f("OutAudioClip", OutAudioClip), f("inAudioDelay", inAudioDelay), f("inTime", inTime),
      f("outTime", outTime), f("SqueezedMesh", SqueezedMesh);
}

void CreamTube::OnStart() {
  Touchable_Abstract::OnStart();
  MyAudio = GetBelow<AudioSource>();
  MyMF = GetBelow<MeshRenderer>();
  if (MyMF) saveMesh_ = MyMF->SharedMesh();
  FitToScreen();
  StartRoutine(StartDelay(), "StartDelay");
}

// In its place it touches the right edge of any screen. A collider says how large it is.
void CreamTube::FitToScreen() {
  Ref<BoxCollider2D> area = GetBelow<BoxCollider2D>();
  inPos_ = OutTransform->Position();
  inPos_.x = RightEdge(inPos_.z) - area->Size().x / 2;
  TouchPosTest = TouchTest::kBox;
  // The touch area is worked out for the place inside, not for where the tube waits. The collider
  // is needed just for these sizes.
  TestPos = ScreenPoint(inPos_ + Vector3(area->Offset(), 0));
  TestSize = {PixelsOf(area->Size().x / 2, inPos_.z), PixelsOf(area->Size().y / 2, inPos_.z)};
  Owner().SetPosition(OutTransform->Position());
  Destroy(area);
}

void CreamTube::ShowSqueezed(bool squeezed) {
  Ref<Mesh> mesh = squeezed ? SqueezedMesh : saveMesh_;
  if (MyMF && mesh) MyMF->SetSharedMesh(mesh);
}

Routine CreamTube::StartDelay() {
  co_await Seconds(0.75f);
  ComeOnIn();
}

Routine CreamTube::ObjIn() {
  co_await Seconds(0.9f);
  Say(MyAudio, InAudioClip, inAudioDelay);
  ShowSqueezed(false);
  co_await MovePose(&Owner(), {inPos_, Owner().Rotation()}, inTime, EaseSide::kOut);
  if (Ref<Animation> animation = GetBelow<Animation>()) animation->Play();
  // Now it can be tapped: busy_ starts as true and ObjOut sets it again, so a tap during the slide
  // does nothing.
  busy_ = false;
}

void CreamTube::OnTouchBegin(const VTouch&) {
  if (busy_) return;
  StopRoutine("ObjIn");
  Say(MyAudio, PickAudioClip);
  StartRoutine(ObjOut(), "ObjOut");
}

void CreamTube::Squeeze() {
  ShowSqueezed(true);
  Ref<SceneObject> dab =
      MirelNavigation::SceneObjectUtil::Instantiate(CreamObj, CreamSpawnPos->Position(), Quaternion());
  Ref<FrogCream> cream = dab->GetBelow<FrogCream>();
  if (!cream) return;
  // OnStart of the dab looks at InTransform to decide whether it slides in, so this has to be set
  // before that runs.
  cream->InTransform = CreamGoTo;
  cream->creamTube = this;
  Heal_Grodilainen::SetCallBacks(*cream);
}

Routine CreamTube::ObjOut() {
  busy_ = true;
  Squeeze();
  co_await Seconds(0.5f);
  Say(MyAudio, OutAudioClip, inAudioDelay);
  co_await MovePose(&Owner(), {OutTransform->Position(), Owner().Rotation()}, outTime, EaseSide::kIn);
}

// --- The spots

void FrogSpot::OnStart() {
  MySpotAnim = GetBelow<Animation>();
  Vector3 here = Owner().Position();
  Vector2 pixels = ScreenPoint(here);
  float reach = PixelsOf(radius, here.z);
  Ref<Camera> camera = Camera::Main();
  float width = static_cast<float>(camera->PixelWidth()), height = static_cast<float>(camera->PixelHeight());
  // The whole circle has to fit: with a reach of 40 pixels, a middle at x = 30 is too near the
  // edge. The spot goes at once, so that it isn't among those a dab counts when it starts.
  if (pixels.x < reach || pixels.y < reach || pixels.x + reach > width || pixels.y + reach > height)
    DestroyNow(&Owner());
}

// Takes a negative mod and gives true just once, on the rub that brings POWERRR to zero or below:
// 5 worn by 2 at a time leaves 3, 1, then -1. After that busy_ turns further calls away while the
// clip plays out.
bool FrogSpot::ModPower(float mod) {
  if (busy_) return false;
  POWERRR += mod;
  if (POWERRR > 0) return false;
  busy_ = true;
  if (MySpotAnim) MySpotAnim->Play();
  DestroyAfter(&Owner(), MySpotAnim ? MySpotAnim->Clip()->Length() : 0);
  return true;
}

// --- The cream

void FrogCream::Fields(FieldVisitor& f) {
  Pickable::Fields(f);
  f("InAudioClip", InAudioClip), f("PickAudioClip", PickAudioClip), f("BrushAudioSource", BrushAudioSource),
      f("MainAudioSource", MainAudioSource), f("inAudioDelay", inAudioDelay), f("hitSize", hitSize),
      f("correctDelay", correctDelay), f("inTime", inTime), f("outTime", outTime), f("Power", Power),
      f("swipeSoundTransformSpeed", swipeSoundTransformSpeed), f("followSpeed", followSpeed);
}

void FrogCream::OnStart() {
  Pickable::OnStart();
  if (InTransform) StartRoutine(ObjIn(), "ObjIn");
  Say(MainAudioSource, InAudioClip, inAudioDelay);
  MyPS = GetBelow<ParticleSystem>();
  if (MyPS) {
    beginScale_ = MyPS->Owner().LocalScale();
    beginRate_ = MyPS->emission.rateOverTime.Evaluate(0, 0);
  }
  MaxPower = Power;
  Spots = World::FindAll<FrogSpot>();
  amountOfSpots_ = static_cast<int>(Spots.size());
}

constexpr float kTiny = 0.1f;

Routine FrogCream::ObjIn() {
  Vector3 from = Owner().Position();
  double start = Time::Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = std::min(EaseOut(Easing::kCubic, static_cast<float>(Time::Now() - start) / inTime), 1.f);
    Owner().SetPosition(Lerp(from, InTransform->Position(), t));
    Owner().SetLocalScale(Lerp(Vector3(kTiny, kTiny, kTiny), InTransform->LocalScale(), t));
  }
  // A finger is projected to this depth. OnTouchBegin sets it too, for a dab that is caught before
  // it arrives.
  TestDepth = Owner().Position().z;
  co_await Seconds(0.3f);
  if (MyPS) MyPS->Stop();
}

Routine FrogCream::ObjOut() {
  busy_ = true;
  Vector3 from = Owner().LocalScale();
  double start = Time::Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = std::min(EaseIn(Easing::kCubic, static_cast<float>(Time::Now() - start) / outTime), 1.f);
    Owner().SetLocalScale(Lerp(from, Vector3(kTiny, kTiny, kTiny), t));
  }
  Destroy(&Owner());
}

// Only while it moves.
void FrogCream::Shed(bool shed) {
  if (!MyPS || particleIsPlaying_ == shed) return;
  particleIsPlaying_ = shed;
  shed ? MyPS->Play() : MyPS->Stop();
}

void FrogCream::OnTouchBegin(const VTouch& touch) {
  if (busy_) return;
  StopRoutine("ObjIn");
  StopRoutine("ComeIntoReach");
  if (InTransform) {  // it may still be on its way
    TestDepth = InTransform->Position().z;
    Owner().SetPosition({Owner().Position().x, Owner().Position().y, TestDepth});
    Owner().SetLocalScale(InTransform->LocalScale());
  }
  MoveIt(touch);
  Say(MainAudioSource, PickAudioClip);
  GrabCallback(true);
}
void FrogCream::OnTouchMove(const VTouch& touch) {
  if (busy_) return;
  Shed(true);
  MoveIt(touch);
}
void FrogCream::OnTouchHold(const VTouch& touch) {
  if (busy_) return;
  Shed(false);
  MoveIt(touch);
}
void FrogCream::OnTouchFinish(const VTouch& touch) {
  if (busy_) return;
  MoveIt(touch);
  if (!busy_) GrabCallback(false);
  Shed(false);
  sound_.Rest(0.8f);
  // MoveIt can end the dab through brushSpots, so busy_ is asked again: a dab that ObjOut is
  // shrinking isn't sent back into reach.
  if (!busy_) StartRoutine(ComeIntoReach(&Owner()), "ComeIntoReach");
}

void FrogCream::MoveIt(const VTouch& touch) {
  Vector3 finger = WorldPoint(touch.position, TestDepth);
  Owner().SetPosition(Toolkit::Follow(Owner().Position(), finger, followSpeed, Time::DeltaTime()));
  // Here prevTouchPos_ is where the dab was, not the finger: the sound goes by how far the dab has
  // really moved, while the wear goes by the way of the touch.
  sound_.Rub((Owner().Position() - prevTouchPos_).SqrLength(), 12, 0.8f);
  if (BrushAudioSource && !BrushAudioSource->IsPlaying()) BrushAudioSource->Play();
  brushSpots(touch.Way());
  prevTouchPos_ = Owner().Position();
}

void FrogCream::ShowPower() {
  if (!MyPS) return;
  // Shrinks from 1 to kTiny, not to nothing: with 2500 left of 5000 this is 0.55, for size and
  // rate alike.
  float left = Lerp(1, kTiny, 1 - Power / MaxPower);
  MyPS->Owner().SetLocalScale(beginScale_ * left);
  MyPS->emission.rateOverTime = beginRate_ * left;
}

void FrogCream::brushSpots(float way) {
  for (const Ref<FrogSpot>& spot : Spots) {
    if (!spot || spot->IsGoing() || spot->POWERRR <= 0) continue;
    // Both sizes count, joined like the sides of a right angle: radius 2 and hitSize 1 reach about
    // 2.24.
    if (!spot->IsNear(Owner().Position(), std::sqrt(spot->radius * spot->radius + hitSize * hitSize)))
      continue;
    // Paid for each spot in reach, so rubbing two at once uses the cream up twice as fast. If it
    // runs out here, this spot isn't worn by this stroke.
    Power -= way;
    ShowPower();
    if (Power <= 0) {
      GrabCallback(false);
      StartRoutine(ObjOut());
      if (creamTube) creamTube->ComeOnIn();
      return;
    }
    // The count goes down only when ModPower says that a spot is gone. With two left, the first
    // takes it to 1 and the loop goes on; the second takes it to 0 and the work is done.
    if (!spot->ModPower(-way) || --amountOfSpots_ > 0) continue;
    StartRoutine(ObjOut());
    sound_.Rest(0.8f);
    CorrectCallback(correctDelay + 0.5f);
    return;
  }
}

void FrogCream::OnFrame() { sound_.Follow(BrushAudioSource, swipeSoundTransformSpeed); }

}  // namespace Critterdoc
