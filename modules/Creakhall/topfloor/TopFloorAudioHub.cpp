/*
 * Hands the sounds of the attic to a field visitor, each under a string as its name. The hub of
 * the room lets its base class go first, then gives the sounds of the room, the selector, the
 * plates and the travellers, and last the members for the three puzzles. Nothing is played here:
 * other code picks a sound by its member, as TopFloorWindow does with room_windowCloseEffect. A
 * new sound needs a member and a line here, or the visitor does not get to see it.
 */
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"

using namespace engine;

namespace Creakhall {

// Visits the fruit pot's sounds in the order written. The string is a name of its own beside the
// C++ member: renaming the member leaves the string as it was, and changing the string gives the
// visitor another name. The first part of a name tells the step it belongs to, from opening to
// pullingFruit, and the ending mostly tells a single Effect from a Loop.
void TopFloorFruitPotSoundFx::Fields(FieldVisitor& f) {
  f("generic_pokeEffect", generic_pokeEffect), f("opening_appearEffect", opening_appearEffect);
  f("opening_touchPressEffect", opening_touchPressEffect);
  f("opening_touchReleaseEffect", opening_touchReleaseEffect);
  f("opening_touchOutsideIndicationEffect", opening_touchOutsideIndicationEffect);
  f("opening_touchPullReachedLimitLoop", opening_touchPullReachedLimitLoop);
  f("planting_openLidEffect", planting_openLidEffect);
  f("planting_shootCloudTopEffect", planting_shootCloudTopEffect);
  f("planting_shootCloudSideEffect", planting_shootCloudSideEffect);
  f("planting_potHole_openDueToPlanetGrabEffect", planting_potHole_openDueToPlanetGrabEffect);
  f("planting_potHole_closeDueToPlanetReleaseEffect", planting_potHole_closeDueToPlanetReleaseEffect);
  f("planting_genericPlanet_putInPotStartEffect", planting_genericPlanet_putInPotStartEffect);
  // PutInPot has a capital P here and a small one in the StartEffect before it. Case counts in
  // both the string and the member, so neither can be written after the pattern of the other.
  f("planting_genericPlanet_PutInPotNegativeFeedbackEffect",
    planting_genericPlanet_PutInPotNegativeFeedbackEffect);
  f("planting_genericPlanet_moveSwooshEffect", planting_genericPlanet_moveSwooshEffect);
  f("planting_plantedSeedPlanetEffect", planting_plantedSeedPlanetEffect);
  f("planting_cloudTouchPressEffect", planting_cloudTouchPressEffect);
  f("planting_cloudTouchReleaseEffect", planting_cloudTouchReleaseEffect);
  f("planting_cloudRainStartEffect", planting_cloudRainStartEffect);
  // The loops come after the single effects of their step, so the start of the rain and its loop
  // do not stand side by side.
  f("planting_genericPlanet_orbitLoop", planting_genericPlanet_orbitLoop);
  f("planting_cloudRainLoop", planting_cloudRainLoop);
  f("watering_bulbAppearEffect", watering_bulbAppearEffect);
  f("watering_bulbTouchPressEffect", watering_bulbTouchPressEffect);
  f("watering_bulbTouchReleaseEffect", watering_bulbTouchReleaseEffect);
  f("watering_bulbTouchPullReachLimitReleaseEffect", watering_bulbTouchPullReachLimitReleaseEffect);
  f("watering_bulbRainHitEffect", watering_bulbRainHitEffect);
  f("watering_bulbOpenDueToRainEffect", watering_bulbOpenDueToRainEffect);
  f("watering_bulbTouchPullReachLimitLoop", watering_bulbTouchPullReachLimitLoop);
  f("growingPlant_growLevelEffect", growingPlant_growLevelEffect);
  f("growingPlant_openBulbReceivingEnergyStartEffect", growingPlant_openBulbReceivingEnergyStartEffect);
  f("growingPlant_openBulbReceivingEnergyEndEffect", growingPlant_openBulbReceivingEnergyEndEffect);
  f("growingPlant_openBulbGoingUpEffect", growingPlant_openBulbGoingUpEffect);
  f("growingPlant_openBulbGoingDownEffect", growingPlant_openBulbGoingDownEffect);
  f("growingPlant_openBulbPullCrackEffect", growingPlant_openBulbPullCrackEffect);
  f("growingPlant_openBulbTransformDueToEnergyToBulbMediumEffect",
    growingPlant_openBulbTransformDueToEnergyToBulbMediumEffect);
  f("growingPlant_openBulbTransformDueToEnergyToBulbLargeEffect",
    growingPlant_openBulbTransformDueToEnergyToBulbLargeEffect);
  f("growingPlant_openBulbTransformDueToEnergyToFullyGrownEffect",
    growingPlant_openBulbTransformDueToEnergyToFullyGrownEffect);
  // The one name in this list that ends in neither Effect nor Loop, and a watering sound among
  // those of growingPlant. A search by ending or by group passes it by.
  f("watering_rootsGrow", watering_rootsGrow);
  f("growingPlant_growLevelIndicatorLoop", growingPlant_growLevelIndicatorLoop);
  f("growingPlant_growPlantScreekLoop", growingPlant_growPlantScreekLoop);
  // Belongs with the StartEffect and EndEffect of the same name further up. They are three
  // separate fields, so a change to one does not reach the others.
  f("growingPlant_openBulbReceivingEnergyLoop", growingPlant_openBulbReceivingEnergyLoop);
  f("pullingFruit_fullyGrownFruitTouchPressEffect", pullingFruit_fullyGrownFruitTouchPressEffect);
  f("pullingFruit_fullyGrownFruitTouchReleaseEffect", pullingFruit_fullyGrownFruitTouchReleaseEffect);
  f("pullingFruit_fullyGrownFruitJumpOffStemEffect", pullingFruit_fullyGrownFruitJumpOffStemEffect);
}

// Works like the list of the fruit pot. The three opening names are the same strings as there,
// which is possible because each struct visits its own members and the hub holds the two under
// different names, fruitPot and teaMachine. Moving these lines up into the hub itself would make
// the names clash.
void TopFloorTeaMachineSoundFx::Fields(FieldVisitor& f) {
  f("opening_appearEffect", opening_appearEffect), f("opening_touchPressEffect", opening_touchPressEffect);
  f("opening_touchReleaseEffect", opening_touchReleaseEffect), f("segment_plopEffect", segment_plopEffect);
  f("segment_openEyeFromSleepingEffect", segment_openEyeFromSleepingEffect);
  f("segment_openEyeDueToAlignmentEffect", segment_openEyeDueToAlignmentEffect);
  // These two have no step in front. alignedIndicationEndEffect is a different field from
  // alignedSegments_indicationEndEffect two lines on, and the two are easily taken for each other.
  f("crackEffect", crackEffect), f("alignedIndicationEndEffect", alignedIndicationEndEffect);
  f("alignedSegments_indicationStartEffect", alignedSegments_indicationStartEffect);
  f("alignedSegments_indicationEndEffect", alignedSegments_indicationEndEffect);
  f("segment_sleepingLoop", segment_sleepingLoop);
  // Ends in LoopEffect, while the other loops in this list end in Loop.
  f("alignedSegments_indicationLoopEffect", alignedSegments_indicationLoopEffect);
  f("pumping_appearEffect", pumping_appearEffect);
  f("pumping_touchPressEffect", pumping_touchPressEffect);
  f("pumping_touchReleaseEffect", pumping_touchReleaseEffect);
  f("pumping_pumpingDownEffect", pumping_pumpingDownEffect);
  f("pumping_pumpingUpEffect", pumping_pumpingUpEffect);
  f("pumping_pumpPositiveFeedbackEffect", pumping_pumpPositiveFeedbackEffect);
  f("pumping_teaSpillingLoop", pumping_teaSpillingLoop);
  f("pouring_teaPouringLoop", pouring_teaPouringLoop), f("pouring_appearEffect", pouring_appearEffect);
  f("pouring_teaPouringStartEffect", pouring_teaPouringStartEffect);
  f("pouring_teaPouringEndEffect", pouring_teaPouringEndEffect);
  f("pouring_footstepEffect", pouring_footstepEffect);
  f("pouring_glassesJumpOffTopOfMachineEffect", pouring_glassesJumpOffTopOfMachineEffect);
  f("pouring_glassesHitEffect", pouring_glassesHitEffect);
  f("pouring_glassesFlipEffect", pouring_glassesFlipEffect);
  f("pouring_glassesLiquidFillEffect", pouring_glassesLiquidFillEffect);
  f("pouring_glassesTouchPressEffect", pouring_glassesTouchPressEffect);
  f("pouring_glassesTouchReleaseEffect", pouring_glassesTouchReleaseEffect);
  f("pouring_hideMachineEffect", pouring_hideMachineEffect);
  // A segment sound that stands among those of pouring, away from the rest of its group. The
  // visitor takes the lines as they come, so the place decides when it is visited and not what it
  // is called.
  f("segment_bodyShowEffect", segment_bodyShowEffect);
  f("pouring_appearTurnEffect", pouring_appearTurnEffect);
}

// Covers the four cubes in one flat list: inflateCube, unfoldCube, rythmCube and knockCube. There
// is no struct for each of them, so the first part of the name is all that keeps equal endings
// apart, such as the endingLoop of one and the prepareEndingEffect of another.
void TopFloorCubeAudioHub::Fields(FieldVisitor& f) {
  f("inflateCube_inflateEffect", inflateCube_inflateEffect);
  f("inflateCube_explodeEffect", inflateCube_explodeEffect);
  f("inflateCube_grabEffect", inflateCube_grabEffect);
  f("inflateCube_deflateLoop", inflateCube_deflateLoop), f("inflateCube_squeekLoop", inflateCube_squeekLoop);
  f("unfoldCube_movementEffect", unfoldCube_movementEffect);
  f("unfoldCube_endingStartEffect", unfoldCube_endingStartEffect);
  f("unfoldCube_endingCancelEffect", unfoldCube_endingCancelEffect);
  f("unfoldCube_spitOutBallEffect", unfoldCube_spitOutBallEffect);
  f("unfoldCube_endingLoop", unfoldCube_endingLoop);
  f("rythmCube_pickUpPhoneToneEffect", rythmCube_pickUpPhoneToneEffect);
  f("rythmCube_beepEffect", rythmCube_beepEffect);
  f("rythmCube_touchPressEffect", rythmCube_touchPressEffect);
  f("rythmCube_callNotAnsweredBeepEffect", rythmCube_callNotAnsweredBeepEffect);
  f("rythmCube_cubeAppearEffect", rythmCube_cubeAppearEffect);
  f("rythmCube_prepareEndingEffect", rythmCube_prepareEndingEffect);
  f("rythmCube_endingMoveEffect", rythmCube_endingMoveEffect);
  // Not the same field as rythmCube_touchPressEffect above: this one has PressRelease in its name.
  f("rythmCube_touchPressReleaseEffect", rythmCube_touchPressReleaseEffect);
  f("rythmCube_cancelledCallBeepEffect", rythmCube_cancelledCallBeepEffect);
  f("rythmCube_insideBallJumpEffect", rythmCube_insideBallJumpEffect);
  // An unfoldCube sound between those of rythmCube. It is a second field beside
  // unfoldCube_spitOutBallEffect, so whoever replaces the sound of the ball has two to look at.
  f("unfoldCube_spitOutBallSwooshEffect", unfoldCube_spitOutBallSwooshEffect);
  f("rythmCube_modemLoop", rythmCube_modemLoop);
  f("knockCube_newMessageNotificationEffect", knockCube_newMessageNotificationEffect);
  f("knockCube_messageBeepEffect", knockCube_messageBeepEffect);
  f("knockCube_playerKnockEffect", knockCube_playerKnockEffect);
  f("knockCube_correctPatternEffect", knockCube_correctPatternEffect);
  f("knockCube_incorrectPatternEffect", knockCube_incorrectPatternEffect);
  f("knockCube_receivingMessageLoop", knockCube_receivingMessageLoop);
  f("knockCube_processingPlayerPatternLoop", knockCube_processingPlayerPatternLoop);
  f("knockCube_messagePlaybackStartEffect", knockCube_messagePlaybackStartEffect);
  f("knockCube_messagePlaybackEndEffect", knockCube_messagePlaybackEndEffect);
  f("knockCube_receivingMessageCancelEffect", knockCube_receivingMessageCancelEffect);
  f("knockCube_antennaGoingUpEffect", knockCube_antennaGoingUpEffect);
  f("knockCube_staticNoiseLoop", knockCube_staticNoiseLoop);
}

// The only one of these lists that calls a base class, and it does so first, so the fields of
// SceneAudioHub come before its own. Leaving that call out would keep them from the visitor.
void TopFloorAudioHub::Fields(FieldVisitor& f) {
  SceneAudioHub::Fields(f);
  // The three window sounds are played by TopFloorWindow: this one in OpenWindow, the next in
  // CloseWindow, and the third in Tick when the delay after a selection has run out.
  f("room_windowOpenAtStartOfEndingSequenceEffect", room_windowOpenAtStartOfEndingSequenceEffect);
  f("room_windowCloseEffect", room_windowCloseEffect);
  f("room_windowOpenWhenSelectingObjectEffect", room_windowOpenWhenSelectingObjectEffect);
  f("selectorTouchPressEffect", selectorTouchPressEffect);
  f("selectorTouchReleaseEffect", selectorTouchReleaseEffect);
  f("selectorSelectShapeEffect", selectorSelectShapeEffect);
  f("selectorSpinClickEffect", selectorSpinClickEffect), f("selectorAppearEffect", selectorAppearEffect);
  // selectorSelectGoingDown has no Effect at its end, and neither has traveler_patternAppear
  // below.
  f("selectorSelectGoingDown", selectorSelectGoingDown), f("selectorSpinLoop", selectorSpinLoop);
  f("selectorShapeRibbonAppearLoop", selectorShapeRibbonAppearLoop);
  f("confettiEffect", confettiEffect), f("confettiLoop", confettiLoop);
  f("plate_activateDueToWaitingForObjectPlacementEffect", plate_activateDueToWaitingForObjectPlacementEffect);
  f("plate_activateDueToObjectPlacementEffect", plate_activateDueToObjectPlacementEffect);
  f("plate_deactivateDueToObjectRemovalEffect", plate_deactivateDueToObjectRemovalEffect);
  f("plate_touchPressEffect", plate_touchPressEffect);
  f("plate_touchReleaseEffect", plate_touchReleaseEffect);
  // Written traveler with one l here, but eating_travellerEffect below has two. A search for one
  // spelling does not find the other.
  f("traveler_eyesOutEffect", traveler_eyesOutEffect);
  f("traveler_eyesInEffect", traveler_eyesInEffect), f("traveler_patternAppear", traveler_patternAppear);
  f("traveler_pokeEffect", traveler_pokeEffect);
  f("traveler_eatingLoop", traveler_eatingLoop), f("eating_playerEffect", eating_playerEffect);
  f("eating_travellerEffect", eating_travellerEffect);
  // From here on the members are the groups of the puzzles and no longer single sounds. The cube
  // goes by cubeAudioHub, while the other two have the plain name of their puzzle.
  f("eating_lastBiteEffect", eating_lastBiteEffect), f("fruitPot", fruitPot), f("teaMachine", teaMachine);
  f("cubeAudioHub", cubeAudioHub);
}

}  // namespace Creakhall
