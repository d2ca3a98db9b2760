/*
 * Registers the clinic's types in one call, drawing them together from the folders for faces,
 * sounds and touch as well as its own. No strings are given here; content refers to Moods, an
 * asset among them, by its bare class name.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/Toy.h"
#include "modules/Critterdoc/clinic/GUI_Controller.h"
#include "modules/Critterdoc/clinic/Game_Controller.h"
#include "modules/Critterdoc/clinic/SceneParts.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/sounds/ClinicMusic.h"
#include "modules/Critterdoc/sounds/PauseHandler.h"
#include "modules/Critterdoc/touch/VirtualTouch.h"

using engine::Types;

namespace Critterdoc {

TYPES {
  Types::Add<ContentInfo, IntroSceneController, Intro, MainSceneStarter, Game_Controller, GUI_Controller,
             ClinicMusic, PauseHandler, VirtualTouch, Moods, SpriteAnimsHelper, PoseFrames, ChangeColorOfMat,
             ClockBehaviour, MakePixelPerfectStandalone, RemoveIfNotVisible, SetDHPos2Cam, LoaderAnim,
             ShapeByPlace, ShadowBelow>();
}

}  // namespace Critterdoc
