/*
 * Hands the hub's sounds to the field visitor and plays them for the rest of the game. Callers
 * name a sound by a pointer to a hub member; the free Play finds the hub and passes the sound to
 * PlayEffect, which finds the player. KeptLoop does both lookups itself and keeps the source
 * between calls. Hub and player are looked up anew at each call, and if one is missing, the call
 * does nothing.
 */
#include "modules/Simmerly/sounds/AudioHubs.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void GameAudioHub::Fields(FieldVisitor& f) {
  // The visitor knows each sound by the string given here, which repeats the member's spelling,
  // FoodDettached and FridgeAmbiace included. A new sound needs an entry here besides its member,
  // or the visitor doesn't meet it.
  f("FoodHitWall", FoodHitWall), f("FoodHitFood", FoodHitFood), f("FoodHitPlate", FoodHitPlate),
      f("FoodHitMetal", FoodHitMetal), f("PlateHitWall", PlateHitWall), f("FoodSelectPop", FoodSelectPop),
      f("FoodRoughness", FoodRoughness), f("FoodDettached", FoodDettached), f("FoodCut", FoodCut),
      f("PuffEffect", PuffEffect), f("FoodStartScaleAttachment", FoodStartScaleAttachment),
      f("FoodAttached", FoodAttached), f("FoodCancelScaleAttachment", FoodCancelScaleAttachment);
  f("BackButton", BackButton), f("PlayButton", PlayButton), f("CharacterSelectButton", CharacterSelectButton),
      f("ToolBackButton", ToolBackButton), f("TrayOpen", TrayOpen), f("TrayClose", TrayClose),
      f("TrayCloseButton", TrayCloseButton), f("TrayOpenButton", TrayOpenButton),
      f("PickupFoodFromTrayPlate", PickupFoodFromTrayPlate), f("AddFoodToTrayPlate", AddFoodToTrayPlate),
      f("PutDownTrayItem", PutDownTrayItem);
  f("FridgeClose", FridgeClose), f("FridgeOpen", FridgeOpen), f("ShelfOpen", ShelfOpen),
      f("ShelfClose", ShelfClose), f("FridgePutBackFood", FridgePutBackFood),
      f("GlassHitTable", GlassHitTable), f("FridgeAmbiace", FridgeAmbiace);
  f("NinjaSwordFastCut", NinjaSwordFastCut), f("PerformedCutFood", PerformedCutFood),
      f("CutTrashFood", CutTrashFood), f("FailedCutFood", FailedCutFood),
      f("NinjaSwordFastSwipeLoop", NinjaSwordFastSwipeLoop), f("NinjaSwordSwipeLoop", NinjaSwordSwipeLoop);
  f("OvenClose", OvenClose), f("OvenOpen", OvenOpen), f("EggClockRing", EggClockRing),
      f("EggClockWind", EggClockWind), f("TickingNoiseLoop", TickingNoiseLoop);
  f("JuicerCloseLid", JuicerCloseLid), f("FoodInJuicer", FoodInJuicer), f("JuicerSelected", JuicerSelected),
      f("JuicerButton", JuicerButton), f("WaterTapRelease", WaterTapRelease),
      f("BlendingFoodLoop", BlendingFoodLoop), f("BlendingEmptyLoop", BlendingEmptyLoop),
      f("JuicerPourLoop", JuicerPourLoop), f("WaterTapLoop", WaterTapLoop),
      f("WaterTapDragLoop", WaterTapDragLoop);
  f("WaterSplash", WaterSplash), f("BoilingInitialCrescendo", BoilingInitialCrescendo),
      f("FoodHitsPot", FoodHitsPot), f("BoilingWaterLoop", BoilingWaterLoop),
      f("MovementInWater", MovementInWater);
  f("ButterSplash", ButterSplash), f("ButterBubblesTrail", ButterBubblesTrail), f("FoodHitsPan", FoodHitsPan),
      f("FryingLoop", FryingLoop), f("MovementInPan", MovementInPan);
  f("FoodHitsBasket", FoodHitsBasket), f("FoodHitsOil", FoodHitsOil),
      f("TouchDeepFryerBasket", TouchDeepFryerBasket), f("LowerDeepFryerBasket", LowerDeepFryerBasket),
      f("LiftDeepFryerBasket", LiftDeepFryerBasket), f("ElectricalHuming", ElectricalHuming),
      f("DeepFryingLoop", DeepFryingLoop), f("DeepFryingFoodLoop", DeepFryingFoodLoop);
}

void PlayEffect(const Effect& effect, float volume, float pitch) {
  // Both may be absent: a scene without a player, or a field that was left empty. Either way the
  // call ends in silence, so callers needn't check.
  Ref<VezaraVeved> player = VezaraVeved::Instance();
  if (player && effect) player->PlayEffect(effect, volume, pitch);
}

// Taking a member pointer, as in Play(&GameAudioHub::FoodCut), lets callers ask for a sound
// without holding a hub or checking that there is one.
void Play(Effect GameAudioHub::*effect, float volume, float pitch) {
  if (Ref<GameAudioHub> hub = GameAudioHub::Instance()) PlayEffect(hub.Get()->*effect, volume, pitch);
}

void KeptLoop::Play(Loop GameAudioHub::*loop, float volume, float pitch) {
  Ref<VezaraVeved> player = VezaraVeved::Instance();
  Ref<GameAudioHub> hub = GameAudioHub::Instance();
  // The source of the last call goes in and the one that comes back is kept, so calls in
  // successive frames concern the same source. Use one KeptLoop for each loop that sounds at the
  // same time. If player, hub or loop is missing, source_ stays as it was.
  if (player && hub && hub.Get()->*loop) source_ = player->PlayLoop(hub.Get()->*loop, source_, volume, pitch);
}

}  // namespace Simmerly
