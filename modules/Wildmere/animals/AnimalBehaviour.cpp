#include "modules/Wildmere/animals/AnimalBehaviour.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/habitat/BioGrid.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void AnimalBehaviour::Fields(FieldVisitor& f) {
  f("m_Animation", m_Animation), f("m_SimpleAnimation", m_SimpleAnimation),
      f("m_LookAnimations", m_LookAnimations), f("m_SleepTimes", m_SleepTimes);
  f("m_MaxTimeOutHome", m_MaxTimeOutHome), f("m_MaxOutHomeDistance", m_MaxOutHomeDistance),
      f("m_OutsideHomeProbability", m_OutsideHomeProbability);
  f("FleeFromAnimalCategories", FleeFromAnimalCategories), f("ChaseAnimalCategories", ChaseAnimalCategories);
  f("FlockAnimalCategories", FlockAnimalCategories);
}

void AnimalBehaviour::OnStart() {
  movement_ = Get<Movement>();
  animal_ = Get<AnimalGameObject>();
  idleTime_ = Random::Range(2.0f, 4.0f);
  sleepOffset_ = Random::Range(0.0f, 0.8f);
  SwitchState(animal_->Home ? AnimationState::IDLE : AnimationState::DIE);
}

void AnimalBehaviour::OnFrame() {
  timeInState_ += Time::DeltaTime();
  WatchHome();
  moved_ += movement_->Speed() * Time::DeltaTime();
  if ((moveTimer_ += Time::DeltaTime()) > 1) {
    isStuck_ = moved_ < 0.2f;
    moved_ = moveTimer_ = 0;
  }
  if (playing_ == "WakeUp" && IsPlaying())
    movement_->Stop();
  else
    Run();
  ShowMotion();
}

void AnimalBehaviour::SwitchState(AnimationState state) {
  if (state == state_ || !movement_) return;
  if (IsSleeping()) PlayAnimation("WakeUp");
  End();
  state_ = state;
  timeInState_ = moved_ = moveTimer_ = 0;
  isStuck_ = false;
  movement_->Wander = false;
  Begin();
}

// --- States that all animals have

void AnimalBehaviour::Begin() {
  switch (state_) {
    case AnimationState::IDLE:
      return movement_->Stop();
    case AnimationState::LOOK:
      movement_->Stop();
      return PlayAnimation(
          m_LookAnimations[static_cast<size_t>(Random::Range(0, static_cast<int>(m_LookAnimations.size())))]);
    case AnimationState::SLEEP:
      return BeginSleep();
    case AnimationState::EMIGRATE:
      return movement_->RunTo(goal_);
    case AnimationState::DIE:
      goal_ = NatureController::Instance()->GetClosesEdge(movement_->Position());
      return movement_->RunTo(goal_);
    default:
      return movement_->MoveTo(GetPositionInRange(5));
  }
}

void AnimalBehaviour::Run() {
  switch (state_) {
    case AnimationState::IDLE:
      if (timeInState_ > idleTime_)
        SwitchState(Random::Value() > 0.5f ? AnimationState::LOOK : AnimationState::WALK);
      break;
    case AnimationState::LOOK:
      if (const Interest interest = GetPointOfInterest(); interest.reach > 0)
        movement_->LookAt(interest.at, 150 * Time::DeltaTime());
      if (!IsPlaying()) SwitchState(AnimationState::WALK);
      break;
    case AnimationState::SLEEP:
      return Sleep();
    case AnimationState::EMIGRATE:
    case AnimationState::DIE:
      return Leave();
    default:
      if (movement_->Finished()) SwitchState(AnimationState::IDLE);
  }
}

// To a new home; who doesn't find it leaves the map.
void AnimalBehaviour::EmigrateTo(Vector2 at, float radius) {
  goal_ = InWorld(at);
  goalRadius_ = radius;
  if (state_ == AnimationState::EMIGRATE)
    movement_->RunTo(goal_);
  else
    SwitchState(AnimationState::EMIGRATE);
}

