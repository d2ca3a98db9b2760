#pragma once
// At the shelf with nutrients: the plant follows the container, eats what falls into its mouth, tastes it and
// says what it thinks of it.
#include "modules/Greenvat/character/CharacterSceneController.h"
#include "modules/Greenvat/stations/nutrition/MouthReceiver.h"
#include "modules/Greenvat/stations/nutrition/NutritionController.h"

namespace Greenvat {

class CharacterNutritionController final : public CharacterSceneController {
 public:
  using Vector3 = engine::Vector3;
  enum class CharacterState {
    Idle,
    Looking,
    Eating,
    Tasting,
    EvolutionBuildup,
    Evolving,
    Reacting,
    Energised
  };
  static constexpr float MAX_LOOK_HEIGHT = 3;
  static constexpr int REQUIRED_NUTRIENTS_FOR_NURTURE = 8, MAX_NUTRIENTS_EATEN_AT_ONCE = 14,
                       REQUIRED_NUTRIENTS_FOR_EVOLVE = 12;

  void Tick(float seconds) override;
  void LateTick(float seconds) override;
  void AteNutrient(NutrientType type);
  CharacterState GetState() const { return _curState; }
  MouthReceiver& Mouth() { return *mouth_; }

 private:
  void Setup() override;
  void SwitchState(CharacterState newState);
  void Look(float seconds);
  void Eat();
  void Taste();
  void BuildUp();
  void RunAbout();
  void ReactToNutrient(NutrientType type);
  void StandStill() const { SetTarget(Character().Movement().position, {0, 0, 1}, true); }
  void FollowTarget(float x);
  float Away() const;
  bool EvolvesFromFood() const { return Character().NurtureEffects().WillEvolve(NurtureEffectType::Fast); }
  void AddShelfShake(float force);
  void OnCharacterFootstep(const Vector3& position, CharacterPlant& plant);
  void ShakeShelf(float seconds);

  NutritionController* sceneController = nullptr;
  const ShakeableContainer* _held = nullptr;
  CharacterState _curState = CharacterState::Idle;
  Vector3 _targetLookPosition;
  float _curStateTimer = 0, _savedTarget = 1000, _curShelfShake = 0, _shelfShakeLerp = 1,
        _targetPotRotation = 0, time_ = 0;
  int _numNutrientsEaten = 0, _numLikedNutrientsEaten = 0, _numNutrientsInMouth = 0;
  NutrientType _nutrientWaitingForReaction = NutrientType::Manure;
  std::unique_ptr<MouthReceiver> mouth_;
};

}  // namespace Greenvat
