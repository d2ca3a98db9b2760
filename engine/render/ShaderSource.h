#pragma once
// What a shader's text says, and what the GPU made of it.
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Gpu.h"
#include "engine/render/Shader.h"

namespace engine {

// A number, or the property that gives it.
struct ShaderState {
  int value = 0;
  PropertyId property = -1;
};

struct ShaderPass {
  ShaderState blendSource{1}, blendTarget{0};
  ShaderState cull{2}, depthTest{4}, depthWrite{1};
  ShaderState stencilValue, stencilTest, stencilResult;
  bool writesColor = true;
  struct Code {
    std::string text;
    int line = 0;
  };
  Code functions, vertex, fragment;
};

struct ShaderSource {
  std::string file;
  std::vector<std::string> names, keywords, shared;
  std::vector<ShaderProperty> properties;
  std::vector<ShaderPass> passes{1};
  int queue = 2000;

  // The whole text of one stage.
  std::string VertexText(const ShaderPass& pass, uint32_t keywords) const;
  std::string FragmentText(const ShaderPass& pass, uint32_t keywords) const;

 private:
  std::string Head(const ShaderPass& pass, uint32_t keywords) const;
};

// Whether a word stands in a text.
bool Mentions(std::string_view text, std::string_view word);

// Throws std::runtime_error with file and line.
std::vector<ShaderSource> ReadShaderText(std::string_view text, const std::string& file);

struct ShaderProgram {
  int pass = 0;
  uint32_t keywords = 0;
  GpuName name;
  int64_t usedInFrame = 0;
  GLint object = -1, view = -1, projection = -1, eye = -1, time = -1, target = -1, itemColor = -1;
  struct Uniform {
    PropertyId id;
    GLint location;
    int count;
    ShaderProperty::Kind kind;
    int unit;  // textures
    const ShaderProperty* property;
    bool readsSmaller = true;  // copies of the texture
  };
  std::vector<Uniform> uniforms;
};

}  // namespace engine
