#pragma once

namespace engine {

// Makes texts in the world, and font files, known to content.
void AddTextTypes();

}  // namespace engine
