#include "modules/Wildmere/animals/TerrestrialBehaviour.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/camera/ZoomViewCameraController.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void TerrestrialBehaviour::Fields(FieldVisitor& f) {
  AnimalBehaviour::Fields(f);
  f("m_LovedFood", m_LovedFood), f("m_DislikedFood", m_DislikedFood), f("m_EatPeriodRange", m_EatPeriodRange);
  f("m_ChaseDurationRange", m_ChaseDurationRange), f("m_ChasePeriodRange", m_ChasePeriodRange),
      f("m_PlayPeriodRange", m_PlayPeriodRange);
  f("m_PlayProbability", m_PlayProbability);
}

static float Draw(Vector2 range) { return Random::Range(range.x, range.y); }
static bool IsSeenFromNear() { return NatureController::Instance()->ViewMode() == NatureViewMode::ZoomView; }

void TerrestrialBehaviour::OnStart() {
  AnimalBehaviour::OnStart();
  eatPeriod_ = Draw(m_EatPeriodRange) * (Animal().IsAdult() ? 1 : 0.5f);
  playTimer_ = Draw(m_PlayPeriodRange);
}

void TerrestrialBehaviour::OnDestroy() {
  if (thought_) thought_->Hide();
  if (Owns(foodTarget_)) foodTarget_->Eater = nullptr;
}

void TerrestrialBehaviour::OnFrame() {
  AnimalBehaviour::OnFrame();
  Swim();
  Think();
}

// --- What it does

void TerrestrialBehaviour::Begin() {
  calmTime_ = 0;
  if (State() == AnimationState::WALK) return Mover().WalkTo(GetPositionInRange(5));
  if (State() == AnimationState::RUN) {
    chaseDuration_ = Draw(m_ChaseDurationRange);
    chasePeriod_ = Draw(m_ChasePeriodRange);
    return Mover().RunTo(GetPositionInRange(5));
  }
  if (State() != AnimationState::EAT) return AnimalBehaviour::Begin();
  eating_ = Eating::Wonders;
  hasReacted_ = false;
  Mover().Stop();
  PlayAnimation("Surprise");
  AudioHub::Play("AnimalSuprised", Mover().Position());
  if (thought_) thought_->Hide();
  if (IsSeenFromNear()) PopupPool::Instance()->Pop(Animal().Top());
}

void TerrestrialBehaviour::Run() {
  switch (State()) {
    case AnimationState::EAT:
      return Eat();
    case AnimationState::WALK:
    case AnimationState::RUN:
      Follow();
      Tire();
      if (!ChangeMood()) CheckStuck();
      return;
    case AnimationState::IDLE:
    case AnimationState::LOOK:
      if (!ChangeMood()) AnimalBehaviour::Run();
      return;
    case AnimationState::SLEEP:
      if (!UpdateFoodTarget()) AnimalBehaviour::Run();
      return;
    default:
      AnimalBehaviour::Run();
  }
}

bool TerrestrialBehaviour::ChangeMood() {
  const AnimationState before = State();
  if (UpdateFoodTarget()) return true;
  sleepTimer_ -= Time::DeltaTime();
  if (!Mover().FleeNeighbours.empty()) {
    if (State() != AnimationState::RUN) SwitchState(AnimationState::RUN);
  } else if (!Mover().ChaseNeighbours.empty() && Mover().SwimingBlend() <= 0) {
    chaseTime_ += Time::DeltaTime();
    if (chaseTime_ > chasePeriod_) Mover().Quarry = Mover().ChaseNeighbours[0];
    if (Mover().Quarry && State() != AnimationState::RUN) SwitchState(AnimationState::RUN);
  } else if (sleepTimer_ < 0 && Mover().SwimingBlend() <= 0) {
    sleepTimer_ = 0.5f;
    if (IsSleepingTime()) SwitchState(AnimationState::SLEEP);
  }
  return State() != before;
}

