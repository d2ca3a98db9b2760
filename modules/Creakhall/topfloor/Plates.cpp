/*
 * Runs the plates that wait for objects, react to fingers and lead through a meal, plus the
 * manager that asks all of them at once. A plate is a small state machine: SetState only notes the
 * change, and the tick then works out scale, halos and ring from clocks that run between 0 and 1,
 * with a negative value for a halo clock that is off. While waiting it looks for an object every
 * tick; Served and Consuming keep the one they have. For a meal StartEndSequence has to come
 * before StartEating, because it finds what the particles follow, and StopEndSequence comes last.
 */
#include "modules/Creakhall/topfloor/Plates.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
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
  // Kept so that each meal scales from the original size and not from the last one. The player's
  // plate has returned above and has no particles, which is why later code tests for them.
  particlesScale_ = eatingParticles_->Owner().LocalScale();
  eatingParticles_->Stop();
}

// Between waiting and having something the halos turn round where they are.
void TopFloorPlate::SetState(State state) {
  // Look calls this every tick, so an unchanged state mustn't restart the animation.
  if (currState_ == state) return;
  prevState_ = std::exchange(currState_, state);
  auto tracks = [](State one) {
    return one == State::WaitingForObject || one == State::ReceivedObjectAndWaitingForConsumption;
  };
  // Taken back 0.3 of the way through, it goes on from 0.7, which the backwards run shows as 0.3
  // again. Any other change starts from 0.
  haloAnimTime_ = haloAnimTime_ >= 0 && tracks(prevState_) && tracks(currState_) ? 1 - haloAnimTime_ : 0;
}

ITopFloorPlateObject* TopFloorPlate::GetOverlappingReadyPlateObject() const {
  Ref<Collider3D> near[16];
  // Sixteen at most, and the first ready one wins, not the nearest.
  const int count = Physics3D::OverlapSphere(Owner().Position(), CAST_RADIUS, near);
  for (int i = 0; i < count; ++i)
    if (auto object = near[i]->Owner().Get<ITopFloorPlateObject>(); object && object->IsItemReady())
      return &*object;
  return nullptr;
}

void TopFloorPlate::Look() {
  // Searched afresh each time, so an object that is taken away sends the plate back to waiting.
  plateObject_ = GetOverlappingReadyPlateObject();
  if (plateObject_) animateHover_ = false;
  SetState(plateObject_ ? State::ReceivedObjectAndWaitingForConsumption : State::WaitingForObject);
}

void TopFloorPlate::SetWaitingForObjects(bool isWaiting) {
  // A served plate keeps its object and state whatever is asked here.
  if (currState_ == State::Served) return;
  isWaiting ? Look() : SetState(State::None);
}

void TopFloorPlate::SetPlateObject(ITopFloorPlateObject& object) {
  animateHover_ = false;
  // Served isn't one of the states in which the tick searches, so the object set here stays.
  SetState(State::Served);
  plateObject_ = &object;
}

void TopFloorPlate::Tick() {
  const float seconds = Time::DeltaTime();
  // Comes first so that scale and halos below show this tick's state.
  if (currState_ == State::WaitingForObject || currState_ == State::ReceivedObjectAndWaitingForConsumption)
    Look();
  if (currState_ == State::None) plateObject_ = nullptr;
  Scale(seconds);
  Glow(seconds);
  ColourRing(seconds);
}

