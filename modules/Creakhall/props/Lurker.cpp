/*
 * Runs small creatures that slip away when the player moves or presses near them, and come back
 * after a quiet while. The manager holds the curves and waiting times they share, watches the
 * player's progress on the rail and passes presses on. Each creature's Tick goes from showing to
 * disappearing, hidden, appearing and back, and then updates its antennas and eyes. The manager
 * must exist before a creature's Setup, which registers there and draws its first curves.
 */
#include "modules/Creakhall/props/Lurker.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/player/MovementControllerRail.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;

namespace Creakhall {

// --- Who comes

void SimpleLurkerManager::Fields(FieldVisitor& f) {
  f("playerMovement", playerMovement), f("playerMoveDetectionThreshold", playerMoveDetectionThreshold);
  f("touchDistanceToHideLurker", touchDistanceToHideLurker);
  f("touchPriority", touchPriority), f("appearCurves", appearCurves.curves);
  f("disappearCurves", disappearCurves.curves), f("runCycleCurves", runCycleCurves.curves);
  f("spiderAppearCurves", spiderAppearCurves.curves);
  f("spiderDisappearCurves", spiderDisappearCurves.curves);
  f("antennaMovementCurves", antennaMovementCurves.curves);
  f("antennaAppearScaleCurve", antennaAppearScaleCurve);
  f("antennaDisappearScaleCurve", antennaDisappearScaleCurve), f("bodyAngleCurve", bodyAngleCurve);
  f("shakeCurve", shakeCurve), f("hideWaitTime", hideWaitTime), f("showWaitTime", showWaitTime);
  f("nextLookAtPositionTime", nextLookAtPositionTime);
}

void SimpleLurkerManager::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &SimpleLurkerManager::OnTouch},
                                            static_cast<int>(touchPriority));
}

void SimpleLurkerManager::AssignSimpleLurker(SimpleLurker& lurker) { simpleLurkers_.push_back(&lurker); }

Vector3 SimpleLurkerManager::GetCameraPosition() const {
  return Game::Instance()->mainCamera->Owner().Position();
}
Vector3 SimpleLurkerManager::GetPositionInView(const Vector3& position) const {
  return Game::Instance()->mainCamera->WorldToViewport(position);
}

// The border narrows only the left and right sides: 0.2 accepts x between 0.2 and 0.8 but the full
// height. The test on z drops places behind the camera, which could otherwise project into the
// picture.
bool SimpleLurkerManager::IsWithinPlayerView(const Vector3& position, float border) const {
  const Vector3 place = GetPositionInView(position);
  return place.x > border && place.x < 1 - border && place.y > 0 && place.y < 1 && place.z > 0;
}

void SimpleLurkerManager::OnFrame() {
  playerMoveDetectTime_ -= Time::DeltaTime();
  if (!playerMovement) return;
  const float t = playerMovement->GetPlayerSplineTime();
  // Both are asked for: real progress along the rail and enough movement. Pushing on at the end of
  // a rail, where the time stands still, doesn't count. The timer is refilled to 0.2 seconds in
  // each such frame, so movement is remembered briefly after it stops.
  if (!Approximately(std::exchange(playerSplineTime_, t), t) &&
      playerMovement->GetMovementMagnitude() > playerMoveDetectionThreshold)
    playerMoveDetectTime_ = 0.2f;
}

void SimpleLurkerManager::OnTouch(const Toolkit::TouchList& touches) {
  const STTouch* touch = RoradeVoriz::FilterTouch(touches, Toolkit::STTouchState::Press);
  if (!touch) return;
  const Vector2 finger = Utils::ScreenShare(touch->Position);
  for (const Ref<SimpleLurker>& lurker : simpleLurkers_) {
    const Vector3 place = lurker->Owner().Position();
    // Finger and creature are compared in shares of the screen, so the press needn't hit a
    // collider. All creatures within the distance hide, not just the nearest.
    if (IsWithinPlayerView(place, 0) &&
        Distance(GetPositionInView(place).XY(), finger) < touchDistanceToHideLurker)
      lurker->Hide();
  }
}

// --- Antennas