// Prey that got away, enemies that are far, and leaders that are near don't count any more.
void TerrestrialBehaviour::Follow() {
  Movement& m = Mover();
  auto away = [&](const Ref<Movement>& other) { return Distance(other->Position(), m.Position()); };
  if (m.Prosecutor && away(m.Prosecutor) > 12) m.Prosecutor = nullptr;
  if (m.Quarry && (away(m.Quarry) > m.NeighbourRadius() || chaseTime_ > chasePeriod_ + chaseDuration_)) {
    m.Quarry = nullptr;
    chaseTime_ = 0;
  }
  if (m.Leader)
    m.FollowsLeader = away(m.Leader) > m.NeighbourRadius() && away(m.Leader) < 4 * m.NeighbourRadius();
  if (!m.IsLeader || (playTimer_ -= Time::DeltaTime()) > 0) return;
  playTimer_ = Draw(m_PlayPeriodRange) * (m.PlaysWithGroup ? 1 : 0.3f);
  m.PlaysWithGroup = !m.PlaysWithGroup && Random::Value() < m_PlayProbability;
}

// A long chase makes it slow down.
void TerrestrialBehaviour::Tire() {
  const float tired = Mover().Quarry ? Clamp01((chaseTime_ - chasePeriod_) / chaseDuration_) : 0;
  Mover().Fatigue = MoveTowards(Mover().Fatigue, 1 - EaseIn(Easing::kQuintic, tired), Time::DeltaTime());
}

void TerrestrialBehaviour::CheckStuck() {
  calmTime_ += Time::DeltaTime();
  if (!TakesStuck()) return;
  if (Mover().InFrontOfWall())
    return Mover().RunTo(Mover().Position() - (Mover().Target() - Mover().Position()).Normalized() * 2);
  // Arrived: it rests now and then.
  if (Random::Value() < 0.6f)
    return SwitchState(Random::Value() < 0.5f ? AnimationState::LOOK : AnimationState::IDLE);
  Mover().MoveTo(GetPositionInRange(5));
}

void TerrestrialBehaviour::OnFleeFrom(const Vector3& position, float radius) {
  AnimalBehaviour::OnFleeFrom(position, radius);
  if (State() == AnimationState::DIE || State() == AnimationState::EMIGRATE) return;
  if (State() != AnimationState::RUN) SwitchState(AnimationState::RUN);
  Mover().RunTo(Mover().Position() + (Mover().Position() - position) * radius);
}

// --- Water

void TerrestrialBehaviour::Swim() {
  const bool swims = Mover().WaterDepth() > 0;
  if (swims != isSwiming_) {
    isSwiming_ = swims;
    if (swims)
      OnStartSwiming();
    else
      Mover().MaxSpeed = landSpeed_;
  }
  if (swims) SwimUpdate();
  driesFor_ = swims ? 4 : driesFor_ - Time::DeltaTime();
  if (!swims && driesFor_ > 0 && Animal().AnimateFx()) Effects::Mark("Drips", Animal().Wettest(), 6);
}

void TerrestrialBehaviour::OnStartSwiming() {
  landSpeed_ = Mover().MaxSpeed;
  AudioHub::Play("AnimalSplash", Mover().Position());
  if (Animal().AnimateFx())
    Effects::Fire("Splash",
                  {Mover().Position().x, NatureController::Instance()->WaterLevel(), Mover().Position().z});
}

void TerrestrialBehaviour::SwimUpdate() {
  Mover().MaxSpeed = Mover().SwimSpeed();
  if (State() == AnimationState::IDLE || State() == AnimationState::LOOK) SwitchState(AnimationState::WALK);
  if (!Animal().AnimateFx() || Mover().Speed() < 0.2f) return;
  const Vector3 behind = Mover().Position() - Mover().Forward() * Animal().Radius();
  Effects::Mark("WaterBackTrail", {behind.x, NatureController::Instance()->WaterLevel() + 0.04f, behind.z},
                4);
}

// --- Food