void TopFloorPlate::Scale(float seconds) {
  const bool accepted = plateObject_ && currState_ == State::ReceivedObjectAndWaitingForConsumption;
  acceptTime_ = Clamp01(acceptTime_ + (accepted ? 1 : -1) * seconds / ACCEPT_SCALE_TIME);
  const bool touched =
      std::ranges::any_of(touches_, [this](const Ref<STTouch>& touch) { return IsHittingPlate(*touch); });
  // animateHover_ plays one swell after a tap: it is dropped when the clock reaches 1, and the
  // clock then runs back to 0.
  const bool hovers = !plateObject_ && (touched || animateHover_);
  hovertime_ = Clamp01(hovertime_ + (hovers ? 1 : -1) * seconds / HOVER_TIME);
  if (hovertime_ >= 1) animateHover_ = false;
  Vector3 factor(1, 1, 1);
  if (acceptTime_ > 0)
    factor = Manager().acceptScale.Evaluate(acceptTime_);
  else if (hovertime_ > 0 && !plateObject_)
    factor = Manager().hoverScale.Evaluate(hovertime_);
  // Worked out from the first scale, so the factors don't pile up.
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
  // The intro goes first; a change of state meanwhile keeps its clock and plays when the intro is
  // over.
  if (introHaloAnimTime_ >= 0) {
    const TopFloorPlateManager::HaloGradiants& intro = Manager().intro;
    introHaloAnimTime_ += seconds / intro.time;
    ShowHalos(intro.gradiant(intro.small(introHaloAnimTime_)), intro.gradiant(intro.big(introHaloAnimTime_)));
    if (introHaloAnimTime_ > 1) introHaloAnimTime_ = -1;
  } else if (haloAnimTime_ >= 0) {
    GlowFromStateToState(seconds);
  } else if (currState_ == State::None) {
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
  if (prevState_ == State::None && currState_ == State::WaitingForObject) {
    set = &all.inActiveToWaiting;
  } else if (prevState_ == State::None && has(currState_)) {
    set = &all.inActiveToAccepted;
    sound = &Hub::plate_activateDueToWaitingForObjectPlacementEffect;
  } else if (prevState_ == State::WaitingForObject && isOver(currState_)) {
    set = &all.waitingToInActive;
  } else if (prevState_ == State::WaitingForObject && has(currState_)) {
    set = &all.waitingToAccepted;
    sound = &Hub::plate_activateDueToObjectPlacementEffect;
  } else if (has(prevState_) && isOver(currState_)) {
    set = &all.acceptedToInActive;
    sound = &Hub::plate_activateDueToWaitingForObjectPlacementEffect;
    pitch = Utils::ComputeNotePitch(-2);
  } else if (has(prevState_) && currState_ == State::WaitingForObject) {
    set = &all.waitingToAccepted;
    sound = &Hub::plate_deactivateDueToObjectRemovalEffect;
    backwards = true;
  }
  // From accepted to Served there is no set, so the halos keep their last colours.
  if (!set) {
    haloAnimTime_ = -1;
    return;
  }
  // Exactly 0 means just started; a run that was turned round begins elsewhere and makes no sound.
  if (haloAnimTime_ == 0 && sound)
    AudioManager::PlayEffect(Sound(sound), Owner().Position(), AudioManager::kOwnVolume, pitch);
  haloAnimTime_ = std::min(1.0f, haloAnimTime_ + seconds / set->time);
  const float at = backwards ? 1 - haloAnimTime_ : haloAnimTime_;
  ShowHalos(set->gradiant(set->small(at)), set->gradiant(set->big(at)));
  if (haloAnimTime_ >= 1) haloAnimTime_ = -1;
}

void TopFloorPlate::PlateLanding() {
  introHaloAnimTime_ = 0;
  ringInAir_ = false;
}

void TopFloorPlate::PlateLifting(bool skipAnimation) {
  ringInAir_ = true;
  if (skipAnimation) ringColorTime_ = 1;
}

void TopFloorPlate::ColourRing(float seconds) {
  const TopFloorPlateManager::RingGradiant& look = Manager().floatingRing;
  ringColorTime_ = Clamp01(ringColorTime_ + (ringInAir_ ? 1 : -1) * seconds / look.time);
  hoveringRingRender->OwnMaterial().SetMainColor(look.gradiant(look.animation(ringColorTime_)));
}

// --- Fingers

bool TopFloorPlate::IsHittingPlate(const STTouch& touch) const {
  // Measured in the plate's own plane, and a touch just beside the collider still counts.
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
  // The predicate does the release as well: each ended finger sounds, if the plate is empty, and
  // is dropped, and a tap starts one hover.
  std::erase_if(touches_, [&](const Ref<STTouch>& touch) {
    if (!touch->Ended()) return false;
    play(Sound(&TopFloorAudioHub::plate_touchReleaseEffect), *touch);
    animateHover_ |= touch->Tapped();
    return true;
  });
}

// --- The meal

void TopFloorPlate::StartEndSequence() {
  // From here the tick no longer searches, so the lookup below is the last chance to find an
  // object.
  SetState(State::Consuming);
  if (!plateObject_) plateObject_ = GetOverlappingReadyPlateObject();
  // Kept apart from plateObject_, which the tick drops in None, so the particles still have
  // something to follow.
  if (plateObject_) particlesTarget_ = &plateObject_->GetAnimatedTransform();
}

void TopFloorPlate::StartEating() {
  if (!plateObject_) return;
  const auto fitting =
      std::ranges::find(plateObjectInfos, plateObject_->GetPlateObjectType(), &PlateObjectInfo::objectType);
  // A type without an entry takes the first one, so the list mustn't be empty.
  const PlateObjectInfo& info = fitting == plateObjectInfos.end() ? plateObjectInfos.at(0) : *fitting;
  plateObject_->StartConsuming(*info.eatingPivot, plateTarget != TopFloorPlateTarget::Player);
  if (!eatingParticles_) return;
  // Calls off the countdown of an earlier meal, which would stop these particles.
  particlesEndTimer_ = -1;
  eatingParticles_->Owner().SetLocalScale(particlesScale_ * plateObject_->GetEatingParticlesScale());
  eatingParticles_->Owner().SetPosition(particlesTarget_->Position());
  eatingParticles_->Play();
}

void TopFloorPlate::StopEndSequence() {
  static constexpr float kParticlesGoOn = 2.5f;
  if (plateObject_) plateObject_->StopConsuming();
  // Counted down in LateTick, so the particles go on for 2.5 seconds after the meal.
  particlesEndTimer_ = kParticlesGoOn;
}

void TopFloorPlate::LateTick() {
  if (!eatingParticles_ || !eatingParticles_->IsPlaying()) return;
  if (particlesTarget_) eatingParticles_->Owner().SetPosition(particlesTarget_->Position());
  // Below 0 means no countdown; passing it stops the particles once and leaves the timer off.
  if (particlesEndTimer_ >= 0 && (particlesEndTimer_ -= Time::DeltaTime()) < 0) eatingParticles_->Stop();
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

// Counts how long all plates have been ready without a break; one that isn't sets it back to 0.
void TopFloorPlateManager::Tick() { readyTime_ = AreAllPlatesReady() ? readyTime_ + Time::DeltaTime() : 0; }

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
    // Half the length of the extents serves as the plate's radius: extents of 1, 0 and 1 give
    // about 0.71, and a radius of 0.3 then reaches 1.01 from the centre. Elsewhere the position
    // comes back unchanged.
    if (Utils::XZDistance(position, bounds.center) < bounds.extents.Length() * 0.5f + radius)
      return {position.x, bounds.Max().y, position.z};
  }
  return position;
}

}  // namespace Creakhall
