#include "modules/Creakhall/laboratory/Balloons.h"

#include <array>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "modules/Creakhall/saves/ApplicationDataManager.h"
#include "modules/Creakhall/utils/Utils.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;

namespace Creakhall {

// --- A balloon

void LiquidBalloon::Fields(FieldVisitor& f) {
  LiquidContainer::Fields(f);
  f("shape", shape), f("scaleBasedOnLiquidCurve", scaleBasedOnLiquidCurve), f("bounceCurve", bounceCurve);
}

void LiquidBalloon::Setup() {
  if (!skin_.GetMaterial()) skin_.Setup(Owner());
}

void LiquidBalloon::SetMix(const LabMix& mix, const LabMixLook& look) {
  Setup();  // it may come before its first frame
  labMix = mix;
  skin_.SetLook(look);
}

void LiquidBalloon::Bounce(float pitch) {
  Wobble();
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonPickUp), Owner().Position(), AudioManager::kOwnVolume,
                           pitch);
}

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
  const float size = scaleBasedOnLiquidCurve(GetNormalizedLiquidLevel()), bounce = bounceCurve(bounceTime_);
  const float sway = 0.03f * std::sin(static_cast<float>(Time::Now()) * 3 + Owner().Position().x);
  const float high = 1 + bounce + sway + stretch_.y, wide = 1 - bounce / 2 - sway / 2 + stretch_.x;
  shape->SetLocalScale(Vector3(wide, high, wide) * size);
  stretch_ = Lerp(stretch_, {}, 8 * seconds);
}

// To the back of the room, this way and that.
void LiquidBalloon::Fly(float seconds) {
  static constexpr float kBack = 8;
  if ((turnTimer_ -= seconds) < 0) {
    turnTimer_ = Random::Range(0.1f, 0.8f);
    const Vector3 goal = Owner().Position() + Vector3(Random::Range(-7.0f, 7.0f), 4, kBack);
    wish_ = (goal - Owner().Position()).Normalized() * Random::Range(3.0f, 5.0f);
  }
  velocity_ = Lerp(velocity_, wish_, Clamp01(10 * seconds));
  Vector3 place = Owner().Position() + velocity_ * (seconds * Random::Range(0.5f, 2.0f));
  place.z = Lerp(Owner().Position().z, kBack, Clamp01(seconds));
  Owner().SetPosition(place);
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
  _state = State::Hanging;
  _touch = nullptr;
  hangPlace_ = place;
  velocity_ = {};
  Owner().SetPosition(place);
  Owner().SetRotation({});
}

void ShootableLiquidObject::StartIntroduction(bool animate) {
  _state = State::Introducing;
  _touch = nullptr;
  progress_ = animate ? 0 : 1;
  hangPlace_ = Owner().Position();
  if (!animate) Fill(liquidCapacity, GetColor());
}

void ShootableLiquidObject::Recycle() {
  _state = State::None;
  _touch = nullptr;
  if (trailRef) trailRef->SetEnabled(false);
  shadow_.Drop();
  Owner().SetActive(false);
}

void ShootableLiquidObject::Tick() {
  LiquidBalloon::Tick();
  const float seconds = Time::DeltaTime();
  if (isFlyingAway_ && IsEmpty()) return pool->RecycleShootable(*this);
  if (_state == State::Hanging && !isFlyingAway_) Dangle(seconds);
  if (_state == State::Introducing) Roll(seconds);
  if (_state == State::Idle) Rest(seconds), Squash(seconds);
  if (_state == State::Dragging) HangFromFinger(seconds);
  if (_state == State::Shooting) Shoot(seconds);
  if (_state == State::Idle)
    shadow_.Tick(Owner(), {1, 0.01f, 1}, pool->Owner().Position().y);
  else
    shadow_.Drop();
}

// As far as the tube gives way, and it gets longer.
void ShootableLiquidObject::Dangle(float seconds) {
  static constexpr float kFarthest = 0.55f;
  if (_touch && _touch->Ended()) _touch = nullptr;
  Vector3 pull;
  if (_touch) pull = Vector3(_touch->ScreenPositionAtDepthOnPlane(hangPlace_.z).XY() - hangPlace_.XY(), 0);
  if (pull.Length() > kFarthest) pull = pull.Normalized() * kFarthest;
  Toolkit::Spring3D rubber{Owner().Position(), velocity_};
  Owner().SetPosition(rubber.Tick(hangPlace_ + pull, seconds, {260, 9}));
  velocity_ = rubber.speed;
  const Vector3 way = Owner().Position() - hangPlace_;
  Owner().SetEulerAngles({0, 0, Clamp(way.x * 50, -40.0f, 40.0f)});
  if (_touch) stretch_ = {-0.25f * way.Length(), 0.6f * way.Length()};
}

