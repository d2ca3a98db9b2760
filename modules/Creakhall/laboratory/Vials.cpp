#include "modules/Creakhall/laboratory/Vials.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

using namespace engine;

namespace Creakhall {

void Vial::Fields(FieldVisitor& f) {
  LabThing::Fields(f);
  f("liquid", liquid), f("spillPivot", spillPivot), f("stream", stream), f("pourSpeed", pourSpeed);
}

void Vial::Restart(VialSpawner& spawner) {
  vialSpawner = &spawner;
  amount_ = Flask::kShareOfItem;
  _hasMixed = _hasPoured = _isPouring = false;
  _rigidbody->SetVelocity({});
  _rigidbody->SetAngularVelocity({});
  _rigidbody->SetDrag(0.5f);
  _rigidbody->SetAngularDrag(0.8f);
}

void Vial::OnDragStart(const Vector3& dragPosition, ObjectDragger& dragger) {
  LabThing::OnDragStart(dragPosition, dragger);
  _draggingPos = dragPosition;
  if (vialSpawner) vialSpawner->DettachVial();
  vialSpawner = nullptr;
  _dragedFromContainer = true;
}

void Vial::OnDragUpdate(const Vector3& dragPosition, ObjectDragger& dragger) {
  LabThing::OnDragUpdate(dragPosition, dragger);
  _draggingPos = dragPosition;
}

// --- Over the flask

// The nearer the opening, the more upside down.
void Vial::TurnOver() {
  const Vector3 opening = TheFlask().GetOpening();
  const float radius = TheFlask().OpeningRadius();
  const float away = std::hypot(_draggingPos.x - opening.x, _draggingPos.z - opening.z);
  const float share = 1 - SmoothStep(0, 1, Clamp01(away / (2.4f * radius)));
  const float side = _draggingPos.x < opening.x ? -1 : 1;
  const bool isAbove = Owner().Position().y > opening.y;
  const Quaternion goal = Quaternion::AngleAxis(isAbove ? 172 * share * side : 0, {0, 0, 1});
  _rigidbody->MoveRotation(Slerp(_rigidbody->Rotation(), goal, Clamp01(20 * Time::FixedDeltaTime())));
}

void Vial::FixedTick() {
  const bool canPour = amount_ > 0 && TheFlask().CanBeFilled();
  if (IsDragged()) {
    TurnOver();
    const bool isOver = canPour && TheFlask().IsOverOpening(spillPivot->Position(), 1.6f);
    if (isOver && Owner().Up().y < 0) {
      if (!std::exchange(_hasMixed, true)) TheFlask().MixItem(mixItem);
      _hasPoured = true;
    }
  }
  _isPouring = _hasPoured && canPour;
  if (_isPouring) Pour();
}

void Vial::Pour() {
  const float poured = std::min(amount_, pourSpeed * Time::FixedDeltaTime());
  amount_ -= poured;
  TheFlask().Fill(poured, mixItem.color);
}

void Vial::Tick() {
  LabThing::Tick();
  liquid->SetLocalScale({1, std::max(0.01f, amount_ / Flask::kShareOfItem), 1});
  if (stream->IsEmitting() != _isPouring) {
    stream->main.startColor = mixItem.color;
    _isPouring ? stream->Play() : stream->Stop();
  }
  if (Owner().Position().y < Laboratory::Here().floorTransform->Position().y - 3) Disappear();
}

// --- Away

void Vial::OnContactBegin(const Contact3D& contact) {
  const float speed = contact.relativeVelocity.Length();
  const bool isSafe = _dragedFromContainer && _dragedFromContainerTime < INVULNERABLE_TIME &&
                      contact.other == Laboratory::Here().vialHolderCillider;
  if (!vialSpawner && !IsDragged() && !isSafe && speed > 3) return Disappear();
  PlayCollision(speed);
}

void Vial::Disappear() {
  AudioManager::PlayEffect(breakEffect, Owner().Position());
  Laboratory::Here().particleEffects->Play("Splash", Owner().Position(),
                                           Lerp({1, 1, 1, 1}, mixItem.color, amount_ / Flask::kShareOfItem));
  stream->Stop();
  Laboratory::Here().vialManager->Recycle(*this);
}

// --- All of them

Vial& VialManager::Get(SceneObject& vialTemplate) {
  std::unique_ptr<Pool>& pool = pools_[&vialTemplate];
  if (!pool)
    pool = std::make_unique<Pool>(1, [&vialTemplate] {
      const Ref<SceneObject> one = Instantiate(&vialTemplate);
      one->SetActive(false);
      return &*one->Get<Vial>();
    });
  Vial& vial = pool->GetRetainedReusable();
  vial.Owner().SetActive(true);
  _vials.emplace_back(&vial);
  if (_vials.size() > kMostVials) {
    const auto oldest = std::ranges::find_if(_vials, [](const Ref<Vial>& one) { return one->IsFree(); });
    if (oldest != _vials.end() && *oldest != &vial) Ref<Vial>(*oldest)->Disappear();
  }
  return vial;
}

void VialManager::Recycle(Vial& vial) {
  std::erase(_vials, &vial);
  for (const auto& [from, pool] : pools_) pool->ForceRecycle(vial);
}

void VialManager::ResetMixing() const {
  for (const Ref<Vial>& vial : _vials) vial->ResetMixing();
}

// --- Arms

void VialSpawner::Fields(FieldVisitor& f) {
  LabBaseIngredientContainer::Fields(f);
  f("joint", joint), f("arm", arm), f("support", support), f("door", door), f("vialTemplate", vialTemplate);
  f("inOutCurve", inOutCurve), f("doorOpenCurve", doorOpenCurve), f("doorCloseCurve", doorCloseCurve);
}

void VialSpawner::Setup() {
  LabBaseIngredientContainer::Setup();
  _outPosition = arm->LocalPosition();
  _inPosition = _outPosition + Vector3(0, 1.6f, 0);
  if (door) _doorOriginalLocalPosition = door->LocalPosition();
}

void VialSpawner::SetState(State state) {
  _state = state;
  _stateTime = 0;
}

void VialSpawner::HangNew() {
  vial = &Laboratory::Here().vialManager->Get(*vialTemplate);
  vial->Owner().SetParent(nullptr);
  vial->Owner().SetLocalScale(1);
  vial->Owner().SetPosition(joint->Owner().Position() - Vector3(0, 0.62f, 0));
  vial->Owner().SetRotation({});
  vial->Restart(*this);
  vial->Body().SetDetectCollisions(false);
  joint->SetConnectedBody(&vial->Body());
  support->objectToFollow = &vial->Owner();
}

void VialSpawner::DettachVial() {
  joint->SetConnectedBody(nullptr);
  support->objectToFollow = nullptr;
  vial = nullptr;
  SetState(State::GoingIn);
}

void VialSpawner::Explode(float strength) {
  if (_state != State::Idle || !vial) return;
  const float push = strength * Random::Range(4.0f, 12.0f) * (Random::Value() < 0.5f ? -1 : 1);
  vial->Body().SetAngularVelocity(vial->Body().AngularVelocity() + Vector3(0, 0, push));
}

void VialSpawner::Tick() {
  LabBaseIngredientContainer::Tick();
  if (!IsThere()) return;
  const float length = inOutCurve.Duration();
  _stateTime += Time::DeltaTime();
  if (_state == State::Idle) {
    if (!vial) SetState(State::GoingIn);
    return;
  }
  const bool goesIn = _state == State::GoingIn;
  const float share = inOutCurve(_stateTime);
  arm->SetLocalPosition(Lerp(_outPosition, _inPosition, goesIn ? share : 1 - share));
  arm->SetLocalEulerAngles({0, 0, 2 * (goesIn ? share : 1 - share)});
  if (door) {
    const Vector2 way = (goesIn ? doorCloseCurve : doorOpenCurve).Evaluate(_stateTime / length);
    door->SetLocalPosition(_doorOriginalLocalPosition + Vector3(0, way.y, way.x));
  }
  if (_stateTime <= length) return;
  if (goesIn)
    HangNew();
  else
    vial->Body().SetDetectCollisions(true);
  SetState(goesIn ? State::GoingOut : State::Idle);
}

}  // namespace Creakhall
