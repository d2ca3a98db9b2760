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

static const TopFloorPlateManager& Manager() { return *TopFloor::Here().plateManager; }

// --- One plate

void TopFloorPlate::Fields(FieldVisitor& f) {
  f("hoveringRingPivot", hoveringRingPivot), f("hoveringRingRender", hoveringRingRender);
  f("haloSmallRenderer", haloSmallRenderer), f("haloBigRenderer", haloBigRenderer);
  f("plateTarget", plateTarget), f("plateObjectInfos", plateObjectInfos), f("notePitch", notePitch);
}

void TopFloorPlate::Setup() {
  collider_ = Get<Collider3D>();
  initScale_ = Owner().LocalScale();
  if (plateTarget == TopFloorPlateTarget::Player) return;
  eatingParticles_ =
      Instantiate(&TopFloor::Here().particlesHub->eatingParticlesTemplate->Owner())->Get<ParticleSystem>();
  particlesScale_ = eatingParticles_->Owner().LocalScale();
  eatingParticles_->Stop();
}

// Between waiting and having something the halos turn round where they are.
void TopFloorPlate::SetState(State state) {
  if (currState == state) return;
  prevState = std::exchange(currState, state);
  auto tracks = [](State one) {
    return one == State::WaitingForObject || one == State::ReceivedObjectAndWaitingForConsumption;
  };
  haloAnimTime = haloAnimTime >= 0 && tracks(prevState) && tracks(currState) ? 1 - haloAnimTime : 0;
}

ITopFloorPlateObject* TopFloorPlate::GetOverlappingReadyPlateObject() const {
  Ref<Collider3D> near[16];
  const int count = Physics3D::OverlapSphere(Owner().Position(), CAST_RADIUS, near);
  for (int i = 0; i < count; ++i)
    if (auto object = near[i]->Owner().Get<ITopFloorPlateObject>(); object && object->IsItemReady())
      return &*object;
  return nullptr;
}

void TopFloorPlate::Look() {
  plateObject_ = GetOverlappingReadyPlateObject();
  if (plateObject_) animateHover = false;
  SetState(plateObject_ ? State::ReceivedObjectAndWaitingForConsumption : State::WaitingForObject);
}

void TopFloorPlate::SetWaitingForObjects(bool isWaiting) {
  if (currState == State::Served) return;
  isWaiting ? Look() : SetState(State::None);
}

void TopFloorPlate::SetPlateObject(ITopFloorPlateObject& object) {
  animateHover = false;
  SetState(State::Served);
  plateObject_ = &object;
}

void TopFloorPlate::Tick() {
  const float seconds = Time::DeltaTime();
  if (currState == State::WaitingForObject || currState == State::ReceivedObjectAndWaitingForConsumption)
    Look();
  if (currState == State::None) plateObject_ = nullptr;
  Scale(seconds);
  Glow(seconds);
  ColourRing(seconds);
}

void TopFloorPlate::Scale(float seconds) {
  const bool accepted = plateObject_ && currState == State::ReceivedObjectAndWaitingForConsumption;
  acceptTime = Clamp01(acceptTime + (accepted ? 1 : -1) * seconds / ACCEPT_SCALE_TIME);
  const bool touched =
      std::ranges::any_of(touches_, [this](const Ref<STTouch>& touch) { return IsHittingPlate(*touch); });
  const bool hovers = !plateObject_ && (touched || animateHover);
  hovertime = Clamp01(hovertime + (hovers ? 1 : -1) * seconds / HOVER_TIME);
  if (hovertime >= 1) animateHover = false;
  Vector3 factor(1, 1, 1);
  if (acceptTime > 0)
    factor = Manager().acceptScale.Evaluate(acceptTime);
  else if (hovertime > 0 && !plateObject_)
    factor = Manager().hoverScale.Evaluate(hovertime);
  Owner().SetLocalScale({initScale_.x * factor.x, initScale_.y * factor.y, initScale_.z * factor.z});
}

// --- Its light

