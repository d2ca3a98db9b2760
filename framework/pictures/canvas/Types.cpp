#include "engine/core/Type.h"
#include "framework/pictures/canvas/LayoutGroupAnimationBehaviour.h"
#include "framework/pictures/canvas/MeshGraphic.h"
#include "framework/pictures/canvas/MinimumPaddingContentScalar.h"
#include "framework/pictures/canvas/SafeAreaCanvasResizer.h"
#include "framework/pictures/canvas/ShapeGraphic.h"

using engine::Types;

TYPES {
  Types::Add<MirelUI::MeshGraphic>("MirelUI.MeshGraphic");
  Types::Add<MirelUI::EllipseGraphic>("MirelUI.EllipseGraphic");
  Types::Add<MirelUI::CapsuleGraphic>("MirelUI.CapsuleGraphic");
  Types::Add<MirelUI::RectangleGraphic>("MirelUI.RectangleGraphic");
  Types::Add<MirelUI::EllipseOutline>("MirelUI.EllipseOutline");
  Types::Add<MirelUI::CapsuleOutline>("MirelUI.CapsuleOutline");
  Types::Add<MirelUI::RectangleOutline>("MirelUI.RectangleOutline");
  Types::Add<MirelUI::SafeAreaCanvasResizer>("MirelUI.SafeAreaCanvasResizer");
  Types::Add<MirelUI::MinimumPaddingContentScalar>("MirelUI.MinimumPaddingContentScalar");
  Types::Add<MirelUI::LayoutGroupAnimationBehaviour>("MirelUI.LayoutGroupAnimationBehaviour");
}
