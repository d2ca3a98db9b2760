/*
 * Builds a unit square on the first frame and hands it to the object's MeshRenderer. Later frames
 * only compare corner colours and mark the mesh as changed when they differ.
 */
#include "framework/base/spare/Gradient.h"

#include "engine/render/Renderer.h"
#include "engine/scene/World.h"

using namespace engine;

namespace MirelUtils {

void Gradient::Fields(FieldVisitor& f) {
  f("Orientation", Orientation);
  f("From", From);
  f("To", To);
}

void Gradient::OnFrame() {
  if (!m_Mesh) {
    m_Mesh = MakeAsset<Mesh>();
    m_Mesh->SetName("Gradient");
    m_Mesh->positions = {{-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}, {-0.5f, -0.5f}};
    m_Mesh->triangles = {{0, 1, 2, 0, 2, 3}};
    m_Mesh->RecalculateBounds();
    m_Mesh->RecalculateNormals();
    Get<MeshRenderer>()->SetSharedMesh(m_Mesh);
  }
  bool vertical = Orientation == GradientOrientation::Vertical;
  // Same order as the positions: top left, top right, bottom right, bottom left. Horizontal
  // therefore gives From, To, To, From.
  std::vector<Color32> colors{From, vertical ? From : To, To, vertical ? To : From};
  if (colors == m_Mesh->colors) return;
  m_Mesh->colors = std::move(colors);
  m_Mesh->Changed();
}

void Gradient::OnDestroy() { engine::Destroy(m_Mesh); }

}  // namespace MirelUtils