void TopFloorPlate::ShowHalos(const Color& small, const Color& big) {
  haloSmallRenderer->SetColor(small);
  haloBigRenderer->SetColor(big);
  haloSmallRenderer->SetEnabled(small.a > 0);
  haloBigRenderer->SetEnabled(big.a > 0);
}

void TopFloorPlate::Glow(float seconds) {
  if (introHaloAnimTime >= 0) {
    const TopFloorPlateManager::HaloGradiants& intro = Manager().intro;
    introHaloAnimTime += seconds / intro.time;
    ShowHalos(intro.gradiant(intro.small(introHaloAnimTime)), intro.gradiant(intro.big(introHaloAnimTime)));
    if (introHaloAnimTime > 1) introHaloAnimTime = -1;
  } else if (haloAnimTime >= 0) {
    GlowFromStateToState(seconds);
  } else if (currState == State::None) {
    ShowHalos(Manager().inActive, Manager().inActive);
  }
}

void TopFloorPlate::GlowFromStateToState(float seconds) {
  using Hub = TopFloorAudioHub;
  const TopFloorPlateManager& all = Manager();
  auto has = [](State state) {
    return state == State::ReceivedObjectAndWaitingForConsumption || state == State::Served;
  };
  auto isOver = [](State state) { return state == State::None || state == State::Consuming; };
  const TopFloorPlateManager::HaloGradiants* set = nullptr;
  AudioManager::Effect Hub::*sound = nullptr;
  float pitch = Toolkit::kOwnPitch;
  bool backwards = false;
  if (prevState == State::None && currState == State::WaitingForObject) {
    set = &all.inActiveToWaiting;
  } else if (prevState == State::None && has(currState)) {
    set = &all.inActiveToAccepted;
    sound = &Hub::plate_activateDueToWaitingForObjectPlacementEffect;
  } else if (prevState == State::WaitingForObject && isOver(currState)) {
    set = &all.waitingToInActive;
  } else if (prevState == State::WaitingForObject && has(currState)) {
    set = &all.waitingToAccepted;
    sound = &Hub::plate_activateDueToObjectPlacementEffect;
  } else if (has(prevState) && isOver(currState)) {
    set = &all.acceptedToInActive;
    sound = &Hub::plate_activateDueToWaitingForObjectPlacementEffect;
    pitch = Utils::ComputeNotePitch(-2);
  } else if (has(prevState) && currState == State::WaitingForObject) {
    set = &all.waitingToAccepted;
    sound = &Hub::plate_deactivateDueToObjectRemovalEffect;
    backwards = true;
  }
  if (!set) {
    haloAnimTime = -1;
    return;
  }
  if (haloAnimTime == 0 && sound)
    AudioManager::PlayEffect(Sound(sound), Owner().Position(), AudioManager::kOwnVolume, pitch);
  haloAnimTime = std::min(1.0f, haloAnimTime + seconds / set->time);
  const float at = backwards ? 1 - haloAnimTime : haloAnimTime;
  ShowHalos(set->gradiant(set->small(at)), set->gradiant(set->big(at)));
  if (haloAnimTime >= 1) haloAnimTime = -1;
}

void TopFloorPlate::PlateLanding() {
  introHaloAnimTime = 0;
  ringInAir = false;
}

void TopFloorPlate::PlateLifting(bool skipAnimation) {
  ringInAir = true;
  if (skipAnimation) ringColorTime = 1;
}

void TopFloorPlate::ColourRing(float seconds) {
  const TopFloorPlateManager::RingGradiant& look = Manager().floatingRing;
  ringColorTime = Clamp01(ringColorTime + (ringInAir ? 1 : -1) * seconds / look.time);
  hoveringRingRender->OwnMaterial().SetMainColor(look.gradiant(look.animation(ringColorTime)));
}

// --- Fingers

bool TopFloorPlate::IsHittingPlate(const STTouch& touch) const {
  const Vector3 at = touch.ScreenPositionOnPlane(Plane(Owner().Up(), Owner().Position()));
  return Distance(collider_->ClosestPoint(at), at) < TOUCH_DISTANCE;
}

