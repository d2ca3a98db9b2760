/*
 * Stretches a mesh in place, or makes a copy of it whose bounds are measured anew.
 */
#pragma once
#include "engine/render/Mesh.h"

namespace Toolkit {

struct MeshExtensions {
  // The bounds stay as they are.
  static void Scale(engine::Mesh& mesh, const engine::Vector3& scale) {
    for (engine::Vector3& at : mesh.positions) at = {at.x * scale.x, at.y * scale.y, at.z * scale.z};
    // Has to follow the writes, which go straight into the positions.
    mesh.Changed();
  }
  static engine::Ref<engine::Mesh> Clone(const engine::Mesh& mesh) {
    engine::Ref<engine::Mesh> copy = mesh.Copy();
    copy->RecalculateBounds();
    return copy;
  }
};

}  // namespace Toolkit
