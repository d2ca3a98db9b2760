/*
 * Lists the kitchen's sounds for the field visitor and looks up the voice or collision entry for a
 * kind. The two lookups differ when nothing fits: a voice may be missing, while a collision falls
 * back to another entry. Both return pointers into the hub's own lists, so the hub has to outlive
 * their use.
 */
#include "modules/Creakhall/kitchen/KitchenAudioHub.h"

using engine::FieldVisitor;

namespace Creakhall {

void KitchenAudioHub::Fields(FieldVisitor& f) {
  SceneAudioHub::Fields(f);
  // The strings repeat the members' spelling, odd ones such as "birtHoseGrab" included; a visitor
  // that goes by name depends on them.
  f("vacuumHoseSuckingLoop", vacuumHoseSuckingLoop), f("birthHoseBlowLoop", birthHoseBlowLoop);
  f("toyDispenserOpenLoop", toyDispenserOpenLoop), f("bigMonsterBodyNoiseLoop", bigMonsterBodyNoiseLoop);
  f("SlimeVoiceDraggedAppart", SlimeVoiceDraggedAppart), f("SlimeVoiceVacuumed", SlimeVoiceVacuumed);
  f("toySodaSprayLoop", toySodaSprayLoop);
  f("vacuumHoseGrab", vacuumHoseGrab), f("vacuumHoseRelease", vacuumHoseRelease);
  f("birtHoseGrab", birtHoseGrab), f("birthHoseRelease", birthHoseRelease);
  f("toyDispenserGrab", toyDispenserGrab), f("toyTapAndShotingDown", toyTapAndShotingDown);
  f("toyDispenserRelease", toyDispenserRelease), f("toyDispenserOutOfToys", toyDispenserOutOfToys);
  f("swooshEffect", swooshEffect), f("vacuumHoseAbsorb", vacuumHoseAbsorb);
  f("birthHoseShootOut", birthHoseShootOut);
  f("slimeBabyPickup", slimeBabyPickup), f("slimeBabyRelease", slimeBabyRelease);
  f("slimeBabyArmAttach", slimeBabyArmAttach), f("slimeBabyArmDetach", slimeBabyArmDetach);
  f("slimeBabyImpactLight", slimeBabyImpactLight), f("slimeBabyImpactMedium", slimeBabyImpactMedium);
  f("slimeBabyImpactHeavy", slimeBabyImpactHeavy), f("slimeBabyShapeChange", slimeBabyShapeChange);
  f("bigMonsterBlurp", bigMonsterBlurp), f("bigMonsterPoke", bigMonsterPoke);
  f("bigMonsterRelease", bigMonsterRelease), f("bigMonsterEyesPoke", bigMonsterEyesPoke);
  f("bigMonsterEyesRelease", bigMonsterEyesRelease), f("bigMonsterFlowStart", bigMonsterFlowStart);
  f("toyCrackerExplodeEffect", toyCrackerExplodeEffect), f("toySodaOpenEffect", toySodaOpenEffect);
  f("toySodaResetEffect", toySodaResetEffect);
  f("monsterVoices", monsterVoices), f("collisions", collisions);
}

const KitchenMonsterVoiceCharacteristic* KitchenAudioHub::GetVoiceOfType(KitchenMonsterVoiceType voiceType) {
  for (KitchenMonsterVoiceCharacteristic& voice : monsterVoices) {
    if (voice.voiceType != voiceType) continue;
    // The counter starts at -1, so the first caller gets 1, the next 2. The entry is shared by all
    // who ask for this kind, and the number in it moves on with each call; whoever needs their own
    // must copy it at once.
    voice.characteristicID = std::max(voice.characteristicID, 0) + 1;
    return &voice;
  }
  return nullptr;
}

const KitchenMonsterCollisionCharacteristic* KitchenAudioHub::GetCollisionCharacteristic(
    KitchenMonsterCollisionType collisionType) const {
  // If a kind is listed twice, the first entry counts.
  for (const KitchenMonsterCollisionCharacteristic& collision : collisions)
    if (collision.collisionType == collisionType) return &collision;
  // The order of the list matters here, as its first entry stands in for each kind not listed. The
  // result is null only when the list is empty.
  return collisions.empty() ? nullptr : &collisions.front();
}

}  // namespace Creakhall
