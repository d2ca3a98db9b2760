/*
 * Groups the sound references of the restaurant and of food into plain structs, one for each area
 * of play, and gathers these into two assets. The controllers reach them through
 * TheGame().restaurantAudioHub and TheGame().foodAudioHub, pick a member and pass it to the player
 * with a pan, volume and pitch. A SoundEffect is a single play, while a SoundLoop goes to PlayLoop
 * together with the source that the last call returned. Nothing here keeps playback state; ids and
 * sources stay with the controllers.
 */
#pragma once
// Every sound of the restaurant by name. Content gives them their clips; one that has none is silent.
#include "toolkit/sound/SABase.h"

namespace Rollmira {

using SoundEffect = engine::Ref<Toolkit::SAEffect>;
using SoundLoop = engine::Ref<Toolkit::SALoop>;

// OpenDoor and CloseDoor of RestaurantAudioController each play a door effect and its bell effect
// together, so both clips are heard on top of each other.
struct RestaurantGeneral {
  SoundEffect doorOpen, doorClose, doorBellOpen, doorBellClose, cameraTransitionIn, cameraTransitionOut;
  SoundLoop indoorAmbience, outdoorAmbience;
  void Fields(engine::FieldVisitor& f);
};

// FoodAudioController picks one of the three put-back effects by food size: above 0.7 large, above
// 0.4 medium, otherwise small. A size of 0.5 gives the medium one.
struct FridgeSounds {
  SoundEffect fridgeOpen, fridgeClose, fridgeTumblerTouchStart, fridgeTumblerTouchEnd, fridgeTumblerRollEnd,
      fridgePutBackFoodSmall, fridgePutBackFoodMedium, fridgePutBackFoodLarge;
  SoundLoop fridgeStaticLoop, fridgeTumblerLoop;
  void Fields(engine::FieldVisitor& f);
};

// Salt and pepper share one lift and one put-back effect but have a shake effect each. The other
// condiments have one of each kind.
struct TraySounds {
  SoundEffect LiftCondimentKetchup_effect, LiftCondimentLemonJuice_effect, LiftCondimentSaltPepper_effect,
      LiftCondimentSoy_effect, LiftCondimentWasabi_effect, PutBackCondimentKetchup_effect,
      PutBackCondimentLemonJuice_effect, PutBackCondimentSaltPepper_effect, PutBackCondimentSoy_effect,
      PutBackCondimentWasabi_effect, ShakeKetchup_effect, ShakeLemonJuice_effect, ShakePepper_effect,
      ShakeSalt_effect, ShakeSoy_effect, ShakeWasabi_effect, FoodOnTraySpot_effect,
      SwitchBetweenFoodCondiments_effect, TrayClose_effect, TrayOpen_effect, TraySpotIndication_effect,
      TrayTouchStartScroll_effect, TrashCanClose_effect, TrashCanMode_off_effect, TrashCanMode_on_effect,
      TrashCanOpen_effect, TrashingFood_large_effect, TrashingFood_medium_effect, TrashingFood_small_effect,
      magicTrayButtonAppear, magicTrayButtonDisappear, magicTrayButtonClick;
  SoundLoop TrayScrollingLoop_loop, TrashCanModeLoop;
  // PlayTrash steps through this list one entry per trash sound and wraps at its end, so the order
  // here is the order heard. An empty list just leaves this layer out.
  std::vector<SoundEffect> TrashingMusicality_effects;
  void Fields(engine::FieldVisitor& f);
};

// endExtruding_effect has two uses: the end of an extrusion and, quieter and slightly higher, the
// click of the shape buttons. A new clip is heard in both places.
struct ShaperToolSounds {
  SoundEffect SpitOutShape_effect, StartExtruding_effect, endExtruding_effect, RiceHoseOnTouch_effect,
      RiceHoseTouchRelease_effect, RiseHoseSpitRice_effect, SelectShape_1_effect, SelectShape_2_effect,
      ShapeMachineRoundKnobTouchEnd_effect, ShapeMachineRoundKnobTouchStart_effect,
      ShapeMachineSelectShape_NEW_effect, SliderTouchSingleClick_NEW_effect, SliderTouchStart_effect,
      SliderTouchStartEnd_effect, RoundKnobSpinDragging, RiceNotification_effect;
  SoundLoop ExtrudingLoop_loop, ExtrudingLoopEmpty_loop, RiceHoseLoop;
  void Fields(engine::FieldVisitor& f);
};

// The bread variants serve both bread and tofu sheets; the plain ones serve the other sheet types.
// SwitchSheet_effect is the same for all of them.
struct RollingSounds {
  SoundEffect StartRollingTouch_effect, EndRollingTouch_effect, Unroll_effect, EndRollingFinished_effect,
      PutSheetGrab_effect, PutSheetEnd_effect, SwitchSheet_effect, PutSheetBreadGrab_effect,
      PutSheetBreadEnd_effect, PutRicePress_effect, PutRiceRelease_effect, PutRiceSplash_effect;
  SoundLoop RollingLoop_loop, PutSheetLoop_loop, PutSheetBreadLoop, PutRiceMachineLoop_loop;
  void Fields(engine::FieldVisitor& f);
};

struct FryingSounds {
  SoundEffect liftPan, dropPan, panHandling, foodDroppedInPanLight, foodDroppedInPanHeavy, gasStart,
      knobTurnUp, knobTurnOff, knobTouchStart, knobTouchEnd, knobIntensityLevelClick;
  SoundLoop fryingPanLoop, panMoveLoop, foodInPanLoop, oilInPanLoop;
  // The length depends on the content, so check it before indexing.
  std::vector<SoundLoop> gasLoops;
  void Fields(engine::FieldVisitor& f);
};

struct PresentationSounds {
  SoundEffect plateStackTouchDownWood, plateStackTouchDownPorcelain, platePorcelainStackDropPlate,
      plateWoodStackDropPlate, plateStackThrowAway, platePorcelainJumpIn, plateWoodenJumpIn,
      plateWoodOnConveyorBeltImpact, platePorcelainOnConveyorBeltImpact, plateThrowIn, plateWoodImpact,
      platePorcelainImpact, turntableLift, turntableDrop, turntableThrowingOffPlate, stickerBoxLidOpen,
      stickerBoxTouchDown, stickerBoxTouchDownRelease, stickerTouchDown, stickerFlyingAway,
      stickerPlacedOnFood, stackingIndication, stackingRemovalStart, gridCellIndicationAsc,
      gridCellIndicationDesc, gridCellIndicationFlat, guiRotationAppear, guiRotationDisappear;
  SoundLoop turntableSpinLoop, conveyorBeltLoop, stackingRemovalLoop;
  void Fields(engine::FieldVisitor& f);
};

struct ServingSounds {
  SoundEffect plateGrabWood, plateGrabPorcelain, plateImpactWood, plateImpactPorcelain, servingTrayOut,
      servingTrayIn, chopsticksGrab;
  void Fields(engine::FieldVisitor& f);
};

struct RadioSounds {
  SoundEffect radioNoises, radioJump, radioOnOff, radioTouchIn, radioTouchOut;
  void Fields(engine::FieldVisitor& f);
};

// NormalSmall replaces a food's own collision effect when the food is of Normal or Hard
// consistency and its size is at most 0.3.
struct FoodCollide {
  SoundEffect NormalSmall;
  void Fields(engine::FieldVisitor& f);
};

// The put-back effects here are separate from those in FridgeSounds, which are the ones
// PlayFoodPutBackInFridge uses.
struct FoodActions {
  SoundEffect foodThrown, cutSquishy, cutLayered, cutDry, foodPickedUp, foodPutBackSmall, foodPutBackMedium,
      foodPutBackLarge;
  void Fields(engine::FieldVisitor& f);
};

// The controllers' accessors return references into this asset and look it up again on each call,
// so it has to stay alive while such a reference is in use.
class AudioHubRestaurant : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  RestaurantGeneral general;
  FridgeSounds fridge;
  TraySounds tray;
  ShaperToolSounds shaperTool;
  RollingSounds rolling;
  FryingSounds frying;
  PresentationSounds presentation;
  ServingSounds serving;
  RadioSounds radio;
};

class AudioHubFood : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  FoodCollide foodCollideEffects;
  FoodActions foodActionsEffects;
};

}  // namespace Rollmira
