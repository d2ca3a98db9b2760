/*
 * Moves a fixed set of balloons from the tube to the monster, each driven by a small state machine
 * that picks what its frame does. The pool hands out idle balloons and takes them back; the order
 * of its active list decides who waits where on the rail, and each frame it tells the balloons
 * their places. A fresh press comes in through the pool, and from then on the balloon itself reads
 * that touch until it ends. A new balloon is created, hung, given its mix and only then
 * introduced, as SetBalloonsOnRail does. A throw hands the mix to the mixing controller, and the
 * balloon returns itself to the pool.
 */
#include "modules/Creakhall/laboratory/Balloons.h"

#include <array>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "modules/Creakhall/saves/ApplicationDataManager.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;

namespace Creakhall {

// --- A balloon

void LiquidBalloon::Fields(FieldVisitor& f) {
  LiquidContainer::Fields(f);
  f("shape", shape), f("renderer", renderer), f("bubbleRenderer", bubbleRenderer);
  f("scaleBasedOnLiquidCurve", scaleBasedOnLiquidCurve), f("bounceBubbleScaleCurve", bounceBubbleScaleCurve);
  f("bounceInsideScaleCurve", bounceInsideScaleCurve);
}

void LiquidBalloon::Setup() {
  // Both the usual setup and SetMix come through here, so the skin is set up only while it has no
  // material yet.
  if (!skin_.GetMaterial()) skin_.Setup(renderer->Owner());
}

void LiquidBalloon::SetMix(const LabMix& mix, const LabMixLook& look) {
  Setup();  // it may come before its first frame
  labMix_ = mix;
  skin_.SetLook(look);
}

void LiquidBalloon::Bounce(float pitch) {
  Wobble();
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonPickUp), Owner().Position(), AudioManager::kOwnVolume,
                           pitch);
}

// The air is what times the flight: Fly lets it out again, and a shootable that is empty goes back
// to the pool. With the timer at 0, the first Fly already picks a direction. This velocity_
// belongs to the balloon; the shootable has another of the same name for its springs.
void LiquidBalloon::FlyAway() {
  isFlyingAway_ = true;
  turnTimer_ = 0;
  velocity_ = {Random::Range(3.0f, 5.0f), 0, Random::Range(3.0f, 5.0f)};
  Fill(0.5f, GetColor());  // air
}

void LiquidBalloon::Tick() {
  LiquidContainer::Tick();
  const float seconds = Time::DeltaTime();
  skin_.Tick(seconds);
  if (isFlyingAway_) Fly(seconds);
  bounceTime_ += seconds;
  const float size = Size();
  // The place along x shifts the phase, so that neighbours don't sway in step. At the peak of 0.03
  // it is 1.03 high and 0.985 wide, which nearly keeps its volume.
  const float sway = 0.03f * std::sin(static_cast<float>(Time::Now()) * 3 + Owner().Position().x);
  const float high = 1 + sway + stretch_.y, wide = 1 - sway / 2 + stretch_.x;
  shape->SetLocalScale(Vector3(wide, high, wide) * size);
  // Wobble sets the time back to 0, which starts both curves. It begins at 10, far behind their
  // last keys, so a new balloon is at rest.
  bubbleRenderer->Owner().SetLocalScale(Vector3(1, 1, 1) + bounceBubbleScaleCurve.EvaluateXYX(bounceTime_));
  renderer->Owner().SetLocalScale(Vector3(1, 1, 1) + bounceInsideScaleCurve.EvaluateXYX(bounceTime_));
  // Whoever wants it stretched must set this again each frame. Squash does so after this Tick, so
  // its stretch is seen a frame later.
  stretch_ = Lerp(stretch_, {}, 8 * seconds);
  Deform(seconds);
}

void LiquidBalloon::SetDeform(const Vector3& place, float amount) {
  // Kept in the space of the shape, so the point goes along when the balloon moves or turns before
  // the next Deform.
  deformPosition_ = shape->InverseTransformPoint(place);
  deformWish_ = amount;
}

void LiquidBalloon::Deform(float seconds) {
  // Taking the wish leaves 0 behind, so it counts for one frame only. The amount covers a part of
  // the way each time: at 60 frames a second, about a sixth.
  deformAmount_ = Lerp(deformAmount_, std::exchange(deformWish_, 0), Clamp01(10 * seconds));
  for (Material* material : {skin_.GetMaterial().Get(), &bubbleRenderer->OwnMaterial()}) {
    material->SetVector("_DeformPosition", {deformPosition_.x, deformPosition_.y, deformPosition_.z, 0});
    material->SetFloat("_DeformAmount", deformAmount_);
  }
}

