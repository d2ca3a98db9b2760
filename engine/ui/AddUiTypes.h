#pragma once

namespace engine {

// Makes the canvas's classes known to content.
void AddUiTypes();

}  // namespace engine
