/*
 * Makes the doll's components, ActSounds and the table of start characters known to the engine's
 * type list; what it has to know by type is added here.
 */
#include "engine/core/Type.h"
#include "modules/Facelet/doll/AnimControl.h"
#include "modules/Facelet/doll/Animation3D.h"
#include "modules/Facelet/doll/BodyPart.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/doll/RotationManager3D.h"
#include "modules/Facelet/doll/StartCharacters.h"
#include "modules/Facelet/paint/FaceStampPaint.h"

using engine::Types;

namespace Facelet {

TYPES {
  Types::Add<ActSounds, Animation3D, AnimControl, BodyPart, CharacterAnimation, RotationManager3D,
             StartCharacters>();
}

}  // namespace Facelet
