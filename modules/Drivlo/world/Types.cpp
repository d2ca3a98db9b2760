#include "engine/core/Type.h"
#include "modules/Drivlo/world/BlobShadow.h"
#include "modules/Drivlo/world/CollissionAudio.h"
#include "modules/Drivlo/world/Goals.h"
#include "modules/Drivlo/world/Paint.h"
#include "modules/Drivlo/world/Ramps.h"
#include "modules/Drivlo/world/Responses.h"
#include "modules/Drivlo/world/Roads.h"
#include "modules/Drivlo/world/SkidMarks.h"
#include "modules/Drivlo/world/Triggers.h"
#include "modules/Drivlo/world/Zones.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<Roads>("Drivlo.Roads");
  Types::Add<BlobShadow>("Drivlo.BlobShadow");
  Types::Add<SkidMarks>("Drivlo.SkidMarks");
  Types::Add<CollissionAudio>("Drivlo.CollissionAudio");
  Types::Add<QVSpeedBoost>("Drivlo.QVSpeedBoost");
  Types::Add<QVWingActivator>("Drivlo.QVWingActivator");
  Types::Add<QVToneEmitter>("Drivlo.QVToneEmitter");
  Types::Add<QVDriveThroughGoal>("Drivlo.QVDriveThroughGoal");
  Types::Add<QVTriggerTrigger>("Drivlo.QVTriggerTrigger");
  Types::Add<QVContactTrigger>("Drivlo.QVContactTrigger");
  Types::Add<QVRayPainter>("Drivlo.QVRayPainter");
  Types::Add<QVProximityAnnouncer>("Drivlo.QVProximityAnnouncer");
  Types::Add<MorphTargets>("Drivlo.MorphTargets");
  Types::Add<QVExplosion>("Drivlo.QVExplosion");
  Types::Add<QVParking>("Drivlo.QVParking");
  Types::Add<QVCarPainter>("Drivlo.QVCarPainter");
  Types::Add<QVColorPool>("Drivlo.QVColorPool");
  Types::Add<QVElevate>("Drivlo.QVElevate");
  Types::Add<QVSkidArea>("Drivlo.QVSkidArea");
  Types::Add<QVConveyorBelt>("Drivlo.QVConveyorBelt");
  Types::Add<QVCloudLift>("Drivlo.QVCloudLift");
  Types::Add<QVDriveNearStartGate>("Drivlo.QVDriveNearStartGate");
  Types::Add<QVRampHelper>("Drivlo.QVRampHelper");
  Types::Add<QVAnimationController>("Drivlo.QVAnimationController");
  Types::Add<QVColorController>("Drivlo.QVColorController");
  Types::Add<QVParticleController>("Drivlo.QVParticleController");
  Types::Add<QVSoundController>("Drivlo.QVSoundController");
  Types::Add<QVTimedAnimation>("Drivlo.QVTimedAnimation");
}

}  // namespace Drivlo
