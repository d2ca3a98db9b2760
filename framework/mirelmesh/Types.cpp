/*
 * Enters twelve mesh animation classes into the engine's type registry, each under its namespace
 * and class name joined by a dot.
 */
#include "engine/core/Type.h"
#include "framework/mirelmesh/MarkerAnimation.h"
#include "framework/mirelmesh/MeshAnimation.h"
#include "framework/mirelmesh/MeshAnimator.h"
#include "framework/mirelmesh/MeshAnimatorLayer.h"
#include "framework/mirelmesh/MeshAnimatorMultiplexer.h"
#include "framework/mirelmesh/PosedMeshAnimation.h"

using engine::Types;

// The name is written out beside the template argument, not derived from it. Renaming a class
// therefore leaves its registered name as it was, and whatever looks the type up by that string
// goes on using the old spelling until the text here changes too.
TYPES {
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
