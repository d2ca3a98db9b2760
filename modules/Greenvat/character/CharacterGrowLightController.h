#pragma once
// Under the lamp: who likes the light walks into it, the others shy away. Whoever is in it gets warm.
#include "modules/Greenvat/character/CharacterSceneController.h"

namespace Greenvat {

struct LampInfo {
  engine::Vector2 position, lightDirection{0, -1};
  bool affectsCharacter = false;  // it is on
};

class CharacterGrowLightController final : public CharacterSceneController {
 public:
  static constexpr float REQUIRED_TIME_IN_LIGHT_FOR_EVOLVE = 4.5f, REQUIRED_TIME_IN_LIGHT = 5.5f,
                         LIGHT_PUSH_RANGE = 1.8f, MOVEMENT_RANGE = 3, LIGHT_COOK_RANGE = 2;
  void Tick(float seconds) override;
  void SetLamp(const LampInfo& lamp) { _lampInfo = lamp; }
  bool ShouldEvolve() const { return _inLightTotal > REQUIRED_TIME_IN_LIGHT_FOR_EVOLVE; }
  float CookedProgress() const { return engine::Clamp01(_inLightTotal / REQUIRED_TIME_IN_LIGHT); }
  float WarmStrength() const { return _warmStrength; }  // of the warmth that rises from it
  float PointDistanceToLightRay(engine::Vector2 point) const;

  float animationDelay = 1, moveDelay = 1, minAvoidBendAngle = 25, maxAvoidBendAngle = 60;

 private:
  bool TickInLight(float seconds);  // true when it gets warm
  void UpdateCookingProgress(float distanceToLight, float seconds);
  void Speak();
  void MoveToLight(float seconds);
  void AvoidLight(engine::Vector2 spot, float seconds);
  void UpdateLookAt(float lightToCharacter);
  void UpdateAnimations();

  LampInfo _lampInfo;
  bool _hasReachedThreshold = false;
  float _inLightTotal = 0, _wantsToMoveDuration = 0, _lightOnDuration = 0, _warmStrength = 0;
};

}  // namespace Greenvat
