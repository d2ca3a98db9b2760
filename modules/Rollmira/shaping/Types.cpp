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

TYPES {
  Types::Add<ShapeMachine>("Rollmira.ShapeMachine");
  Types::Add<ShaperTool>("Rollmira.ShaperTool");
  Types::Add<ShapeMesh>("Rollmira.ShapeMesh");
  Types::Add<ShapeCanvas>("Rollmira.ShapeCanvas");
  Types::Add<ShapingStation>("Rollmira.ShapingStation");
  Types::Add<FoodExtrusionShapeInfoHub>("Rollmira.FoodExtrusionShapeInfoHub");
  Types::Add<ShapePanelShapeSelector>("Rollmira.ShapePanelShapeSelector");
  Types::Add<ShapePanelFlagButton>("Rollmira.ShapePanelFlagButton");
  Types::Add<ShapeMachineControlPanel>("Rollmira.ShapeMachineControlPanel");
  Types::Add<ShapeMachineCollisionDetector>("Rollmira.ShapeMachineCollisionDetector");
  Types::Add<ShapeMachineExtruder>("Rollmira.ShapeMachineExtruder");
  Types::Add<ShapeMachineHose>("Rollmira.ShapeMachineHose");
  Types::Add<ShapePanelControlButton>("Rollmira.ShapePanelControlButton");
  Types::Add<ShapePanelControlLever>("Rollmira.ShapePanelControlLever");
}

}  // namespace Rollmira
