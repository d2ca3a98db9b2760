/*
 * Declares the laboratory's sounds as plain members, effects and loops, on top of what the base
 * hub has.
 */
#pragma once
// The laboratory's sounds. What belongs to one ingredient is with it.
#include "modules/Creakhall/sounds/AudioHub.h"

namespace Creakhall {

class LabAudioHub : public SceneAudioHub {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // Public because a sound is picked by member pointer, as in Sound(&LabAudioHub::thunder). Some
  // names here end in Loop, such as monsterIdleALoop, but their type is Effect, and the type is
  // what counts.
  Effect ingredientPutSmokeEffect, buttonEmptyFlaskLidOpen, buttonEmptyFlaskLidClose, buttonMixerPress,
      buttonMixerRelease, buttonEmptyMixerPress, balloonCompleted, balloonPickUp, balloonThrow,
      balloonHitMonster, ballonRailEnd, monsterPokeA, monsterPokeB, monsterPokeFightOff,
      monsterThrowJumpCatch, monsterWalkStopRight, monsterPopup, monsterHappy, monsterSurprised,
      monsterReactionGenHappy, monsterReactionGenAngry, monsterReactionGenIndifferent, monsterTransformGenA,
      MonsterTransformation, monsterPopdown, monsterIdleBrakerBallDown, monsterIdleHappyLoop,
      monsterIdleAngryLoop, monsterHitGroundFall, monsterFallingOverAndGettingUp, monsterPoorEffect,
      monsterrRunStopLeft, monsterIdleALoop, monsterIdleBLoop, monsterIdleBallsDownLoop,
      monsterReactionArmHappy, monsterTransformGenB, monsterTransformGenC, monsterTransformArmGrow, thunder,
      mixFlaskTapped, mixFlaskWobbelingeffect;
  // mixFlaskEmptyingLook is a Loop like the others, whatever its name ends in.
  Loop balloonInflatingLoop, balloonDeflatingLoop, balloonRollingLoop, balloonMovingLoop, mixDeletedLoop,
      mixFlaskEmptyingLook;
};

}  // namespace Creakhall
