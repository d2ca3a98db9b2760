/*
 * Runs a piece of food from its spawning to its end, and keeps the child's stock. SpawnFood sets
 * growing food on the map; SpawnFeedFood takes one from the stock and puts it in the hand, from
 * where Drop lets it fall or, without room, fly back. OnFrame hands each frame to the method of
 * the current state, and the states share time_ as their clock, so a change of state that needs it
 * starts it at 0. Dying goes before any state: KillMe starts a shrink, and Remove ends it.
 */
#include "modules/Wildmere/food/Food.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Wildmere/animals/TerrestrialBehaviour.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void FoodGameObject::Fields(FieldVisitor& f) {
  f("Radius", Radius), f("Category", Category), f("TreeHugger", TreeHugger), f("m_WaterFood", m_WaterFood),
      f("m_MinWaterDepth", m_MinWaterDepth);
  f("m_Color", m_Color);
}

static const Camera& Eye() { return CameraController::Instance()->MainCamera(); }
// GetDepth gives the ground's height, on the same scale as the water level: lower than that means
// under water.
static float GroundAt(const Vector3& at) { return WildmereLib::GetDepth(OnMap(at)); }
static float WaterLevel() { return WildmereLib::Map().waterLevel; }

// --- Growing

void FoodGameObject::InitGrow() {
  Occupy(Owner().Position());
  swims_ = m_WaterFood;
  home_ = Owner().Position();
  heading_ = Random::Range(0.0f, 360.0f);
  GroundChanged();
  AudioHub::Play("FoodGrowUp", Owner().Position());
}

// Takes the place for later tests by others; the former circle goes once the new one is made.
void FoodGameObject::Occupy(const Vector3& at) {
  circle_ = std::make_unique<CollisionCircle>(*this, CollisionMask::Food, OnMap(at), Radius);
}

// Mask::Food is not among the tests, so pieces may be dropped close to one another.
bool FoodGameObject::HasRoom(const Vector3& at) const {
  using Mask = CollisionMask;
  return NatureController::Instance()->IsSafePos(OnMap(at), Radius) &&
         !CollisionCircle::Any(OnMap(at), Radius, Mask::Animal | Mask::SolidSubFoilage | Mask::TreeStem);
}

// Land food drowns, and a fish needs its depth.
void FoodGameObject::GroundChanged() {
  if (state_ != State::Grow && state_ != State::Droped) return;
  Vector3 at = Owner().Position();
  const float ground = GroundAt(at);
  // swims_ decides, not m_WaterFood, so a fish lying on land is treated as land food. With water
  // at 5 and a least depth of 1.2, a swimmer dies once the ground is above 3.8.
  if (swims_ ? ground > WaterLevel() - m_MinWaterDepth : ground < WaterLevel()) KillMe();
  at.y = swims_ ? std::max(ground + Radius, WaterLevel() - 0.7f) : ground;
  Owner().SetPosition(at);
}

// Only the first call starts the clock; otherwise a further change of the ground would begin the
// shrink anew.
void FoodGameObject::KillMe() {
  if (!isDying_) {
    isDying_ = true;
    time_ = 0;
  }
}

void FoodGameObject::Remove() {
  if (Eater) Eater = nullptr;
  circle_ = nullptr;
  Destroy(&Owner());
}

void FoodGameObject::OnFrame() {
  time_ += Time::DeltaTime();
  if (isDying_) {
    Owner().SetLocalScale(std::max(0.001f, 1 - EaseIn(Easing::kSine, Clamp01(time_ / 0.62f))));
    if (time_ > 0.62f) Remove();
    return;
  }
  switch (state_) {
    case State::Grow:
    case State::Droped:
      return Rest();
    case State::Droping:
      return Fall();
    case State::Draging:
      return FollowFinger();
    case State::Absorbing:
      return Fly();
  }
}