void ShootableLiquidObject::PullTouch(STTouch& touch) {
  touch.Used = true;
  _touch = &touch;
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonPickUp), &touch);
}

// From the tube onto the rail, and along it as far as there is room.
void ShootableLiquidObject::Roll(float seconds) {
  static constexpr float kFalls = 0.2f;  // share of the way
  const Vector3 before = Owner().Position(), slot = pool->SlotPlace(place_);
  progress_ = std::min(1.0f, progress_ + 0.42f * seconds);
  const float fall = progress_ / kFalls, along = SmoothStep(0, 1, (progress_ - kFalls) / (1 - kFalls));
  Vector3 place = fall < 1 ? Lerp(hangPlace_, pool->RailPlace(0), fall * fall) : pool->RailPlace(along);
  if (place.x > slot.x || progress_ == 1) place = slot;
  Owner().SetPosition(place);
  Owner().Rotate({0, 0, -(place.x - before.x) * 90}, true);
  rollingSource_ = AudioManager::PlayLoop(Sound(&LabAudioHub::balloonRollingLoop), rollingSource_, place);
  if (place.x < slot.x) return;
  _state = State::Idle;
  velocity_ = {};
  Wobble();
  pool->OnArrival();
  AudioManager::PlayEffect(Sound(&LabAudioHub::ballonRailEnd), place);
}

void ShootableLiquidObject::Rest(float seconds) {
  const Vector3 slot = pool->SlotPlace(place_);
  if (_dragDropTime < 1) {
    _dragDropTime = std::min(1.0f, _dragDropTime + seconds / pool->dropTime);
    Owner().SetPosition(Lerp(_positionOnDropStart, slot, pool->dropOnCancelCurve(_dragDropTime)));
  } else {
    pushed_ = Lerp(pushed_, 0, Clamp01(7 * seconds));
    Owner().SetPosition(Lerp(Owner().Position(), slot + Vector3(4 * pushed_, 0, 0), Clamp01(10 * seconds)));
  }
  Owner().SetRotation(Slerp(Owner().Rotation(), {}, Clamp01(6 * seconds)));
}

void ShootableLiquidObject::Squash(float seconds) {
  _squashing = Lerp(_squashing, _squashTarget, Clamp01(8 * seconds));
  _squashTarget = std::max(0.0f, _squashTarget - 6 * seconds);
  if (_squashing > 0.001f) stretch_ = {_squashing / 2, -_squashing};
}

// --- A finger

void ShootableLiquidObject::StartTouch(STTouch& touch) {
  touch.Used = true;
  _touch = &touch;
  _state = State::Dragging;
  _shootType = ShootType::None;
  _timeOnStartTouch = Time::Now();
  _trajectorySpeedMultiplier = 1;
  UpdateAim({});
  pool->monsterShootTarget.SetNextRandomTarget();
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonPickUp), &touch);
}

// On a short string, and the faster it swings the longer it is.
void ShootableLiquidObject::HangFromFinger(float seconds) {
  const Vector3 slot = pool->SlotPlace(place_), before = Owner().Position();
  _touchPosAtDepth = pool->ClampFromHeldShootables(*this, _touch->ScreenPositionAtDepthOnPlane(slot.z).XY());
  const Vector3 finger(_touchPosAtDepth.x, std::max(_touchPosAtDepth.y - 0.35f, slot.y), slot.z);
  Toolkit::Spring3D string{before, velocity_};
  Owner().SetPosition(string.Tick(finger, seconds, {190, 17}));
  velocity_ = string.speed;
  Owner().SetEulerAngles({0, 0, Clamp(-velocity_.x * 3, -40.0f, 40.0f)});
  const float swing = velocity_.Length();
  stretch_.y = Lerp(stretch_.y, std::min(0.35f, swing * 0.02f), Clamp01(10 * seconds));
  stretch_.x = -stretch_.y / 2;
  _squashTarget = 0.3f * Clamp01(slot.y - _touchPosAtDepth.y);
  if (_squashTarget > 0) Squash(seconds);
  _movingSource = AudioManager::PlayLoop(Sound(&LabAudioHub::balloonMovingLoop), _movingSource,
                                         Owner().Position(), Clamp01(swing / 12));
  UpdateTouch();
  if (!_touch->Ended()) return;
  if (!Laboratory::Here().IsAtThrowingStation() || !IsThrown()) return EndTouch();
  _touch = nullptr;
  StartShooting();
}

