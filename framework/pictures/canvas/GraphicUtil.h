#pragma once
// Triangles of simple shapes. Nothing is added for the type None, nor into a rectangle whose diagonal is
// below 1. Angles are whole degrees from +x, counter-clockwise; arcs are cut into pieces of 6 degrees.
#include <span>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/ui/UiMesh.h"

namespace MirelUI {

enum class FillType { None, Fill };
inline std::span<const engine::EnumName> EnumNames(FillType) {
  static constexpr engine::EnumName names[] = {{"None", 0}, {"Fill", 1}};
  return names;
}
enum class OutlineType { None, Outer, Inner };
inline std::span<const engine::EnumName> EnumNames(OutlineType) {
  static constexpr engine::EnumName names[] = {{"None", 0}, {"Outer", 1}, {"Inner", 2}};
  return names;
}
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
