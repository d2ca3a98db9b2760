#include "engine/core/Type.h"
#include "modules/Periodo/table/ElementPicture.h"
#include "modules/Periodo/table/GridComponent.h"
#include "modules/Periodo/table/GridComponentsHandler.h"
#include "modules/Periodo/table/PeriodicTableCamera.h"
#include "modules/Periodo/table/PhotoBooth.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<Atlas, BlobCamera, ElementDisplay, ElementPicture, EvolutionIcon, FrameCapture, GridComponent,
             GridComponentPicker, GridComponentsHandler, PTBlobMagnet, PeriodicTableCamera,
             PeriodicTableController, HigResPicture, PhotoBooth, PoseRandomizer, VisualAtomicNumber,
             VisualAttribute, VisualSymbol>();
}

}  // namespace Periodo
