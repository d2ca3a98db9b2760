/*
 * Adds the blob's bodies and components to the engine's Types in a single call. BlobMesh and
 * MiniBlobController, plain classes without an engine base, are not in the list.
 */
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
  Types::Add<B2DBlob, B2DGasBlob, B2DIceBlob, B2DMeshBlob, BlobController, BlobDrag, BlobFaceController,
             BlobFaceMetaData, BlobIceBlock, BlobOutgrowth, BlobOutgrowthFixed>();
}

}  // namespace Periodo