void TopFloorPlate::OnTouch(const Toolkit::TouchList& touches) {
  auto play = [this](const AudioManager::Effect& effect, const STTouch& touch) {
    if (!plateObject_)
      AudioManager::PlayEffect(effect, &touch, AudioManager::kOwnVolume,
                               Utils::ComputeNotePitch(static_cast<float>(notePitch)));
  };
  for (STTouch* touch : touches)
    if (touch->State == STTouchState::Press && !touch->Used && IsHittingPlate(*touch)) {
      touches_.push_back(touch);
      play(Sound(&TopFloorAudioHub::plate_touchPressEffect), *touch);
    }
  std::erase_if(touches_, [&](const Ref<STTouch>& touch) {
    if (!touch->Ended()) return false;
    play(Sound(&TopFloorAudioHub::plate_touchReleaseEffect), *touch);
    animateHover |= touch->Tapped();
    return true;
  });
}

// --- The meal

void TopFloorPlate::StartEndSequence() {
  SetState(State::Consuming);
  if (!plateObject_) plateObject_ = GetOverlappingReadyPlateObject();
  if (plateObject_) particlesTarget_ = &plateObject_->GetAnimatedTransform();
}

void TopFloorPlate::StartEating() {
  if (!plateObject_) return;
  const auto fitting =
      std::ranges::find(plateObjectInfos, plateObject_->GetPlateObjectType(), &PlateObjectInfo::objectType);
  const PlateObjectInfo& info = fitting == plateObjectInfos.end() ? plateObjectInfos.at(0) : *fitting;
  plateObject_->StartConsuming(*info.eatingPivot, plateTarget != TopFloorPlateTarget::Player);
  if (!eatingParticles_) return;
  particlesEndTimer = -1;
  eatingParticles_->Owner().SetLocalScale(particlesScale_ * plateObject_->GetEatingParticlesScale());
  eatingParticles_->Owner().SetPosition(particlesTarget_->Position());
  eatingParticles_->Play();
}

void TopFloorPlate::StopEndSequence() {
  static constexpr float kParticlesGoOn = 2.5f;
  if (plateObject_) plateObject_->StopConsuming();
  particlesEndTimer = kParticlesGoOn;
}

void TopFloorPlate::LateTick() {
  if (!eatingParticles_ || !eatingParticles_->IsPlaying()) return;
  if (particlesTarget_) eatingParticles_->Owner().SetPosition(particlesTarget_->Position());
  if (particlesEndTimer >= 0 && (particlesEndTimer -= Time::DeltaTime()) < 0) eatingParticles_->Stop();
}

// --- All of them

void TopFloorPlateManager::Fields(FieldVisitor& f) {
  f("plates", plates), f("acceptScale", acceptScale), f("hoverScale", hoverScale);
  f("floatingRing", floatingRing), f("inActive", inActive), f("intro", intro);
  f("inActiveToWaiting", inActiveToWaiting), f("inActiveToAccepted", inActiveToAccepted);
  f("waitingToAccepted", waitingToAccepted), f("acceptedToInActive", acceptedToInActive);
  f("waitingToInActive", waitingToInActive);
}

void TopFloorPlateManager::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorPlateManager::OnTouch},
                                                     STTouchPriority::PLAYER - 1);
}

void TopFloorPlateManager::Tick() { readyTime = AreAllPlatesReady() ? readyTime + Time::DeltaTime() : 0; }

Ref<TopFloorPlate> TopFloorPlateManager::GetPlate(TopFloorPlateTarget target) const {
  const auto found = std::ranges::find_if(
      plates, [=](const Ref<TopFloorPlate>& plate) { return plate->plateTarget == target; });
  return found == plates.end() ? nullptr : *found;
}

int TopFloorPlateManager::GetNumberOfReadyPlates() const {
  return static_cast<int>(std::ranges::count_if(
      plates, [](const Ref<TopFloorPlate>& plate) { return plate->ItemReadyAndDown(); }));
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