// To the back of the room, this way and that.
void LiquidBalloon::Fly(float seconds) {
  static constexpr float kBack = 8;
  if ((turnTimer_ -= seconds) < 0) {
    turnTimer_ = Random::Range(0.1f, 0.8f);
    // Its own position cancels out below, so the wish points up and to the back whatever the
    // place, and only the sideways part is random.
    const Vector3 goal = Owner().Position() + Vector3(Random::Range(-7.0f, 7.0f), 4, kBack);
    wish_ = (goal - Owner().Position()).Normalized() * Random::Range(3.0f, 5.0f);
  }
  velocity_ = Lerp(velocity_, wish_, Clamp01(10 * seconds));
  Vector3 place = Owner().Position() + velocity_ * (seconds * Random::Range(0.5f, 2.0f));
  // The depth ignores the velocity: z closes in on 8 by a share of the rest, and so can't shoot
  // past it.
  place.z = Lerp(Owner().Position().z, kBack, Clamp01(seconds));
  Owner().SetPosition(place);
  // Its top points the way it flies: straight up gives 0 degrees, and up and to the right at equal
  // speed gives -45.
  Owner().SetEulerAngles({0, 0, std::atan2(-velocity_.x, velocity_.y) * kRadToDeg});
  Empty(0.5f * seconds);
  deflatingSource_ = AudioManager::PlayLoop(Sound(&LabAudioHub::balloonDeflatingLoop), deflatingSource_,
                                            Owner().Position(), 1, 0.8f + GetNormalizedLiquidLevel());
}

// --- On the rail, in the hand, and through the air

void ShootableLiquidObject::Hang(const Vector3& place) {
  Empty(liquidCapacity);
  SetMix({}, {});
  isFlyingAway_ = false;
  state_ = State::Hanging;
  touch_ = nullptr;
  hangPlace_ = place;
  velocity_ = {};
  Owner().SetPosition(place);
  Owner().SetRotation({});
}

void ShootableLiquidObject::StartIntroduction(bool animate) {
  state_ = State::Introducing;
  touch_ = nullptr;
  // Without animation the first Roll finds the progress at 1, and puts it straight into its slot.
  // It has not been filled at the tube then, so it is filled here.
  progress_ = animate ? 0 : 1;
  hangPlace_ = Owner().Position();
  if (!animate) Fill(liquidCapacity, GetColor());
}

// Only puts the balloon itself to rest. Call it through RecycleShootable, which also takes it off
// the active list. The trail is missing until the first throw.
void ShootableLiquidObject::Recycle() {
  state_ = State::None;
  touch_ = nullptr;
  if (trailRef_) trailRef_->SetEnabled(false);
  shadow_.Drop();
  Owner().SetActive(false);
}

// The states are asked in this order on purpose: one that arrives in Roll rests in the same frame,
// and one let go in HangFromFinger already flies in it. One that drops back starts resting in the
// next frame.
void ShootableLiquidObject::Tick() {
  LiquidBalloon::Tick();
  const float seconds = Time::DeltaTime();
  // Nothing may follow here, since the balloon has just been switched off. One that flies away
  // still counts as hanging, but no longer dangles.
  if (isFlyingAway_ && IsEmpty()) return pool->RecycleShootable(*this);
  if (state_ == State::Hanging && !isFlyingAway_) Dangle(seconds);
  if (state_ == State::Introducing) Roll(seconds);
  if (state_ == State::Idle) Rest(seconds), Squash(seconds);
  if (state_ == State::Dragging) HangFromFinger(seconds);
  if (state_ == State::Shooting) Shoot(seconds);
  if (state_ == State::Idle)
    shadow_.Tick(Owner(), {1, 0.01f, 1}, pool->Owner().Position().y);
  else
    shadow_.Drop();
}

