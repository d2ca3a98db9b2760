#pragma once
// Jellies as text, for a log that shows colours.
#include "engine/core/Math.h"
#include "modules/Jiggum/jellies/Jelly.h"

namespace Jiggum {

engine::Color DebugColor(JellyType type);
engine::Color DebugColor(const Jelly& jelly);              // of all four slots; empty ones are black
std::string DebugColorString(const engine::Color& color);  // "#FF0000FF"
// "(258: Red Grass None None )"
std::string ToString(CompoundType type);
// A letter in its colour for each kind, and the connections: "<color=#FF0000FF>j</color>:5"
std::string ToString(const Jelly& jelly);

}  // namespace Jiggum
