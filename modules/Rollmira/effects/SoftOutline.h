#pragma once
// A picture of the shadow that a body throws: its outline with a soft border.
#include "engine/render/Sprite.h"

namespace Rollmira {

// As seen along z once the mesh is turned so. Its pivot is the mesh's origin, its size that of the mesh.
engine::Ref<engine::Sprite> SoftOutline(const engine::MeshLists& mesh, const engine::Quaternion& turn);

}  // namespace Rollmira
