#include "modules/Creakhall/laboratory/Tubes.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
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

void LiquidTubeConnector::Tick() {
  const float seconds = Time::DeltaTime();
  if (!_containerToFill) {
    _containerToFill = &Laboratory::Here().shootablePool->CreateNewShootable();
    _containerToFill->Hang(endPivot->Position());
    hasMixed_ = false;
  }
  Flow(seconds);
  const bool shakes = _isFilling || (_explosionTimer -= seconds) > 0;
  tube->SetLocalEulerAngles({0, 0, shakes ? Random::Range(-0.6f, 0.6f) : 0});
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
  if (!std::exchange(hasMixed_, true)) _containerToFill->SetMix(mix_, skin_.Look());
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

void SuctionTube::Tick() {
  out_.Tick(_isFilling ? 1 : 0, Time::DeltaTime(), {90, 11});
  const Vector3 shake = _isFilling ? Random::InsideSphere() * 0.03f : Vector3();
  suctionPivot->SetLocalPosition(home_ + (suctionTargetPivot->LocalPosition() - home_) * out_.value + shake);
  if (_isFilling) loop_ = AudioManager::PlayLoop(Sound(&LabAudioHub::mixDeletedLoop), loop_);
}

}  // namespace Creakhall