bool TerrestrialBehaviour::Is(const std::vector<FoodCategory>& foods) const {
  return std::find(foods.begin(), foods.end(), foodTarget_->Category) != foods.end();
}

// Somebody who is nearer may have taken it.
bool TerrestrialBehaviour::Owns(const Ref<FoodGameObject>& food) const { return food && food->Eater == this; }

bool TerrestrialBehaviour::UpdateFoodTarget() {
  if (!IsSeenFromNear()) return false;
  if ((searchTimer_ += Time::DeltaTime()) > 0.2f) {
    searchTimer_ = 0;
    CheckForFood();
  }
  eatTimer_ += Time::DeltaTime();
  // What a child throws is worth a meal at any time.
  return (eatTimer_ > eatPeriod_ || (candidateFood_ && candidateFood_->IsDroped())) && GoEat();
}

void TerrestrialBehaviour::CheckForFood() {
  float best = 9999;
  candidateFood_ = nullptr;
  const Vector3 here = Mover().Position();
  // What the child throws is smelt from further away, and nothing else helps one that dreams of food.
  for (FoodGameObject* food : FoodInventoryController::GetFoodInRadius(OnMap(here), 20)) {
    const float away = MapDistance(food->Owner().Position(), here);
    if (!food->IsDroped() && (away > 10 || thought_ || State() == AnimationState::SLEEP)) continue;
    const bool isTaken = food->Eater && food->Eater != this &&
                         MapDistance(food->Owner().Position(), food->Eater->Mover().Position()) <= away;
    if (!food->Feedable() || lastEatenFood_ == food || isTaken || food->Eater == this ||
        (foodTarget_ && !food->IsDroped()))
      continue;
    auto likes = [&](const std::vector<FoodCategory>& foods) {
      return std::find(foods.begin(), foods.end(), food->Category) != foods.end();
    };
    const float score = away + (likes(m_LovedFood) ? -100.0f : likes(m_DislikedFood) ? 100.0f : 0.0f);
    if (score < best) {
      best = score;
      candidateFood_ = food;
      wasHungry_ = static_cast<bool>(thought_);
    }
  }
}

bool TerrestrialBehaviour::GoEat() {
  if (!candidateFood_ || !candidateFood_->Feedable()) return false;
  if (Owns(foodTarget_)) foodTarget_->Eater = nullptr;
  foodTarget_ = candidateFood_;
  foodTarget_->Eater = this;
  candidateFood_ = nullptr;
  lovesIt_ = Is(m_LovedFood);
  dislikesIt_ = Is(m_DislikedFood);
  if (State() == AnimationState::EAT)
    approachTime_ = 0;
  else
    SwitchState(AnimationState::EAT);
  if (!wasHungry_ || !foodTarget_->IsDroped()) return true;
  if (lovesIt_) Animal().Population->LastFavTime = Time::Now();
  if (!Animal().AnimateFx()) return true;
  ZoomViewCameraController::Instance()->TargetAnimal(Animal());
  CameraController::Instance()->BlockInput();
  return true;
}

void TerrestrialBehaviour::Eat() {
  Mover().Fatigue = MoveTowards(Mover().Fatigue, 1, Time::DeltaTime());
  if (!Owns(foodTarget_)) {
    foodTarget_ = nullptr;
    return SwitchState(AnimationState::IDLE);
  }
  switch (eating_) {
    case Eating::Wonders:
      Mover().Stop();
      Mover().LookAt(foodTarget_->EatingPosition(), 300 * Time::DeltaTime());
      if (!IsPlaying()) {
        eating_ = Eating::Goes;
        approachTime_ = 0;
        Mover().RunTo(foodTarget_->EatingPosition());
      }
      return;
    case Eating::Goes:
      return GoToFood();
    case Eating::Chews:
      return Chew();
  }
}

