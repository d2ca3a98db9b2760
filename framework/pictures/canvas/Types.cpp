/*
 * Adds the concrete graphics, outlines and canvas helpers to the engine's types; ShapeGraphic and
 * ShapeOutline are abstract and stay out of the list.
 */
#include "engine/core/Type.h"
#include "framework/pictures/canvas/MeshGraphic.h"
#include "framework/pictures/canvas/MinimumPaddingContentScalar.h"
#include "framework/pictures/canvas/SafeAreaCanvasResizer.h"
#include "framework/pictures/canvas/ShapeGraphic.h"

using engine::Types;

namespace MirelUI {

TYPES {
  Types::Add<MeshGraphic, EllipseGraphic, CapsuleGraphic, RectangleGraphic, EllipseOutline, CapsuleOutline,
             RectangleOutline, SafeAreaCanvasResizer, MinimumPaddingContentScalar>();
}

}  // namespace MirelUI
