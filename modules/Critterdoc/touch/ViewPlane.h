#pragma once
// Upright planes before the camera. Fingers lie on the screen and tools before the animals: these say what
// lies under or behind what, also for a camera that looks down a little.
#include "engine/core/Math.h"

namespace Critterdoc {

// The point of the plane at this depth that is seen at a pixel.
engine::Vector3 WorldPoint(engine::Vector2 screen, float z);
// Where a point is seen on the plane at another depth.
engine::Vector3 SeenAt(const engine::Vector3& point, float z);
engine::Vector2 ScreenPoint(const engine::Vector3& point);
// How long a length is on the screen.
float PixelsOf(float units, float z);
// x of the screen's left edge at this depth, and of its right one.
float LeftEdge(float z);
float RightEdge(float z);

// Where a tool that is let go there may stay: neither beyond the edges nor behind the buttons at the top.
engine::Vector2 InReach(engine::Vector2 screen);

}  // namespace Critterdoc