// As far as the tube gives way, and it gets longer.
void ShootableLiquidObject::Dangle(float seconds) {
  static constexpr float kFarthest = 0.55f;
  // A small balloon has to hang higher. With the default curve an empty one has size 0.4 and sits
  // 0.54 above the place, and a full one right at it.
  const Vector3 rest = hangPlace_ + Vector3(0, 0.9f * (1 - Size()), 0);  // its neck stays at the tube
  if (touch_ && touch_->Ended()) touch_ = nullptr;
  Vector3 pull;
  if (touch_) pull = Vector3(touch_->ScreenPositionAtDepthOnPlane(hangPlace_.z).XY() - hangPlace_.XY(), 0);
  // Only the pull is limited, not the spring, which may swing a little further.
  if (pull.Length() > kFarthest) pull = pull.Normalized() * kFarthest;
  Toolkit::Spring3D rubber{Owner().Position(), velocity_};
  Owner().SetPosition(rubber.Tick(rest + pull, seconds, {260, 9}));
  velocity_ = rubber.speed;
  const Vector3 way = Owner().Position() - rest;
  Owner().SetEulerAngles({0, 0, Clamp(way.x * 50, -40.0f, 40.0f)});
  // The first 0.1 of the way doesn't stretch it. At 0.55 from rest the amount is 1.2 * 0.45 =
  // 0.54.
  SetDeform(rest + Vector3(0, 1, 0), std::max(0.0f, 1.2f * (way.Length() - 0.1f)));
}

// The state stays Hanging: the finger only feeds the pull in Dangle. Marking the touch as used
// keeps the pool from giving it to another balloon.
void ShootableLiquidObject::PullTouch(STTouch& touch) {
  touch.Used = true;
  touch_ = &touch;
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonPickUp), &touch);
}

// It rolls: once around on the way from one place to the next.
void ShootableLiquidObject::Turn(float way) { Owner().Rotate({0, 0, -way * 360 / pool->ballWidth}, true); }

// From the tube onto the rail, and along it as far as there is room. Who waits there already sees it come
// from half way.
void ShootableLiquidObject::Roll(float seconds) {
  const Laboratory& lab = Laboratory::Here();
  const Vector3 before = Owner().Position(), slot = pool->SlotPlace(place_);
  if (lab.IsAtThrowingStation() && lab.cameraController->CameraTimeIsOne())
    progress_ = std::max(progress_, 0.5f);
  progress_ = std::min(1.0f, progress_ + seconds / pool->introductionTime);
  Vector3 place = pool->RailPlace(pool->introductionSpeedCurve(progress_));
  // The curve leads to the very end of the rail, but only place 0 is there; the others stop as
  // soon as they reach their slot. Full progress forces the slot, so that it arrives even where
  // the curve ends short.
  if (place.x > slot.x || progress_ == 1) place = slot;
  Owner().SetPosition(place);
  Turn(place.x - before.x);
  rollingSource_ = AudioManager::PlayLoop(Sound(&LabAudioHub::balloonRollingLoop), rollingSource_, place);
  if (place.x < slot.x) return;
  state_ = State::Idle;
  velocity_ = {};
  // The lane starts at the slot with its move finished, or Rest would slide it in from an old
  // place.
  lane_ = slot;
  laneStackingT_ = 1;
  Wobble();
  pool->OnArrival();
  AudioManager::PlayEffect(Sound(&LabAudioHub::ballonRailEnd), place);
}

// Those behind start a little later.
void ShootableLiquidObject::SetPlaceInRow(size_t place) {
  if (std::exchange(place_, place) == place || state_ != State::Idle) return;
  // Ask for the old progress before it is overwritten: one that is still moving takes the other
  // curve.
  laneStackCurve_ = laneStackingT_ < 1 ? &pool->laneStackingInteruptionCurve : &pool->laneStackingRollCurve;
  // Place 2 starts at -0.2, which at 0.5 seconds a move makes it wait 0.1 seconds.
  laneStackingT_ = -0.1f * static_cast<float>(place);
  positionOnLaneStackChange_ = lane_;
}

ShootableLiquidObject::Vector3 ShootableLiquidObject::ChangeLane(float seconds) {
  const Vector3 slot = pool->SlotPlace(place_);
  // With no move going on, the lane is simply the slot. This also picks up a place that changed
  // while the balloon was held.
  if (laneStackingT_ >= 1) return lane_ = slot;
  laneStackingT_ = std::min(1.0f, laneStackingT_ + seconds / pool->laneStackingTime);
  return lane_ = Lerp(positionOnLaneStackChange_, slot, Clamp01((*laneStackCurve_)(laneStackingT_)));
}

