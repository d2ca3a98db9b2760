#include "modules/Creakhall/topfloor/ConsumableEndSequence.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/house/STTouchPriority.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/utils/Utils.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace Creakhall {

void TopFloorConsumableEndSequence::Fields(FieldVisitor& f) {
  f("graphicsPivot", graphicsPivot), f("eyesPivot", eyesPivot), f("eatingMeshFilter", eatingMeshFilter);
  f("biteMeshes", biteMeshes), f("raiseCurve", raiseCurve);
  f("biteScaleCurve", biteScaleCurve), f("disappearScaleCurve", disappearScaleCurve);
  f("biteInterval", biteInterval), f("eyesSink", eyesSink),
      f("travellersStartGoingUpDelay", travellersStartGoingUpDelay);
}

void TopFloorConsumableEndSequence::Setup() {
  collider_ = trans->Get<Collider3D>();
  restPosition_ = graphicsPivot->LocalPosition();
  restScale_ = graphicsPivot->LocalScale();
  if (eyesPivot) eyesRest_ = eyesPivot->LocalPosition();
  if (eatingMeshFilter) wholeMesh_ = eatingMeshFilter->SharedMesh();
}

void TopFloorConsumableEndSequence::StartConsumptionRitual(SceneObject& eatingPivot, bool autoConsume) {
  pivot_ = &eatingPivot;
  auto_ = autoConsume;
  _state = State::Eating;
  from_ = trans->Position();
  fromRotation_ = trans->Rotation();
  raiseTime_ = auto_ ? -travellersStartGoingUpDelay : 0;
  bites_ = 0;
  biteTime_ = 1;
  speed_ = Random::Range(0.85f, 1.15f);
  nextBite_ = raiseCurve.Duration() + Random::Range(0.1f, 0.4f);
  if (!auto_)
    RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorConsumableEndSequence::OnTouch},
                                              STTouchPriority::PLAYER + 10);
}

void TopFloorConsumableEndSequence::StopConsumptionRitual() {
  if (_state != State::Eating) return;
  _state = State::Disappearing;
  disappearTime_ = -Random::Range(0.0f, 0.2f);
  if (!auto_ && !IsGone())
    AudioManager::PlayEffect(Sound(&TopFloorAudioHub::eating_lastBiteEffect), trans->Position());
}

void TopFloorConsumableEndSequence::Reset() {
  if (!auto_ && RoradeVoriz::Instance())
    RoradeVoriz::Instance()->RemoveTouchDelegate({this, &TopFloorConsumableEndSequence::OnTouch});
  _state = State::None;
  auto_ = true;
  touch_ = nullptr;
  bites_ = 0;
  if (eyesPivot) eyesPivot->SetLocalPosition(eyesRest_);
  graphicsPivot->SetActive(true);
  graphicsPivot->SetLocalPosition(restPosition_);
  graphicsPivot->SetLocalRotation({});
  graphicsPivot->SetLocalScale(restScale_);
  if (eatingMeshFilter) eatingMeshFilter->SetSharedMesh(wholeMesh_);
}

void TopFloorConsumableEndSequence::OnTouch(const Toolkit::TouchList& touches) {
  if (touch_ && touch_->State == Toolkit::STTouchState::Release) touch_ = nullptr;
  if (_state != State::Eating || raiseTime_ < 0.5f * raiseCurve.Duration()) return;
  const Bounds bounds = collider_->GetBounds();
  STTouch* touch = RoradeVoriz::FilterTouch(touches, Toolkit::STTouchState::Press, [&](const STTouch& t) {
    return bounds.SqrDistance(TouchAtZ(t, bounds.center.z)) < 1;
  });
  if (touch) {
    touch->Used = true;
    touch_ = touch;
    Bite();
  }
}

void TopFloorConsumableEndSequence::Bite() {
  if (IsGone()) return;
  ++bites_;
  biteTime_ = 0;
  _hasEaten = true;
  AudioManager::PlayEffect(auto_ ? Sound(&TopFloorAudioHub::eating_travellerEffect)
                                 : Sound(&TopFloorAudioHub::eating_playerEffect),
                           trans->Position());
  TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->biteParticles, graphicsPivot->Position());
  ShowBites();
}

void TopFloorConsumableEndSequence::ShowBites() {
  if (biteMeshes.empty()) return;
  if (IsGone()) {
    graphicsPivot->SetActive(false);
    return;
  }
  eatingMeshFilter->SetSharedMesh(biteMeshes[static_cast<size_t>(bites_ - 1)]);
  if (eyesPivot)
    eyesPivot->SetLocalPosition(
        eyesRest_ -
        Vector3(0, eyesSink * static_cast<float>(bites_) / static_cast<float>(biteMeshes.size()), 0));
}

void TopFloorConsumableEndSequence::LateTick() {
  if (_state == State::None) return;
  const float seconds = Time::DeltaTime(), now = static_cast<float>(Time::Now());
  raiseTime_ += seconds;
  biteTime_ += seconds;
  const float share = raiseCurve(raiseTime_);
  const Vector3 way = pivot_->Position() - from_;
  trans->SetPosition(from_ + Vector3(way.x * share * share, way.y * share, way.z * share * share));
  trans->SetRotation(Slerp(fromRotation_, pivot_->Rotation(), Clamp01(share)));
  if (auto_ && _state == State::Eating && raiseTime_ * speed_ > nextBite_) {
    nextBite_ += biteInterval;
    Bite();
  }
  if (touch_ && _state == State::Eating && !biteMeshes.empty() && biteTime_ > biteScaleCurve.Duration())
    Bite();  // who keeps the finger down keeps eating
  graphicsPivot->SetLocalPosition(restPosition_ +
                                  Vector3(0, 0.08f * std::sin(now * 2.4f + speed_ * 9) * Clamp01(share), 0));
  graphicsPivot->SetLocalEulerAngles(
      {0, 12 * std::sin(now * 1.7f + speed_ * 5) * Clamp01(share), 6 * std::sin(now * 3 + speed_)});
  const float squash = biteScaleCurve(biteTime_);
  Vector3 scale{restScale_.x * (1 - squash), restScale_.y * (1 + squash), restScale_.z * (1 - squash)};
  if (_state == State::Disappearing) {
    disappearTime_ += seconds;
    scale = scale * disappearScaleCurve(std::max(0.0f, disappearTime_));
    if (disappearTime_ > disappearScaleCurve.Duration()) graphicsPivot->SetActive(false);
  }
  graphicsPivot->SetLocalScale(scale);
}

}  // namespace Creakhall
