/*
 * Moves the small tubes by finger, pours them out and shows the big tube's liquid. A touch only
 * stores a target; each frame Move brings the tube nearer and works out lean_, from which
 * ShowFluid and Pour take their values, so Move must run first. Pouring lowers only the small
 * tube's Fill, and the controller raises the big tube from that. The tap and the magnet at the end
 * are driven by the controller.
 */
#include "engine/animation/Animation.h"
#include "engine/animation/Easing.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/effects/DropShadow.h"
#include "modules/Periodo/sounds/AudioManager.h"
#include "modules/Periodo/stations/MixerController.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace Periodo {

// --- Tubes

void MixerTestTube::Fields(FieldVisitor& f) {
  f("Fill", Fill), f("Color", color), f("Fluid", Fluid), f("PipeTarget", PipeTarget), f("PourEdge", PourEdge);
  f("PourSystem", PourSystem), f("Stream", Stream), f("Below", Below), f("Funnel", Funnel), f("Neck", Neck),
      f("Area", Area), f("yLowerLimit", yLowerLimit), f("yUpperLimit", yUpperLimit);
}

void MixerTestTube::OnStart() {
  holderOrg_ = Owner().Position();
  fluidBottom_ = Fluid->LocalPosition().y;
  AudioManager::PreLoad("grabTube");
  PourSystem->emission.enabled = false;
}
void MixerTestTube::Activate() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &MixerTestTube::OnTouch}, TouchPriority::Tools);
}

void MixerTestTube::OnTouch(const TouchList& touches) {
  // Only one tube is carried at a time; the others ignore touches meanwhile.
  for (const MixerTestTube* other : Instances())
    if (other != this && other->Draging) return;
  const bool isTaken = touch_.Follow(touches, *Get<Collider3D>(), true);
  if (!touch_) {
    if (Draging) Drop();
    return;
  }
  touch_->Used = true;
  const Vector3 at = touch_->ScreenPositionAtDepthOnPlane(Owner().Position().z);
  if (isTaken) {
    touchOffset_ = at - Owner().Position();
    Draging = true;
    AudioManager::Play("grabTube", 0.9f + 0.1f * Fill);
  }
  touchPos_ = at - touchOffset_;
}

// Used when the finger is gone and when the tap is pulled. The tube isn't moved here: with Draging
// false, Move takes it home, and Pour fades the sound.
void MixerTestTube::Drop() {
  touch_.Drop();
  PourSystem->emission.enabled = false;
  Draging = false;
}

// It rises first; only then it moves aside, comes forward and leans over the pipe.
void MixerTestTube::Move() {
  const Vector3 at = Owner().Position(), pipe = PipeTarget->Position();
  const float side = pipe.x < holderOrg_.x ? -1.0f : 1.0f;  // where the pipe is
  Vector3 target = holderOrg_;
  if (Draging) {
    const Bounds area = Area->GetBounds();
    // The tube hangs one unit above the finger, but not below its holder or above the area.
    target.y = std::min(std::max(touchPos_.y + 1, holderOrg_.y), area.Max().y);
    // How far the finger is past the area's edge on the pipe's side. This lifts the tube towards
    // the pipe's height: 1.25 units past closes half the gap, 2.5 all of it.
    const float beyond = side > 0 ? touchPos_.x - area.Max().x : area.Min().x - touchPos_.x;
    if (beyond > 0) target.y += Clamp01(beyond / 2.5f) * std::max(0.0f, pipe.y - target.y);
    target.x = Clamp(touchPos_.x, area.Min().x, area.Max().x);
  }
  const Vector2 near = Lerp(at.XY(), target.XY(), (Draging ? 10 : 5) * Time::DeltaTime());
  // Stays 0 until the tube has risen by yLowerLimit, so it clears the holder before moving aside.
  // With the defaults it is 1 after a rise of 9.2.
  const float lift = EaseOut(Easing::kSine, Clamp01((near.y - holderOrg_.y - yLowerLimit) / yUpperLimit));
  const float x = holderOrg_.x + (near.x - holderOrg_.x) * lift;
  Owner().SetPosition(Vector3(x, near.y, holderOrg_.z * (1 - lift)) + hop_);
  // Full at the pipe or straight above it. Two units aside and one below give 0.8 * 0.8 = 0.64, a
  // tilt of about 70 degrees.
  lean_ = Clamp01(1 - std::abs(pipe.x - x) / 10) * Clamp01(1 - (pipe.y - near.y) / 5);
  Owner().SetLocalEulerAngles({0, 0, -110 * side * lean_});
}

// While the tube leans, it runs along the lower side to the lip. What is flat stands above the round bottom.
void MixerTestTube::ShowFluid() {
  static constexpr float kToLip = 1.45f, kRadius = 0.57f;
  // Length times thickness stays equal to Fill, so leaning doesn't seem to change the amount. Half
  // full and fully leaned, the liquid is 1.45 long and 0.34 thick.
  const float length = Lerp(Fill, kToLip, lean_), thick = Fill / std::max(0.001f, length);
  const float side = PipeTarget->Position().x < holderOrg_.x ? -1.0f : 1.0f;
  Fluid->SetActive(Fill > 0);
  Fluid->SetLocalScale({thick, length, 1});
  Fluid->SetLocalPosition({side * kRadius * (1 - thick), fluidBottom_ + 0.15f * (1 - Fill), 0});
}

