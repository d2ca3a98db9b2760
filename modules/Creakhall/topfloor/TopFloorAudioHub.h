/*
 * Holds references to the sounds of the top floor scene and lets a caller reach one by naming its
 * member. The main hub keeps the sounds of the room, the selector, the plates and the travellers
 * itself, and refers to three further assets for the fruit pot, the tea machine and the cubes.
 * Sound resolves a pointer to member on the main hub, while the helpers at the end take two steps,
 * first to the puzzle's asset and then to the slot in it. Nothing is played here; the result goes
 * to AudioManager.
 */
#pragma once
// The sounds of the attic, a set for each puzzle:
//   AudioManager::PlayEffect(Sound(&TopFloorAudioHub::plate_touchPressEffect));
//   AudioManager::PlayEffect(FruitPotSound(&TopFloorFruitPotSoundFx::planting_openLidEffect));
#include "modules/Creakhall/sounds/AudioHub.h"

namespace Creakhall {

// The prefix of a slot names its stage, such as planting or watering; generic_pokeEffect is tied
// to none of them.
class TopFloorFruitPotSoundFx : public engine::Asset {
 public:
  using Effect = AudioManager::Effect;
  using Loop = AudioManager::Loop;
  void Fields(engine::FieldVisitor& f) override;
  Effect generic_pokeEffect, opening_appearEffect, opening_touchPressEffect, opening_touchReleaseEffect,
      opening_touchOutsideIndicationEffect;
  // A Loop goes to AudioManager::PlayLoop, which takes the handle it returned before, and an
  // Effect goes to PlayEffect, so changing a slot's type changes how its callers must play it.
  Loop opening_touchPullReachedLimitLoop;
  Effect planting_openLidEffect, planting_shootCloudTopEffect, planting_shootCloudSideEffect,
      planting_potHole_openDueToPlanetGrabEffect, planting_potHole_closeDueToPlanetReleaseEffect,
      planting_genericPlanet_putInPotStartEffect, planting_genericPlanet_PutInPotNegativeFeedbackEffect,
      planting_genericPlanet_moveSwooshEffect, planting_plantedSeedPlanetEffect,
      planting_cloudTouchPressEffect, planting_cloudTouchReleaseEffect, planting_cloudRainStartEffect;
  Loop planting_genericPlanet_orbitLoop, planting_cloudRainLoop;
  Effect watering_bulbAppearEffect, watering_bulbTouchPressEffect, watering_bulbTouchReleaseEffect,
      watering_bulbTouchPullReachLimitReleaseEffect, watering_bulbRainHitEffect,
      watering_bulbOpenDueToRainEffect;
  Loop watering_bulbTouchPullReachLimitLoop;
  // watering_rootsGrow at the end of this list is an Effect like its neighbours, though its name
  // lacks the suffix and carries another stage's prefix.
  Effect growingPlant_growLevelEffect, growingPlant_openBulbReceivingEnergyStartEffect,
      growingPlant_openBulbReceivingEnergyEndEffect, growingPlant_openBulbGoingUpEffect,
      growingPlant_openBulbGoingDownEffect, growingPlant_openBulbPullCrackEffect,
      growingPlant_openBulbTransformDueToEnergyToBulbMediumEffect,
      growingPlant_openBulbTransformDueToEnergyToBulbLargeEffect,
      growingPlant_openBulbTransformDueToEnergyToFullyGrownEffect, watering_rootsGrow;
  Loop growingPlant_growLevelIndicatorLoop, growingPlant_growPlantScreekLoop,
      growingPlant_openBulbReceivingEnergyLoop;
  Effect pullingFruit_fullyGrownFruitTouchPressEffect, pullingFruit_fullyGrownFruitTouchReleaseEffect,
      pullingFruit_fullyGrownFruitJumpOffStemEffect;
};

class TopFloorTeaMachineSoundFx : public engine::Asset {
 public:
  using Effect = AudioManager::Effect;
  using Loop = AudioManager::Loop;
  void Fields(engine::FieldVisitor& f) override;
  Effect opening_appearEffect, opening_touchPressEffect, opening_touchReleaseEffect, segment_plopEffect,
      segment_openEyeFromSleepingEffect, segment_openEyeDueToAlignmentEffect, crackEffect,
      alignedIndicationEndEffect, alignedSegments_indicationStartEffect, alignedSegments_indicationEndEffect;
  // Both are loops: the declared type decides, not the Effect at the end of
  // alignedSegments_indicationLoopEffect.
  Loop segment_sleepingLoop, alignedSegments_indicationLoopEffect;
  Effect pumping_appearEffect, pumping_touchPressEffect, pumping_touchReleaseEffect,
      pumping_pumpingDownEffect, pumping_pumpingUpEffect, pumping_pumpPositiveFeedbackEffect;
  Loop pumping_teaSpillingLoop, pouring_teaPouringLoop;
  Effect segment_bodyShowEffect, pouring_appearTurnEffect;
  Effect pouring_appearEffect, pouring_teaPouringStartEffect, pouring_teaPouringEndEffect,
      pouring_footstepEffect, pouring_glassesJumpOffTopOfMachineEffect, pouring_glassesHitEffect,
      pouring_glassesFlipEffect, pouring_glassesLiquidFillEffect, pouring_glassesTouchPressEffect,
      pouring_glassesTouchReleaseEffect, pouring_hideMachineEffect;
};

// One asset serves four cubes, told apart by the prefixes inflateCube, unfoldCube, rythmCube and
// knockCube.
class TopFloorCubeAudioHub : public engine::Asset {
 public:
  using Effect = AudioManager::Effect;
  using Loop = AudioManager::Loop;
  void Fields(engine::FieldVisitor& f) override;
  Effect inflateCube_inflateEffect, inflateCube_grabEffect, inflateCube_explodeEffect;
  Loop inflateCube_deflateLoop, inflateCube_squeekLoop;
  Effect unfoldCube_movementEffect, unfoldCube_endingStartEffect, unfoldCube_endingCancelEffect,
      unfoldCube_spitOutBallEffect;
  Loop unfoldCube_endingLoop;
  // unfoldCube_spitOutBallSwooshEffect stands in this list but carries the unfoldCube prefix, so
  // look here too when changing that cube's sounds.
  Effect rythmCube_pickUpPhoneToneEffect, rythmCube_beepEffect, rythmCube_touchPressEffect,
      rythmCube_callNotAnsweredBeepEffect, rythmCube_cubeAppearEffect, rythmCube_prepareEndingEffect,
      rythmCube_endingMoveEffect, rythmCube_touchPressReleaseEffect, rythmCube_cancelledCallBeepEffect,
      rythmCube_insideBallJumpEffect, unfoldCube_spitOutBallSwooshEffect;
  Loop rythmCube_modemLoop;
  Effect knockCube_newMessageNotificationEffect, knockCube_messageBeepEffect, knockCube_playerKnockEffect,
      knockCube_correctPatternEffect, knockCube_incorrectPatternEffect;
  Effect knockCube_messagePlaybackStartEffect, knockCube_messagePlaybackEndEffect,
      knockCube_receivingMessageCancelEffect, knockCube_antennaGoingUpEffect;
  Loop knockCube_receivingMessageLoop, knockCube_processingPlayerPatternLoop, knockCube_staticNoiseLoop;
};

class TopFloorAudioHub : public SceneAudioHub {
 public:
  void Fields(engine::FieldVisitor& f) override;
  Effect room_windowOpenAtStartOfEndingSequenceEffect, room_windowCloseEffect,
      room_windowOpenWhenSelectingObjectEffect;
  Effect selectorTouchPressEffect, selectorTouchReleaseEffect, selectorSelectShapeEffect,
      selectorSelectGoingDown, selectorSpinClickEffect, selectorAppearEffect;
  Loop selectorSpinLoop, selectorShapeRibbonAppearLoop;
  Effect confettiEffect;
  Loop confettiLoop;
  Effect plate_activateDueToWaitingForObjectPlacementEffect, plate_activateDueToObjectPlacementEffect,
      plate_deactivateDueToObjectRemovalEffect, plate_touchPressEffect, plate_touchReleaseEffect;
  Effect traveler_eyesOutEffect, traveler_eyesInEffect, traveler_patternAppear, traveler_pokeEffect;
  // Played with a changing pitch while the eyes are out, so the sound has to bear anything from
  // 0.5 to 1.5.
  Loop traveler_eatingLoop;
  Effect eating_playerEffect, eating_travellerEffect, eating_lastBiteEffect;
  engine::Ref<TopFloorFruitPotSoundFx> fruitPot;
  engine::Ref<TopFloorTeaMachineSoundFx> teaMachine;
  engine::Ref<TopFloorCubeAudioHub> cubeAudioHub;
};

// A slot of a puzzle's own set.
template <class Set, class S>
engine::Ref<S> SoundOf(engine::Ref<Set> TopFloorAudioHub::*set, engine::Ref<S> Set::*slot) {
  // For the lid of the fruit pot, set is &TopFloorAudioHub::fruitPot and slot is
  // &TopFloorFruitPotSoundFx::planting_openLidEffect: this line fetches the asset, the next one
  // reads the slot from it.
  engine::Ref<Set> sounds = Sound(set);
  // Without the asset the caller gets an empty reference of the slot's own type instead of a null
  // dereference.
  return sounds ? (*sounds).*slot : engine::Ref<S>();
}
// S is deduced from the slot, so the same function serves Effect and Loop, and a member of another
// puzzle's set does not compile.
template <class S>
engine::Ref<S> FruitPotSound(engine::Ref<S> TopFloorFruitPotSoundFx::*slot) {
  return SoundOf(&TopFloorAudioHub::fruitPot, slot);
}
template <class S>
engine::Ref<S> TeaMachineSound(engine::Ref<S> TopFloorTeaMachineSoundFx::*slot) {
  return SoundOf(&TopFloorAudioHub::teaMachine, slot);
}
template <class S>
engine::Ref<S> CubeSound(engine::Ref<S> TopFloorCubeAudioHub::*slot) {
  return SoundOf(&TopFloorAudioHub::cubeAudioHub, slot);
}

}  // namespace Creakhall