// A stroke upwards flicks it; a pull down below the rail is a slingshot.
void ShootableLiquidObject::UpdateTouch() {
  static constexpr float kFast = 0.008f, kFastest = 0.13f;  // shares of the screen's height, a frame
  static constexpr double kRests = 0.06;
  const Vector2 moved = _touch->Position - _touch->PrevPosition;
  const float speed = moved.Length() / static_cast<float>(Screen::Height());
  const bool isBelow = _touchPosAtDepth.y < pool->SlotPlace(place_).y;
  if (isBelow) {
    _shootType = ShootType::Slingshot;
    return UpdateAim(_touch->StartPosition - _touch->Position);
  }
  if (speed == 0) {  // fingers are seen less often than frames
    if (Time::Now() - lastMove_ > kRests) _shootType = ShootType::None;
    return;
  }
  lastMove_ = Time::Now();
  _trajectorySpeedMultiplier = 1 + 0.2f * std::min(speed / kFastest, 1.0f);
  const bool goesDown = -moved.y > std::abs(moved.x);
  _shootType = !goesDown && speed > kFast ? ShootType::Flick : ShootType::None;
  if (!goesDown) UpdateAim(_touch->Position - _touch->StartPosition);
}

void ShootableLiquidObject::UpdateAim(const Vector2& way) {
  static constexpr float kMost = 0.2f;
  const Vector2 share = Utils::ScreenShare(way);
  _touchBending = share.Length() > kMost ? share.Normalized() * kMost : share;
  _trajectoryBending = {10 * _trajectorySpeedMultiplier * _touchBending.x,
                        5 * _touchBending.y + 1 / _trajectorySpeedMultiplier + 0.1f, 0};
}

bool ShootableLiquidObject::IsThrown() const {
  return _shootType != ShootType::None || Time::Now() - _timeOnStartTouch < STTouch::timeForTap ||
         Utils::ScreenShare(_touch->Position).y >= pool->shootOverViewportThreshold;
}

void ShootableLiquidObject::EndTouch() {
  _touch = nullptr;
  _state = State::Idle;
  _dragDropTime = 0;
  _positionOnDropStart = Owner().Position();
}

// --- Through the air

void ShootableLiquidObject::StartShooting() {
  _state = State::Shooting;
  progress_ = 0;
  pool->OnShoot();
  if (!trailRef) trailRef = GetBelow<TrailRenderer>();
  const Color color = Laboratory::Here().colorSets->ColorSetToColors(skin_.Look().colorSet).colors[0];
  trailRef->Style().colors = {{0, color.WithAlpha(0.7f)}, {1, color.WithAlpha(0)}};
  trailRef->SetEnabled(true);
  _trajectoryPositionStart = Owner().Position();
  _trajectoryPositionEnd =
      pool->monsterShootTarget.GetTargetPosition() + Vector3(_touchBending.x, _touchBending.y, 0);
  Laboratory::Here().mixingController->ApplyAnimationSetOnMonster(GetLabMix());
  ApplicationDataManager::Instance().GetRoomSaveData<LabSaveData>().IsDoingThrowingTutorial = false;
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonThrow), Owner().Position());
}

void ShootableLiquidObject::Shoot(float seconds) {
  progress_ += seconds * _trajectorySpeedMultiplier / pool->shootingTime;
  const float arc = std::sin(kPi * Clamp01(progress_));
  Owner().SetPosition(Lerp(_trajectoryPositionStart, _trajectoryPositionEnd, progress_) +
                      _trajectoryBending * arc);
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
  pool->RecycleShootable(*this);
}

// --- Where they go

void MonsterShootTarget::SetNextRandomTarget() {
  const LabMonsterReferences& parts = Laboratory::Here().labMonster->monsterReferences;
  const std::array targets{parts.leftArmReference, parts.rightArmReference, parts.headReference};
  _currentTargetTransform = targets[static_cast<size_t>(Random::Range(0, static_cast<int>(targets.size())))];
}

