#pragma once
// The .shader files of engine/render/shaders, built into the program.
#include <span>
#include <string_view>

namespace engine {

struct BuiltInShader {
  const char* name;
  std::string_view text;
};
std::span<const BuiltInShader> BuiltInShaders();

}  // namespace engine
