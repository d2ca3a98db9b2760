/*
 * Registers five mesh types by name: the mesh, audio and animation assets, the animator and the
 * mesh set, each under its C++ name with a dot.
 */
#include "engine/core/Type.h"
#include "framework/mirelengine/MeshAnimationAsset.h"
#include "framework/mirelengine/MeshAnimator.h"
#include "framework/mirelengine/MeshSet.h"

using engine::Types;

TYPES {
  Types::Add<MirelEngine::MeshAsset>("MirelEngine.MeshAsset");
  Types::Add<MirelEngine::MeshAudioAsset>("MirelEngine.MeshAudioAsset");
  Types::Add<MirelEngine::MeshAnimationAsset>("MirelEngine.MeshAnimationAsset");
  Types::Add<MirelEngine::MeshAnimator>("MirelEngine.MeshAnimator");
  Types::Add<MirelEngine::MeshSet>("MirelEngine.MeshSet");
}
