/*
 * Registers the basement's classes with the engine's types, in a single call that takes them as
 * template arguments; the headers above are there to declare them.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/BasementAudioHub.h"
#include "modules/Creakhall/basement/Brain.h"

using engine::Types;

namespace Creakhall {

// The list is in alphabetical order, and each name must match its class exactly, odd spellings
// included. A class left out is not registered by this call.
TYPES {
  Types::Add<AutoIncrementSplineTime, Basement, BasementAudioHub, BasementBackground, BasementCamera,
             BasementMonster, BasementMonsterStartTeeth, BasementSongSequencer, BasementSpriteManager,
             BoneControlManager, BoneControllerObject, CaveHole, InstrumentNoteSequence,
             InstrumentTrackObject, InteractionInstrumentBlendShape, InteractionInstrumentDrag,
             InteractionInstrumentNose, InteractionInstrumentSpin, InteractionInstrumentTopHead,
             InteractionInstrumentTouch, IntereactionInstrumentEye, SongProgressionEffectObject, TeethPlayer,
             TouchSpriteCave, TouchSpriteForegroundSquare, TouchSpriteGhost, TrackSwitcherBundle>();
}

}  // namespace Creakhall