void LurkerAntenna::Fields(FieldVisitor& f) {
  f("antennaTransform", antennaTransform), f("antennaAxis", antennaAxis), f("scaleOnAppear", scaleOnAppear);
  f("runOnAppear", runOnAppear), f("idle", idle);
  f("appearTime", appearTime), f("disappearTime", disappearTime);
}

// Keeps the rest pose that AntennaUpdate builds on. The two curves are drawn once here and stay,
// unlike the creature's own, which Refresh draws again for each round.
void LurkerAntenna::InitAntenna(float runTime) {
  SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  runTime_ = runTime;
  initAntennaRot_ = antennaTransform->LocalRotation();
  initAntennaScale_ = antennaTransform->LocalScale();
  antennaMovementCurve_ = manager.antennaMovementCurves.Next();
  antennaRunCurve_ = manager.runCycleCurves.Next();
}

float LurkerAntenna::Progress(float seconds, AntennaState after) {
  t_ += Time::DeltaTime() / seconds;
  if (t_ > 1) {
    // Held at 1 so the caller still reads the end of its curve in the frame in which the state
    // changes.
    t_ = 1;
    antennaState_ = after;
  }
  return t_;
}

void LurkerAntenna::AntennaUpdate() {
  const SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  // The idle movement runs through its curve once a second, whatever the state.
  currentAntennaMoveTime_ = Repeat(currentAntennaMoveTime_ + Time::DeltaTime(), 1);
  // The size for states without a curve, and for antennas that don't scale: none while hidden,
  // full otherwise.
  float scale = antennaState_ == AntennaState::IdleHidden ? 0 : 1;
  if (antennaState_ == AntennaState::Hiding) {
    const float t = Progress(disappearTime, AntennaState::IdleHidden);
    if (scaleOnAppear) scale = manager.antennaDisappearScaleCurve(t);
  } else if (antennaState_ == AntennaState::Appearing) {
    const float t = Progress(appearTime, AntennaState::IdleShowing);
    if (scaleOnAppear) scale = manager.antennaAppearScaleCurve(t);
  } else if (antennaState_ == AntennaState::Running) {
    const float t = Progress(runTime_, AntennaState::IdleShowing);
    // At the end the turn is cleared, so no tilt is left over from the last value of the run
    // curve.
    currentRunRot_ = t < 1 ? Quaternion::AngleAxis(antennaRunCurve_(t), antennaAxis) : Quaternion();
  }
  const Quaternion wobble =
      idle ? Quaternion::AngleAxis(antennaMovementCurve_(currentAntennaMoveTime_), antennaAxis)
           : Quaternion();
  // Rebuilt from the rest rotation in each frame, so wobble and run can overlap without drifting.
  antennaTransform->SetLocalRotation(initAntennaRot_ * wobble * currentRunRot_);
  antennaTransform->SetLocalScale(initAntennaScale_ * scale);
}

// --- Eyes

void LurkerEye::Fields(FieldVisitor& f) {
  f("pupilTransform", pupilTransform), f("pupilSpeed", pupilSpeed), f("pupilLookDist", pupilLookDist);
  f("pupilMoveMax", pupilMoveMax);
}

// Towards a place just in front of the creature, on the way to what it looks at.
void LurkerEye::EyeUpdate(const Vector3& target, const SceneObject& lurker, bool invertEyeMovement) {
  // pupilLookDist is the share of the way back from the target to the creature: at 0.9 the point
  // lies a tenth of the way out. In the creature's own space its x and y then give the direction
  // to look.
  const Vector3 way = lurker.InverseTransformPoint(Lerp(target, lurker.Position(), pupilLookDist));
  Vector2 look(invertEyeMovement ? -way.x : way.x, way.y);
  // Shortens the look but keeps its direction: (3, 4) with a maximum of 1 becomes (0.6, 0.8).
  if (look.Length() > pupilMoveMax) look = look.Normalized() * pupilMoveMax;
  // Closes only a part of the gap in each frame, so the pupil glides when the target jumps to a
  // new random place.
  pupilSmoothPos_ = Lerp(pupilSmoothPos_, initPos_ + Vector3(look), pupilSpeed * Time::DeltaTime());
  pupilTransform->SetLocalPosition(pupilSmoothPos_);
}

// --- The creature

