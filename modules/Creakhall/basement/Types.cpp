#include "engine/core/Type.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/BasementAudioHub.h"
#include "modules/Creakhall/basement/Brain.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<AutoIncrementSplineTime>("Creakhall.AutoIncrementSplineTime");
  Types::Add<Basement>("Creakhall.Basement");
  Types::Add<BasementAudioHub>("Creakhall.BasementAudioHub");
  Types::Add<BasementBackground>("Creakhall.BasementBackground");
  Types::Add<BasementCamera>("Creakhall.BasementCamera");
  Types::Add<BasementMonster>("Creakhall.BasementMonster");
  Types::Add<BasementMonsterStartTeeth>("Creakhall.BasementMonsterStartTeeth");
  Types::Add<BasementSongSequencer>("Creakhall.BasementSongSequencer");
  Types::Add<BasementSpriteManager>("Creakhall.BasementSpriteManager");
  Types::Add<BoneControlManager>("Creakhall.BoneControlManager");
  Types::Add<BoneControllerObject>("Creakhall.BoneControllerObject");
  Types::Add<CaveHole>("Creakhall.CaveHole");
  Types::Add<InstrumentNoteSequence>("Creakhall.InstrumentNoteSequence");
  Types::Add<InstrumentTrackObject>("Creakhall.InstrumentTrackObject");
  Types::Add<InteractionInstrumentBlendShape>("Creakhall.InteractionInstrumentBlendShape");
  Types::Add<InteractionInstrumentDrag>("Creakhall.InteractionInstrumentDrag");
  Types::Add<InteractionInstrumentNose>("Creakhall.InteractionInstrumentNose");
  Types::Add<InteractionInstrumentSpin>("Creakhall.InteractionInstrumentSpin");
  Types::Add<InteractionInstrumentTopHead>("Creakhall.InteractionInstrumentTopHead");
  Types::Add<InteractionInstrumentTouch>("Creakhall.InteractionInstrumentTouch");
  Types::Add<IntereactionInstrumentEye>("Creakhall.IntereactionInstrumentEye");
  Types::Add<SongProgressionEffectObject>("Creakhall.SongProgressionEffectObject");
  Types::Add<TeethPlayer>("Creakhall.TeethPlayer");
  Types::Add<TouchSpriteCave>("Creakhall.TouchSpriteCave");
  Types::Add<TouchSpriteForegroundSquare>("Creakhall.TouchSpriteForegroundSquare");
  Types::Add<TouchSpriteGhost>("Creakhall.TouchSpriteGhost");
  Types::Add<TrackSwitcherBundle>("Creakhall.TrackSwitcherBundle");
}

}  // namespace Creakhall
