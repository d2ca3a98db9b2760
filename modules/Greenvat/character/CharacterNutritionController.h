#pragma once
// At the shelf with nutrients: the plant follows the container, eats what falls into its mouth, tastes it and
// says what it thinks of it.
#include <optional>

#include "modules/Greenvat/character/CharacterSceneController.h"

namespace Greenvat {

class CharacterNutritionController final : public CharacterSceneController {
 public:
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
  void AteNutrient(NutrientType type);
  // Where the held one is; none when all stand on the shelf.
  void SetHeldContainer(std::optional<engine::Vector2> place) { _held = place; }
  CharacterState GetState() const { return _curState; }
  bool AreMouthsLocked() const { return _areMouthsLocked; }
  bool Gapes() const;  // for what may fall down

 private:
  void SwitchState(CharacterState newState);
  void Look(float seconds);
  void Eat();
  void Taste();
  void BuildUp();
  void RunAbout();
  void ReactToNutrient(NutrientType type);
  void StandStill() { Character().StandStill(); }
  void FollowTarget(float x);
  float Away() const { return std::abs(_held->x - Character().position.x); }

  CharacterState _curState = CharacterState::Idle;
  std::optional<engine::Vector2> _held;
  engine::Vector2 _targetLookPosition;
  float _curStateTimer = 0, _savedTarget = 1000;
  int _numNutrientsEaten = 0, _numLikedNutrientsEaten = 0, _numNutrientsInMouth = 0;
  NutrientType _nutrientWaitingForReaction = NutrientType::Manure;
  bool _areMouthsLocked = false;
};

}  // namespace Greenvat