Vector3 MonsterShootTarget::GetTargetPosition() {
  if (!_currentTargetTransform) SetNextRandomTarget();
  const Vector3 monster = Laboratory::Here().labMonster->Owner().Position();
  const Vector3 way = _currentTargetTransform->Position() - monster;
  return monster + (way.Length() > targetClampMagnitude ? way.Normalized() * targetClampMagnitude : way);
}

// --- All of them

void ShootablePool::Fields(FieldVisitor& f) {
  f("monsterShootTarget", monsterShootTarget), f("shootingTime", shootingTime), f("dropTime", dropTime);
  f("shootOverViewportThreshold", shootOverViewportThreshold), f("dropOnCancelCurve", dropOnCancelCurve);
  f("bounceReminderInterval", bounceReminderInterval), f("bounceSequenceCurves", bounceSequenceCurves);
  f("balloonTemplate", balloonTemplate), f("splinePath", splinePath);
  f("shootablePoolCount", shootablePoolCount), f("ballWidth", ballWidth);
}

void ShootablePool::Init() {
  InitSubComponent(monsterShootTarget);
  for (int i = 0; i < shootablePoolCount; ++i) {
    Ref<ShootableLiquidObject> balloon = Instantiate(balloonTemplate)->Get<ShootableLiquidObject>();
    balloon->pool = this;
    balloon->Owner().SetActive(false);
    _shootablesPool.push_back(balloon);
  }
}

void ShootablePool::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &ShootablePool::OnTouch},
                                                     STTouchPriority::PLAYER);
}

void ShootablePool::OnTouch(const Toolkit::TouchList& touches) {
  for (Toolkit::STTouch* touch : touches)
    for (const Ref<ShootableLiquidObject>& balloon : _activeShootables) {
      if (touch->Used || touch->State != Toolkit::STTouchState::Press ||
          Utils::DistanceToRay(balloon->Owner().Position(), touch->ToRay()) > 0.8f)
        continue;
      if (balloon->CanGrab()) balloon->StartTouch(*touch);
      if (balloon->CanPull()) balloon->PullTouch(*touch);
    }
}

ShootableLiquidObject& ShootablePool::CreateNewShootable() {
  TryRecycleFirstIfNeeded();
  for (const Ref<ShootableLiquidObject>& balloon : _shootablesPool) {
    if (std::ranges::find(_activeShootables, balloon) != _activeShootables.end()) continue;
    balloon->Owner().SetActive(true);
    _activeShootables.push_back(balloon);
    return *balloon;
  }
  throw std::logic_error("There is no balloon left.");
}

void ShootablePool::StartIntroduction(ShootableLiquidObject& balloon, bool animate) {
  const Ref<ShootableLiquidObject> last(&balloon);
  std::erase(_activeShootables, last);
  _activeShootables.push_back(last);
  balloon.StartIntroduction(animate);
}

void ShootablePool::TryRecycleFirstIfNeeded() {
  if (_activeShootables.size() < _shootablesPool.size()) return;
  auto waiting =
      std::ranges::find_if(_activeShootables, [](const auto& balloon) { return balloon->CanGrab(); });
  RecycleShootable(waiting == _activeShootables.end() ? *_activeShootables.front() : **waiting);
}

void ShootablePool::RecycleShootable(ShootableLiquidObject& balloon) {
  std::erase(_activeShootables, Ref<ShootableLiquidObject>(&balloon));
  balloon.Recycle();
}

std::vector<LabMix> ShootablePool::GetOnRailBalloonMixes() const {
  std::vector<LabMix> mixes;
  for (const Ref<ShootableLiquidObject>& balloon : _activeShootables)
    if (!balloon->GetLabMix().IsEmpty()) mixes.push_back(balloon->GetLabMix());
  return mixes;
}

void ShootablePool::SetBalloonsOnRail(const std::vector<LabMix>& labMixes) {
  for (const LabMix& mix : labMixes) {
    ShootableLiquidObject& balloon = CreateNewShootable();
    balloon.Hang(RailPlace(0));
    balloon.SetMix(mix, Laboratory::Here().mixingController->GetLook(mix));
    StartIntroduction(balloon, false);
  }
}

size_t ShootablePool::WaitingCount() const {
  return static_cast<size_t>(std::ranges::count_if(
      _activeShootables, [](const auto& balloon) { return balloon->CanGrab() || balloon->IsHeld(); }));
}

