/*
 * Blows a cube up tap by tap and lets it shrink when left alone. A tap raises inflationLevel_ and
 * starts a pump; each active tick then picks one state, in the order burst, pump, held, pause,
 * shrink, and Show puts the resulting size and colour on the model. Inflate keeps the growth
 * beyond originalScale_ in inflatedScale_, from which the later states carry on. Enough pumping at
 * the top starts the burst, and its end sets isCompleted_.
 */
#include "modules/Creakhall/topfloor/cube/InflateCube.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"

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

void TopFloorInflateCube::Setup() { originalScale_ = graphicsPivot->LocalScale(); }

void TopFloorInflateCube::OnActivated() {
  graphicsPivot->SetActive(true);
  // ResetPuzzle leaves these two flags alone, so they hold their values until the next start.
  hasExploded_ = isCompleted_ = false;
  explosionAnimationTime_ = -1;
}

void TopFloorInflateCube::OnCompleted() {
  graphicsPivot->SetActive(false);
  touch_ = nullptr;
}

void TopFloorInflateCube::ResetPuzzle() {
  deflationTimer_ = timeTappedAtMaxLevel_ = 0;
  inflationLevel_ = 0;
  explosionAnimationTime_ = inflationAnimationTime_ = -1;
  inflatedScale_ = {};
  touch_ = nullptr;
  Material& skin = graphicsRenderer->OwnMaterial();
  skin.SetFloat("_DeformWeight", 0);
  skin.SetFloat("_ColorTransition", 0);
  // A reset before Setup has no size to go back to, and would otherwise shrink the cube to
  // nothing.
  if (originalScale_.x > 0) graphicsPivot->SetLocalScale(originalScale_);
}

// --- Fingers

bool TopFloorInflateCube::IsInterestedInTouch(const STTouch& touch) const {
  return IsNear(touch, graphicsPivot->Position(), 5);
}

void TopFloorInflateCube::OnTouchStart(STTouch& touch) {
  // One finger at a time: a second is turned away until the first is lifted.
  if (touch_ || touch.Used || !IsInterestedInTouch(touch)) return;
  touch_ = &touch;
  touch.Used = true;
  inflationAnimationTime_ = 0;
  ++inflationLevel_;
  // From the size now on show, so a tap in the middle of shrinking makes no jump.
  inflateStartScale_ = graphicsPivot->LocalScale();
  // Share already counts this tap: the eighth of 8 levels gives 1, by default 2.1 times the size.
  // More taps take it past 1, and the default curve goes on to 1.6.
  inflateEndScale_ = originalScale_ * overallScaleCurve(Share());
  const float pitch = Utils::ComputeNotePitch(std::trunc(inflationLevelToInflatePitchCurve(Share())));
  AudioManager::PlayEffect(CubeSound(&Fx::inflateCube_inflateEffect), 0.0f, AudioManager::kOwnVolume, pitch);
  AudioManager::PlayEffect(CubeSound(&Fx::inflateCube_grabEffect), 0.0f, AudioManager::kOwnVolume, pitch);
  touchTarget_ = TouchAtZ(touch, Owner().Position().z);
}

void TopFloorInflateCube::OnTouchEnd(STTouch& touch) {
  if (touch_ == &touch) touch_ = nullptr;
}

// --- Its size

void TopFloorInflateCube::ActiveTick() {
  const float seconds = Time::DeltaTime();
  // Holding and waiting change no size, so they keep this one. The pause runs only with no finger
  // on the cube; when its timer falls below 0 the shrinking is set to its start, and the next
  // frame begins it.
  Vector3 scale = originalScale_ + inflatedScale_;
  if (explosionAnimationTime_ >= 0)
    scale = Burst(scale, seconds);
  else if (inflationAnimationTime_ >= 0)
    scale = Inflate(seconds);
  else if (touch_)
    Squeak(seconds);
  else if (deflationTimer_ > 0)
    deflateAnimationTime_ = (deflationTimer_ -= seconds) < 0 ? 0 : deflateAnimationTime_;
  else if (deflationTimer_ < 0)
    scale = Deflate(seconds);
  Show(scale, seconds);
}

Vector3 TopFloorInflateCube::Burst(const Vector3& scale, float seconds) {
  explosionAnimationTime_ += seconds;
  const Vector3 burst = Scale(scale, explosionScaleCurve.EvaluateXYX(explosionAnimationTime_));
  // By default it swells to 1.4 times at 0.1 s and is down to a hundredth at 0.22 s, which ends
  // the puzzle.
  if (explosionAnimationTime_ < explosionScaleCurve.Duration()) return burst;
  if (const Ref<CameraController>& camera = TopFloor::Here().cameraController)
    camera->ScreenShake(0.25f, 50, 0.5f);
  explosionAnimationTime_ = -1;
  isCompleted_ = true;
  return burst;
}

