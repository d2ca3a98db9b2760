#include "modules/Creakhall/laboratory/Balloons.h"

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

void LiquidBalloon::FlyAway() {
  isFlyingAway_ = true;
  turnTimer_ = 0;
  velocity_ = {Random::Range(3.0f, 5.0f), 4, 2};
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

void LiquidBalloon::Fly(float seconds) {
  if ((turnTimer_ -= seconds) < 0) {
    turnTimer_ = Random::Range(0.1f, 0.4f);
    wish_ = Vector3(Random::Range(-7.0f, 7.0f), Random::Range(-4.0f, 5.0f), Random::Range(0.0f, 5.0f));
  }
  velocity_ = Lerp(velocity_, wish_, 8 * seconds);
  Owner().SetPosition(Owner().Position() + velocity_ * seconds);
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
  Owner().SetPosition(place);
  Owner().SetRotation({});
}

void ShootableLiquidObject::StartIntroduction(bool animate) {
  _state = State::Introducing;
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
  if (_state == State::Introducing) Roll(seconds);
  if (_state == State::Idle) Rest(seconds);
  if (_state == State::Dragging) HangFromFinger(seconds);
  if (_state == State::Shooting) Shoot(seconds);
  if (_state == State::Idle)
    shadow_.Tick(Owner(), {1, 0.01f, 1}, pool->Owner().Position().y);
  else
    shadow_.Drop();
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
  Bounce();
  pool->OnArrival();
  AudioManager::PlayEffect(Sound(&LabAudioHub::ballonRailEnd), place);
}

void ShootableLiquidObject::Rest(float seconds) {
  pushed_ = Lerp(pushed_, 0, 7 * seconds);
  Owner().SetPosition(
      Lerp(Owner().Position(), pool->SlotPlace(place_) + Vector3(4 * pushed_, 0, 0), 8 * seconds));
  Owner().SetRotation(Slerp(Owner().Rotation(), {}, Clamp01(6 * seconds)));
}

void ShootableLiquidObject::StartTouch(STTouch& touch) {
  touch.Used = true;
  _touch = &touch;
  _state = State::Dragging;
  fingerSpeed_ = 0;
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonPickUp), &touch);
}

// On a short string, and the faster it swings the longer it is.
void ShootableLiquidObject::HangFromFinger(float seconds) {
  const Vector3 finger = _touch->ScreenPositionAtDepthOnPlane(pool->SlotPlace(0).z),
                before = Owner().Position();
  Toolkit::Spring3D string{before, velocity_};
  Owner().SetPosition(string.Tick(finger - Vector3(0, 0.35f, 0), seconds, {190, 17}));
  velocity_ = string.speed;
  Owner().SetEulerAngles({0, 0, Clamp(-velocity_.x * 3, -40.0f, 40.0f)});
  stretch_.y = Lerp(stretch_.y, std::min(0.35f, velocity_.Length() * 0.02f), 10 * seconds);
  stretch_.x = -stretch_.y / 2;
  const float moved = Utils::ScreenShare(_touch->Position - _touch->PrevPosition).Length();
  if (seconds > 0) fingerSpeed_ = Lerp(fingerSpeed_, moved / seconds, 12 * seconds);
  if (_touch->Ended()) EndTouch();
}

// A flick, a pull down below the rail, a tap or a long way up: all of these throw it.
void ShootableLiquidObject::EndTouch() {
  const Vector2 way = Utils::ScreenShare(_touch->Position - _touch->StartPosition);
  const bool pulledDown =
                 way.y<-0.08f, tapped = _touch->Tapped(), flicked = fingerSpeed_> 0.5f && way.y > 0.03f,
             isHigh = Utils::ScreenShare(_touch->Position).y > 0.6f;
  _touch = nullptr;
  _state = State::Idle;
  if (!Laboratory::Here().IsAtThrowingStation() || !(pulledDown || tapped || flicked || isHigh)) return;
  StartShooting(pulledDown ? -way : way);
}