void SimpleLurker::Fields(FieldVisitor& f) {
  f("lurkerType", lurkerType), f("bodyTransform", bodyTransform), f("appearTime", appearTime);
  f("disappearTime", disappearTime), f("hiddenPosition", hiddenPosition);
  f("soundEffectVolume", soundEffectVolume), f("antennas", antennas), f("eyes", eyes);
  f("invertEyeMovement", invertEyeMovement), f("rotateBody", rotateBody);
  f("bodyRotateTime", bodyRotateTime), f("bodyRotateMultiplier", bodyRotateMultiplier), f("shake", shake);
  f("shakeTime", shakeTime);
  f("shakeMultiplier", shakeMultiplier), f("sendTouchToInteractible", sendTouchToInteractible);
}

void SimpleLurker::Setup() {
  SimpleLurkerManager::Instance()->AssignSimpleLurker(*this);
  // Both ends of the path are fixed in world space before anything moves. hiddenPosition is given
  // in the creature's own space and would land elsewhere if it were converted later.
  showingPosition_ = Owner().Position();
  hiddenPosition_ = Owner().TransformPoint(hiddenPosition);
  // A run takes nine tenths of appearTime, so the antennas settle just before the body arrives.
  for (LurkerAntenna& antenna : antennas) antenna.InitAntenna(0.9f * appearTime);
  for (LurkerEye& eye : eyes) eye.InitPupil();
  if (bodyTransform) {
    shakeInitPosition_ = bodyTransform->LocalPosition();
    shakeInitRotation_ = bodyTransform->LocalRotation();
  }
  Refresh();
  // Has to come after Refresh, which leaves the state at hidden; a creature starts out showing.
  lurkerState_ = LurkerState::IdlingShow;
}

// Prepares the next round, both at the start and after each disappearance: new curves for its
// kind, new waiting times and cleared timers. It moves nothing itself; the hidden state puts the
// body in its place on the next Tick.
void SimpleLurker::Refresh() {
  SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  const bool runs = lurkerType == LurkerType::Runner;
  appearCurve_ = (runs ? manager.appearCurves : manager.spiderAppearCurves).Next();
  disappearCurve_ = (runs ? manager.disappearCurves : manager.spiderDisappearCurves).Next();
  timeUntilHide_ = Utils::Range(manager.hideWaitTime);
  timeUntilShow_ = Utils::Range(manager.showWaitTime);
  lurkerState_ = LurkerState::IdlingHide;
  t_ = currentHiddenT_ = 0;
  SetRandomLookPosition();
}

void SimpleLurker::SetRandomLookPosition() {
  const SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  // A random point within 1.5 units of the camera, so an idle creature still looks roughly towards
  // the player.
  lookAroundPos_ = manager.GetCameraPosition() + Random::InsideSphere() * 1.5f;
  nextLookPositionTimer_ = Utils::Range(manager.nextLookAtPositionTime);
}

void SimpleLurker::Hide() {
  // Cleared before the state is checked, so a press near a hidden creature makes it wait its full
  // time again. In the two moving states the call changes nothing else.
  currentHiddenT_ = 0;
  if (lurkerState_ != LurkerState::IdlingShow) return;
  lurkerState_ = LurkerState::Disappearing;
  t_ = 0;
  for (LurkerAntenna& antenna : antennas) {
    if (antenna.scaleOnAppear) antenna.AntennaHide();
    if (antenna.runOnAppear) antenna.AntennaRun();
  }
  // There is no finger behind this, hence the null; the receiver's start handler has to accept
  // that.
  if (sendTouchToInteractible) sendTouchToInteractible->OnTouchStart(nullptr);
  if (lurkerType == LurkerType::Spider &&
      SimpleLurkerManager::Instance()->IsWithinPlayerView(Owner().Position(), 0.2f))
    AudioManager::PlayEffect(Sound(&AudioHub::lurkerSpiderHide), Owner().Position(), soundEffectVolume);
}

