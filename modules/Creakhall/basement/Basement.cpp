#include "modules/Creakhall/basement/Basement.h"

namespace Creakhall {

void Basement::Fields(engine::FieldVisitor& f) {
  Room::Fields(f);
  f("basementMonster", basementMonster), f("songSequencer", songSequencer), f("spriteManager", spriteManager);
  f("backgroundManager", backgroundManager), f("basementCamera", basementCamera);
}

void Basement::OnRoomLeave() {
  basementMonster->animation.FallAsleep();
  songSequencer->HaltTrack();
}

}  // namespace Creakhall
