/*
 * Carries the main flask's contents away in one of two ways. LiquidTubeConnector treats the liquid
 * as a stretch from colorStart_ to colorEnd_ along the tube: Fill sets a flag, and Tick moves the
 * stretch, fills the balloon once the front arrives, and releases it when the tail has passed.
 * SuctionTube moves a trunk towards its target with a spring while it is filling, and has its
 * collisions on for that time and a moment after. Neither class lowers the flask's level itself.
 */
#include "modules/Creakhall/laboratory/Tubes.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "modules/Creakhall/saves/ApplicationDataManager.h"

using namespace engine;

namespace Creakhall {

static constexpr Color kAir{0.9f, 0.98f, 1, 0.2f};

// --- Into a balloon

void LiquidTubeConnector::Fields(FieldVisitor& f) {
  f("endPivot", endPivot), f("tube", tube), f("drops", drops), f("FillSoundCurve", FillSoundCurve);
}

void LiquidTubeConnector::Setup() { skin_.Setup(*tube); }

void LiquidTubeConnector::FillStart() {
  if (!Laboratory::Here().mainFlask->IsEmpty()) Laboratory::Here().mixPanel->StartBalloonSymbolFlash();
  mix_.Clear();
  color_ = kAir;
  skin_.SetLook({}, true);
}

// What falls into the flask a moment too late still comes along. An empty one gives air. While the last liquid
// runs out of the tube, this one waits.
void LiquidTubeConnector::Fill() {
  const Flask& flask = *Laboratory::Here().mainFlask;
  if (!wasFilling_ && colorEnd_ > 0) return;
  isFilling_ = true;
  // Once the front has reached the balloon the mix is settled. An empty flask changes nothing, so
  // at first the air from FillStart stays.
  if (hasMixed_ || flask.GetLabMix().IsEmpty()) return;
  mix_ = flask.GetLabMix();
  color_ = flask.GetColor();
  skin_.SetLook(flask.GetLook(), true);
}

void LiquidTubeConnector::Explode(float strength) {
  explosionTimer_ = 0.2f + 0.3f * strength;
  explosionForce_ = 0.1f + 0.2f * strength;
}

void LiquidTubeConnector::Tick() {
  const float seconds = Time::DeltaTime();
  // After a release the next Tick hangs up a new balloon. hasMixed_ is reset here and not earlier,
  // since ReleaseBall still reads it.
  if (!containerToFill_) {
    containerToFill_ = &Laboratory::Here().shootablePool->CreateNewShootable();
    containerToFill_->Hang(endPivot->Position());
    hasMixed_ = false;
  }
  Flow(seconds);
  float shake = isFilling_ ? 0.2f : 0;
  if (explosionTimer_ > 0) {
    explosionTimer_ -= seconds;
    shake += explosionForce_;
  }
  tube->SetLocalEulerAngles({0, 0, Random::Range(-shake, shake)});
  // The flag lasts for one Tick, so filling goes on only as long as Fill is called again before
  // the next one. It is cleared after Flow, which reads it.
  wasFilling_ = std::exchange(isFilling_, false);
  for (size_t i = 0; i < drops.size(); ++i) {
    // With five drops the places are 0, 0.2, 0.4, 0.6 and 0.8, so a stretch from 0 to 0.5 shows
    // the first three.
    const float place = static_cast<float>(i) / static_cast<float>(drops.size());
    drops[i]->SetActive(place >= colorStart_ && place < colorEnd_);
  }
}

// It needs a moment to get there, and a moment to run out.
void LiquidTubeConnector::Flow(float seconds) {
  if (isFilling_) {
    colorStart_ = 0;
    colorEnd_ = MoveTowards(colorEnd_, 1, 5 * seconds);
  } else if (colorStart_ < 1) {
    colorStart_ = MoveTowards(colorStart_, 1, 2 * seconds);
    colorEnd_ = MoveTowards(colorEnd_, 1, 2 * seconds);
    // Both ends are now back at their idle values, 1 and 0, which lets a waiting Fill begin.
    if (colorStart_ == 1) return colorEnd_ = 0, ReleaseBall();
  }
  if (colorEnd_ < 1) return;
  if (!std::exchange(hasMixed_, true)) {
    containerToFill_->SetMix(mix_, skin_.Look());
    if (!mix_.IsEmpty())
      Tracking::SendEvent("User Created Potion Ball",
                          {{"Location Name", Tracking::Location()}, {"Potion Ingredient", mix_.ToString()}});
  }
  containerToFill_->Fill(seconds, color_);
  if (isFilling_) PlayFilling();
}

void LiquidTubeConnector::PlayFilling() {
  const float share = containerToFill_->GetNormalizedLiquidLevel();
  inflatingSource_ = AudioManager::PlayLoop(Sound(&LabAudioHub::balloonInflatingLoop), inflatingSource_, 0.0f,
                                            FillSoundCurve(share), 0.8f + 0.5f * share);
  flaskEmptying_ = AudioManager::PlayLoop(Sound(&LabAudioHub::mixFlaskEmptyingLook), flaskEmptying_);
}

void LiquidTubeConnector::ReleaseBall() {
  Laboratory& lab = Laboratory::Here();
  const Ref<ShootableLiquidObject> balloon = std::exchange(containerToFill_, nullptr);
  if (!hasMixed_) return balloon->FlyAway();
  lab.shootablePool->StartIntroduction(*balloon, true);
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonCompleted), endPivot->Position());
  lab.Save();
  const bool showsWay =
      ApplicationDataManager::Instance().GetRoomSaveData<LabSaveData>().IsDoingThrowingTutorial;
  if (showsWay && !lab.IsAtThrowingStation()) lab.GetCameraTargets().DoTutorialPan();
}

// --- Away

void SuctionTube::Fields(FieldVisitor& f) {
  f("suctionPivot", suctionPivot), f("suctionTargetPivot", suctionTargetPivot);
}

void SuctionTube::Setup() {
  home_ = suctionPivot->LocalPosition();
  rigidbody_ = suctionPivot->Get<Rigidbody3D>();
  rigidbody_->SetDetectCollisions(false);
  // The trunk may dip into the flask without pushing it: each pair of their colliders is told to
  // ignore the other.
  for (const Ref<Collider3D>& own : suctionPivot->GetAllBelow<Collider3D>())
    for (const Ref<Collider3D>& glass :
         Laboratory::Here().mainFlask->Body().Owner().GetAllBelow<Collider3D>())
      Physics3D::IgnoreCollision(*own, *glass);
}

void SuctionTube::FillStart() {
  isFilling_ = true;
  rigidbody_->SetDetectCollisions(true);
}

void SuctionTube::FillEnd() {
  isFilling_ = false;
  endFillTimer_ = 0.5f;
}

void SuctionTube::Tick() {
  // Counts down only between fillings. Testing the timer before lowering it makes the switch
  // happen once, in the frame that crosses zero.
  if (!isFilling_ && endFillTimer_ > 0 && (endFillTimer_ -= Time::DeltaTime()) <= 0)
    rigidbody_->SetDetectCollisions(false);
  out_.Tick(isFilling_ ? 1 : 0, Time::DeltaTime(), {90, 11});
  const Vector3 shake = isFilling_ ? Random::InsideSphere() * 0.03f : Vector3();
  // The shake is added to the place and not kept, so it never builds up.
  suctionPivot->SetLocalPosition(home_ + (suctionTargetPivot->LocalPosition() - home_) * out_.value + shake);
  if (isFilling_) loop_ = AudioManager::PlayLoop(Sound(&LabAudioHub::mixDeletedLoop), loop_);
}

}  // namespace Creakhall