ShootableLiquidObject* ShootablePool::GetHeld() const {
  for (const Ref<ShootableLiquidObject>& balloon : _activeShootables)
    if (balloon->IsHeld()) return balloon.Get();
  return nullptr;
}

Vector3 ShootablePool::SlotPlace(size_t place) const {
  return RailPlace(1) - Vector3(ballWidth * static_cast<float>(place), 0, 0);
}

Vector2 ShootablePool::ClampFromHeldShootables(const ShootableLiquidObject& balloon, Vector2 place) const {
  const float apart = 0.8f * ballWidth;
  if (_activeShootables.size() < 3) return place;
  for (const Ref<ShootableLiquidObject>& other : _activeShootables) {
    if (other == &balloon || !other->IsHeld()) continue;
    const Vector2 way = place - other->TouchWorldPosition();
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
  for (const Ref<ShootableLiquidObject>& balloon : _activeShootables) {
    const Vector3 way = place - balloon->Owner().Position();
    const float near = 1 - std::abs(way.y) / (0.8f * ballWidth);
    if (balloon->CanGrab() && near > 0 && std::abs(way.x) < 0.5f * ballWidth)
      balloon->SetSquashTarget(0.2f * near);
  }
}

void ShootablePool::Tick() {
  size_t place = 0;
  for (const Ref<ShootableLiquidObject>& balloon : _activeShootables)
    if (!balloon->IsHanging()) balloon->SetPlaceInRow(place++);
  LabMonsterAnimator& animator = Laboratory::Here().labMonster->monsterAnimator;
  animator.SetBalloonsInRailCount(static_cast<int>(WaitingCount()));
  animator.SetGrabbedBalloons(static_cast<int>(
      std::ranges::count_if(_activeShootables, [](const auto& balloon) { return balloon->IsHeld(); })));
  SquashBelowHeld();
  Remind(Time::DeltaTime());
}

// Those ahead of one that has just come are pushed.
void ShootablePool::BounceLeft() const {
  const size_t count = _activeShootables.size();
  if (count < 3) return;
  _activeShootables[count - 2]->Push(0.05f);
  _activeShootables[count - 3]->Push(0.1f);
  if (count > 3) _activeShootables[count - 4]->Push(0.05f);
}

// Who only looks on is shown, ever more rarely, what there is to throw.
void ShootablePool::Remind(float seconds) {
  if (!Laboratory::Here().IsAtThrowingStation()) {
    _inThrowingAreaTime = -1;
    return;
  }
  if (_inThrowingAreaTime < 0) {
    _inThrowingAreaTime = _lastBounceTime = 0;
    _bounceReminderIndex = 0;
  }
  const float before = std::exchange(_inThrowingAreaTime, _inThrowingAreaTime + seconds);
  if (_bounceAnimationTime >= 0) return PlayReminder(seconds);
  if (_activeShootables.size() < 2 || GetHeld()) return;
  _lastBounceTime += seconds;
  const bool isTime = _lastBounceTime >= bounceReminderInterval(static_cast<float>(_bounceReminderIndex));
  if (!isTime && !(before < 0.5f && _inThrowingAreaTime >= 0.5f)) return;
  if (isTime) {
    ++_bounceReminderIndex;
    _lastBounceTime = 0;
  }
  _currentBounceSequence =
      static_cast<size_t>(Random::Range(0, static_cast<int>(bounceSequenceCurves.size())));
  _bounceAnimationTime = 0;
  _currentBounceBalloonIndex = 0;
  _availableBalloonsToBounce = _activeShootables.size();
}

void ShootablePool::PlayReminder(float seconds) {
  const Curve& sequence = bounceSequenceCurves[_currentBounceSequence];
  _bounceAnimationTime += seconds;
  const float share = static_cast<float>(_currentBounceBalloonIndex) /
                      std::max(1.0f, static_cast<float>(_availableBalloonsToBounce) - 1);
  if (sequence(_bounceAnimationTime) >= share) {
    if (_currentBounceBalloonIndex < _activeShootables.size() &&
        _activeShootables[_currentBounceBalloonIndex]->CanGrab())
      _activeShootables[_currentBounceBalloonIndex]->Bounce(1);
    ++_currentBounceBalloonIndex;
  }
  if (_bounceAnimationTime > sequence.Duration() || GetHeld() ||
      _currentBounceBalloonIndex >= _availableBalloonsToBounce)
    _bounceAnimationTime = -1;
}

}  // namespace Creakhall
