/*
 * Grows a mushroom into view, tells whether a point lies within its trigger radius, and hurls a
 * plant upwards with a voice, a sound and particles. ExplosionBoost neither checks the distance
 * nor removes the mushroom. The caller has to do both, as ToyManager does in OnCharacterFootstep.
 */
#include "modules/Greenvat/toys/ExplodingMushroom.h"

#include <algorithm>
#include <array>

#include "engine/animation/Curve.h"
#include "engine/core/Time.h"
#include "modules/Greenvat/effects/ParticleSystemHub.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

void ExplodingMushroom::OnFrame() {
  static const Curve kAppear("0:0.01 0.25:1.25 0.4:0.9 0.55:1.04 0.7:1");
  // The clock starts at 10, so the scale is left alone until Appear sets it to 0. After one second
  // the last value stays.
  if (appearTime_ > 1) return;
  appearTime_ += Time::DeltaTime();
  Owner().SetLocalScale(fullSize * kAppear(appearTime_));
}

bool ExplodingMushroom::CheckForTrigger(const Vector3& position) const {
  return (Owner().Position() - position).SqrLength() < SQR_TRIGGER_DISTANCE;
}

// Who is warm makes it burst like a larger one.
void ExplodingMushroom::ExplosionBoost(CharacterPlant& plant) const {
  struct Burst {
    float kick, weightless;
    VoiceEffect voice;
    const char* sound;
  };
  static constexpr std::array<Burst, 3> kBursts{
      {{20, 0.1f, VoiceEffect::JumpGrunt, "labMushroomExplodes_01"},
       {30, 0.2f, VoiceEffect::HurtGrunt, "labMushroomExplodes_02"},
       {70, 0.4f, VoiceEffect::Surprised, "labMushroomExplodes_03"}}};
  const bool isWarm = plant.IsMainPlant() && Game().savedNurtureEffect == NurtureEffectType::Warm;
  // A warm Small counts as Medium and kicks with 30 instead of 20. A warm Large stays at 2, the
  // last row of the table.
  const size_t effective = std::min<size_t>(static_cast<size_t>(size) + (isWarm ? 1 : 0), 2);
  const Burst& burst = kBursts.at(effective);
  plant.Voice().PlayVoice(burst.voice);
  Sounds().PlayEffect(burst.sound, Owner().Position());
  // The particles follow the real size, not the boosted one: Large gives 2/3.
  ParticleSystemHub::Play(&ParticleSystemHub::mushroomExplostionParticles, Owner().Position(),
                          Clamp01(static_cast<float>(size) / 3));
  CharacterMovement& movement = plant.Movement();
  movement.ForceJumpState(false);
  // Both velocities get the same value, so the smoothed one does not lag behind the kick. A level
  // run at 3 into a kick of 20 leaves at 6 forwards and 20 up.
  movement.velocity = movement.smoothVelocity = movement.velocity * 2 + Vector3(0, burst.kick, 0);
  movement.IgnoreGravity(burst.weightless);
  movement.jumpState.jumpForce = {0, 30, 0};
  if (effective == 2) movement.SmashJumpYiey();
}

}  // namespace Greenvat
