/*
 * Registers the component classes of Drivlo with the engine, each under a name written out as
 * text. AddTypes is the way in from outside; it calls AddWorld and AddResponses, which are visible
 * only here. In each entry the text is "Drivlo." followed by the class name, and a new class needs
 * its header above as well as an entry in one of the three functions.
 */
#include "modules/Drivlo/AddDrivloTypes.h"

#include "modules/Drivlo/camera/MainCamera.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/car/CarInputTouch.h"
#include "modules/Drivlo/car/CarSound.h"
#include "modules/Drivlo/car/CarTracks.h"
#include "modules/Drivlo/car/FlightControl.h"
#include "modules/Drivlo/creatures/Bird.h"
#include "modules/Drivlo/creatures/Critters.h"
#include "modules/Drivlo/creatures/Dog.h"
#include "modules/Drivlo/creatures/Robot.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/GuiController.h"
#include "modules/Drivlo/editor/Shelf.h"
#include "modules/Drivlo/menu/Menu.h"
#include "modules/Drivlo/menu/MenuDriver.h"
#include "modules/Drivlo/music/MusicPlayer.h"
#include "modules/Drivlo/system/Entry.h"
#include "modules/Drivlo/system/GameSettings.h"
#include "modules/Drivlo/world/BlobShadow.h"
#include "modules/Drivlo/world/CollissionAudio.h"
#include "modules/Drivlo/world/Responses.h"
#include "modules/Drivlo/world/SkidMarks.h"
#include "modules/Drivlo/world/Triggers.h"
#include "modules/Drivlo/world/Zones.h"

using engine::Types;

namespace Drivlo {

// Things that belong to the driving world: shadows, tracks, sounds of impact, and the areas and
// triggers a car can meet.
static void AddWorld() {
  Types::Add<BlobShadow>("Drivlo.BlobShadow");
  Types::Add<SkidMarks>("Drivlo.SkidMarks");
  // The compiler does not compare the text with the class. The spelling has to be kept alike by
  // hand, and renaming the class leaves the registered name as it was.
  Types::Add<CollissionAudio>("Drivlo.CollissionAudio");
  Types::Add<QVSpeedBoost>("Drivlo.QVSpeedBoost");
  Types::Add<QVWingActivator>("Drivlo.QVWingActivator");
  Types::Add<QVToneEmitter>("Drivlo.QVToneEmitter");
  Types::Add<QVDriveThroughGoal>("Drivlo.QVDriveThroughGoal");
  Types::Add<QVCarPainter>("Drivlo.QVCarPainter");
  Types::Add<QVColorPool>("Drivlo.QVColorPool");
  Types::Add<QVElevate>("Drivlo.QVElevate");
  Types::Add<QVSkidArea>("Drivlo.QVSkidArea");
  Types::Add<QVConveyorBelt>("Drivlo.QVConveyorBelt");
  Types::Add<QVCloudLift>("Drivlo.QVCloudLift");
  Types::Add<QVDriveNearStartGate>("Drivlo.QVDriveNearStartGate");
  Types::Add<QVRampHelper>("Drivlo.QVRampHelper");
}

// These all come from Responses.h. Keeping them apart is a matter of order only, as they go into
// the same registry as the rest.
static void AddResponses() {
  Types::Add<QVAnimationController>("Drivlo.QVAnimationController");
  Types::Add<QVColorController>("Drivlo.QVColorController");
  Types::Add<QVParticleController>("Drivlo.QVParticleController");
  Types::Add<QVSoundController>("Drivlo.QVSoundController");
  Types::Add<QVTimedAnimation>("Drivlo.QVTimedAnimation");
  Types::Add<QVLookAtScript>("Drivlo.QVLookAtScript");
}

// Runs the full list on each call and keeps no note of having run before.
void AddTypes() {
  Types::Add<ContentInfo>("Drivlo.ContentInfo");
  Types::Add<MainSceneController>("Drivlo.MainSceneController");
  Types::Add<QVIntro>("Drivlo.QVIntro");
  Types::Add<WhiteBackdrop>("Drivlo.WhiteBackdrop");
  Types::Add<QVGameSettings>("Drivlo.QVGameSettings");
  Types::Add<QVMenu>("Drivlo.QVMenu");
  Types::Add<QVMenuDriver>("Drivlo.QVMenuDriver");
  // The text follows the class name exactly, with or without QV in front. The prefix with the dot
  // keeps a Drivlo class distinct from one of the same name in another module.
  Types::Add<MusicPlayer8bars>("Drivlo.MusicPlayer8bars");

  Types::Add<CarController>("Drivlo.CarController");
  Types::Add<QVCarExternalInputTouch>("Drivlo.QVCarExternalInputTouch");
  Types::Add<QVFlightControl>("Drivlo.QVFlightControl");
  Types::Add<CarSound>("Drivlo.CarSound");
  Types::Add<CarTracks>("Drivlo.CarTracks");
  Types::Add<QVMainCamera>("Drivlo.QVMainCamera");
  // The two helpers are called nowhere else, so without these calls their classes would stay
  // unregistered even though they compile.
  AddWorld();
  AddResponses();

  Types::Add<QVEditor>("Drivlo.QVEditor");
  Types::Add<QVGUIController>("Drivlo.QVGUIController");
  Types::Add<QVShelfSetup>("Drivlo.QVShelfSetup");
  Types::Add<QVShelfItem>("Drivlo.QVShelfItem");
  Types::Add<QVDraggable>("Drivlo.QVDraggable");

  // QVNewDog and QVDog are separate types with separate names; registering one does not stand in
  // for the other.
  Types::Add<QVNewDog>("Drivlo.QVNewDog");
  Types::Add<QVDog>("Drivlo.QVDog");
  Types::Add<QVBird>("Drivlo.QVBird");
  Types::Add<QVAvoider>("Drivlo.QVAvoider");
  Types::Add<QVStalker>("Drivlo.QVStalker");
  Types::Add<QVRobot>("Drivlo.QVRobot");
}

}  // namespace Drivlo
