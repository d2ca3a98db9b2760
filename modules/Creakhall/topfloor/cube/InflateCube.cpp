#include "modules/Creakhall/topfloor/cube/InflateCube.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;
using Fx = Creakhall::TopFloorCubeAudioHub;

namespace Creakhall {

void TopFloorInflateCube::Fields(FieldVisitor& f) {
  TopFloorCubePuzzleBase::Fields(f);
  f("graphicsPivot", graphicsPivot), f("particlesPivot", particlesPivot),
      f("graphicsRenderer", graphicsRenderer);
  f("totalInflationLevels", totalInflationLevels);
  f("timeTappingAtMaxLevelToExplode", timeTappingAtMaxLevelToExplode);
  f("inflationLevelToInflatePitchCurve", inflationLevelToInflatePitchCurve);
  f("inflationLevelToDeflationPitchCurve", inflationLevelToDeflationPitchCurve);
  f("overallScaleCurve", overallScaleCurve), f("inflateScaleCurve", inflateScaleCurve);
  f("deflateScaleCurve", deflateScaleCurve), f("reachedEndScaleCurve", reachedEndScaleCurve);
  f("explosionScaleCurve", explosionScaleCurve), f("scaleToDeformWeightCurve", scaleToDeformWeightCurve);
  f("scaleToColorTransitionCurve", scaleToColorTransitionCurve);
  f("inflationLevelToDeflationDurationCurve", inflationLevelToDeflationDurationCurve);
}

void TopFloorInflateCube::Setup() { _originalScale = graphicsPivot->LocalScale(); }

void TopFloorInflateCube::OnActivated() {
  graphicsPivot->SetActive(true);
  _hasExploded = _isCompleted = false;
  _explosionAnimationTime = -1;
}

void TopFloorInflateCube::OnCompleted() {
  graphicsPivot->SetActive(false);
  _touch = nullptr;
}

void TopFloorInflateCube::ResetPuzzle() {
  _deflationTimer = _timeTappedAtMaxLevel = 0;
  _inflationLevel = 0;
  _explosionAnimationTime = _inflationAnimationTime = -1;
  _inflatedScale = {};
  _touch = nullptr;
  Material& skin = graphicsRenderer->OwnMaterial();
  skin.SetFloat("_DeformWeight", 0);
  skin.SetFloat("_ColorTransition", 0);
  if (_originalScale.x > 0) graphicsPivot->SetLocalScale(_originalScale);
}

// --- Fingers

bool TopFloorInflateCube::IsInterestedInTouch(const STTouch& touch) const {
  return IsNear(touch, graphicsPivot->Position(), 5);
}

void TopFloorInflateCube::OnTouchStart(STTouch& touch) {
  if (_touch || touch.Used || !IsInterestedInTouch(touch)) return;
  _touch = &touch;
  touch.Used = true;
  _inflationAnimationTime = 0;
  ++_inflationLevel;
  _inflateStartScale = graphicsPivot->LocalScale();
  _inflateEndScale = _originalScale * overallScaleCurve(Share());
  const float pitch = Utils::ComputeNotePitch(std::trunc(inflationLevelToInflatePitchCurve(Share())));
  AudioManager::PlayEffect(CubeSound(&Fx::inflateCube_inflateEffect), 0.0f, AudioManager::kOwnVolume, pitch);
  AudioManager::PlayEffect(CubeSound(&Fx::inflateCube_grabEffect), 0.0f, AudioManager::kOwnVolume, pitch);
  _touchTarget = TouchAtZ(touch, Owner().Position().z);
}

void TopFloorInflateCube::OnTouchEnd(STTouch& touch) {
  if (_touch == &touch) _touch = nullptr;
}

// --- Its size

void TopFloorInflateCube::ActiveTick() {
  const float seconds = Time::DeltaTime();
  Vector3 scale = _originalScale + _inflatedScale;
  if (_explosionAnimationTime >= 0)
    scale = Burst(scale, seconds);
  else if (_inflationAnimationTime >= 0)
    scale = Inflate(seconds);
  else if (_touch)
    Squeak(seconds);
  else if (_deflationTimer > 0)
    _deflateAnimationTime = (_deflationTimer -= seconds) < 0 ? 0 : _deflateAnimationTime;
  else if (_deflationTimer < 0)
    scale = Deflate(seconds);
  Show(scale, seconds);
}

Vector3 TopFloorInflateCube::Burst(const Vector3& scale, float seconds) {
  _explosionAnimationTime += seconds;
  const Vector3 burst = Scale(scale, explosionScaleCurve.EvaluateXYX(_explosionAnimationTime));
  if (_explosionAnimationTime < explosionScaleCurve.Duration()) return burst;
  if (const Ref<CameraController>& camera = TopFloor::Here().cameraController)
    camera->ScreenShake(0.25f, 50, 0.5f);
  _explosionAnimationTime = -1;
  _isCompleted = true;
  return burst;
}

Vector3 TopFloorInflateCube::Inflate(float seconds) {
  _inflationAnimationTime += seconds;
  const Vector3 grown = inflateScaleCurve.EvaluateXYX(_inflationAnimationTime);
  Vector3 scale = _inflateStartScale + Scale(_inflateEndScale - _inflateStartScale, grown);
  if (_inflationLevel >= totalInflationLevels) {
    scale += reachedEndScaleCurve.EvaluateXYX(_inflationAnimationTime);
    _timeTappedAtMaxLevel += seconds;
    if (_timeTappedAtMaxLevel > timeTappingAtMaxLevelToExplode) Explode();
  }
  _inflatedScale = scale - _originalScale;
  if (_inflationAnimationTime > inflateScaleCurve.Duration()) {
    _inflationAnimationTime = -1;
    _deflateDuration = inflationLevelToDeflationDurationCurve(Share());
    _deflatePitch = inflationLevelToDeflationPitchCurve(Share());
  }
  _deflationTimer = 0.5f;
  return scale;
}

void TopFloorInflateCube::Explode() {
  if (std::exchange(_hasExploded, true)) return;
  _explosionAnimationTime = 0;
  AudioManager::PlayEffect(CubeSound(&Fx::inflateCube_explodeEffect));
  PlayConfettiAt(particlesPivot->Position());
  TopFloor::Here().travellersManager->ReactionObject();
}

// A held one is rubbed by its finger.
void TopFloorInflateCube::Squeak(float seconds) {
  const Vector3 pivot = graphicsPivot->Position(), finger = TouchAtZ(*_touch, Owner().Position().z);
  Vector3 way(finger.x - pivot.x, finger.y - pivot.y, 0);
  if (way.Length() > 4) way = way.Normalized() * 4;
  const Vector3 goal(pivot.x + way.x, pivot.y + way.y, finger.z);
  const float before = Distance(_touchTarget, goal);
  if (before > 0) _touchTarget = Lerp(_touchTarget, goal, 3 * seconds / before);
  const float left = std::min(Distance(_touchTarget, goal), 1.0f);
  if (left <= 0) return;
  const float pitch = Lerp(Utils::ComputeNotePitch(-5), Utils::ComputeNotePitch(5),
                           Clamp01((_touchTarget.y - pivot.y) * 0.25f)) +
                      0.06f * left - 0.01f;
  _squeakSource = AudioManager::PlayLoop(CubeSound(&Fx::inflateCube_squeekLoop), _squeakSource, 0.0f,
                                         0.5f + 0.5f * left, pitch);
}

// It loses a level whenever it has become too small for it.
Vector3 TopFloorInflateCube::Deflate(float seconds) {
  _deflateAnimationTime += seconds / _deflateDuration;
  const Vector3 left = Scale(_inflatedScale, deflateScaleCurve.EvaluateXYX(_deflateAnimationTime));
  if (_inflationLevel > 0 && _originalScale.x + left.x < _originalScale.x * overallScaleCurve(Share()))
    --_inflationLevel;
  if (_deflateAnimationTime < deflateScaleCurve.Duration())
    _deflateSource = AudioManager::PlayLoop(CubeSound(&Fx::inflateCube_deflateLoop), _deflateSource, 0.0f, 1,
                                            Utils::ComputeNotePitch(std::trunc(_deflatePitch)));
  _timeTappedAtMaxLevel = 0;
  return _originalScale + left;
}

void TopFloorInflateCube::Show(const Vector3& scale, float seconds) const {
  Material& skin = graphicsRenderer->OwnMaterial();
  const float widest = Toolkit::AnimationCurveExtensions::EndValue(overallScaleCurve);
  skin.SetFloat("_DeformWeight", scaleToDeformWeightCurve((scale.x - _originalScale.x) / widest));
  const float goal = scaleToColorTransitionCurve(static_cast<float>(_inflationLevel) /
                                                 static_cast<float>(totalInflationLevels - 1));
  skin.SetFloat("_ColorTransition", Lerp(skin.GetFloat("_ColorTransition"), goal, Clamp01(10 * seconds)));
  graphicsPivot->SetLocalScale(scale);
}

}  // namespace Creakhall