void ShootableLiquidObject::StartShooting(Vector2 way) {
  const Vector2 bend = way.Length() > 0.2f ? way.Normalized() * 0.2f : way;
  _state = State::Shooting;
  progress_ = 0;
  pool->OnShoot();
  if (!trailRef) trailRef = GetBelow<TrailRenderer>();
  const Color color = Laboratory::Here().colorSets->ColorSetToColors(skin_.Look().colorSet).colors[0];
  trailRef->Style().colors = {{0, color.WithAlpha(0.7f)}, {1, color.WithAlpha(0)}};
  trailRef->SetEnabled(true);
  _trajectoryPositionStart = Owner().Position();
  _trajectoryPositionEnd = pool->GetTargetPosition() + Vector3(-bend.x, bend.y, 0);
  _trajectoryBending = {-10 * bend.x, 5 * bend.y + 2, 0};
  Laboratory::Here().mixingController->ApplyAnimationSetOnMonster(GetLabMix());
  ApplicationDataManager::Instance().GetRoomSaveData<LabSaveData>().IsDoingThrowingTutorial = false;
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonThrow), Owner().Position());
}

void ShootableLiquidObject::Shoot(float seconds) {
  progress_ += seconds / 0.8f;
  const float arc = std::sin(kPi * Clamp01(progress_));
  Owner().SetPosition(Lerp(_trajectoryPositionStart, _trajectoryPositionEnd, progress_) +
                      _trajectoryBending * arc);
  Owner().Rotate({500 * seconds, 0, 90 * seconds});
  if (progress_ >= 1) EndShooting();
}

void ShootableLiquidObject::EndShooting() {
  const Laboratory& lab = Laboratory::Here();
  const Vector3 place = Owner().Position();
  lab.flaskReactionController->Splash(place,
                                      lab.colorSets->ColorSetToColors(skin_.Look().colorSet).colors[0]);
  AudioManager::PlayEffect(Sound(&LabAudioHub::balloonHitMonster), place);
  lab.mixingController->PrepareMixResultOnMonster(GetLabMix());
  pool->RecycleShootable(*this);
}

// --- All of them

void ShootablePool::Fields(FieldVisitor& f) {
  f("balloonTemplate", balloonTemplate), f("splinePath", splinePath);
  f("shootablePoolCount", shootablePoolCount), f("ballWidth", ballWidth);
}

void ShootablePool::Init() {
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
    for (const Ref<ShootableLiquidObject>& balloon : _activeShootables)
      if (!touch->Used && touch->State == Toolkit::STTouchState::Press && balloon->CanGrab() &&
          Utils::DistanceToRay(balloon->Owner().Position(), touch->ToRay()) < 0.8f)
        balloon->StartTouch(*touch);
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

Vector3 ShootablePool::GetTargetPosition() const {
  const std::vector<Ref<SceneObject>>& targets = Laboratory::Here().labMonster->GetTargets();
  return targets[static_cast<size_t>(Random::Range(0, static_cast<int>(targets.size())))]->Position();
}

void ShootablePool::Tick() {
  size_t place = 0;
  for (const Ref<ShootableLiquidObject>& balloon : _activeShootables)
    if (!balloon->IsHanging()) balloon->SetPlaceInRow(place++);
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
  _currentBounceSequence = static_cast<size_t>(Random::Range(0, static_cast<int>(bounceSequences_.size())));
  _bounceAnimationTime = 0;
}

void ShootablePool::PlayReminder(float seconds) {
  const float before = std::exchange(_bounceAnimationTime, _bounceAnimationTime + seconds);
  const std::vector<float>& moments = bounceSequences_[_currentBounceSequence];
  for (size_t i = 0; i < std::min(moments.size(), _activeShootables.size()); ++i)
    if (before < moments[i] && _bounceAnimationTime >= moments[i] && _activeShootables[i]->CanGrab())
      _activeShootables[i]->Bounce();
  if (_bounceAnimationTime > 1) _bounceAnimationTime = -1;
}

}  // namespace Creakhall
