#pragma once
// Without a graphics processor, shaders become code for this one, made by a compiler of 60 MB.

namespace engine {

// Its pages come back by themselves when the next shader needs them.
void LetGoOfShaderCompiler();

}  // namespace engine