void SimpleLurker::Tick() {
  const SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  const bool inView = manager.IsWithinPlayerView(Owner().Position(), 0.1f);
  // Counts unbroken time in view and falls back to 0 as soon as the creature leaves it.
  playerViewTimer_ = inView ? playerViewTimer_ + Time::DeltaTime() : 0;
  // Being seen long enough isn't sufficient: the player must also be moving. This stands before
  // Live so that the escape begins in the same frame.
  if (playerViewTimer_ > timeUntilHide_ && manager.PlayerMovementIsDetected()) Hide();
  if (bodyTransform) MoveBody();
  Live(inView);
  for (LurkerAntenna& antenna : antennas) antenna.AntennaUpdate();
  LookAround();
}

void SimpleLurker::MoveBody() {
  const SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  if (shake) {
    // The phase runs from 0 to 1 and wraps: with a shakeTime of 0.5 the curve repeats twice a
    // second. The offset is added to the stored rest position, so it doesn't build up.
    shakeT_ = Repeat(shakeT_ + Time::DeltaTime() / shakeTime, 1);
    bodyTransform->SetLocalPosition(shakeInitPosition_ +
                                    Vector3(manager.shakeCurve.Evaluate(shakeT_) * shakeMultiplier));
  }
  if (rotateBody) {
    bodyRotateT_ = Repeat(bodyRotateT_ + Time::DeltaTime() / bodyRotateTime, 1);
    bodyTransform->SetLocalRotation(
        shakeInitRotation_ *
        Quaternion::AngleAxis(manager.bodyAngleCurve(bodyRotateT_) * bodyRotateMultiplier, {0, 0, 1}));
  }
}

// Unlike the antenna's version it leaves t_ above 1, so callers must set it themselves: appearing
// puts it at 1, and Refresh at 0.
bool SimpleLurker::Progress(float seconds) { return (t_ += Time::DeltaTime() / seconds) > 1; }

void SimpleLurker::Live(bool inView) {
  const bool moves = lurkerState_ == LurkerState::Appearing || lurkerState_ == LurkerState::Disappearing;
  // The running sound is asked for only while the creature is both on its way and in view.
  if (moves && inView)
    runLoopSource_ = AudioManager::PlayLoop(Sound(&AudioHub::lurkerRun), runLoopSource_, Owner().Position(),
                                            soundEffectVolume, 1);
  switch (lurkerState_) {
    case LurkerState::Appearing:
      if (Progress(appearTime)) {
        t_ = 1;
        lurkerState_ = LurkerState::IdlingShow;
        // Antennas that scale grow only on arrival; those that run were started when the creature
        // set off.
        for (LurkerAntenna& antenna : antennas)
          if (antenna.scaleOnAppear) antenna.AntennaAppear();
      }
      return MoveBetween(appearCurve_(t_));
    case LurkerState::Disappearing:
      // The curve is read backwards, so it too rises from 0 to 1: a value of 0.3 puts the creature
      // at 0.7 of the way to its showing place. In the last frame Refresh takes over instead.
      return Progress(disappearTime) ? Refresh() : MoveBetween(1 - disappearCurve_(t_));
    case LurkerState::IdlingShow:
      return MoveBetween(1);
    case LurkerState::IdlingHide:
      // Movement while it is in view starts the wait afresh; a player who stands still or looks
      // elsewhere lets it run. With a timeUntilShow_ of 3, that takes 3 undisturbed seconds.
      currentHiddenT_ = inView && SimpleLurkerManager::Instance()->PlayerMovementIsDetected()
                            ? 0
                            : currentHiddenT_ + Time::DeltaTime();
      if (currentHiddenT_ > timeUntilShow_) {
        currentHiddenT_ = t_ = 0;
        lurkerState_ = LurkerState::Appearing;
        for (LurkerAntenna& antenna : antennas)
          if (antenna.runOnAppear) antenna.AntennaRun();
      }
      return MoveBetween(0);
    case LurkerState::None:
      break;
  }
}

void SimpleLurker::LookAround() {
  const SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  // A moving player holds the gaze on the camera and pauses the timer. After that the eyes stay
  // there until the rest of the timer has run out.
  if (manager.PlayerMovementIsDetected())
    lookAroundPos_ = manager.GetCameraPosition();
  else if ((nextLookPositionTimer_ -= Time::DeltaTime()) < 0)
    SetRandomLookPosition();
  for (LurkerEye& eye : eyes) eye.EyeUpdate(lookAroundPos_, Owner(), invertEyeMovement);
}

}  // namespace Creakhall
