/*
 * Ties a layer's number to the name of its object and passes meshes and textures on to what draws
 * them. The drawing component is looked up or added on first use, so a layer needs no setting up
 * beforehand.
 */
#include "framework/pictures/flipbooks/MeshAnimatorLayer.h"

#include <algorithm>
#include <cctype>

#include "engine/core/Text.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace MirelMesh {

std::string AbstractMeshAnimatorLayer::IndexToName(int index) {
  return index < 0 ? std::string() : Format("L{0:0000}", index);
}
int AbstractMeshAnimatorLayer::NameToIndex(const std::string& name) {
  // Checked in full first, as stoi would throw on "Lamps" and take "L12ab" for 12.
  bool isName =
      name.size() == 5 && name[0] == 'L' &&
      std::all_of(name.begin() + 1, name.end(), [](unsigned char c) { return std::isdigit(c) != 0; });
  return isName ? std::stoi(name.substr(1)) : -1;
}

MeshRenderer& MeshAnimatorLayer::Renderer() {
  if (!m_Renderer) m_Renderer = Owner().GetOrAdd<MeshRenderer>();
  return *m_Renderer;
}
bool MeshAnimatorLayer::IsVisible() { return Renderer().IsVisible(); }
engine::Bounds MeshAnimatorLayer::Bounds() { return Renderer().WorldBounds(); }
void MeshAnimatorLayer::ApplyMesh(const Ref<Mesh>& mesh) { Renderer().SetSharedMesh(mesh); }
void MeshAnimatorLayer::ApplyTexture(const Ref<Texture>& texture) {
  if (Renderer().SharedMaterial()) return;
  // Each layer gets its own, since the main texture is set on the material itself.
  Ref<Material> material = MakeAsset<Material>("Flat");
  if (texture) material->SetMainTexture(texture);
  Renderer().SetSharedMaterial(material);
}

MirelUI::MeshGraphic& MeshAnimatorCanvasLayer::Graphic() {
  if (!m_Renderer) m_Renderer = Owner().GetOrAdd<MirelUI::MeshGraphic>();
  return *m_Renderer;
}
engine::Bounds MeshAnimatorCanvasLayer::Bounds() {
  return Graphic().Mesh() ? Graphic().Mesh()->GetBounds() : engine::Bounds();
}

}  // namespace MirelMesh
