/*
 * Chooses and loads meshes and sprites and puts them on the graphic that shows them. Two loaders
 * fetch a localized asset in a routine; the other two components hook into the repaint of their
 * view and choose again each time. An asset that can't be found leaves the present picture as it
 * is.
 */
#include "framework/parents/spare/Graphics.h"

#include <algorithm>

#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/flows/settings/StorePrefs.h"
#include "framework/parents/screens/views/ViewListener.h"

using namespace engine;
using MirelUI::MeshGraphic;

namespace MirelStore {

void LocalizedMeshGraphicLoader::Fields(FieldVisitor& f) {
  f("m_LocalizedMeshReference", m_LocalizedMeshReference), f("m_MeshGraphic", m_MeshGraphic);
}

Routine LocalizedMeshGraphicLoader::LoadGraphic() {
  // If the fields name no graphic, the one on the same object is used.
  if (!m_MeshGraphic) m_MeshGraphic = Get<MeshGraphic>();
  if (!m_LocalizedMeshReference) co_return;
  auto request = m_LocalizedMeshReference->LoadAsync();
  co_await request;
  Ref<Mesh> mesh = request->Asset<Mesh>();
  // The graphic is tested after the wait, as it may have been destroyed in the meantime.
  if (mesh && m_MeshGraphic) m_MeshGraphic->SetMesh(mesh);
}

void LocalizedSpriteGraphicLoader::Fields(FieldVisitor& f) {
  f("m_LocalizedSpriteReference", m_LocalizedSpriteReference), f("m_Image", m_Image);
}

Routine LocalizedSpriteGraphicLoader::LoadGraphic() {
  if (!m_Image) m_Image = Get<Image>();
  if (!m_LocalizedSpriteReference) co_return;
  auto request = m_LocalizedSpriteReference->LoadAsync();
  co_await request;
  Ref<Sprite> sprite = request->Asset<Sprite>();
  // The image, too, can be gone by the time the sprite arrives.
  if (sprite && m_Image) m_Image->SetSprite(sprite);
}

void PlatformLocalizedMeshComponent::Fields(FieldVisitor& f) {
  f("m_MeshGraphic", m_MeshGraphic);
  f("m_GooglePlayLocalizedMeshReference", m_GooglePlayLocalizedMeshReference);
}

void PlatformLocalizedMeshComponent::OnCreate() {
  ViewListener::Of(*this).ViewRepaintImpl = {this, [this](View&) { OnViewRepaint(); }};
}

void PlatformLocalizedMeshComponent::OnViewRepaint() {
  // An older load that ended late would put its mesh over the newer one.
  StopRoutine(m_Loading);
  m_Loading = {};
  if (!m_MeshGraphic) return;
  // No reference means no picture: the graphic's whole object is switched off.
  if (!m_GooglePlayLocalizedMeshReference) return m_MeshGraphic->Owner().SetActive(false);
  // Only an active object loads in a routine; an inactive one loads within this call, so its mesh
  // is set before the repaint returns.
  if (Owner().IsActive()) {
    m_Loading = StartRoutine(Show());
  } else if (Ref<Mesh> mesh = m_GooglePlayLocalizedMeshReference->Load()->Asset<Mesh>()) {
    m_MeshGraphic->SetMesh(mesh);
  }
}

Routine PlatformLocalizedMeshComponent::Show() {
  auto request = m_GooglePlayLocalizedMeshReference->LoadAsync();
  co_await request;
  if (Ref<Mesh> mesh = request->Asset<Mesh>()) m_MeshGraphic->SetMesh(mesh);
}

void ProductLineMeshGraphicMultiplexer::Fields(FieldVisitor& f) {
  f("m_GraphicMultiplexer", m_GraphicMultiplexer);
  f("m_GraphicToBundleProductLinesList", m_GraphicToBundleProductLinesList);
}

void ProductLineMeshGraphicMultiplexer::OnCreate() {
  ViewListener::Of(*this).ViewRepaintImpl = {this, [this](View&) { OnViewRepaint(); }};
}

ProductLineMeshGraphicMultiplexer::GraphicToProductLines
ProductLineMeshGraphicMultiplexer::GetGraphicToBundleProductLines(const std::string& productLine) const {
  // The first entry that lists the product line wins. Without one the returned entry has neither
  // mesh nor sprite, and the repaint changes nothing.
  for (const GraphicToProductLines& entry : m_GraphicToBundleProductLinesList)
    if (std::ranges::find(entry.m_ProductLines, productLine) != entry.m_ProductLines.end()) return entry;
  return {};
}

void ProductLineMeshGraphicMultiplexer::OnViewRepaint() {
  static constexpr int kPixelsPerUnit = 100;
  static constexpr float kSpriteScale = 0.3f;
  if (!m_GraphicMultiplexer || !StoreServices::Find<IStoreModel>()) return;
  GraphicToProductLines entry = GetGraphicToBundleProductLines(
      StorePrefs::Instance()->GetWebServicePrefs(StorePrefs::Environment).ConfigProductLine());
  // The mesh goes first when an entry has both. It is applied with pixels per unit, the sprite
  // with a scale.
  if (entry.m_Mesh)
    m_GraphicMultiplexer->ApplyGraphic(entry.m_Mesh, kPixelsPerUnit);
  else if (entry.m_Sprite)
    m_GraphicMultiplexer->ApplyGraphic(entry.m_Sprite, kSpriteScale);
}

}  // namespace MirelStore