void ShootableLiquidObject::Rest(float seconds) {
  const Vector3 before = lane_, lane = ChangeLane(seconds);
  // After a drop it goes from where it was let go to its lane, which may itself be moving
  // meanwhile. Later it just follows the lane, with the push as a fading offset: Push(0.1) first
  // aims 0.4 aside.
  if (dragDropTime_ < 1) {
    dragDropTime_ = std::min(1.0f, dragDropTime_ + seconds / pool->dropTime);
    Owner().SetPosition(Lerp(positionOnDropStart_, lane, pool->dropOnCancelCurve(dragDropTime_)));
  } else {
    pushed_ = Lerp(pushed_, 0, Clamp01(7 * seconds));
    Owner().SetPosition(Lerp(Owner().Position(), lane + Vector3(4 * pushed_, 0, 0), Clamp01(10 * seconds)));
  }
  // It turns by the way of the lane and not by its own, so a push or a drop doesn't make it roll.
  // Once the lane rests, it rights itself.
  if (laneStackingT_ < 1)
    Turn(lane.x - before.x);
  else
    Owner().SetRotation(Slerp(Owner().Rotation(), {}, Clamp01(6 * seconds)));
}

void ShootableLiquidObject::Squash(float seconds) {
  squashing_ = Lerp(squashing_, squashTarget_, Clamp01(8 * seconds));
  // The target fades by 6 a second, so 0.2 is gone after a thirtieth of a second, and whoever
  // presses must set it each frame. A squash of 0.2 makes it 0.1 wider and 0.2 flatter.
  squashTarget_ = std::max(0.0f, squashTarget_ - 6 * seconds);
  if (squashing_ > 0.001f) stretch_ = {squashing_ / 2, -squashing_};
}

// --- A finger

void ShootableLiquidObject::StartTouch(STTouch& touch) {
  touch.Used = true;
  touch_ = &touch;
  state_ = State::Dragging;
  shootType_ = ShootType::None;
  timeOnStartTouch_ = Time::Now();
  trajectorySpeedMultiplier_ = 1;
  // Needs the multiplier from the line above. With no way yet it gives an arc of 1.1 straight up,
  // so a quick tap has a proper throw as well.
  UpdateAim({});
  pool->monsterShootTarget.SetNextRandomTarget();
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonPickUp), &touch);
}

// On a short string, and the faster it swings the longer it is.
void ShootableLiquidObject::HangFromFinger(float seconds) {
  const Vector3 slot = pool->SlotPlace(place_), before = Owner().Position();
  touchPosAtDepth_ = pool->ClampFromHeldShootables(*this, touch_->ScreenPositionAtDepthOnPlane(slot.z).XY());
  // The balloon hangs 0.35 below the finger, but never aims below its slot, however far down the
  // finger goes.
  const Vector3 finger(touchPosAtDepth_.x, std::max(touchPosAtDepth_.y - 0.35f, slot.y), slot.z);
  Toolkit::Spring3D string{before, velocity_};
  Owner().SetPosition(string.Tick(finger, seconds, {190, 17}));
  velocity_ = string.speed;
  Owner().SetEulerAngles({0, 0, Clamp(-velocity_.x * 3, -40.0f, 40.0f)});
  const float swing = velocity_.Length();
  const Vector3 held(touchPosAtDepth_.x, std::max(touchPosAtDepth_.y, slot.y) + 0.3f, slot.z);
  SetDeform(held, 0.5f * std::min(Distance(held, Owner().Position()), 1.0f));
  // A finger half a unit below the slot presses it by 0.15, and one or more units by 0.3.
  squashTarget_ = 0.3f * Clamp01(slot.y - touchPosAtDepth_.y);
  if (squashTarget_ > 0) Squash(seconds);
  movingSource_ = AudioManager::PlayLoop(Sound(&LabAudioHub::balloonMovingLoop), movingSource_,
                                         Owner().Position(), Clamp01(swing / 12));
  // Read the touch before asking whether it has ended, so that the last stroke still decides about
  // the throw.
  UpdateTouch();
  if (!touch_->Ended()) return;
  // Away from the throwing station it drops back, whatever the stroke was.
  if (!Laboratory::Here().IsAtThrowingStation() || !IsThrown()) return EndTouch();
  touch_ = nullptr;
  StartShooting();
}

