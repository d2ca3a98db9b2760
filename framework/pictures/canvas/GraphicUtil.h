#pragma once
// Triangles of simple shapes. Nothing is added for the type None, nor into a rectangle whose diagonal is
// below 1. Angles are whole degrees from +x, counter-clockwise; arcs are cut into pieces of 6 degrees.
#include <vector>

#include "engine/ui/UiMesh.h"

namespace MirelUI {

enum class FillType { None, Fill };
enum class OutlineType { None, Outer, Inner };
enum class EdgeType { Top, Left, Bottom, Right };

class GraphicUtil {
 public:
  using Vertices = std::vector<engine::UiVertex>;  // three a triangle
  static bool IsEmpty(const engine::Rect& rect);
  static void AddRectFill(Vertices& verts, const engine::Rect& rect, const engine::Color& color,
                          FillType fillType);
  static void AddEllipseFill(Vertices& verts, const engine::Rect& rect, const engine::Color& color,
                             FillType fillType, int offset, int length);
  // A band along one edge, outside or inside of the rectangle.
  static void AddRectOutline(Vertices& verts, const engine::Rect& rect, const engine::Color& color, int size,
                             OutlineType outlineType, EdgeType edgeType);
  static void AddEllipseOutline(Vertices& verts, const engine::Rect& rect, const engine::Color& color,
                                int size, OutlineType outlineType, int offset, int length);
};

}  // namespace MirelUI
