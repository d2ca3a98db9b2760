#pragma once
// Outlines for the bodies of food: the border of a mesh as it is seen along z, with few points.
#include "engine/render/Mesh.h"

namespace Toolkit {

using ColliderOutline = std::vector<engine::Vector2>;

// A closed line without the points that lie nearer than the tolerance to what is left.
ColliderOutline DouglasPeuckerReduction(const ColliderOutline& points, float tolerance);
// Of the largest part. The four corners of its box when it is too thin to be seen.
std::vector<ColliderOutline> GenerateColliderHullPaths(const engine::MeshLists& mesh,
                                                       float tolerance = 0.01f);

}  // namespace Toolkit