// A stroke upwards flicks it; a pull down below the rail is a slingshot.
void ShootableLiquidObject::UpdateTouch() {
  static constexpr float kFast = 0.008f, kFastest = 0.13f;  // shares of the screen's height, a frame
  static constexpr double kRests = 0.06;
  const Vector2 moved = touch_->Position - touch_->PrevPosition;
  const float speed = moved.Length() / static_cast<float>(Screen::Height());
  const bool isBelow = touchPosAtDepth_.y < pool->SlotPlace(place_).y;
  if (isBelow) {
    shootType_ = ShootType::Slingshot;
    // The aim is turned round: pulling down and left throws up and right.
    return UpdateAim(touch_->StartPosition - touch_->Position);
  }
  if (speed == 0) {  // fingers are seen less often than frames
    // A flick outlives a short standstill, so a finger lifted in a frame without movement still
    // throws. After 0.06 seconds at rest it is forgotten.
    if (Time::Now() - lastMove_ > kRests) shootType_ = ShootType::None;
    return;
  }
  lastMove_ = Time::Now();
  trajectorySpeedMultiplier_ = 1 + 0.2f * std::min(speed / kFastest, 1.0f);
  const bool goesDown = -moved.y > std::abs(moved.x);
  // On a screen 1000 high, a flick takes more than 8 in one frame. A stroke that goes mostly down
  // is none, and leaves the aim as it was.
  shootType_ = !goesDown && speed > kFast ? ShootType::Flick : ShootType::None;
  if (!goesDown) UpdateAim(touch_->Position - touch_->StartPosition);
}

void ShootableLiquidObject::UpdateAim(const Vector2& way) {
  static constexpr float kMost = 0.2f;
  const Vector2 share = Utils::ScreenShare(way);
  // Cut to 0.2 of length with its direction kept, so long strokes don't bend the arc without end.
  touchBending_ = share.Length() > kMost ? share.Normalized() * kMost : share;
  // Faster throws fly flatter: with no upward way the height is 1.1 at speed 1, but about 0.93 at
  // 1.2. The sideways bend grows with the speed, up to 2.4.
  trajectoryBending_ = {10 * trajectorySpeedMultiplier_ * touchBending_.x,
                        5 * touchBending_.y + 1 / trajectorySpeedMultiplier_ + 0.1f, 0};
}

// Besides a flick or slingshot, a short tap throws, and so does letting go high enough on the
// screen.
bool ShootableLiquidObject::IsThrown() const {
  return shootType_ != ShootType::None || Time::Now() - timeOnStartTouch_ < STTouch::timeForTap ||
         Utils::ScreenShare(touch_->Position).y >= pool->shootOverViewportThreshold;
}

// Starts the drop that Rest plays. The pool calls it as well, while the finger may still be down,
// so it must not depend on the touch having ended.
void ShootableLiquidObject::EndTouch() {
  touch_ = nullptr;
  state_ = State::Idle;
  dragDropTime_ = 0;
  positionOnDropStart_ = Owner().Position();
}

// --- Through the air

void ShootableLiquidObject::StartShooting() {
  state_ = State::Shooting;
  progress_ = 0;
  pool->OnShoot();
  if (!trailRef_) trailRef_ = GetBelow<TrailRenderer>();
  const Color color = Laboratory::Here().colorSets->ColorSetToColors(skin_.Look().colorSet).colors[0];
  trailRef_->Style().colors = {{0, color.WithAlpha(0.7f)}, {1, color.WithAlpha(0)}};
  trailRef_->SetEnabled(true);
  trajectoryPositionStart_ = Owner().Position();
  // The target is fixed now, so a monster that moves later doesn't bend the flight. The aim shifts
  // it by at most 0.2.
  trajectoryPositionEnd_ =
      pool->monsterShootTarget.GetTargetPosition() + Vector3(touchBending_.x, touchBending_.y, 0);
  Laboratory::Here().mixingController->ApplyAnimationSetOnMonster(GetLabMix());
  ApplicationDataManager::Instance().GetRoomSaveData<LabSaveData>().IsDoingThrowingTutorial = false;
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonThrow), Owner().Position());
}

void ShootableLiquidObject::Shoot(float seconds) {
  progress_ += seconds * trajectorySpeedMultiplier_ / pool->shootingTime;
  // The sine is 0 at both ends and 1 half way, so the bend shapes the arc without moving its start
  // or its target.
  const float arc = std::sin(kPi * Clamp01(progress_));
  Owner().SetPosition(Lerp(trajectoryPositionStart_, trajectoryPositionEnd_, progress_) +
                      trajectoryBending_ * arc);
  Owner().Rotate({500 * seconds, 0, 90 * seconds});
  if (progress_ >= 1) EndShooting();
}

