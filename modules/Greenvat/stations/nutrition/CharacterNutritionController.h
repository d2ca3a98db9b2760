/*
 * Declares the plant's side of the nutrition scene. The scene feeds it through Mouth and
 * AteNutrient, in that order, and it looks back at the scene for the held container, the pot and
 * the shelf. Mouth may be called once Setup has run, which creates the receiver.
 */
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
  // Liked pieces are measured against 8 for the effect. The 12 serves twice: for liked pieces
  // after a tasting, and for the total eaten at the end of a buildup.
  static constexpr int REQUIRED_NUTRIENTS_FOR_NURTURE = 8, MAX_NUTRIENTS_EATEN_AT_ONCE = 14,
                       REQUIRED_NUTRIENTS_FOR_EVOLVE = 12;

  void Tick(float seconds) override;
  void LateTick(float seconds) override;
  void AteNutrient(NutrientType type);
  CharacterState GetState() const { return curState_; }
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

  NutritionController* sceneController_ = nullptr;
  // Borrowed from the scene and renewed on each Tick; null while no container is held.
  const ShakeableContainer* held_ = nullptr;
  CharacterState curState_ = CharacterState::Idle;
  Vector3 targetLookPosition_;
  // The saved target starts far off so that the first call of FollowTarget takes over its place
  // whatever that is.
  float curStateTimer_ = 0, savedTarget_ = 1000, curShelfShake_ = 0, shelfShakeLerp_ = 1,
        targetPotRotation_ = 0, time_ = 0;
  // The first two add up over the whole visit; the third is just the present mouthful.
  int numNutrientsEaten_ = 0, numLikedNutrientsEaten_ = 0, numNutrientsInMouth_ = 0;
  NutrientType nutrientWaitingForReaction_ = NutrientType::Manure;
  std::unique_ptr<MouthReceiver> mouth_;
};

}  // namespace Greenvat
