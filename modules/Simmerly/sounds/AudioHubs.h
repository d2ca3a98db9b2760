#pragma once
// The kitchen's sounds by name.
#include "toolkit/sound/VezaraVeved.h"

namespace Simmerly {

using Effect = engine::Ref<Toolkit::SAEffect>;
using Loop = engine::Ref<Toolkit::SALoop>;

class SelectionAudioHub : public Toolkit::SingleBehaviour<SelectionAudioHub> {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("PlayButton", PlayButton), f("CharacterSelectButton", CharacterSelectButton),
        f("BackButton", BackButton), f("DownButton", DownButton), f("ReleaseButton", ReleaseButton);
  }
  Effect PlayButton, CharacterSelectButton, BackButton, DownButton, ReleaseButton;
};

class GameAudioHub : public Toolkit::SingleBehaviour<GameAudioHub> {
 public:
  void Fields(engine::FieldVisitor& f) override;

  // --- Food and plates
  Effect FoodHitWall, FoodHitFood, FoodHitPlate, FoodHitMetal, PlateHitWall, FoodSelectPop, FoodRoughness,
      FoodDettached, FoodCut, PuffEffect, FoodStartScaleAttachment, FoodAttached, FoodCancelScaleAttachment;
  // --- Buttons and tray
  Effect BackButton, PlayButton, CharacterSelectButton, ToolBackButton, TrayOpen, TrayClose, TrayCloseButton,
      TrayOpenButton, PickupFoodFromTrayPlate, AddFoodToTrayPlate, PutDownTrayItem;
  // --- Fridge, shelf and glass
  Effect FridgeClose, FridgeOpen, ShelfOpen, ShelfClose, FridgePutBackFood, GlassHitTable;
  Loop FridgeAmbiace;
  // --- Board
  Effect NinjaSwordFastCut, PerformedCutFood, FailedCutFood, CutTrashFood;
  Loop NinjaSwordSwipeLoop, NinjaSwordFastSwipeLoop;
  // --- Oven
  Effect OvenClose, OvenOpen, EggClockRing, EggClockWind;
  Loop TickingNoiseLoop;
  // --- Juicer and hose
  Effect JuicerCloseLid, FoodInJuicer, JuicerSelected, JuicerButton, WaterTapRelease;
  Loop BlendingFoodLoop, BlendingEmptyLoop, JuicerPourLoop, WaterTapLoop, WaterTapDragLoop;
  // --- Pot
  Effect WaterSplash, BoilingInitialCrescendo, FoodHitsPot;
  Loop BoilingWaterLoop, MovementInWater;
  // --- Pan
  Effect ButterSplash, ButterBubblesTrail, FoodHitsPan;
  Loop FryingLoop, MovementInPan;
  // --- Fryer
  Effect FoodHitsBasket, FoodHitsOil, TouchDeepFryerBasket, LowerDeepFryerBasket, LiftDeepFryerBasket;
  Loop ElectricalHuming, DeepFryingLoop, DeepFryingFoodLoop;
};

// Nothing is heard where the scene has no such sounds.
void PlayEffect(const Effect& effect, float volume = 1, float pitch = Toolkit::kOwnPitch);
void Play(Effect GameAudioHub::*effect, float volume = 1, float pitch = Toolkit::kOwnPitch);

// A loop that lasts as long as it is asked for in every frame.
class KeptLoop {
 public:
  void Play(Loop GameAudioHub::*loop, float volume = 1, float pitch = 1);

 private:
  engine::Ref<Toolkit::SASource> source_;
};

}  // namespace Simmerly
