/*
 * Registers the world components of this module with the engine's types in a single call.
 */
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

// Lists the concrete components. Bases such as Painter, whose Paint is pure virtual, stay out,
// since no object can be made of them. A new component class has to be added here as well as
// included above.
TYPES {
  Types::Add<Roads, BlobShadow, SkidMarks, CollissionAudio, QVSpeedBoost, QVWingActivator, QVToneEmitter,
             QVDriveThroughGoal, QVTriggerTrigger, QVContactTrigger, QVRayPainter, QVProximityAnnouncer,
             MorphTargets, QVExplosion, QVParking, QVCarPainter, QVColorPool, QVElevate, QVSkidArea,
             QVConveyorBelt, QVCloudLift, QVDriveNearStartGate, QVRampHelper, QVAnimationController,
             QVColorController, QVParticleController, QVSoundController, QVTimedAnimation>();
}

}  // namespace Drivlo
