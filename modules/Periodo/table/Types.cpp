/*
 * Registers the nine components of the element table with the engine's types, in one call inside
 * the TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/table/ElementPicture.h"
#include "modules/Periodo/table/GridComponent.h"
#include "modules/Periodo/table/GridComponentsHandler.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<ElementDisplay, ElementPicture, EvolutionIcon, GridComponent, GridComponentPicker,
             GridComponentsHandler, VisualAtomicNumber, VisualAttribute, VisualSymbol>();
}

}  // namespace Periodo
