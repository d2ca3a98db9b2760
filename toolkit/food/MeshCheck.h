#pragma once
// Whether cuts leave holes: then hidden walls cross each other, which is a fault of a food's text.
#include "engine/render/Mesh.h"

namespace Toolkit {

// How many edges of what is seen have no other side.
int OpenEdges(const engine::MeshLists& mesh);
// Cuts it up 40 times by seven random planes each, and counts the cuts that leave open edges.
int CountBadCuts(const engine::MeshLists& mesh, const engine::Bounds& whole, int rounds = 40);

}  // namespace Toolkit
