/*
 * Lists the module's own types for the engine's type registry in one TYPES block: content info,
 * scene controllers, and components such as Moods and SpriteAnimsHelper. LayerMask, which has
 * nothing but static functions, needs no entry; a new component of this folder belongs in the
 * list.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/systems/ClinicMusic.h"
#include "modules/Critterdoc/systems/GUI_Controller.h"
#include "modules/Critterdoc/systems/Game_Controller.h"
#include "modules/Critterdoc/systems/PauseHandler.h"
#include "modules/Critterdoc/systems/SceneParts.h"
#include "modules/Critterdoc/systems/SpriteAnimsHelper.h"
#include "modules/Critterdoc/systems/VirtualTouch.h"
#include "modules/Critterdoc/systems/Visit.h"

using engine::Types;

namespace Critterdoc {

TYPES {
  Types::Add<ContentInfo, IntroSceneController, Intro, MainSceneStarter, Game_Controller, GUI_Controller,
             ClinicMusic, PauseHandler, VirtualTouch, Moods, SpriteAnimsHelper, ChangeColorOfMat,
             ClockBehaviour, MakePixelPerfectStandalone, RemoveIfNotVisible, SetDHPos2Cam, LoaderAnim,
             ShapeByPlace, PlaySoundAnimEvent>();
}

}  // namespace Critterdoc
