#include "modules/Creakhall/topfloor/Plates.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/house/STTouchPriority.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/utils/Utils.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouchState;

namespace Creakhall {

// --- One plate

void TopFloorPlate::Fields(FieldVisitor& f) {
  f("hoveringRingPivot", hoveringRingPivot), f("eatingPivot", eatingPivot), f("haloRenderer", haloRenderer);
  f("waitingColor", waitingColor);
  f("acceptedColor", acceptedColor), f("acceptScale", acceptScale), f("ringHeightCurve", ringHeightCurve);
  f("notePitch", notePitch), f("autoConsume", autoConsume);
}

void TopFloorPlate::Setup() {
  collider_ = Get<Collider3D>();
  initScale_ = Owner().LocalScale();
  if (!autoConsume) return;
  eatingParticles_ =
      Instantiate(&TopFloor::Here().particlesHub->eatingParticlesTemplate->Owner())->Get<ParticleSystem>();
  eatingParticles_->Stop();
}

void TopFloorPlate::SetState(State state) {
  const State before = std::exchange(currState, state);
  if (before == state) return;
  auto play = [this](AudioManager::Effect TopFloorAudioHub::*effect, float pitch = 1) {
    AudioManager::PlayEffect(Sound(effect), Owner().Position(), AudioManager::kOwnVolume, pitch);
  };
  const bool hadIt = before == State::ReceivedObject || before == State::Served,
             hasIt = state == State::ReceivedObject || state == State::Served;
  if (hasIt && !hadIt) {
    acceptTime = 0;
    play(before == State::WaitingForObject
             ? &TopFloorAudioHub::plate_activateDueToObjectPlacementEffect
             : &TopFloorAudioHub::plate_activateDueToWaitingForObjectPlacementEffect);
  } else if (hadIt && state == State::WaitingForObject)
    play(&TopFloorAudioHub::plate_deactivateDueToObjectRemovalEffect);
  else if (hadIt && !hasIt)
    play(&TopFloorAudioHub::plate_activateDueToWaitingForObjectPlacementEffect, Utils::ComputeNotePitch(-2));
}

void TopFloorPlate::SetWaitingForObjects(bool isWaiting) {
  if (currState == State::Served) return;
  SetState(isWaiting ? State::WaitingForObject : State::None);
  if (!isWaiting) _plateObject = nullptr;
}

void TopFloorPlate::SetPlateObject(ITopFloorPlateObject& object) {
  _plateObject = &object;
  SetState(State::Served);
}

// Whether something that can be eaten lies here.
void TopFloorPlate::Look() {
  Ref<Collider3D> near[8];
  const int count = Physics3D::OverlapSphere(Owner().Position(), 1, near);
  _plateObject = nullptr;
  for (int i = 0; i < count && !_plateObject; ++i)
    if (auto object = near[i]->Owner().Get<ITopFloorPlateObject>(); object && object->IsItemReady())
      _plateObject = &*object;
  SetState(_plateObject ? State::ReceivedObject : State::WaitingForObject);
}

void TopFloorPlate::Tick() {
  const float seconds = Time::DeltaTime();
  if (currState == State::WaitingForObject || currState == State::ReceivedObject) Look();
  acceptTime += seconds;
  pressTime_ += seconds;
  const bool full = currState == State::ReceivedObject || currState == State::Served;
  Owner().SetLocalScale(initScale_ *
                        (full ? acceptScale(acceptTime)
                              : acceptScale(pressTime_) * (pressTime_ > 0.4f ? 1 / acceptScale(0.4f) : 1)));
  Glow(seconds);
  MoveRing(seconds);
}

void TopFloorPlate::Glow(float seconds) {
  const float breath = 0.75f + 0.25f * std::sin(static_cast<float>(Time::Now()) * 4);
  const bool full = currState == State::ReceivedObject || currState == State::Served,
             waits = currState == State::WaitingForObject;
  const Color wanted = full    ? acceptedColor
                       : waits ? waitingColor.WithAlpha(waitingColor.a * breath)
                               : halo_.WithAlpha(0);
  halo_ = Lerp(halo_, wanted, 6 * seconds);
  haloRenderer->SetColor(halo_);
  haloRenderer->SetEnabled(halo_.a > 0.01f);
}

void TopFloorPlate::SetRingInAir(bool inAir) {
  if (std::exchange(ringInAir, inAir) && !inAir) {
    pressTime_ = 0;
    AudioManager::PlayEffect(Sound(&TopFloorAudioHub::plate_touchPressEffect), Owner().Position(),
                             AudioManager::kOwnVolume,
                             Utils::ComputeNotePitch(static_cast<float>(notePitch)));
  }
}

void TopFloorPlate::MoveRing(float seconds) {
  ringTime_ = MoveTowards(ringTime_, ringInAir ? 1 : 0, seconds * (ringInAir ? 1.5f : 5));
  hoveringRingPivot->SetLocalPosition({0, ringHeightCurve(ringTime_), 0});
  hoveringRingPivot->Rotate({0, (20 + 90 * ringTime_) * seconds, 0});
}

// --- Fingers

bool TopFloorPlate::IsHittingPlate(const STTouch& touch) const {
  const Vector3 at = touch.ScreenPositionOnPlane(Plane({0, 1, 0}, Owner().Position()));
  return Distance(collider_->ClosestPoint(at), at) < 0.3f;
}

void TopFloorPlate::OnTouch(const Toolkit::TouchList& touches) {
  const float pitch = Utils::ComputeNotePitch(static_cast<float>(notePitch));
  for (STTouch* touch : touches)
    if (touch->State == STTouchState::Press && !touch->Used && IsHittingPlate(*touch)) {
      touches_.push_back(touch);
      if (!_plateObject) {
        pressTime_ = 0;
        AudioManager::PlayEffect(Sound(&TopFloorAudioHub::plate_touchPressEffect), touch,
                                 AudioManager::kOwnVolume, pitch);
      }
    }
  std::erase_if(touches_, [&](const Ref<STTouch>& touch) {
    if (touch->Ended() && !_plateObject)
      AudioManager::PlayEffect(Sound(&TopFloorAudioHub::plate_touchReleaseEffect), &*touch,
                               AudioManager::kOwnVolume, pitch);
    return touch->Ended();
  });
}

// --- The meal

void TopFloorPlate::StartEating() {
  if (!_plateObject) return;
  _plateObject->StartConsuming(*eatingPivot, autoConsume);
  if (!eatingParticles_) return;
  eatingParticles_->Owner().SetParent(&_plateObject->GetAnimatedTransform(), KeepPose::kLocal);
  eatingParticles_->Owner().SetLocalPosition({});
  eatingParticles_->Play();
}

void TopFloorPlate::StopEndSequence() {
  if (_plateObject) _plateObject->StopConsuming();
  if (eatingParticles_) {
    eatingParticles_->Stop();
    eatingParticles_->Owner().SetParent(nullptr);
  }
  _plateObject = nullptr;
  SetState(State::None);
}

// --- All of them

void TopFloorPlateManager::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorPlateManager::OnTouch},
                                                     STTouchPriority::PLAYER - 1);
}

void TopFloorPlateManager::Tick() {
  readyTime =
      std::ranges::all_of(plates, [](const Ref<TopFloorPlate>& plate) { return plate->ItemReadyAndDown(); })
          ? readyTime + Time::DeltaTime()
          : 0;
}

Vector3 TopFloorPlateManager::GetPlateAt(const Vector3& position, float radius) const {
  for (const Ref<TopFloorPlate>& plate : plates) {
    const Bounds bounds = plate->GetBounds();
    if (Utils::XZDistance(position, bounds.center) < bounds.extents.Length() * 0.5f + radius)
      return {position.x, bounds.Max().y, position.z};
  }
  return position;
}

}  // namespace Creakhall
