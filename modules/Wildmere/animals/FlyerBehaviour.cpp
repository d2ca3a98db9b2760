#include "modules/Wildmere/animals/FlyerBehaviour.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void FlyerBehaviour::Fields(FieldVisitor& f) {
  AnimalBehaviour::Fields(f);
  f("m_FlyingHeightInterval", m_FlyingHeightInterval), f("m_PeckInterval", m_PeckInterval),
      f("m_GlideInterval", m_GlideInterval);
  f("m_FlyToTreeProbability", m_FlyToTreeProbability), f("m_PeckAnimations", m_PeckAnimations);
}

void FlyerBehaviour::OnStart() {
  flyingHeight_ = Random::Range(m_FlyingHeightInterval.x, m_FlyingHeightInterval.y);
  AnimalBehaviour::OnStart();
  Mover().IsFlying = true;
  Mover().StandingAltitude = flyingHeight_;
  if (State() != AnimationState::DIE) SwitchState(AnimationState::RUN);
}

// --- Trees

void FlyerBehaviour::LeaveTree() {
  if (targetTree_) targetTree_->UnsubscribeBirdInterest(*this);
  targetTree_ = nullptr;
  flyingState_ = FlyingState::FLYING;
}

void FlyerBehaviour::FlyToNearestTree() {
  LeaveTree();
  TreeObjectInstance* tree = TreeController::Instance()->NearestTree(OnMap(Mover().Position()), true);
  perch_ = tree ? tree->SubscribeBirdInterest(*this) : -1;
  if (perch_ < 0) return FlyAround();
  targetTree_ = tree;
  flyingState_ = FlyingState::FLYING_IN;
  Mover().RunTo(Perch());
}

void FlyerBehaviour::FlyAround() { Mover().RunTo(GetPositionInRange(4)); }

void FlyerBehaviour::FlyOffTree() {
  const Vector3 away = targetTree_ ? Mover().Position() - targetTree_->Positions : Mover().Forward();
  LeaveTree();
  StopAnimation();
  Mover().StandingAltitude = flyingHeight_;
  if (State() == AnimationState::IDLE) SwitchState(AnimationState::RUN);
  Mover().RunTo(Mover().Position() + Vector3(away.x, 0, away.z).Normalized() * 7);
  Animal().Play(Animal().Audio().FlyOff);
}

// --- What it does

void FlyerBehaviour::Begin() {
  if (State() == AnimationState::IDLE && flyingState_ == FlyingState::PECKING) return Mover().Stop();
  if (State() == AnimationState::EMIGRATE || State() == AnimationState::DIE) {
    LeaveTree();
    Mover().StandingAltitude = flyingHeight_;
    return AnimalBehaviour::Begin();
  }
  FlyAround();
}

void FlyerBehaviour::Run() {
  if (State() == AnimationState::EMIGRATE || State() == AnimationState::DIE) return AnimalBehaviour::Run();
  switch (flyingState_) {
    case FlyingState::FLYING:
      return Fly();
    case FlyingState::FLYING_IN:
      return Land();
    case FlyingState::PECKING:
      return Peck();
  }
}

void FlyerBehaviour::Fly() {
  Mover().StandingAltitude = flyingHeight_;
  if ((timer_ -= Time::DeltaTime()) < 0 && !IsPlaying()) {
    timer_ = Random::Range(m_GlideInterval.x, m_GlideInterval.y);
    PlayAnimation("Glide", 0.3f);
  }
  if (MapDistance(Mover().Position(), Mover().Target()) > 3) return;
  if (Random::Value() < m_FlyToTreeProbability)
    FlyToNearestTree();
  else
    FlyAround();
}

// Down to the perch, slower at the end.
void FlyerBehaviour::Land() {
  const Vector3 perch = Perch(), here = Mover().Position();
  const float away = MapDistance(perch, here),
              ground = std::max(WildmereLib::GetDepth(OnMap(here)),
                                NatureController::Instance()->WaterLevel() - 0.5f);
  Mover().StandingAltitude = perch.y - ground + Clamp01((away - 2) / 4) * 2;
  Mover().UpdateTarget(perch);
  if (away < 1.5f) Mover().SlideTo(perch, 2.5f * Time::DeltaTime());
  if (away > 0.15f) return;
  flyingState_ = FlyingState::PECKING;
  perchTime_ = timer_ = 0;
  stay_ = Random::Range(5.0f, 12.0f);
  SwitchState(AnimationState::IDLE);
}

void FlyerBehaviour::Peck() {
  const Vector3 perch = Perch();
  Mover().StandingAltitude = perch.y - std::max(WildmereLib::GetDepth(OnMap(perch)),
                                                NatureController::Instance()->WaterLevel() - 0.5f);
  Mover().SlideTo(perch, 2 * Time::DeltaTime());
  perchTime_ += Time::DeltaTime();
  if (IsPlaying() || (timer_ -= Time::DeltaTime()) > 0) return;
  if (perchTime_ > stay_) return FlyOffTree();
  timer_ = Random::Range(m_PeckInterval.x, m_PeckInterval.y);
  PlayAnimation(
      m_PeckAnimations[static_cast<size_t>(Random::Range(0, static_cast<int>(m_PeckAnimations.size())))]);
}

void FlyerBehaviour::ShowMotion() {
  const bool sits = flyingState_ == FlyingState::PECKING;
  SetAnimationBlend("Idle", sits ? 1 : 0);
  SetAnimationBlend("Fly", sits ? 0 : 1);
}

}  // namespace Wildmere
