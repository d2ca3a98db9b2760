/*
 * Declares the step that TerrestrialBehaviour runs in its EAT state. It keeps only the progress of
 * the current meal, while the food itself stays with the animal.
 */
#pragma once
// A meal: it is surprised, runs there, and likes it or not.
#include "modules/Wildmere/animals/TerrestrialSteps.h"
#include "modules/Wildmere/food/FoodGameObject.h"

namespace Wildmere {

class TerrestrialEatingBehaviour final : public TerrestrialBaseBehaviour {
 public:
  using TerrestrialBaseBehaviour::TerrestrialBaseBehaviour;
  void Start() override;
  bool End() override;
  bool EndUpdate() override;
  bool IsEating() const { return !currentEatingAnimationName_.empty(); }  // it has begun
  bool IsEatenByOtherAnimal(const FoodGameObject& food) const;

 protected:
  void AwakenStart() override { DoSurprise(); }
  void AwakenUpdate() override;

 private:
  void DoSurprise();
  void Surprise();
  void ShowSurprise() const;
  void Approach();
  bool Reaches(const Vector3& food) const;
  void GetFoodReactionAnimation(const FoodGameObject& food);
  void Chew();
  void Taste();
  void Finish();

  static constexpr const char* kSurprise = "Surprise";
  // Start and end of chewing, in seconds of the clip; equal values mean a refusal.
  Vector2 currentChewingPeriod_;
  bool lovingFood_ = false, shakedFood_ = false, doingSurpriseFlag_ = false, playedSound_ = false;
  std::string currentEatingAnimationName_;
  // Seconds until the sign of surprise appears.
  float lookFoodSurpriseTime_ = 0;
  // When the present attempt to reach the food began.
  double towardsFoodTime_ = 0;
};

}  // namespace Wildmere