void AnimalBehaviour::Leave() {
  movement_->Fatigue = MoveTowards(movement_->Fatigue, 1, Time::DeltaTime());
  movement_->UpdateTarget(goal_);
  const float away = MapDistance(movement_->Position(), goal_);
  const bool isLate = timeInState_ > 20;
  if (state_ == AnimationState::DIE) {
    if (isLate || away < 6 * AnimalGameObject::kCollisionRadius) animal_->RemoveMe();
  } else if (away < goalRadius_) {
    SwitchState(AnimationState::IDLE);
  } else if (isLate) {
    SwitchState(AnimationState::DIE);
  }
}

void AnimalBehaviour::OnFleeFrom(const Vector3&, float) { movement_->DoFleeFrom(); }

// Makes room for somebody who stands there.
void AnimalBehaviour::OnCollision(AnimalGameObject& other) {
  if (other.Mover().Speed() == 0 && (state_ == AnimationState::WALK || state_ == AnimationState::RUN))
    movement_->WalkTo(GetPositionInRange(1.5f));
}

// --- Home

void AnimalBehaviour::WatchHome() {
  if (!animal_->Home) return void(timeOutsideHome_ = 0);
  awayFromHome_ = Distance(OnMap(movement_->Position()), animal_->Home->Position);
  if (awayFromHome_ > animal_->Home->Radius)
    timeOutsideHome_ += Time::DeltaTime();
  else if (awayFromHome_ < 0.6f * animal_->Home->Radius)
    timeOutsideHome_ -= Time::DeltaTime();
}

Vector3 AnimalBehaviour::GetPositionInRange(float range) {
  Vector3 middle = movement_->Position();
  float radius = 15;
  if (const BioSphere* home = animal_->Home) {
    const bool goesHome = timeOutsideHome_ > m_MaxTimeOutHome || Random::Value() > m_OutsideHomeProbability;
    if (goesHome) middle = InWorld(home->Position);
    radius = goesHome ? home->Radius : m_MaxOutHomeDistance * home->Radius - awayFromHome_;
  }
  const float angle = Random::Range(0.0f, 2 * kPi),
              away = Random::Range(std::min(radius, radius - range), std::max(radius, radius - range));
  return NatureController::Instance()->PosSafe(middle + Vector3(std::sin(angle), 0, std::cos(angle)) * away,
                                               5 * AnimalGameObject::kCollisionRadius);
}

// --- Sleep

bool AnimalBehaviour::IsSleepingTime() const {
  const Ref<LightController>& light = LightController::Instance();
  return light &&
         std::find(m_SleepTimes.begin(), m_SleepTimes.end(), light->GetDayTime()) != m_SleepTimes.end() &&
         light->NormalizedTime() > sleepOffset_;
}

// At the foot of a tree, if there is one.
void AnimalBehaviour::BeginSleep() {
  sleeping_ = Sleeping::Goes;
  goal_ = movement_->Position();
  if (const TreeObjectInstance* tree = TreeController::Instance()->NearestTree(OnMap(goal_))) {
    const float angle = Random::Range(0.0f, 2 * kPi);
    goal_ = tree->Positions + Vector3(std::sin(angle), 0, std::cos(angle)) *
                                  (animal_->Radius() + tree->MasterObject().StemRadius + 0.5f);
  }
  MapDistance(goal_, movement_->Position()) > 10 ? movement_->RunTo(goal_) : movement_->WalkTo(goal_);
}

void AnimalBehaviour::Sleep() {
  if (sleeping_ == Sleeping::Goes) {
    if (!IsSleepingTime()) return SwitchState(AnimationState::IDLE);
    if (movement_->SwimingBlend() >= 1 && timeInState_ > 8) return SwitchState(AnimationState::WALK);
    if (!movement_->Finished() && MapDistance(movement_->Position(), goal_) > 3 * animal_->Radius() &&
        timeInState_ < 15)
      return;
    PlayAnimation("GoToSleep");
    sleeping_ = Sleeping::FallsAsleep;
  }
  movement_->Stop();
  if (const Interest child = GetPointOfInterest(); sleeping_ == Sleeping::FallsAsleep && child.reach > 0)
    movement_->LookAt(child.at, 110 * Time::DeltaTime());
  if (sleeping_ == Sleeping::FallsAsleep && !IsPlaying()) {
    sleeping_ = Sleeping::Sleeps;
    snores_ = Random::Value() < 0.4f;
  }
  if (sleeping_ != Sleeping::Sleeps || (wakeTimer_ -= Time::DeltaTime()) > 0) return;
  wakeTimer_ = Random::Range(0.8f, 1.6f);
  if (!IsSleepingTime()) SwitchState(AnimationState::IDLE);
}

