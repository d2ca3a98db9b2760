/*
 * Registers the mesh graphic, the filled and outlined shapes and the layout components with the
 * engine's type list.
 */
#include "engine/core/Type.h"
#include "framework/mirelui/LayoutGroupAnimationBehaviour.h"
#include "framework/mirelui/MeshGraphic.h"
#include "framework/mirelui/MinimumPaddingContentScalar.h"
#include "framework/mirelui/SafeAreaCanvasResizer.h"
#include "framework/mirelui/ShapeGraphic.h"

using engine::Types;

// The text repeats the qualified class name with a dot for the colons. A filled shape and its
// outline are separate types, so a new shape needs a line for each of them.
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
