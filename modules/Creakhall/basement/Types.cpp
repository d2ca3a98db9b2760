#include "engine/core/Type.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/BasementAudioHub.h"
#include "modules/Creakhall/basement/BasementBackground.h"
#include "modules/Creakhall/basement/BasementMonster.h"
#include "modules/Creakhall/basement/BasementSongSequencer.h"
#include "modules/Creakhall/basement/CaveSprites.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<Basement>("Creakhall.Basement");
  Types::Add<BasementAudioHub>("Creakhall.BasementAudioHub");
  Types::Add<BasementBackground>("Creakhall.BasementBackground");
  Types::Add<BasementCamera>("Creakhall.BasementCamera");
  Types::Add<BasementMonster>("Creakhall.BasementMonster");
  Types::Add<BasementSongSequencer>("Creakhall.BasementSongSequencer");
  Types::Add<BasementSpriteManager>("Creakhall.BasementSpriteManager");
  Types::Add<SongProgressionEffectObject>("Creakhall.SongProgressionEffectObject");
  Types::Add<TrackSwitcherBundle>("Creakhall.TrackSwitcherBundle");
}

}  // namespace Creakhall
