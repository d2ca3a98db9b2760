/*
 * Draws a cube as flat quads with its own perspective and shading. A new rotation marks the
 * geometry dirty, and FillMesh then builds the sides anew through AddSide.
 */
#include "modules/Gizmoro/gui/ColoredBlock.h"

#include "engine/core/Fields.h"
#include "engine/ui/RectTransform.h"

using namespace engine;

namespace Gizmoro {

void ColoredBlock::Fields(FieldVisitor& f) {
  Graphic::Fields(f);
  f("face", face);
}

void ColoredBlock::SetRotation(const Quaternion& rotation) {
  // The colour wheel sets the rotation each frame; once it rests, the mesh isn't rebuilt.
  if (rotation == rotation_) return;
  rotation_ = rotation;
  MarkGeometryDirty();
}

void ColoredBlock::FillMesh(UiMesh& mesh) {
  mesh.Clear();
  float size = RectTransform::Of(&Owner())->GetRect().width;
  // Five sides are enough while the turn is small: the back is left out.
  for (const Vector3& angles :
       {Vector3(0, 0, 0), Vector3(0, 90, 0), Vector3(0, -90, 0), Vector3(90, 0, 0), Vector3(-90, 0, 0)})
    AddSide(mesh, Quaternion::Euler(angles), size);
}

// Those that look away aren't seen; the more one looks aside, the darker it is.
void ColoredBlock::AddSide(UiMesh& mesh, const Quaternion& side, float size) const {
  constexpr float kEye = 4;  // how many sizes it is away
  Quaternion turn = rotation_ * side;
  Vector3 normal = turn * Vector3(0, 0, -1), middle = normal * 0.5f;
  if (Dot(normal, Vector3(0, 0, -kEye) - middle) <= 0) return;
  // Unturned, the front gets 0.62 + 0.38 = 1; a side facing straight up would get 0.74, one facing
  // down 0.5.
  float light = 0.62f + 0.38f * Clamp01(-normal.z) + 0.12f * normal.y;
  Color color(m_Color.r * light, m_Color.g * light, m_Color.b * light, m_Color.a);
  UiVertex corners[4];
  const Vector2 uvs[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
  for (int i = 0; i < 4; ++i) {
    Vector3 at = turn * Vector3(uvs[i].x - 0.5f, uvs[i].y - 0.5f, -0.5f);
    // The unturned front has z = -0.5, so it is drawn 4 / 3.5 = 1.14 times the given size.
    float near = kEye / (kEye + at.z);
    corners[i] = {{at.x * near * size, at.y * near * size, 0}, color, uvs[i]};
  }
  mesh.AddQuad(corners);
}

}  // namespace Gizmoro
