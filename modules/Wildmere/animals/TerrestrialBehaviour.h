#pragma once
// Animals of the ground: they hunt, flee, follow a leader, get tired, swim, and look for food.
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/effects/Popup.h"
#include "modules/Wildmere/food/Food.h"

namespace Wildmere {

class TerrestrialBehaviour : public AnimalBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;
  void OnFleeFrom(const Vector3& position, float radius) override;
  bool IgnoreNeighbours() const override {
    return foodTarget_ || candidateFood_ || AnimalBehaviour::IgnoreNeighbours();
  }
  bool IsEating() const { return State() == AnimationState::EAT && eating_ == Eating::Chews; }

 protected:
  void Begin() override;
  void Run() override;
  void End() override;
  Interest GetPointOfInterest() const override;
  virtual void SwimUpdate();  // each frame in water
  virtual void OnStartSwiming();

 private:
  enum class Eating { Wonders, Goes, Chews };
  bool ChangeMood();  // true: it does something else now
  void CheckStuck();
  void Follow();
  void Tire();
  void Swim();

  // --- Food
  bool Owns(const engine::Ref<FoodGameObject>& food) const;
  bool UpdateFoodTarget();
  void CheckForFood();
  bool GoEat();
  void Eat();
  void GoToFood();
  void Chew();
  bool Is(const std::vector<FoodCategory>& foods) const;
  void Think();

  std::vector<FoodCategory> m_LovedFood, m_DislikedFood;
  engine::Vector2 m_EatPeriodRange{4, 9}, m_ChaseDurationRange{4, 7}, m_ChasePeriodRange{3, 6},
      m_PlayPeriodRange{8, 16};
  float m_PlayProbability = 0.8f;

  engine::Ref<FoodGameObject> foodTarget_, candidateFood_, lastEatenFood_;
  Eating eating_ = Eating::Wonders;
  bool lovesIt_ = false, dislikesIt_ = false, hasReacted_ = false, wasHungry_ = false, isSwiming_ = false;
  float searchTimer_ = 0, eatTimer_ = 0, eatPeriod_ = 5, approachTime_ = 0, sleepTimer_ = 0.5f;
  float chaseTime_ = 0, chaseDuration_ = 5, chasePeriod_ = 4, playTimer_ = 10, landSpeed_ = 1, calmTime_ = 0,
        driesFor_ = 0;
  engine::Ref<Popup> thought_;
};

}  // namespace Wildmere
