#pragma once

namespace engine {

// Names the classes of this library that content may hold.
void AddPhysics3DTypes();

}  // namespace engine
