/*
 * Tells a field visitor the name of each sound, group by group, and at the end ties the groups
 * into two hubs, one for the restaurant and one for food. The string handed over repeats the
 * member's name letter for letter, odd spellings included. The commas run the calls from left to
 * right, so a visitor meets the fields in the order written. A member that is added but not listed
 * here is never shown to the visitor.
 */
#include "modules/Rollmira/sounds/AudioHub.h"

using namespace engine;

namespace Rollmira {

void RestaurantGeneral::Fields(FieldVisitor& f) {
  // Door and doorbell each have one sound for opening and one for closing, and the camera has one
  // for each direction; a change to one of a pair usually concerns the other.
  f("indoorAmbience", indoorAmbience), f("outdoorAmbience", outdoorAmbience), f("doorOpen", doorOpen),
      f("doorClose", doorClose), f("doorBellOpen", doorBellOpen), f("doorBellClose", doorBellClose),
      f("cameraTransitionIn", cameraTransitionIn), f("cameraTransitionOut", cameraTransitionOut);
}

void FridgeSounds::Fields(FieldVisitor& f) {
  // The tumbler has four fields: touch start, touch end, loop and roll end. The three put-back
  // sounds go by size and are close in name to those in FoodActions, which lack the word fridge;
  // the two sets are separate fields.
  f("fridgeOpen", fridgeOpen), f("fridgeClose", fridgeClose), f("fridgeStaticLoop", fridgeStaticLoop),
      f("fridgeTumblerTouchStart", fridgeTumblerTouchStart),
      f("fridgeTumblerTouchEnd", fridgeTumblerTouchEnd), f("fridgeTumblerLoop", fridgeTumblerLoop),
      f("fridgeTumblerRollEnd", fridgeTumblerRollEnd), f("fridgePutBackFoodSmall", fridgePutBackFoodSmall),
      f("fridgePutBackFoodMedium", fridgePutBackFoodMedium),
      f("fridgePutBackFoodLarge", fridgePutBackFoodLarge);
}

void TraySounds::Fields(FieldVisitor& f) {
  // Lifting and putting back have five names each, with salt and pepper as one. Shaking has six,
  // because there salt and pepper are apart. A new condiment therefore needs a name in all three
  // sets. The endings aren't regular either: most names here end in _effect, but
  // TrashingMusicality_effects is plural and TrashCanModeLoop has no ending, so copy a name and
  // don't build it from a pattern.
  f("LiftCondimentKetchup_effect", LiftCondimentKetchup_effect),
      f("LiftCondimentLemonJuice_effect", LiftCondimentLemonJuice_effect),
      f("LiftCondimentSaltPepper_effect", LiftCondimentSaltPepper_effect),
      f("LiftCondimentSoy_effect", LiftCondimentSoy_effect),
      f("LiftCondimentWasabi_effect", LiftCondimentWasabi_effect),
      f("PutBackCondimentKetchup_effect", PutBackCondimentKetchup_effect),
      f("PutBackCondimentLemonJuice_effect", PutBackCondimentLemonJuice_effect),
      f("PutBackCondimentSaltPepper_effect", PutBackCondimentSaltPepper_effect),
      f("PutBackCondimentSoy_effect", PutBackCondimentSoy_effect),
      f("PutBackCondimentWasabi_effect", PutBackCondimentWasabi_effect),
      f("ShakeKetchup_effect", ShakeKetchup_effect), f("ShakeLemonJuice_effect", ShakeLemonJuice_effect),
      f("ShakePepper_effect", ShakePepper_effect), f("ShakeSalt_effect", ShakeSalt_effect),
      f("ShakeSoy_effect", ShakeSoy_effect), f("ShakeWasabi_effect", ShakeWasabi_effect),
      f("FoodOnTraySpot_effect", FoodOnTraySpot_effect),
      f("SwitchBetweenFoodCondiments_effect", SwitchBetweenFoodCondiments_effect),
      f("TrayClose_effect", TrayClose_effect), f("TrayOpen_effect", TrayOpen_effect),
      f("TraySpotIndication_effect", TraySpotIndication_effect),
      f("TrayTouchStartScroll_effect", TrayTouchStartScroll_effect),
      f("TrayScrollingLoop_loop", TrayScrollingLoop_loop), f("TrashCanClose_effect", TrashCanClose_effect),
      f("TrashCanMode_off_effect", TrashCanMode_off_effect),
      f("TrashCanMode_on_effect", TrashCanMode_on_effect), f("TrashCanOpen_effect", TrashCanOpen_effect),
      f("TrashingFood_large_effect", TrashingFood_large_effect),
      f("TrashingFood_medium_effect", TrashingFood_medium_effect),
      f("TrashingFood_small_effect", TrashingFood_small_effect),
      f("TrashingMusicality_effects", TrashingMusicality_effects), f("TrashCanModeLoop", TrashCanModeLoop),
      f("magicTrayButtonAppear", magicTrayButtonAppear),
      f("magicTrayButtonDisappear", magicTrayButtonDisappear),
      f("magicTrayButtonClick", magicTrayButtonClick);
}

void ShaperToolSounds::Fields(FieldVisitor& f) {
  // Some names look like slips but are the real ones: RiseHoseSpitRice_effect stands among the
  // RiceHose names, and endExtruding_effect begins small beside StartExtruding_effect. Changing
  // only the string or only the member would part the two. Extruding has two loops, one of them
  // with Empty in its name, and the three names with SelectShape are three different fields.
  f("SpitOutShape_effect", SpitOutShape_effect), f("StartExtruding_effect", StartExtruding_effect),
      f("endExtruding_effect", endExtruding_effect), f("ExtrudingLoop_loop", ExtrudingLoop_loop),
      f("ExtrudingLoopEmpty_loop", ExtrudingLoopEmpty_loop),
      f("RiceHoseOnTouch_effect", RiceHoseOnTouch_effect),
      f("RiceHoseTouchRelease_effect", RiceHoseTouchRelease_effect),
      f("RiseHoseSpitRice_effect", RiseHoseSpitRice_effect), f("RiceHoseLoop", RiceHoseLoop),
      f("SelectShape_1_effect", SelectShape_1_effect), f("SelectShape_2_effect", SelectShape_2_effect),
      f("ShapeMachineRoundKnobTouchEnd_effect", ShapeMachineRoundKnobTouchEnd_effect),
      f("ShapeMachineRoundKnobTouchStart_effect", ShapeMachineRoundKnobTouchStart_effect),
      f("ShapeMachineSelectShape_NEW_effect", ShapeMachineSelectShape_NEW_effect),
      f("SliderTouchSingleClick_NEW_effect", SliderTouchSingleClick_NEW_effect),
      f("SliderTouchStart_effect", SliderTouchStart_effect),
      f("SliderTouchStartEnd_effect", SliderTouchStartEnd_effect),
      f("RoundKnobSpinDragging", RoundKnobSpinDragging),
      f("RiceNotification_effect", RiceNotification_effect);
}

void RollingSounds::Fields(FieldVisitor& f) {
  // Sheets and bread sheets have the same three steps, grab, end and loop, under separate names.
  // Their loops are spelled differently: PutSheetLoop_loop has the ending, PutSheetBreadLoop
  // hasn't. Rice has press, release, splash and a loop of its own.
  f("StartRollingTouch_effect", StartRollingTouch_effect),
      f("EndRollingTouch_effect", EndRollingTouch_effect), f("Unroll_effect", Unroll_effect),
      f("EndRollingFinished_effect", EndRollingFinished_effect), f("RollingLoop_loop", RollingLoop_loop),
      f("PutSheetGrab_effect", PutSheetGrab_effect), f("PutSheetEnd_effect", PutSheetEnd_effect),
      f("SwitchSheet_effect", SwitchSheet_effect), f("PutSheetLoop_loop", PutSheetLoop_loop),
      f("PutSheetBreadGrab_effect", PutSheetBreadGrab_effect),
      f("PutSheetBreadEnd_effect", PutSheetBreadEnd_effect), f("PutSheetBreadLoop", PutSheetBreadLoop),
      f("PutRicePress_effect", PutRicePress_effect), f("PutRiceRelease_effect", PutRiceRelease_effect),
      f("PutRiceSplash_effect", PutRiceSplash_effect), f("PutRiceMachineLoop_loop", PutRiceMachineLoop_loop);
}

void FryingSounds::Fields(FieldVisitor& f) {
  // The pan, the food in it and the oil have separate loops, so each can be set alone. Food
  // dropped in has a light and a heavy sound, where the fridge and the trash can know three sizes.
  // The gas has a start beside its loops, whose name is plural.
  f("fryingPanLoop", fryingPanLoop), f("liftPan", liftPan), f("dropPan", dropPan),
      f("panHandling", panHandling), f("panMoveLoop", panMoveLoop),
      f("foodDroppedInPanLight", foodDroppedInPanLight), f("foodDroppedInPanHeavy", foodDroppedInPanHeavy),
      f("foodInPanLoop", foodInPanLoop), f("oilInPanLoop", oilInPanLoop), f("gasStart", gasStart),
      f("gasLoops", gasLoops), f("knobTurnUp", knobTurnUp), f("knobTurnOff", knobTurnOff),
      f("knobTouchStart", knobTouchStart), f("knobTouchEnd", knobTouchEnd),
      f("knobIntensityLevelClick", knobIntensityLevelClick);
}

void PresentationSounds::Fields(FieldVisitor& f) {
  // Wood and porcelain come in pairs, but the material stands in different places: last in
  // plateStackTouchDownWood, in the middle in plateWoodStackDropPlate, and as Wooden in
  // plateWoodenJumpIn. Look up both names of a pair before using them. The grid cell has three
  // signs, Asc, Desc and Flat.
  f("plateStackTouchDownWood", plateStackTouchDownWood),
      f("plateStackTouchDownPorcelain", plateStackTouchDownPorcelain),
      f("platePorcelainStackDropPlate", platePorcelainStackDropPlate),
      f("plateWoodStackDropPlate", plateWoodStackDropPlate), f("plateStackThrowAway", plateStackThrowAway),
      f("platePorcelainJumpIn", platePorcelainJumpIn), f("plateWoodenJumpIn", plateWoodenJumpIn),
      f("plateWoodOnConveyorBeltImpact", plateWoodOnConveyorBeltImpact),
      f("platePorcelainOnConveyorBeltImpact", platePorcelainOnConveyorBeltImpact),
      f("plateThrowIn", plateThrowIn), f("plateWoodImpact", plateWoodImpact),
      f("platePorcelainImpact", platePorcelainImpact), f("turntableLift", turntableLift),
      f("turntableDrop", turntableDrop), f("turntableSpinLoop", turntableSpinLoop),
      f("turntableThrowingOffPlate", turntableThrowingOffPlate), f("conveyorBeltLoop", conveyorBeltLoop),
      f("stickerBoxLidOpen", stickerBoxLidOpen), f("stickerBoxTouchDown", stickerBoxTouchDown),
      f("stickerBoxTouchDownRelease", stickerBoxTouchDownRelease), f("stickerTouchDown", stickerTouchDown),
      f("stickerFlyingAway", stickerFlyingAway), f("stickerPlacedOnFood", stickerPlacedOnFood),
      f("stackingIndication", stackingIndication), f("stackingRemovalStart", stackingRemovalStart),
      f("stackingRemovalLoop", stackingRemovalLoop), f("gridCellIndicationAsc", gridCellIndicationAsc),
      f("gridCellIndicationDesc", gridCellIndicationDesc),
      f("gridCellIndicationFlat", gridCellIndicationFlat), f("guiRotationAppear", guiRotationAppear),
      f("guiRotationDisappear", guiRotationDisappear);
}

void ServingSounds::Fields(FieldVisitor& f) {
  // Easily mixed up with the group before: here it is plateImpactWood, there plateWoodImpact, and
  // the same holds for porcelain. They are different fields in different groups.
  f("plateGrabWood", plateGrabWood), f("plateGrabPorcelain", plateGrabPorcelain),
      f("plateImpactWood", plateImpactWood), f("plateImpactPorcelain", plateImpactPorcelain),
      f("servingTrayOut", servingTrayOut), f("servingTrayIn", servingTrayIn),
      f("chopsticksGrab", chopsticksGrab);
}

void RadioSounds::Fields(FieldVisitor& f) {
  // These five stand directly in the group and all begin with radio, which is also the name of the
  // group in AudioHubRestaurant.
  f("radioNoises", radioNoises), f("radioJump", radioJump), f("radioOnOff", radioOnOff),
      f("radioTouchIn", radioTouchIn), f("radioTouchOut", radioTouchOut);
}

// The only group here with a single sound, and its name begins with a capital.
void FoodCollide::Fields(FieldVisitor& f) { f("NormalSmall", NormalSmall); }

void FoodActions::Fields(FieldVisitor& f) {
  // Cutting has three sounds, squishy, layered and dry, and putting back has three sizes.
  f("foodThrown", foodThrown), f("cutSquishy", cutSquishy), f("cutLayered", cutLayered), f("cutDry", cutDry),
      f("foodPickedUp", foodPickedUp), f("foodPutBackSmall", foodPutBackSmall),
      f("foodPutBackMedium", foodPutBackMedium), f("foodPutBackLarge", foodPutBackLarge);
}

void AudioHubRestaurant::Fields(FieldVisitor& f) {
  // Whole groups are handed over here, not single sounds. The names of the sounds are given by the
  // groups' own Fields, so a new sound belongs there and only a new group needs a line here.
  f("general", general), f("fridge", fridge), f("tray", tray), f("shaperTool", shaperTool);
  f("rolling", rolling), f("frying", frying), f("presentation", presentation), f("serving", serving);
  f("radio", radio);
}

void AudioHubFood::Fields(FieldVisitor& f) {
  // Sounds of the food itself are kept out of the restaurant's hub and have this one, again made
  // of groups.
  f("foodCollideEffects", foodCollideEffects), f("foodActionsEffects", foodActionsEffects);
}

}  // namespace Rollmira
