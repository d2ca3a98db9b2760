/*
 * Switches one place between a mesh and a sprite, and reloads pictures when the language changes.
 */
#include "framework/parents/screens/widgets/Graphics.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"

using namespace engine;
using MirelLocalization::Locale;
using MirelUI::MeshGraphic;

namespace MirelStore {

void GraphicMultiplexerComponent::ApplyGraphic(const Ref<Mesh>& mesh, int pixelsPerUnit) {
  if (!m_MeshGraphic) return;
  m_MeshGraphic->SetMesh(mesh);
  m_MeshGraphic->SetPixelsPerUnit(pixelsPerUnit);
  if (m_Image) m_Image->Owner().SetActive(false);
  m_MeshGraphic->Owner().SetActive(true);
}

void GraphicMultiplexerComponent::ApplyGraphic(const Ref<Sprite>& sprite, float scale) {
  if (!m_Image) return;
  if (m_MeshGraphic) m_MeshGraphic->Owner().SetActive(false);
  m_Image->SetSprite(sprite);
  RectTransform& rectangle = m_Image->GetRectTransform();
  rectangle.SetSizeDelta(rectangle.SizeDelta() * scale);
  m_Image->Owner().SetActive(true);
}

// --- By language

void LocalizedGraphicLoader::OnEnable() {
  // Ends the old subscription first, so that enabling it again doesn't make it hear each change
  // twice.
  heard_.End();
  heard_.To(Locale::OnLocaleDidChange(), this, &LocalizedGraphicLoader::OnLocaleDidChange);
  Load();
}
void LocalizedGraphicLoader::Load() {
  // A load for the former language has to stop, or it could finish late and cover the new picture.
  // An inactive object starts nothing; OnEnable loads then.
  StopRoutine(m_Loading);
  m_Loading = {};
  if (Owner().IsActive()) m_Loading = StartRoutine(LoadGraphic());
}

}  // namespace MirelStore
