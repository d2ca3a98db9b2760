/*
 * Registers the classes of the shaping station with the engine's type list in a single call.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/shaping/Extruder.h"
#include "modules/Rollmira/shaping/ShapeCanvas.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/shaping/ShapeMachineHose.h"
#include "modules/Rollmira/shaping/ShapeSelector.h"
#include "modules/Rollmira/shaping/ShaperTool.h"
#include "modules/Rollmira/shaping/ShapingStation.h"

using engine::Types;

namespace Rollmira {

// A new class of this station needs its header above and its name in this list, or it stays out of
// this registration.
TYPES {
  Types::Add<ShapeMachine, ShaperTool, ShapeMesh, ShapeCanvas, ShapingStation, FoodExtrusionShapeInfoHub,
             ShapePanelShapeSelector, ShapePanelFlagButton, ShapeMachineControlPanel,
             ShapeMachineCollisionDetector, ShapeMachineExtruder, ShapeMachineHose, ShapePanelControlButton,
             ShapePanelControlLever>();
}

}  // namespace Rollmira
