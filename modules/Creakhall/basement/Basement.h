#pragma once
// The basement: a sleeping head that is played like an instrument once it is awake, and all that dances to
// it. Its parts find each other through the room.
#include "engine/particles/ParticleSystem.h"
#include "modules/Creakhall/basement/BasementBackground.h"
#include "modules/Creakhall/basement/BasementMonster.h"
#include "modules/Creakhall/basement/BasementSongSequencer.h"
#include "modules/Creakhall/basement/CaveSprites.h"
#include "modules/Creakhall/game/Game.h"

namespace Creakhall {

class Basement : public Room {
 public:
  using Particles = engine::Ref<engine::ParticleSystem>;
  static engine::Ref<Basement> Instance() { return Game::RoomAs<Basement>(); }
  void Fields(engine::FieldVisitor& f) override;
  void OnRoomLeave() override;
  // Between the finger and what it plays, before the monster.
  static void PlayNotesAt(const Particles& notes, const Toolkit::STTouch& touch, const engine::Vector3& bone);

  engine::Ref<BasementMonster> basementMonster;
  engine::Ref<BasementSongSequencer> songSequencer;
  engine::Ref<BoneControlManager> boneControlManager;
  engine::Ref<BasementSpriteManager> spriteManager;
  engine::Ref<BasementBackground> backgroundManager;
  engine::Ref<BasementCamera> basementCamera;
  Particles touchMusicalParticles, teethMusicalParticles, brainMukusParticles;
};

}  // namespace Creakhall