void MixerTestTube::ShowStreams(bool flow) const {
  Stream->SetEnabled(flow);
  Below->SetEnabled(flow);
  if (!flow) return;
  const Vector3 lip = PourEdge->Position(), funnel = Funnel->Position(), neck = Neck->Position();
  // Most of the way across but only 0.3 of the way down, which makes the stream arch.
  const Vector3 bend(Lerp(lip.x, funnel.x, 0.75f), Lerp(lip.y, funnel.y, 0.3f), Lerp(lip.z, funnel.z, 0.75f));
  Stream->SetLine({lip, bend, funnel});
  // Ends at the big tube's surface, so it gets shorter as that rises.
  Below->SetLine({neck, {neck.x, MixerBigTestTube::Instance()->SurfaceHeight(), neck.z}});
}

void MixerTestTube::Pour(bool pours, float lean) {
  ShowStreams(pours);
  Ref<AudioSource> sound = Get<AudioSource>();
  if (!pours) {
    PourSystem->emission.enabled = false;
    if (!sound->IsPlaying()) return;
    sound->SetVolume(std::max(0.0f, sound->Volume() - 5 * Time::DeltaTime()));
    if (sound->Volume() <= 0) sound->Stop();
    return;
  }
  PourSystem->Owner().SetPosition(PourEdge->Position());
  PourSystem->main.startColor = color;
  // The old value is false only as a stream begins, so the sound starts once and its pitch is set
  // by the fill at that moment: 1 when full, up to 1.4 when nearly empty.
  if (!std::exchange(PourSystem->emission.enabled, true)) {
    sound->SetPitch(1 + 0.4f * (1 - Fill));
    sound->SetVolume(1);
    sound->Play();
  }
  // Counted by frame: fully leaned, a full tube is empty after about 100 frames.
  Fill = std::max(0.0f, Fill - 0.01f * lean);
}

void MixerTestTube::OnFrame() {
  touch_.Check();
  if (Draging && !touch_) Drop();
  Move();
  ShowFluid();
  // The emptier the tube, the further it must lean: 50 degrees when full, 70 when half full and
  // nearly 90 at the end.
  Pour(Draging && Fill > 0 && 110 * lean_ >= 90 - 40 * Fill, lean_);
}

Routine MixerTestTube::IntroAnimation() {
  for (float t = 0; t < 0.3f;) {
    t += Time::DeltaTime();
    // Over 0.3 seconds the sine runs through almost half a turn, so this is a single hop of 0.15
    // units. The rest is cleared after the loop.
    hop_ = {0, 0.15f * std::sin(10 * t), 0};
    co_await EndOfFrame();
  }
  hop_ = {};
}

// --- The big tube

void MixerBigTestTube::Fields(FieldVisitor& f) {
  f("WaterLimit", WaterLimit), f("Fluid", Fluid), f("ShakeObjects", ShakeObjects), f("Height", Height);
}
void MixerBigTestTube::OnStart() { Fill = 0; }

void MixerBigTestTube::Shake() {
  shakeing_ = true;
  // Positions are stored in the order of ShakeObjects, as OnFrame pairs the two by index.
  for (const Ref<SceneObject>& object : ShakeObjects) shakeOrgPos_.push_back(object->Position());
  Log::Info("SHAKE");
}
// From now on OnFrame overwrites Fill with overflow_, so the controller's own level can't pull it
// back.
void MixerBigTestTube::MaxOut() { overflow_ = Fill; }

void MixerBigTestTube::OnFrame() {
  if (shakeing_) {
    const float aside = RandomOf(0.2f);
    // Everything shakes by the same amount, so the parts stay together. An empty reference is
    // skipped but keeps its index.
    for (size_t i = 0; i < ShakeObjects.size(); ++i)
      if (ShakeObjects[i]) ShakeObjects[i]->SetPosition(shakeOrgPos_[i] + Vector3(aside, 0));
    waterActivity_ += (1 - waterActivity_) * 0.1f;
  }
  // Summed up rather than taken from the clock, so the waves slow down without a jump as the water
  // calms.
  time_ += 4 * Time::DeltaTime() * waterActivity_;
  // Rises by 0.05 a frame up to 1.2: from 0.3 that takes 18 frames.
  if (overflow_) Fill = *overflow_ = std::min(*overflow_ + 0.05f, 1.2f);
  const float height = Height * Fill;
  Fluid->SetLocalScale({1, std::max(0.001f, height), 1});
  if (WaterLimit) WaterLimit->RootPos.y = Fluid->Position().y + height;
  Material& liquid = Fluid->Get<Renderer>()->OwnMaterial();
  // Divided by the height because Fluid is stretched by it. A full tube at full activity gets 0.28
  // / 6, about 0.047; below a Fill of 0.3 the waves shrink away.
  liquid.SetFloat("_WaveHeight", Clamp01(Fill / 0.3f) * waterActivity_ * 0.28f / std::max(0.3f, height));
  liquid.SetFloat("_Progress", time_);
  liquid.SetColor("_Color", color.WithAlpha(0.34f));
  waterActivity_ = Lerp(waterActivity_, 0, Time::DeltaTime());
}

// --- Tap and magnet

void MixerTap::Activate() {
  Get<Toolkit::STColliderButton>()->OnSTColliderButtonPress.Add(this, &MixerTap::OnSTColliderButtonPress);
}
void MixerTap::Open() { Get<Animation>()->Play("tapDown"); }
void MixerTap::Close() { Get<Animation>()->Play("tapUp"); }

void MixerBlobMagnet::OnFrame() {
  Ref<BlobController> blob = BlobController::Instance();
  if (!blob) return;
  // The pull grows with the distance. With Xfactor 10, a blob 1 unit aside and 3 below gets a
  // force of 20 sideways and 6 up.
  const Vector3 way = Owner().Position() - blob->Position();
  blob->ApplyForce({way.x * Xfactor * 2, way.y * 2});
}

}  // namespace Periodo
