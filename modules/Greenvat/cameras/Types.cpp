/*
 * Adds the room camera, its controller, the station camera and CameraMask to the engine's types in
 * one call.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/cameras/CameraMask.h"
#include "modules/Greenvat/cameras/LabCamera.h"
#include "modules/Greenvat/cameras/LabCameraController.h"
#include "modules/Greenvat/cameras/WorkStationCameraController.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<LabCamera, LabCameraController, WorkStationCameraController, CameraMask>(); }

}  // namespace Greenvat