void AnimalBehaviour::OnBreathIn() {
  if (IsSleeping() && snores_ && animal_->AnimateFx())
    Effects::Fire("Snore", animal_->PlaceOf("Mouth") + 0.2f * animal_->Owner().Forward());
}
void AnimalBehaviour::OnBreathOut() {
  if (IsSleeping() && snores_ && animal_->AnimateFx())
    Effects::Fire("Sleep", animal_->PlaceOf("ThinkBubble"));
}

// --- Motion

// The child, if it looks there, or those it lives with.
Interest AnimalBehaviour::GetPointOfInterest() const {
  constexpr float kReach = 7;
  const Vector3 child = CameraController::Instance()->MainCamera().Owner().Position();
  if (animal_->AnimateFx() && Distance(child, movement_->Position()) < kReach &&
      Dot(child - movement_->Position(), movement_->Forward()) > 0)
    return {child, kReach};
  if (movement_->Speed() < 0.5f && !movement_->FlockNeighbours.empty())
    return {movement_->FlockPosition() + Vector3(0, animal_->Radius(), 0), kReach};
  return {};
}

void AnimalBehaviour::SwitchAnimationComponent(bool toSimple) {
  active_ = toSimple ? m_SimpleAnimation : m_Animation;
  playing_.clear();
  // Under everything else: what no other clip moves goes back to where it belongs.
  if (Ref<engine::AnimationState> rest = active_->State("Rest")) rest->layer = -1;
  active_->Play("Rest");
}

void AnimalBehaviour::PlayAnimation(const std::string& clip, float fade) {
  StopAnimation();
  Ref<engine::AnimationState> state = active_ ? active_->State(clip) : nullptr;
  if (!state) return;
  playing_ = clip;
  state->layer = 1;
  state->SetTime(0);
  active_->CrossFade(clip, fade);
}
void AnimalBehaviour::StopAnimation() {
  if (IsPlaying()) active_->Blend(playing_, 0, 0.15f);
  playing_.clear();
}
bool AnimalBehaviour::IsPlaying() const {
  return active_ && !playing_.empty() && active_->IsPlaying(playing_);
}
float AnimalBehaviour::PlayedSeconds() const { return IsPlaying() ? active_->State(playing_)->Time() : 0; }

void AnimalBehaviour::SetAnimationBlend(const std::string& clip, float weight, float speed) {
  Ref<engine::AnimationState> state = active_ ? active_->State(clip) : nullptr;
  if (!state) return;
  state->speed = speed;
  if (weight < 0.01f) weight = 0;
  if (weight != (state->enabled ? state->weight : 0)) active_->Blend(clip, weight, 0);
}

void AnimalBehaviour::ShowMotion() {
  const float speed = std::max(movement_->Speed(), std::min(std::abs(movement_->TurnSpeed()) / 90, 1.0f) *
                                                       movement_->WalkSpeed() * 0.5f);
  const float land = 1 - movement_->SwimingBlend(), moves = Clamp01(speed / (0.6f * movement_->WalkSpeed()));
  const float runs = Clamp01((speed - 1.3f * movement_->WalkSpeed()) / (0.5f * movement_->RunSpeed()));
  walkBlend_ = land * moves * (1 - runs);
  runBlend_ = land * moves * runs;
  const bool sleeps = sleeping_ != Sleeping::Goes && state_ == AnimationState::SLEEP;
  SetAnimationBlend("Swim", 1 - land);
  SetAnimationBlend("Idle", sleeps ? 0 : land * (1 - moves));
  SetAnimationBlend("Sleep", sleeps ? land * (1 - moves) : 0);
  SetAnimationBlend("Walk", walkBlend_, 0.7f + 0.5f * speed / movement_->WalkSpeed());
  SetAnimationBlend("Run", runBlend_, 0.6f + 0.5f * speed / movement_->RunSpeed());
}

}  // namespace Wildmere
