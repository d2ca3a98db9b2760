#pragma once
// Where shaders find each list of a mesh.
#include "engine/core/Math.h"

namespace engine {

// Larger meshes are drawn from buffers of their own.
inline constexpr int kLargestJoined = 1000;

// The corners of a mesh with fewer vertices are sent in 16 bits.
inline constexpr int kLongCorners = 65536;

enum VertexSlot { kSlotPosition, kSlotNormal, kSlotTangent, kSlotUv, kSlotUv2, kSlotColor, kSlotCount };

// Many small meshes in one buffer.
struct JoinedVertex {
  Vector3 position, normal;
  Vector2 uv, uv2;
  Color32 color;
};

}  // namespace engine