Vector3 TopFloorInflateCube::Inflate(float seconds) {
  inflationAnimationTime_ += seconds;
  const Vector3 grown = inflateScaleCurve.EvaluateXYX(inflationAnimationTime_);
  // The curve may pass 1 and swing back: growing from 1 to 1.2, its default peak of 1.35 gives a
  // width of 1.27.
  Vector3 scale = inflateStartScale_ + Scale(inflateEndScale_ - inflateStartScale_, grown);
  if (inflationLevel_ >= totalInflationLevels) {
    scale += reachedEndScaleCurve.EvaluateXYX(inflationAnimationTime_);
    // Only time spent pumping counts. With the defaults two pumps of 0.45 s make about 0.9, so the
    // third goes past 1 s, unless a shrink has cleared the sum.
    timeTappedAtMaxLevel_ += seconds;
    if (timeTappedAtMaxLevel_ > timeTappingAtMaxLevelToExplode) Explode();
  }
  inflatedScale_ = scale - originalScale_;
  if (inflationAnimationTime_ > inflateScaleCurve.Duration()) {
    inflationAnimationTime_ = -1;
    // Fixed here, as the level falls during the shrinking and would change both on the way.
    deflateDuration_ = inflationLevelToDeflationDurationCurve(Share());
    deflatePitch_ = inflationLevelToDeflationPitchCurve(Share());
  }
  deflationTimer_ = 0.5f;
  return scale;
}

void TopFloorInflateCube::Explode() {
  if (std::exchange(hasExploded_, true)) return;
  explosionAnimationTime_ = 0;
  AudioManager::PlayEffect(CubeSound(&Fx::inflateCube_explodeEffect));
  PlayConfettiAt(particlesPivot->Position());
  TopFloor::Here().travellersManager->ReactionObject();
}

// A held one is rubbed by its finger.
void TopFloorInflateCube::Squeak(float seconds) {
  const Vector3 pivot = graphicsPivot->Position(), finger = TouchAtZ(*touch_, Owner().Position().z);
  Vector3 way(finger.x - pivot.x, finger.y - pivot.y, 0);
  if (way.Length() > 4) way = way.Normalized() * 4;
  const Vector3 goal(pivot.x + way.x, pivot.y + way.y, finger.z);
  const float before = Distance(touchTarget_, goal);
  // Follows the finger at 3 units a second: 1.5 away, a step of 0.02 s covers 0.06, a share of
  // 0.04.
  if (before > 0) touchTarget_ = Lerp(touchTarget_, goal, 3 * seconds / before);
  const float left = std::min(Distance(touchTarget_, goal), 1.0f);
  // It has caught up with a resting finger, which makes no sound.
  if (left <= 0) return;
  const float pitch = Lerp(Utils::ComputeNotePitch(-5), Utils::ComputeNotePitch(5),
                           Clamp01((touchTarget_.y - pivot.y) * 0.25f)) +
                      0.06f * left - 0.01f;
  squeakSource_ = AudioManager::PlayLoop(CubeSound(&Fx::inflateCube_squeekLoop), squeakSource_, 0.0f,
                                         0.5f + 0.5f * left, pitch);
}

// It loses a level whenever it has become too small for it.
Vector3 TopFloorInflateCube::Deflate(float seconds) {
  deflateAnimationTime_ += seconds / deflateDuration_;
  const Vector3 left = Scale(inflatedScale_, deflateScaleCurve.EvaluateXYX(deflateAnimationTime_));
  // A tap half-way down thus goes on from a level that fits the size.
  if (inflationLevel_ > 0 && originalScale_.x + left.x < originalScale_.x * overallScaleCurve(Share()))
    --inflationLevel_;
  if (deflateAnimationTime_ < deflateScaleCurve.Duration())
    deflateSource_ = AudioManager::PlayLoop(CubeSound(&Fx::inflateCube_deflateLoop), deflateSource_, 0.0f, 1,
                                            Utils::ComputeNotePitch(std::trunc(deflatePitch_)));
  timeTappedAtMaxLevel_ = 0;
  return originalScale_ + left;
}

void TopFloorInflateCube::Show(const Vector3& scale, float seconds) const {
  Material& skin = graphicsRenderer->OwnMaterial();
  const float widest = Toolkit::AnimationCurveExtensions::EndValue(overallScaleCurve);
  skin.SetFloat("_DeformWeight", scaleToDeformWeightCurve((scale.x - originalScale_.x) / widest));
  // Divided by one level less, so 7 of 8 already gives the full 1; there must be at least two
  // levels.
  const float goal = scaleToColorTransitionCurve(static_cast<float>(inflationLevel_) /
                                                 static_cast<float>(totalInflationLevels - 1));
  skin.SetFloat("_ColorTransition", Lerp(skin.GetFloat("_ColorTransition"), goal, Clamp01(10 * seconds)));
  graphicsPivot->SetLocalScale(scale);
}

}  // namespace Creakhall
