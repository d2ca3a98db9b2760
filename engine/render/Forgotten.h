#pragma once
// Without a graphics processor, all that OpenGL keeps takes the app's own memory: what isn't drawn goes, and comes back
// when it is drawn again.
#include <cstdint>

namespace engine {

// What was drawn last before this frame isn't needed: nobody has seen it for long, or another scene has begun since.
int64_t ForgottenFrame();

void StartForgetting();  // knows of new scenes from now on

}  // namespace engine
