#pragma once
// Food: it grows in the land or swims in its water, the child collects it and throws it to the animals.
#include <array>
#include <memory>

#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"
#include "engine/render/Sprite.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/land/CollisionCircle.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class SubFoilageHabitat;
class TerrestrialBehaviour;

enum class FoodCategory { Mushroom, Acorn, BlueBerry, RedBerry, Fish };
constexpr size_t kFoods = 5;
inline std::span<const engine::EnumName> EnumNames(FoodCategory) {
  static constexpr engine::EnumName names[] = {
      {"Mushroom", 0}, {"Acorn", 1}, {"BlueBerry", 2}, {"RedBerry", 3}, {"Fish", 4}};
  return names;
}

class FoodGameObject final : public engine::Component, public CollisionRefObject {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

  float Radius = 0.3f;
  FoodCategory Category = FoodCategory::Mushroom;
  bool TreeHugger = false;  // grows at the foot of trees
  const SubFoilageHabitat* OriginHabitat = nullptr;
  engine::Ref<TerrestrialBehaviour> Eater;

  void InitGrow();
  void InitDrag(Vector2 screen);
  void DragTo(Vector2 screen) { finger_ = screen; }
  Vector2 TouchPosition() const { return finger_; }
  void Drop();     // goes on as the finger moved it; back into the box where there is no room
  void Release();  // back into the box
  void Pick();     // somebody taps it
  void KillMe();
  void GroundChanged();

  bool IsDroped() const { return state_ == State::Droped; }
  bool Feedable() const;
  bool CountsAsFed() const { return !isDying_ && (IsDroped() || (swims_ && wasDroped_)); }
  Vector3 EatingPosition() const { return Owner().Position() + Vector3(0, Radius * 0.6f, 0); }
  void AnimateChew(float share, bool love);
  void MoveTo(const Vector3& mouth);
  void FinishEating();
  void DoShake() { shake_ = 0.58f; }

 private:
  enum class State { Grow, Droped, Droping, Draging, Absorbing } state_ = State::Grow;
  void Swim();
  void Fall();
  void Fly();  // to the camera
  void FollowFinger();
  void Stand();
  void Rest();
  void Occupy(const Vector3& at);
  bool HasRoom(const Vector3& at) const;
  void Remove();
  float Seconds() const { return time_; }
  bool m_WaterFood = false;
  float m_MinWaterDepth = 1.2f;
  engine::Color m_Color{1, 1, 1, 1};

  std::unique_ptr<CollisionCircle> circle_;
  Vector3 from_, to_, inertia_, home_;
  Vector2 finger_;
  float time_ = 0, eaten_ = 0, shake_ = 0, unseen_ = 0, heading_ = 0, bend_ = 0, bendTime_ = 0;
  bool isDying_ = false, isChewed_ = false, swims_ = false, wasDroped_ = false;
  AudioHub::Source chewing_;
};

// All food: what grows, what lies about, and what the child has collected.
class FoodInventoryController final : public Toolkit::SingleBehaviour<FoodInventoryController> {
 public:
  using Vector2 = engine::Vector2;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override { foodLoot_.fill(m_StartFoodCount); }
  void OnStart() override;

  void Add(FoodCategory food) { ++CountOf(food); }
  bool Remove(FoodCategory food);  // false when there is none
  int Count(FoodCategory food) const { return foodLoot_[static_cast<size_t>(food)]; }
  const engine::Ref<engine::Sprite>& Picture(FoodCategory food) const {
    return m_Pictures.at(static_cast<size_t>(food));
  }

  engine::Ref<FoodGameObject> SpawnFood(const engine::Ref<FoodGameObject>& kind,
                                        Vector2 at);  // none without room
  engine::Ref<FoodGameObject> SpawnFeedFood(FoodCategory food, Vector2 finger);
  static std::vector<FoodGameObject*> GetFoodInRadius(Vector2 at, float radius) {
    return CollisionCircle::Owners<FoodGameObject>(at, radius, CollisionMask::Food);
  }
  const std::vector<engine::Ref<FoodGameObject>>& All();
  void CheckFoodAmount();  // when there is too much, the oldest goes

 private:
  void OnGroundChanged();
  void OnViewModeChanged();
  engine::Ref<FoodGameObject> Make(const engine::Ref<FoodGameObject>& kind, const engine::Vector3& at);
  int& CountOf(FoodCategory food) { return foodLoot_[static_cast<size_t>(food)]; }
  int m_StartFoodCount = 3, m_MaxFeedableFood = 15;
  std::vector<engine::Ref<FoodGameObject>> m_FeedFoods;  // templates, in the order of the categories
  std::vector<engine::Ref<engine::Sprite>> m_Pictures;
  std::array<int, kFoods> foodLoot_{};
  std::vector<engine::Ref<FoodGameObject>> foods_;
};

}  // namespace Wildmere
