/*
 * Registers the classes of this module with the engine's Types, each under a text name that begins
 * with the namespace. It all happens inside one plain function, so nothing is registered until
 * AddTypes is called. The includes serve to make the classes known here, and several classes can
 * come from one header.
 */
#include "modules/Tracklet/AddTrackletTypes.h"

#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/cameras/LookAround.h"
#include "modules/Tracklet/cameras/ThirdPersonCamera.h"
#include "modules/Tracklet/controls/CabInstruments.h"
#include "modules/Tracklet/controls/CameraButton.h"
#include "modules/Tracklet/controls/FirstPersonSpeedLever.h"
#include "modules/Tracklet/controls/HornHandleController.h"
#include "modules/Tracklet/controls/Pause.h"
#include "modules/Tracklet/controls/ThirdPersonControls.h"
#include "modules/Tracklet/island/Island.h"
#include "modules/Tracklet/island/Scenery.h"
#include "modules/Tracklet/stations/CargoCrane.h"
#include "modules/Tracklet/stations/PassengerGui.h"
#include "modules/Tracklet/system/Entry.h"
#include "modules/Tracklet/system/Tweens.h"
#include "modules/Tracklet/train/MusicController.h"
#include "modules/Tracklet/train/Track.h"
#include "modules/Tracklet/train/TrainController.h"
#include "modules/Tracklet/train/TrainSoundController.h"

using engine::Types;

namespace Tracklet {

// Has no guard of its own: a second call would run each Add again. A new class needs its line here
// and a header above that declares it.
void AddTypes() {
  // The name is a literal that the compiler doesn't compare with the class. Renaming the class
  // leaves the text as it was, so change the text only together with whatever looks the class up
  // by it.
  Types::Add<ContentInfo>("Tracklet.ContentInfo");
  Types::Add<MainSceneController>("Tracklet.MainSceneController");
  Types::Add<SceneBeforeContentHandler>("Tracklet.SceneBeforeContentHandler");
  Types::Add<ProjectNavigator>("Tracklet.ProjectNavigator");
  Types::Add<Tweens>("Tracklet.Tweens");
  Types::Add<TouchManager>("Tracklet.TouchManager");
  Types::Add<Island>("Tracklet.Island");
  Types::Add<RotateObject>("Tracklet.RotateObject");
  Types::Add<SwayingObject>("Tracklet.SwayingObject");

  // No include above bears the name of TrackPlace or TrackEventsDispatcher; they come in through
  // another header, so an include that looks unneeded may still be what makes a line compile.
  Types::Add<Track>("Tracklet.Track");
  Types::Add<TrackPlace>("Tracklet.TrackPlace");
  Types::Add<TrainController>("Tracklet.TrainController");
  Types::Add<TrackEventsDispatcher>("Tracklet.TrackEventsDispatcher");
  Types::Add<TrainSoundController>("Tracklet.TrainSoundController");
  Types::Add<MusicController>("Tracklet.MusicController");

  Types::Add<CameraController>("Tracklet.CameraController");
  Types::Add<CameraEventController>("Tracklet.CameraEventController");
  Types::Add<FirstPersonCamera>("Tracklet.FirstPersonCamera");
  Types::Add<ThirdPersonCamera>("Tracklet.ThirdPersonCamera");
  Types::Add<StationCamera>("Tracklet.StationCamera");

  Types::Add<CameraButton>("Tracklet.CameraButton");
  Types::Add<ThirdPersonStopButton>("Tracklet.ThirdPersonStopButton");
  Types::Add<ThirdPersonSpeedLever>("Tracklet.ThirdPersonSpeedLever");
  Types::Add<PauseButton>("Tracklet.PauseButton");
  Types::Add<PauseController>("Tracklet.PauseController");
  Types::Add<ThirdPersonHornBlower>("Tracklet.ThirdPersonHornBlower");
  Types::Add<FirstPersonSpeedLever>("Tracklet.FirstPersonSpeedLever");
  Types::Add<CabinController>("Tracklet.CabinController");
  Types::Add<HornHandleController>("Tracklet.HornHandleController");
  Types::Add<SpeedometerController>("Tracklet.SpeedometerController");
  Types::Add<TeaCupController>("Tracklet.TeaCupController");
  Types::Add<TriggerController>("Tracklet.TriggerController");

  // Of this group only CargoCrane has an include of its own name above; the others depend on what
  // the listed headers bring in.
  Types::Add<CargoControl>("Tracklet.CargoControl");
  Types::Add<CraneTouchArea>("Tracklet.CraneTouchArea");
  Types::Add<CargoCrane>("Tracklet.CargoCrane");
  Types::Add<CargoCarButton>("Tracklet.CargoCarButton");
  Types::Add<CargoCraneButton>("Tracklet.CargoCraneButton");
  Types::Add<CargoStationController>("Tracklet.CargoStationController");

  Types::Add<Passenger>("Tracklet.Passenger");
  Types::Add<PassengerColors>("Tracklet.PassengerColors");
  Types::Add<PassengerSpawner>("Tracklet.PassengerSpawner");
  Types::Add<PassengerController>("Tracklet.PassengerController");
  Types::Add<PassengerGui>("Tracklet.PassengerGui");
  Types::Add<PassengerCar>("Tracklet.PassengerCar");
  Types::Add<SeatButton>("Tracklet.SeatButton");
  Types::Add<PassengerStationController>("Tracklet.PassengerStationController");
}

}  // namespace Tracklet