void ShootableLiquidObject::EndShooting() {
  const Laboratory& lab = Laboratory::Here();
  const Vector3 place = Owner().Position();
  lab.particleEffects->Play("PotionHit", place,
                            lab.colorSets->ColorSetToColors(skin_.Look().colorSet).colors[0]);
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonHitMonster), place);
  lab.mixingController->PrepareMixResultOnMonster(GetLabMix());
  // Comes last, because it switches the balloon off; the look and the mix are read before.
  pool->RecycleShootable(*this);
}

// --- Where they go

void MonsterShootTarget::SetNextRandomTarget() {
  const LabMonsterReferences& parts = Laboratory::Here().labMonster->monsterReferences;
  const std::array targets{parts.leftArmReference, parts.rightArmReference, parts.headReference};
  currentTargetTransform_ = targets[static_cast<size_t>(Random::Range(0, static_cast<int>(targets.size())))];
}

Vector3 MonsterShootTarget::GetTargetPosition() {
  if (!currentTargetTransform_) SetNextRandomTarget();
  const Vector3 monster = Laboratory::Here().labMonster->Owner().Position();
  const Vector3 way = currentTargetTransform_->Position() - monster;
  // The direction stays and only the length is cut: a part 8 away with a limit of 6 is aimed at 6
  // away.
  return monster + (way.Length() > targetClampMagnitude ? way.Normalized() * targetClampMagnitude : way);
}

// --- All of them

void ShootablePool::Fields(FieldVisitor& f) {
  f("monsterShootTarget", monsterShootTarget), f("shootingTime", shootingTime), f("dropTime", dropTime);
  f("shootOverViewportThreshold", shootOverViewportThreshold), f("dropOnCancelCurve", dropOnCancelCurve);
  f("bounceReminderInterval", bounceReminderInterval), f("bounceSequenceCurves", bounceSequenceCurves);
  f("balloonTemplate", balloonTemplate), f("splinePath", splinePath);
  f("shootablePoolCount", shootablePoolCount), f("ballWidth", ballWidth);
  f("introductionTime", introductionTime), f("introductionSpeedCurve", introductionSpeedCurve);
  f("laneStackingTime", laneStackingTime), f("laneStackingRollCurve", laneStackingRollCurve);
  f("laneStackingInteruptionCurve", laneStackingInteruptionCurve);
}

void ShootablePool::Init() {
  InitSubComponent(monsterShootTarget);
  for (int i = 0; i < shootablePoolCount; ++i) {
    Ref<ShootableLiquidObject> balloon = Instantiate(balloonTemplate)->Get<ShootableLiquidObject>();
    // Balloons use the pool in nearly every state, so it is set before any of them is switched on.
    balloon->pool = this;
    balloon->Owner().SetActive(false);
    shootablesPool_.push_back(balloon);
  }
}

void ShootablePool::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &ShootablePool::OnTouch},
                                                     STTouchPriority::PLAYER);
}

void ShootablePool::OnPause(bool paused) {
  if (!paused) return;
  for (const Ref<ShootableLiquidObject>& balloon : activeShootables_)
    if (balloon->IsHeld()) balloon->EndTouch();
}

void ShootablePool::OnTouch(const Toolkit::TouchList& touches) {
  for (Toolkit::STTouch* touch : touches)
    for (const Ref<ShootableLiquidObject>& balloon : activeShootables_) {
      // Used is asked again for each balloon, since taking the touch sets it. So one press gets
      // one balloon at most: the first in the list that is near enough and free, not the nearest.
      if (touch->Used || touch->State != Toolkit::STTouchState::Press ||
          Utils::DistanceToRay(balloon->Owner().Position(), touch->ToRay()) > 0.8f)
        continue;
      if (balloon->CanGrab()) balloon->StartTouch(*touch);
      if (balloon->CanPull()) balloon->PullTouch(*touch);
    }
}

// Gives out a balloon that may still carry its last mix and state, so Hang it next. Room is made
// first: with all in use, one is taken back, and the search then finds it.
ShootableLiquidObject& ShootablePool::CreateNewShootable() {
  TryRecycleFirstIfNeeded();
  for (const Ref<ShootableLiquidObject>& balloon : shootablesPool_) {
    if (std::ranges::find(activeShootables_, balloon) != activeShootables_.end()) continue;
    balloon->Owner().SetActive(true);
    activeShootables_.push_back(balloon);
    return *balloon;
  }
  throw std::logic_error("There is no balloon left.");
}

