#pragma once

namespace engine {

// Names the renderer's classes for content.
void AddRenderTypes();

}  // namespace engine
