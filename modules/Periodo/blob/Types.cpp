#include "engine/core/Type.h"
#include "modules/Periodo/blob/B2DBlob.h"
#include "modules/Periodo/blob/B2DGasBlob.h"
#include "modules/Periodo/blob/B2DMeshBlob.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/blob/BlobDrag.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/blob/BlobIceBlock.h"
#include "modules/Periodo/blob/BlobOutgrowth.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<B2DBlob>("Periodo.B2DBlob");
  Types::Add<B2DGasBlob>("Periodo.B2DGasBlob");
  Types::Add<B2DIceBlob>("Periodo.B2DIceBlob");
  Types::Add<B2DMeshBlob>("Periodo.B2DMeshBlob");
  Types::Add<BlobController>("Periodo.BlobController");
  Types::Add<BlobDrag>("Periodo.BlobDrag");
  Types::Add<BlobFaceController>("Periodo.BlobFaceController");
  Types::Add<BlobFaceMetaData>("Periodo.BlobFaceMetaData");
  Types::Add<BlobIceBlock>("Periodo.BlobIceBlock");
  Types::Add<BlobOutgrowth>("Periodo.BlobOutgrowth");
  Types::Add<BlobOutgrowthFixed>("Periodo.BlobOutgrowthFixed");
}

}  // namespace Periodo