void FoodGameObject::Rest() {
  const Vector3 at = Owner().Position();
  if (shake_ > 0) {
    shake_ -= Time::DeltaTime();
    Owner().SetEulerAngles({0, heading_, 18 * std::sin(shake_ * 40) * shake_ / 0.58f});
  }
  // AnimateChew sets this for one frame. Wholly eaten food is removed at once, as it has no size
  // left to shrink from.
  if (isChewed_) {
    isChewed_ = false;
    Owner().SetLocalScale(std::max(0.001f, 1 - EaseIn(Easing::kSine, eaten_)));
    if (eaten_ >= 1) Remove();
    return;
  }
  if (state_ == State::Droped) {
    // What nobody sees or wants is gone after a while.
    unseen_ = Eater || GetBelow<MeshRenderer>()->IsVisible() ? 0 : unseen_ + Time::DeltaTime();
    // An Eater or being visible sets unseen_ back to 0, so the ten seconds must pass in one
    // stretch.
    if (unseen_ > 10) KillMe();
    return;
  }
  const float grown = Clamp01(time_ / 0.8f);
  if (Distance(at, Eye().Owner().Position()) < 14)
    Effects::Mark("FoodGlow", at + Vector3(0, Radius, 0), 1.2f);
  if (swims_) return Owner().SetLocalScale(std::max(0.001f, grown)), Swim();
  Owner().SetLocalScale(
      std::max(0.001f, EaseOut(Easing::kElastic, grown) * (1 + 0.06f * std::sin(time_ * 2.3f))));
  Owner().SetEulerAngles(
      {5 * std::sin(time_ * 2), heading_ + 20 * std::cos(time_), 5 * std::cos(time_ * 1.7f)});
}

// In bends, not too far from where it began.
void FoodGameObject::Swim() {
  const NatureController& nature = *NatureController::Instance();
  // bendTime_ starts at 0, so the first frame already draws a bend. A drawn 0 means straight on,
  // and 1 means 70 degrees a second to one side.
  if ((bendTime_ -= Time::DeltaTime()) < 0) {
    bendTime_ = Random::Range(0.3f, 2.0f);
    bend_ = static_cast<float>(Random::Range(-1, 2)) * 70;
  }
  heading_ += bend_ * Time::DeltaTime();
  const Vector3 at = Owner().Position(),
                ahead(std::sin(heading_ * kDegToRad), 0, std::cos(heading_ * kDegToRad)),
                next = at + ahead * (1.3f * Time::DeltaTime());
  // Depth is tested one unit further on than the step itself, so the fish turns before the
  // shallows.
  const bool isFree = nature.IsSafePos(OnMap(next), 2) && MapDistance(next, home_) < 10 &&
                      GroundAt(next + ahead) < WaterLevel() - m_MinWaterDepth;
  if (isFree) {
    Owner().SetPosition({next.x, WaterLevel() - 0.35f + 0.1f * std::sin(time_ * 2), next.z});
    // The circle goes along, because searches for food near a point find it by its circle.
    circle_->Move(OnMap(next));
  } else {
    // Blocked, it stays in place and turns until some way is free; without a bend, half a turn
    // takes 0.9 seconds.
    heading_ += 200 * Time::DeltaTime();
  }
  Owner().SetEulerAngles({0, heading_ + 12 * std::sin(time_ * 11), 0});
  if (Random::Value() < 0.4f * Time::DeltaTime()) Effects::Fire("Bubbles", at);
}

// --- In the child's hand

void FoodGameObject::InitDrag(Vector2 screen) {
  // No circle is taken in the hand, so searches by radius do not find the food until it is
  // dropped.
  state_ = State::Draging;
  finger_ = screen;
  const SceneObject& eye = Eye().Owner();
  Owner().SetPosition(eye.Position() + eye.Forward() * 2 - eye.Up() * 1.5f);
  heading_ = Random::Range(0.0f, 360.0f);
  AudioHub::Play("FoodDragOut");
}

// Under the finger, not too far away, and above the ground.
void FoodGameObject::FollowFinger() {
  const Ray ray = Eye().ScreenRay(finger_);
  const Vector3 eye = ray.origin;
  Vector3 wanted;
  if (!WildmereLib::GetPointByRay(ray, wanted)) wanted = ray.At(12);
  Vector3 way = wanted - eye;
  way.y = 0;
  if (way.Length() > 9) wanted = eye + way.Normalized() * 9;
  wanted.y = std::max(GroundAt(wanted), WaterLevel()) + 0.9f;
  const Vector3 before = Owner().Position();
  Owner().SetPosition(Lerp(before, wanted, 20 * Time::DeltaTime()));
  // Six times the last step, smoothed over frames: a steady 0.1 a frame tends towards a throw of
  // 0.6.
  inertia_ = Lerp(inertia_, (Owner().Position() - before) * 6, 0.3f);
  Owner().SetEulerAngles({20 * std::sin(time_ * 7), heading_, 15 * std::sin(time_ * 5)});
  Owner().SetLocalScale(std::max(0.001f, EaseOut(Easing::kBack, Clamp01(time_ / 0.3f))));
}

