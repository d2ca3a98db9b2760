#pragma once
// Compiles shaders before something is drawn with them for the first time, so that nothing hitches then.
#include <string>
#include <vector>

#include "engine/render/Shader.h"

namespace Toolkit {

inline void WarmUp(const std::vector<std::string>& shaders) {
  for (const std::string& name : shaders)
    if (engine::Ref<engine::Shader> shader = engine::Shader::Find(name)) shader->Program(0, {});
}

}  // namespace Toolkit
