#include "modules/Creakhall/laboratory/Tubes.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/house/Tracking.h"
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

// What falls into the flask a moment too late still comes along. An empty one gives air.
void LiquidTubeConnector::Fill() {
  const Flask& flask = *Laboratory::Here().mainFlask;
  _isFilling = true;
  if (hasMixed_ || flask.GetLabMix().IsEmpty()) return;
  mix_ = flask.GetLabMix();
  color_ = flask.GetColor();
  skin_.SetLook(flask.GetLook(), true);
}

void LiquidTubeConnector::Explode(float strength) {
  _explosionTimer = 0.2f + 0.3f * strength;
  _explosionForce = 0.5f + strength;
}

void LiquidTubeConnector::Tick() {
  const float seconds = Time::DeltaTime();
  if (!_containerToFill) {
    _containerToFill = &Laboratory::Here().shootablePool->CreateNewShootable();
    _containerToFill->Hang(endPivot->Position());
    hasMixed_ = false;
  }
  Flow(seconds);
  float shake = _isFilling ? 0.6f : 0;
  if (_explosionTimer > 0) {
    _explosionTimer -= seconds;
    shake += _explosionForce;
  }
  tube->SetLocalEulerAngles({0, 0, Random::Range(-shake, shake)});
  _isFilling = false;
  for (size_t i = 0; i < drops.size(); ++i) {
    const float place = static_cast<float>(i) / static_cast<float>(drops.size());
    drops[i]->SetActive(place >= _colorStart && place < _colorEnd);
  }
}

// It needs a moment to get there, and a moment to run out.
void LiquidTubeConnector::Flow(float seconds) {
  if (_isFilling) {
    _colorStart = 0;
    _colorEnd = MoveTowards(_colorEnd, 1, 5 * seconds);
  } else if (_colorStart < 1) {
    _colorStart = MoveTowards(_colorStart, 1, 2 * seconds);
    _colorEnd = MoveTowards(_colorEnd, 1, 2 * seconds);
    if (_colorStart == 1) return _colorEnd = 0, ReleaseBall();
  }
  if (_colorEnd < 1) return;
  if (!std::exchange(hasMixed_, true)) {
    _containerToFill->SetMix(mix_, skin_.Look());
    Tracking::SendEvent("User Created Potion Ball",
                        {{"Location Name", Tracking::Location()}, {"Potion Ingredient", mix_.ToString()}});
  }
  _containerToFill->Fill(seconds, color_);
  if (_isFilling) PlayFilling();
}

void LiquidTubeConnector::PlayFilling() {
  const float share = _containerToFill->GetNormalizedLiquidLevel();
  inflatingSource_ = AudioManager::PlayLoop(Sound(&LabAudioHub::balloonInflatingLoop), inflatingSource_, 0.0f,
                                            FillSoundCurve(share), 0.8f + 0.5f * share);
  _flaskEmptying = AudioManager::PlayLoop(Sound(&LabAudioHub::mixFlaskEmptyingLook), _flaskEmptying);
}

void LiquidTubeConnector::ReleaseBall() {
  Laboratory& lab = Laboratory::Here();
  const Ref<ShootableLiquidObject> balloon = std::exchange(_containerToFill, nullptr);
  if (!hasMixed_) return balloon->FlyAway();
  lab.shootablePool->StartIntroduction(*balloon, true);
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonCompleted), endPivot->Position());
  lab.UpdateSaveData();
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
  _rigidbody = suctionPivot->Get<Rigidbody3D>();
  _rigidbody->SetDetectCollisions(false);
  for (const Ref<Collider3D>& own : suctionPivot->GetAllBelow<Collider3D>())
    for (const Ref<Collider3D>& glass :
         Laboratory::Here().mainFlask->Body().Owner().GetAllBelow<Collider3D>())
      Physics3D::IgnoreCollision(*own, *glass);
}

void SuctionTube::FillStart() {
  _isFilling = true;
  _rigidbody->SetDetectCollisions(true);
}

void SuctionTube::FillEnd() {
  _isFilling = false;
  _endFillTimer = 0.5f;
}

void SuctionTube::Tick() {
  if (!_isFilling && _endFillTimer > 0 && (_endFillTimer -= Time::DeltaTime()) <= 0)
    _rigidbody->SetDetectCollisions(false);
  out_.Tick(_isFilling ? 1 : 0, Time::DeltaTime(), {90, 11});
  const Vector3 shake = _isFilling ? Random::InsideSphere() * 0.03f : Vector3();
  suctionPivot->SetLocalPosition(home_ + (suctionTargetPivot->LocalPosition() - home_) * out_.value + shake);
  if (_isFilling) loop_ = AudioManager::PlayLoop(Sound(&LabAudioHub::mixDeletedLoop), loop_);
}

}  // namespace Creakhall
