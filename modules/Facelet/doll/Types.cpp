#include "engine/core/Type.h"
#include "modules/Facelet/doll/AnimControl.h"
#include "modules/Facelet/doll/Animation3D.h"
#include "modules/Facelet/doll/BodyPart.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/doll/RotationManager3D.h"
#include "modules/Facelet/doll/StartCharacters.h"
#include "modules/Facelet/doll/StartMenuDolls.h"
#include "modules/Facelet/paint/FaceStampPaint.h"

using engine::Types;

namespace Facelet {

TYPES {
  Types::Add<ActSounds>("Facelet.ActSounds");
  Types::Add<AnimateCharacterStartMenu>("Facelet.AnimateCharacterStartMenu");
  Types::Add<Animation3D>("Facelet.Animation3D");
  Types::Add<AnimControl>("Facelet.AnimControl");
  Types::Add<BodyPart>("Facelet.BodyPart");
  Types::Add<CameraMovement>("Facelet.CameraMovement");
  Types::Add<CharacterAnimation>("Facelet.CharacterAnimation");
  Types::Add<LoadCharacter_StartMenu>("Facelet.LoadCharacter_StartMenu");
  Types::Add<PrefabDelayedActivator>("Facelet.PrefabDelayedActivator");
  Types::Add<RotationManager3D>("Facelet.RotationManager3D");
  Types::Add<StartCharacters>("Facelet.StartCharacters");
}

}  // namespace Facelet
