#include "engine/core/Type.h"
#include "modules/Periodo/table/ElementPicture.h"
#include "modules/Periodo/table/GridComponent.h"
#include "modules/Periodo/table/GridComponentsHandler.h"
#include "modules/Periodo/table/PeriodicTableCamera.h"
#include "modules/Periodo/table/PhotoBooth.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<Atlas>("Periodo.Atlas");
  Types::Add<BlobCamera>("Periodo.BlobCamera");
  Types::Add<ElementDisplay>("Periodo.ElementDisplay");
  Types::Add<ElementPicture>("Periodo.ElementPicture");
  Types::Add<EvolutionIcon>("Periodo.EvolutionIcon");
  Types::Add<FrameCapture>("Periodo.FrameCapture");
  Types::Add<GridComponent>("Periodo.GridComponent");
  Types::Add<GridComponentPicker>("Periodo.GridComponentPicker");
  Types::Add<GridComponentsHandler>("Periodo.GridComponentsHandler");
  Types::Add<PTBlobMagnet>("Periodo.PTBlobMagnet");
  Types::Add<PeriodicTableCamera>("Periodo.PeriodicTableCamera");
  Types::Add<PeriodicTableController>("Periodo.PeriodicTableController");
  Types::Add<HigResPicture>("Periodo.HigResPicture");
  Types::Add<PhotoBooth>("Periodo.PhotoBooth");
  Types::Add<PoseRandomizer>("Periodo.PoseRandomizer");
  Types::Add<VisualAtomicNumber>("Periodo.VisualAtomicNumber");
  Types::Add<VisualAttribute>("Periodo.VisualAttribute");
  Types::Add<VisualSymbol>("Periodo.VisualSymbol");
}

}  // namespace Periodo