void ShootablePool::StartIntroduction(ShootableLiquidObject& balloon, bool animate) {
  const Ref<ShootableLiquidObject> last(&balloon);
  // It joined the list when it was created for the tube. Moving it to the end makes the order that
  // of coming onto the rail.
  std::erase(activeShootables_, last);
  activeShootables_.push_back(last);
  balloon.StartIntroduction(animate);
}

void ShootablePool::TryRecycleFirstIfNeeded() {
  if (activeShootables_.size() < shootablesPool_.size()) return;
  // The first that waits on the rail goes. If none does, the front one goes, even from a hand or
  // out of the air.
  auto waiting =
      std::ranges::find_if(activeShootables_, [](const auto& balloon) { return balloon->CanGrab(); });
  RecycleShootable(waiting == activeShootables_.end() ? *activeShootables_.front() : **waiting);
}

void ShootablePool::RecycleShootable(ShootableLiquidObject& balloon) {
  // This changes the active list, so don't call it from a loop over that list.
  std::erase(activeShootables_, Ref<ShootableLiquidObject>(&balloon));
  balloon.Recycle();
}

std::vector<LabMix> ShootablePool::GetOnRailBalloonMixes() const {
  std::vector<LabMix> mixes;
  for (const Ref<ShootableLiquidObject>& balloon : activeShootables_)
    if (!balloon->GetLabMix().IsEmpty()) mixes.push_back(balloon->GetLabMix());
  return mixes;
}

void ShootablePool::SetBalloonsOnRail(const std::vector<LabMix>& labMixes) {
  for (const LabMix& mix : labMixes) {
    ShootableLiquidObject& balloon = CreateNewShootable();
    // Hang wipes the mix, so it must come before SetMix. With 5 balloons and 7 mixes on an empty
    // rail, the first two mixes give way: none can be grabbed yet, so the front one is taken each
    // time.
    balloon.Hang(RailPlace(0));
    balloon.SetMix(mix, Laboratory::Here().mixingController->GetLook(mix));
    StartIntroduction(balloon, false);
  }
}

size_t ShootablePool::WaitingCount() const {
  return static_cast<size_t>(std::ranges::count_if(
      activeShootables_, [](const auto& balloon) { return balloon->CanGrab() || balloon->IsHeld(); }));
}

ShootableLiquidObject* ShootablePool::GetHeld() const {
  for (const Ref<ShootableLiquidObject>& balloon : activeShootables_)
    if (balloon->IsHeld()) return balloon.Get();
  return nullptr;
}

// Place 0 is the end of the rail. With a width of 1.3, place 2 lies 2.6 to the left of it, in a
// straight line even if the rail is bent.
Vector3 ShootablePool::SlotPlace(size_t place) const {
  return RailPlace(1) - Vector3(ballWidth * static_cast<float>(place), 0, 0);
}

Vector2 ShootablePool::ClampFromHeldShootables(const ShootableLiquidObject& balloon, Vector2 place) const {
  const float apart = 0.8f * ballWidth;
  if (activeShootables_.size() < 3) return place;
  for (const Ref<ShootableLiquidObject>& other : activeShootables_) {
    if (other == &balloon || !other->IsHeld()) continue;
    const Vector2 way = place - other->TouchWorldPosition();
    // With a width of 1.3 they keep 1.04 apart: a finger 0.5 from the other is moved out to 1.04
    // the same way. Two at the very same point have no direction, and are left alone.
    if (way.Length() > 0 && way.Length() < apart)
      place = other->TouchWorldPosition() + way.Normalized() * apart;
  }
  return place;
}

// One that is held presses on those under it.
void ShootablePool::SquashBelowHeld() const {
  const ShootableLiquidObject* held = GetHeld();
  if (!held) return;
  const Vector3 place = held->Owner().Position();
  for (const Ref<ShootableLiquidObject>& balloon : activeShootables_) {
    const Vector3 way = place - balloon->Owner().Position();
    // Runs from 1 at the same height to 0 at 1.04 above or below. Half of that gives 0.5, and so a
    // squash of 0.1.
    const float near = 1 - std::abs(way.y) / (0.8f * ballWidth);
    if (balloon->CanGrab() && near > 0 && std::abs(way.x) < 0.5f * ballWidth)
      balloon->SetSquashTarget(0.2f * near);
  }
}

