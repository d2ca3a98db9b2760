/*
 * Turns each placed glyph into four corners and two triangles. Indices count from the corners
 * already in the mesh, so repeated calls add to it: with 8 there, the next glyph uses 8, 9, 10 and
 * 8, 10, 11.
 */
#include "engine/text/GlyphMesh.h"

namespace engine {

void AddGlyphs(Mesh& mesh, const std::vector<GlyphQuad>& quads) {
  for (const GlyphQuad& quad : quads) {
    uint32_t first = static_cast<uint32_t>(mesh.positions.size());
    const Rect &p = quad.place, &uv = quad.uv;
    mesh.positions.insert(mesh.positions.end(),
                          {{p.x, p.y}, {p.x, p.YMax()}, {p.XMax(), p.YMax()}, {p.XMax(), p.y}});
    mesh.uv.insert(mesh.uv.end(),
                   {{uv.x, uv.y}, {uv.x, uv.YMax()}, {uv.XMax(), uv.YMax()}, {uv.XMax(), uv.y}});
    mesh.colors.insert(mesh.colors.end(), 4, quad.color);
    for (uint32_t corner : {0, 1, 2, 0, 2, 3}) mesh.triangles[0].push_back(first + corner);
  }
  mesh.Changed();
}

}  // namespace engine
