#pragma once

namespace engine {

void AddVideoTypes();

}  // namespace engine
