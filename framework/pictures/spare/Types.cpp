/*
 * Registers two components and an asset with the engine's types; they come from three namespaces,
 * hence the full names.
 */
#include "engine/core/Type.h"
#include "framework/pictures/spare/LayoutGroupAnimationBehaviour.h"
#include "framework/pictures/spare/MarkerAnimation.h"
#include "framework/pictures/spare/PhotoFlash.h"

using engine::Types;

TYPES {
  Types::Add<MirelUI::LayoutGroupAnimationBehaviour>();
  Types::Add<MirelMesh::MarkerAnimation>();
  Types::Add<MirelPhoto::PhotoFlash>();
}
