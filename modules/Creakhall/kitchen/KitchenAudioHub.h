/*
 * Holds the sounds that the kitchen's parts play, together with the tables that give blobs a voice
 * and things a sound on impact. Single sounds are public members, so that callers can name them by
 * member pointer, as in Sound(&KitchenAudioHub::bigMonsterBlurp). The tables are private and
 * reached through the two lookups, which pick an entry by its kind.
 */
#pragma once
// What is heard in the kitchen.
#include "modules/Creakhall/sounds/AudioHub.h"

namespace Creakhall {

enum class KitchenMonsterVoiceType { None, Regular, Floaty, Heavy };
struct KitchenMonsterVoiceCharacteristic {
  KitchenMonsterVoiceType voiceType = KitchenMonsterVoiceType::None;
  AudioManager::Effect SlimeVoiceRandom;
  // Left out of Fields, as it is counted while running and is not content. -1 means that nobody
  // has asked yet.
  int characteristicID = -1;  // one more for each who asks
  void Fields(engine::FieldVisitor& f) { f("voiceType", voiceType), f("SlimeVoiceRandom", SlimeVoiceRandom); }
};

enum class KitchenMonsterCollisionType { None, Blob, Cutlery, Hard, Ukelele, Soft, Fruit, Soda };
struct KitchenMonsterCollisionCharacteristic {
  KitchenMonsterCollisionType collisionType = KitchenMonsterCollisionType::None;
  AudioManager::Effect collisionEffect, pickupEffect, releaseEffect;
  void Fields(engine::FieldVisitor& f) {
    f("collisionType", collisionType), f("collisionEffect", collisionEffect);
    f("pickupEffect", pickupEffect), f("releaseEffect", releaseEffect);
  }
};

class KitchenAudioHub : public SceneAudioHub {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // None for a kind that has no voice.
  const KitchenMonsterVoiceCharacteristic* GetVoiceOfType(KitchenMonsterVoiceType voiceType);
  // The first one for a kind that has none of its own.
  const KitchenMonsterCollisionCharacteristic* GetCollisionCharacteristic(
      KitchenMonsterCollisionType collisionType) const;

  Loop vacuumHoseSuckingLoop, birthHoseBlowLoop, toyDispenserOpenLoop, bigMonsterBodyNoiseLoop,
      SlimeVoiceDraggedAppart, SlimeVoiceVacuumed, toySodaSprayLoop;
  Effect vacuumHoseGrab, vacuumHoseRelease, birtHoseGrab, birthHoseRelease, toyDispenserGrab,
      toyTapAndShotingDown, toyDispenserRelease, toyDispenserOutOfToys, swooshEffect;
  // These are lists and empty until filled, so check the size before taking one by number.
  std::vector<Effect> vacuumHoseAbsorb, birthHoseShootOut;  // of light, round and heavy ones
  Effect slimeBabyPickup, slimeBabyRelease, slimeBabyArmAttach, slimeBabyArmDetach, slimeBabyImpactLight,
      slimeBabyImpactMedium, slimeBabyImpactHeavy, slimeBabyShapeChange;
  Effect bigMonsterBlurp, bigMonsterPoke, bigMonsterRelease, bigMonsterEyesPoke, bigMonsterEyesRelease,
      bigMonsterFlowStart;
  Effect toyCrackerExplodeEffect, toySodaOpenEffect, toySodaResetEffect;

 private:
  // The lookups hand out pointers into these two lists; adding or removing entries later would
  // leave those pointers dangling.
  std::vector<KitchenMonsterVoiceCharacteristic> monsterVoices;
  std::vector<KitchenMonsterCollisionCharacteristic> collisions;
};

}  // namespace Creakhall
