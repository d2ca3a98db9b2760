/*
 * Lists the room's parts for the field visitor, resets the skin tint and halts the song on
 * leaving, and places note particles.
 */
#include "modules/Creakhall/basement/Basement.h"

namespace Creakhall {

void Basement::Fields(engine::FieldVisitor& f) {
  Room::Fields(f);
  f("basementMonster", basementMonster), f("songSequencer", songSequencer);
  f("boneControlManager", boneControlManager), f("spriteManager", spriteManager);
  f("backgroundManager", backgroundManager), f("basementCamera", basementCamera);
  f("touchMusicalParticles", touchMusicalParticles), f("teethMusicalParticles", teethMusicalParticles);
  f("brainMukusParticles", brainMukusParticles);
}

void Basement::OnRoomLeave() {
  Room::OnRoomLeave();
  basementMonster->monsterRendering.SetSkinTintTarget(1, 0.5f);
  songSequencer->HaltTrack();
}

void Basement::PlayNotesAt(const Particles& notes, const Toolkit::STTouch& touch,
                           const engine::Vector3& bone) {
  // The monster's OnTouch sets TouchDistance to its distance from the camera, so 4 less puts the
  // notes in front of it.
  const engine::Vector3 finger = touch.ScreenPositionAtDepth(InteractionInstrument::TouchDistance - 4);
  // Halfway in x and y: finger 2 and bone 4 give 3. The depth is the finger's.
  notes->Owner().SetPosition({(finger.x + bone.x) / 2, (finger.y + bone.y) / 2, finger.z});
  notes->Play();
}

}  // namespace Creakhall
