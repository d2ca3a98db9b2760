#pragma once
// What a map is like, and the sizes that follow from it.
#include "engine/core/Fields.h"

namespace Wildmere {

struct MapConfig {
  int segments = 0, subSegments = 0;  // a side: of the map, and squares of each segment
  int waterLayers = 1;                // sheets of water above each other
  float size = 0, maxY = 0, minY = 0;
  float edgeMinY = 0;  // the foot of the walls around the map
  float edgeTextureScale = 1;
  float waterLevel = 0, mountainLevel = 0;
  float waterDepth = 0;  // from the surface to the lowest sheet
  // The first hills: how many there are a unit, in how many layers, what each layer counts and how much finer
  // it is, and how high the hills are at the shore and at their tops.
  float randScale = 0, randOctaves = 0, randPersistence = 0, randResolution = 0, randStartFactor = 0,
        randMaxFactor = 0;
  float maxDiff = 0;  // between neighbours
};

struct MapInfo {
  explicit MapInfo(const MapConfig& config);
  float Size;
  int Segments, SubSegments;
  // Of one segment's meshes.
  int SegmentVertexCount, SegmentIndicesCount;
  int SegmentWaterVertexCount, SegmentWaterIndicesCount;
  int SegmentEdgeVertexCount, SegmentEdgeIndicesCount;
};

}  // namespace Wildmere
