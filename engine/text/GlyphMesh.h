#pragma once
#include <vector>

#include "engine/render/Mesh.h"
#include "engine/text/TextLayout.h"

namespace engine {

// Adds glyphs, as they are placed, to a mesh's first list of triangles.
void AddGlyphs(Mesh& mesh, const std::vector<GlyphQuad>& quads);

}  // namespace engine
