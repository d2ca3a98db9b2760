#include "engine/core/Type.h"
#include "framework/pictures/flipbooks/MarkerAnimation.h"
#include "framework/pictures/flipbooks/MeshAnimation.h"
#include "framework/pictures/flipbooks/MeshAnimator.h"
#include "framework/pictures/flipbooks/MeshAnimatorLayer.h"
#include "framework/pictures/flipbooks/MeshAnimatorMultiplexer.h"
#include "framework/pictures/flipbooks/PosedMeshAnimation.h"
#include "framework/pictures/flipbooks/onelayer/MeshAnimationAsset.h"
#include "framework/pictures/flipbooks/onelayer/MeshAnimator.h"
#include "framework/pictures/flipbooks/onelayer/MeshSet.h"

using engine::Types;

TYPES {
  Types::Add<MirelEngine::MeshAsset>("MirelEngine.MeshAsset");
  Types::Add<MirelEngine::MeshAudioAsset>("MirelEngine.MeshAudioAsset");
  Types::Add<MirelEngine::MeshAnimationAsset>("MirelEngine.MeshAnimationAsset");
  Types::Add<MirelEngine::MeshAnimator>("MirelEngine.MeshAnimator");
  Types::Add<MirelEngine::MeshSet>("MirelEngine.MeshSet");
  Types::Add<MirelMesh::MarkerAnimation>("MirelMesh.MarkerAnimation");
  Types::Add<MirelMesh::MeshAnimation>("MirelMesh.MeshAnimation");
  Types::Add<MirelMesh::MeshAnimationCollection>("MirelMesh.MeshAnimationCollection");
  Types::Add<MirelMesh::MeshAnimationSource>("MirelMesh.MeshAnimationSource");
  Types::Add<MirelMesh::LocalizedMeshAnimationSource>("MirelMesh.LocalizedMeshAnimationSource");
  Types::Add<MirelMesh::MeshAnimatorObserver>("MirelMesh.MeshAnimatorObserver");
  Types::Add<MirelMesh::MeshAnimator>("MirelMesh.MeshAnimator");
  Types::Add<MirelMesh::MeshAnimatorLayer>("MirelMesh.MeshAnimatorLayer");
  Types::Add<MirelMesh::MeshAnimatorCanvasLayer>("MirelMesh.MeshAnimatorCanvasLayer");
  Types::Add<MirelMesh::MeshAnimatorMultiplexer>("MirelMesh.MeshAnimatorMultiplexer");
  Types::Add<MirelMesh::MeshAnimatorPool>("MirelMesh.MeshAnimatorPool");
  Types::Add<MirelMesh::PosedMeshAnimation>("MirelMesh.PosedMeshAnimation");
}
