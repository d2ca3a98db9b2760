/*
 * Builds the segments of a canvas spinner, from a mesh or as filled ellipses, and fades them one
 * by one.
 */
#include "framework/parents/screens/widgets/CircularLoadingSpinner.h"

#include "engine/ui/RectTransform.h"
#include "framework/pictures/canvas/MeshGraphic.h"
#include "framework/pictures/canvas/ShapeGraphic.h"

using namespace engine;

namespace MirelStore {

void CircularLoadingSpinner::Fields(FieldVisitor& f) {
  SegmentSpinner::Fields(f);
  f("m_SegmentMesh", m_SegmentMesh);
  f("m_PixelsPerUnit", m_PixelsPerUnit);
  f("m_Color", m_Color);
}

void CircularLoadingSpinner::AddSegment(SceneObject& segment) {
  RectTransform::OfOrAdd(segment).SetSizeDelta({10, 10});
  if (m_SegmentMesh) {
    Ref<MirelUI::MeshGraphic> mesh = segment.Add<MirelUI::MeshGraphic>();
    mesh->SetMesh(m_SegmentMesh);
    mesh->SetPixelsPerUnit(m_PixelsPerUnit);
    m_Segments.push_back(mesh);
  } else {
    Ref<MirelUI::EllipseGraphic> dot = segment.Add<MirelUI::EllipseGraphic>();
    dot->SetType(MirelUI::FillType::Fill);
    m_Segments.push_back(dot);
  }
  // The colour is set once here; SetSegmentAlpha fades through the renderer colour, so m_Color
  // stays as it was configured.
  m_Segments.back()->SetColor(m_Color);
  m_Segments.back()->SetRaycastTarget(false);
}

// The index follows the order of the AddSegment calls; a segment that wasn't added is out of
// range.
void CircularLoadingSpinner::SetSegmentAlpha(int segment, float alpha) {
  m_Segments[segment]->SetRendererColor({1, 1, 1, alpha});
}

}  // namespace MirelStore