void TerrestrialBehaviour::GoToFood() {
  approachTime_ += Time::DeltaTime();
  if (UpdateFoodTarget()) return;
  const Vector3 food = foodTarget_->EatingPosition();
  Mover().UpdateTarget(food);
  if (MapDistance(food, Mover().Position()) > Animal().Radius() + foodTarget_->Radius + 0.45f) {
    if (TakesStuck() && approachTime_ > 2) SwitchState(AnimationState::IDLE);
    return;
  }
  Mover().Stop();
  Mover().LookAt(food, 400 * Time::DeltaTime());
  const Vector3 way = food - Mover().Position();
  if (Dot(way.Normalized(), Mover().Forward()) < 0.8f && approachTime_ < 6) return;
  eating_ = Eating::Chews;
  PlayAnimation(dislikesIt_ ? "EatSad" : lovesIt_ ? "EatVeryHappy" : "EatHappy");
}

// The food disappears while the clip chews. What it doesn't like it shakes, and leaves.
void TerrestrialBehaviour::Chew() {
  constexpr float kFrom = 0.4f, kTo = 1.7f;
  Mover().Stop();
  const float t = PlayedSeconds();
  if (!IsPlaying()) {
    if (dislikesIt_) lastEatenFood_ = foodTarget_;
    return SwitchState(AnimationState::IDLE);
  }
  if (t < kFrom) return;
  if (!hasReacted_) {
    hasReacted_ = true;
    Log::Info("[Wildmere] " + NameOf(Animal().Category) +
              (dislikesIt_ ? " refuses "
               : lovesIt_  ? " loves and eats "
                           : " eats ") +
              NameOf(foodTarget_->Category));
    const AnimalAudioHub& audio = Animal().Audio();
    Animal().Play(dislikesIt_ ? audio.EatSniff : lovesIt_ ? audio.EatIntense : audio.Eat);
    if (dislikesIt_) AudioHub::Play("FoodEatDislikeEffect", Mover().Position());
    if (lovesIt_) Animal().Grow();
    if (dislikesIt_) foodTarget_->DoShake();
  }
  if (!dislikesIt_) foodTarget_->AnimateChew(Clamp01((t - kFrom) / (kTo - kFrom)), lovesIt_);
  if (!dislikesIt_ && foodTarget_->IsDroped()) foodTarget_->MoveTo(Animal().PlaceOf("Mouth"));
}

void TerrestrialBehaviour::End() {
  if (State() != AnimationState::EAT) return;
  eatTimer_ = 0;
  if (foodTarget_) foodTarget_->FinishEating();
  foodTarget_ = candidateFood_ = nullptr;
}

Interest TerrestrialBehaviour::GetPointOfInterest() const {
  return foodTarget_ ? Interest{foodTarget_->EatingPosition(), 20} : AnimalBehaviour::GetPointOfInterest();
}

// A young one that is hungry dreams of what it loves.
void TerrestrialBehaviour::Think() {
  if (thought_ && !thought_->Follows(Animal().Top())) {
    thought_ = nullptr;
    calmTime_ = 0;
  }
  const Vector3 top = Mover().Position();
  const bool isHungry =
      Time::Now() - Animal().Population->LastFavTime > AnimalController::Instance()->HungerTime();
  const bool thinks = isHungry && !Animal().IsAdult() && !m_LovedFood.empty() && IsSeenFromNear() &&
                      !isSwiming_ && !IsSleeping() && State() != AnimationState::EAT &&
                      Animal().AnimateFx() &&
                      Distance(CameraController::Instance()->MainCamera().Owner().Position(), top) < 15;
  calmTime_ = thinks ? calmTime_ + Time::DeltaTime() : 0;
  if (!thinks && thought_) {
    thought_->Hide();
    thought_ = nullptr;
  } else if (thinks && !thought_ && calmTime_ > 1.5f) {
    const Ref<Sprite>& picture = FoodInventoryController::Instance()->Picture(m_LovedFood[0]);
    if (!PopupPool::Instance()->AnyShows(picture))
      thought_ = PopupPool::Instance()->Show(Animal().Top(), picture);
  }
}

}  // namespace Wildmere
