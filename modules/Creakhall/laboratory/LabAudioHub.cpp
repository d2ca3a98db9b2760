/*
 * Hands the laboratory's sounds, one-shot effects and loops alike, to a field visitor under their
 * names, after those of the base hub.
 */
#include "modules/Creakhall/laboratory/LabAudioHub.h"

namespace Creakhall {

// A sound added to the class needs a line here too, or visitors never come across it and it stays
// as it was constructed. The order is free: mixDeletedLoop comes before balloonMovingLoop here and
// after it in the class.
void LabAudioHub::Fields(engine::FieldVisitor& f) {
  SceneAudioHub::Fields(f);
  f("ingredientPutSmokeEffect", ingredientPutSmokeEffect);
  f("buttonEmptyFlaskLidOpen", buttonEmptyFlaskLidOpen);
  f("buttonEmptyFlaskLidClose", buttonEmptyFlaskLidClose), f("buttonMixerPress", buttonMixerPress);
  f("buttonMixerRelease", buttonMixerRelease), f("buttonEmptyMixerPress", buttonEmptyMixerPress);
  f("balloonCompleted", balloonCompleted), f("balloonPickUp", balloonPickUp);
  f("balloonThrow", balloonThrow), f("balloonHitMonster", balloonHitMonster);
  // The text is what a visitor knows the field by, odd spelling included. Renaming the member
  // alone changes nothing for visitors, while changing the text does.
  f("ballonRailEnd", ballonRailEnd), f("monsterPokeA", monsterPokeA), f("monsterPokeB", monsterPokeB);
  f("monsterPokeFightOff", monsterPokeFightOff), f("monsterThrowJumpCatch", monsterThrowJumpCatch);
  f("monsterWalkStopRight", monsterWalkStopRight), f("monsterPopup", monsterPopup);
  f("monsterHappy", monsterHappy), f("monsterSurprised", monsterSurprised);
  f("monsterReactionGenHappy", monsterReactionGenHappy);
  f("monsterReactionGenAngry", monsterReactionGenAngry);
  f("monsterReactionGenIndifferent", monsterReactionGenIndifferent);
  // Text and member agree in upper and lower case as well, so this one keeps its capital M.
  f("monsterTransformGenA", monsterTransformGenA), f("MonsterTransformation", MonsterTransformation);
  f("monsterPopdown", monsterPopdown), f("monsterIdleBrakerBallDown", monsterIdleBrakerBallDown);
  f("monsterIdleHappyLoop", monsterIdleHappyLoop), f("monsterIdleAngryLoop", monsterIdleAngryLoop);
  f("monsterHitGroundFall", monsterHitGroundFall);
  f("monsterFallingOverAndGettingUp", monsterFallingOverAndGettingUp);
  f("monsterPoorEffect", monsterPoorEffect), f("monsterrRunStopLeft", monsterrRunStopLeft);
  f("monsterIdleALoop", monsterIdleALoop), f("monsterIdleBLoop", monsterIdleBLoop);
  f("monsterIdleBallsDownLoop", monsterIdleBallsDownLoop);
  f("monsterReactionArmHappy", monsterReactionArmHappy), f("monsterTransformGenB", monsterTransformGenB);
  f("monsterTransformGenC", monsterTransformGenC), f("monsterTransformArmGrow", monsterTransformArmGrow);
  f("thunder", thunder), f("mixFlaskTapped", mixFlaskTapped);
  // Effects and loops go through the same call; the member's type tells them apart, not the place
  // in this list.
  f("mixFlaskWobbelingeffect", mixFlaskWobbelingeffect), f("balloonInflatingLoop", balloonInflatingLoop);
  f("balloonDeflatingLoop", balloonDeflatingLoop), f("balloonRollingLoop", balloonRollingLoop);
  f("mixDeletedLoop", mixDeletedLoop), f("balloonMovingLoop", balloonMovingLoop);
  f("mixFlaskEmptyingLook", mixFlaskEmptyingLook);
}

}  // namespace Creakhall