void FoodGameObject::Drop() {
  from_ = Owner().Position();
  to_ = from_ + inertia_;
  to_.y = GroundAt(to_);
  const bool inWater = to_.y < WaterLevel();
  if (inWater) to_.y = std::max(to_.y, WaterLevel() - 0.5f);
  time_ = 0;
  state_ = HasRoom(to_) ? State::Droping : State::Absorbing;
  // Taken before the fall, so that SpawnFood cannot put another piece there meanwhile.
  if (state_ == State::Droping) Occupy(to_);
  AudioHub::Play("FoodThrow");
}
void FoodGameObject::Release() {
  state_ = State::Absorbing;
  time_ = 0;
}

void FoodGameObject::Fall() {
  // Quick across and slow down at first, which makes the arc: at half time it has fallen only a
  // quarter.
  const float fallen = Clamp01(time_ / 0.3f), way = EaseOut(Easing::kSine, fallen),
              down = EaseIn(Easing::kQuadratic, fallen);
  Owner().SetPosition({Lerp(from_.x, to_.x, way), Lerp(from_.y, to_.y, down), Lerp(from_.z, to_.z, way)});
  if (fallen < 1) return;
  time_ = 0;
  wasDroped_ = true;
  if (GroundAt(to_) < WaterLevel()) {
    AudioHub::Play("DropFishInWater", to_);
    Effects::Fire("Splash", {to_.x, WaterLevel(), to_.z});
    // The state must change before GroundChanged, which ignores falling food, and swims_ with it,
    // since it picks the rule.
    state_ = State::Grow;
    swims_ = m_WaterFood;
    home_ = to_;
    if (!m_WaterFood)
      KillMe();
    else
      GroundChanged();
  } else {
    state_ = State::Droped;
    Owner().SetEulerAngles({0, heading_, m_WaterFood ? 90.0f : 0.0f});
    // A quick drop can come before the 0.3 seconds of growing in the hand are over.
    Owner().SetLocalScale(1);
    AudioHub::Play("FoodLanded", to_);
    Effects::Fire("DropFood", to_);
  }
  // Asked last, because CountsAsFed goes by the state just set.
  FoodInventoryController::Instance()->CheckFoodAmount();
}

void FoodGameObject::Pick() {
  const bool isEaten = Eater && Eater->IsEating();
  if (isDying_ || isEaten || (state_ != State::Grow && state_ != State::Droped)) return;
  const Vector3 at = Owner().Position();
  AudioHub::Play(IsDroped() ? "FoodPickup" : swims_ ? "FoodPulledOutOfWater" : "FoodPulledOutOfGround", at);
  if (!IsDroped()) Effects::Fire(swims_ ? "Splash" : "PickFood", at);
  state_ = State::Absorbing;
  time_ = 0;
  circle_ = nullptr;
}

void FoodGameObject::Fly() {
  const SceneObject& eye = Eye().Owner();
  const Vector3 mouth = eye.Position() + eye.Forward() * 2 - eye.Up() * 1.6f;
  Owner().SetPosition(Lerp(Owner().Position(), mouth, (6 + 30 * time_) * Time::DeltaTime()));
  Owner().SetLocalScale(std::max(0.2f, 1 - time_));
  // The time limit ends the flight even if the camera keeps moving away.
  if (Distance(Owner().Position(), mouth) > 0.6f && time_ < 1.2f) return;
  FoodInventoryController::Instance()->Add(Category);
  Remove();
}

// --- Eaten

bool FoodGameObject::Feedable() const {
  if (isDying_ || NatureController::Instance()->ViewMode() == NatureViewMode::OverView) return false;
  const bool lies = IsDroped() || (state_ == State::Grow && !swims_ && GetBelow<MeshRenderer>()->IsVisible());
  return lies && (!Eater || !Eater->IsEating());
}

