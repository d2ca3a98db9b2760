/*
 * Registers the flip-book types of both namespaces with the engine in one call.
 */
#include "engine/core/Type.h"
#include "framework/pictures/flipbooks/MeshAnimation.h"
#include "framework/pictures/flipbooks/MeshAnimator.h"
#include "framework/pictures/flipbooks/MeshAnimatorLayer.h"
#include "framework/pictures/flipbooks/MeshAnimatorMultiplexer.h"
#include "framework/pictures/flipbooks/PosedMeshAnimation.h"
#include "framework/pictures/flipbooks/onelayer/MeshAnimationAsset.h"
#include "framework/pictures/flipbooks/onelayer/MeshAnimator.h"
#include "framework/pictures/flipbooks/onelayer/MeshSet.h"

using engine::Types;

// Names are written in full because both namespaces have a MeshAnimator. MeshAudioAssetBinding and
// PosedPicture aren't listed: they are plain structs, held by value in the lists of MeshAudioAsset
// and PosedMeshAnimation, whose Fields pass those lists on. A template argument needs its complete
// type, hence the headers.
TYPES {
  Types::Add<MirelEngine::MeshAsset, MirelEngine::MeshAudioAsset, MirelEngine::MeshAnimationAsset,
             MirelEngine::MeshAnimator, MirelEngine::MeshSet, MirelMesh::MeshAnimation,
             MirelMesh::MeshAnimationCollection, MirelMesh::MeshAnimationSource,
             MirelMesh::LocalizedMeshAnimationSource, MirelMesh::MeshAnimatorObserver,
             MirelMesh::MeshAnimator, MirelMesh::MeshAnimatorLayer, MirelMesh::MeshAnimatorCanvasLayer,
             MirelMesh::MeshAnimatorMultiplexer, MirelMesh::MeshAnimatorPool,
             MirelMesh::PosedMeshAnimation>();
}