void ShootablePool::Tick() {
  // Those held or in the air keep their place in the row. So one can drop back into its gap, and
  // the others move up only when a thrown one has hit.
  size_t place = 0;
  for (const Ref<ShootableLiquidObject>& balloon : activeShootables_)
    if (!balloon->IsHanging()) balloon->SetPlaceInRow(place++);
  LabMonsterAnimator& animator = Laboratory::Here().labMonster->monsterAnimator;
  animator.SetBalloonsInRailCount(static_cast<int>(WaitingCount()));
  animator.SetGrabbedBalloons(static_cast<int>(
      std::ranges::count_if(activeShootables_, [](const auto& balloon) { return balloon->IsHeld(); })));
  SquashBelowHeld();
  Remind(Time::DeltaTime());
}

// Those ahead of one that has just come are pushed.
void ShootablePool::BounceLeft() const {
  // StartIntroduction puts the newcomer at the end of the list, so the push starts with the one
  // before it and is strongest on the next.
  const size_t count = activeShootables_.size();
  if (count < 3) return;
  activeShootables_[count - 2]->Push(0.05f);
  activeShootables_[count - 3]->Push(0.1f);
  if (count > 3) activeShootables_[count - 4]->Push(0.05f);
}

bool ShootablePool::IsRollingIn() const {
  return std::ranges::any_of(activeShootables_, [](const auto& balloon) { return balloon->IsIntroducing(); });
}

// Who only looks on is shown, ever more rarely, what there is to throw.
void ShootablePool::Remind(float seconds) {
  const CameraController& camera = *Laboratory::Here().cameraController;
  if (camera.GetCameraCurrentID() != 1 || !camera.CameraTimeIsOne()) {
    // Below 0 means not there, or no bounce playing. Coming back then starts the waiting and the
    // intervals anew.
    inThrowingAreaTime_ = bounceAnimationTime_ = -1;
    return;
  }
  if (inThrowingAreaTime_ < 0) {
    inThrowingAreaTime_ = lastBounceTime_ = 0;
    bounceReminderIndex_ = 0;
  }
  // The time before this step is kept to notice the one frame in which half a second is passed.
  // That gives a first bounce soon after arriving; the clock stands still while a balloon rolls
  // in.
  const float before =
      std::exchange(inThrowingAreaTime_, inThrowingAreaTime_ + (IsRollingIn() ? 0 : seconds));
  if (bounceAnimationTime_ >= 0) return PlayReminder(seconds);
  if (activeShootables_.size() < 2 || GetHeld()) return;
  lastBounceTime_ += seconds;
  // By default the first interval is 5 seconds. A throw sets the time to -20, so then it takes 25.
  const bool isTime = lastBounceTime_ >= bounceReminderInterval(static_cast<float>(bounceReminderIndex_));
  if (!isTime && !(before < 0.5f && inThrowingAreaTime_ >= 0.5f)) return;
  // The early bounce uses up no step of the intervals and leaves their time running.
  if (isTime) {
    ++bounceReminderIndex_;
    lastBounceTime_ = 0;
  }
  currentBounceSequence_ =
      static_cast<size_t>(Random::Range(0, static_cast<int>(bounceSequenceCurves.size())));
  bounceAnimationTime_ = 0;
  currentBounceBalloonIndex_ = 0;
  // Remembered, so that the shares in PlayReminder stay the same if the list changes during the
  // sequence.
  availableBalloonsToBounce_ = activeShootables_.size();
}

void ShootablePool::PlayReminder(float seconds) {
  const Curve& sequence = bounceSequenceCurves[currentBounceSequence_];
  bounceAnimationTime_ += seconds;
  // Four balloons have the shares 0, 1/3, 2/3 and 1. On the sequence that rises evenly to 1 in
  // 0.55 seconds, they bounce at about 0, 0.18, 0.37 and 0.55. At most one starts in a frame.
  const float share = static_cast<float>(currentBounceBalloonIndex_) /
                      std::max(1.0f, static_cast<float>(availableBalloonsToBounce_) - 1);
  if (sequence(bounceAnimationTime_) >= share) {
    // The list may have become shorter since the start. One that is gone or can't be grabbed loses
    // its turn, and the sequence goes on.
    if (currentBounceBalloonIndex_ < activeShootables_.size() &&
        activeShootables_[currentBounceBalloonIndex_]->CanGrab())
      activeShootables_[currentBounceBalloonIndex_]->Bounce(1);
    ++currentBounceBalloonIndex_;
  }
  if (bounceAnimationTime_ > sequence.Duration() || GetHeld() ||
      currentBounceBalloonIndex_ >= availableBalloonsToBounce_)
    bounceAnimationTime_ = -1;
}

}  // namespace Creakhall