void FoodGameObject::AnimateChew(float share, bool love) {
  isChewed_ = true;
  eaten_ = share;
  Effects::Mark(love ? "EatIntence" : "Eat", EatingPosition(), 7);
  if (love) Effects::Mark("Hearts", EatingPosition() + Vector3(0, 1, 0), 4);
  AudioHub::Loop("FoodEatLoop", chewing_);
}
void FoodGameObject::MoveTo(const Vector3& mouth) {
  // Aims the food's middle, which sinks as it shrinks, at the mouth: Radius 0.3 at half size gives
  // 0.09.
  const Vector3 middle(0, Radius * 0.6f * Owner().LocalScale().y, 0);
  Owner().SetPosition(MoveTowards(Owner().Position(), mouth - middle, 3 * Time::DeltaTime()));
}
void FoodGameObject::FinishEating() {
  Eater = nullptr;
  // Food without a bite taken stays, free for another animal.
  if (eaten_ > 0) KillMe();
}

// --- All of it

void FoodInventoryController::Fields(FieldVisitor& f) {
  f("m_StartFoodCount", m_StartFoodCount), f("m_MaxFeedableFood", m_MaxFeedableFood),
      f("m_FeedFoods", m_FeedFoods), f("m_Pictures", m_Pictures);
}

void FoodInventoryController::OnStart() {
  NatureController& nature = *NatureController::Instance();
  nature.OnGroundChanged.Add(this, &FoodInventoryController::OnGroundChanged);
  nature.OnViewModeChanged.Add(this, &FoodInventoryController::OnViewModeChanged);
}

// Erasing keeps the order of spawning, so the oldest stay in front, as CheckFoodAmount needs.
const std::vector<Ref<FoodGameObject>>& FoodInventoryController::All() {
  std::erase_if(foods_, [](const Ref<FoodGameObject>& food) { return !food; });
  return foods_;
}
void FoodInventoryController::OnGroundChanged() {
  for (const Ref<FoodGameObject>& food : All()) food->GroundChanged();
}
void FoodInventoryController::OnViewModeChanged() {
  for (const Ref<FoodGameObject>& food : All())
    food->Owner().SetActive(NatureController::Instance()->ViewMode() == NatureViewMode::ZoomView);
}

// The second half takes one away and is true whenever the first is: 3 becomes 2 with true, and 0
// stays 0 with false.
bool FoodInventoryController::Remove(FoodCategory food) { return CountOf(food) > 0 && CountOf(food)-- > 0; }

Ref<FoodGameObject> FoodInventoryController::Make(const Ref<FoodGameObject>& kind, const Vector3& at) {
  Ref<FoodGameObject> food = InstantiateAt(&kind->Owner(), at, {}, &Owner())->Get<FoodGameObject>();
  foods_.push_back(food);
  return food;
}

Ref<FoodGameObject> FoodInventoryController::SpawnFood(const Ref<FoodGameObject>& kind, Vector2 at) {
  using Mask = CollisionMask;
  const bool isFish = kind->Category == FoodCategory::Fish;
  const float ground = WildmereLib::GetDepth(at);
  if (!NatureController::Instance()->IsSafePos(at, kind->Radius) ||
      (isFish ? ground > WaterLevel() - 1.2f : ground < WaterLevel()))
    return nullptr;
  if (CollisionCircle::Any(at, kind->Radius, Mask::TreeStem | Mask::Food | Mask::SubFoilage)) return nullptr;
  Ref<FoodGameObject> food = Make(kind, InWorld(at, ground));
  food->InitGrow();
  food->Owner().SetActive(NatureController::Instance()->ViewMode() == NatureViewMode::ZoomView);
  return food;
}

Ref<FoodGameObject> FoodInventoryController::SpawnFeedFood(FoodCategory category, Vector2 finger) {
  // The piece leaves the stock as it is taken in hand; Fly puts it back if it finds no place.
  if (!Remove(category)) return nullptr;
  Ref<FoodGameObject> food = Make(m_FeedFoods.at(static_cast<size_t>(category)), {});
  food->InitDrag(finger);
  return food;
}

void FoodInventoryController::CheckFoodAmount() {
  // The first All() drops dead references, so the second changes nothing and both iterators fit
  // the same list.
  const auto fed =
      std::count_if(All().begin(), All().end(), [](const auto& food) { return food->CountsAsFed(); });
  // With 17 fed and a limit of 15, the two oldest die; being marked as dying, they do not count in
  // the next call.
  auto surplus = fed - m_MaxFeedableFood;
  for (const Ref<FoodGameObject>& food : foods_)
    if (surplus > 0 && food->CountsAsFed()) {
      food->KillMe();
      --surplus;
    }
}

}  // namespace Wildmere
