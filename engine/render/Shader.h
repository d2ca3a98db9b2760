#pragma once
// How things look. Shaders are text files; shaders/README.md says how to write them.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Asset.h"

namespace engine {

// "_MainTex" as a number, the same for the whole run.
using PropertyId = int;
PropertyId PropertyOf(std::string_view name);
const std::string& PropertyName(PropertyId id);

struct ShaderPass;
struct ShaderProgram;
struct ShaderSource;

struct ShaderProperty {
  enum class Kind : uint8_t { kFloat, kVector, kColor, kMatrix, kTexture, kVectors };
  Kind kind = Kind::kFloat;
  PropertyId id = 0;
  int count = 1;  // lists of vectors
  Vector4 value;  // the default
  std::string texture;
};

class Shader : public Asset {
 public:
  // "Mirel/Transparent Color"; none when neither this folder nor the open content has it.
  static Ref<Shader> Find(std::string_view name);
  // All shaders of a text, found by name as long as somebody holds them. Throws std::runtime_error with the
  // file's name and the line.
  static std::vector<Ref<Shader>> Read(std::string_view text, const std::string& file);
  // A .shader file of the content; its shaders stay.
  static Ref<Shader> FromBytes(std::string text);
  explicit Shader(ShaderSource source);
  ~Shader() override;

  int DefaultQueue() const;
  const std::vector<ShaderProperty>& Properties() const;
  const ShaderProperty* FindProperty(PropertyId id) const;
  bool HasProperty(PropertyId id) const { return FindProperty(id) != nullptr; }
  int PassCount() const;

  // Keywords that are on for all materials.
  static void SetGlobalKeyword(const std::string& keyword, bool on);
  // Each frame: of what OpenGL keeps for shaders, gives back what hasn't been needed for a while.
  static void GiveBackMemory();

  // For the renderer. Neighbours that share a material can be drawn as one mesh, unless the code uses their
  // own space.
  const ShaderSource& Source() const { return *source_; }
  bool CanJoin() const { return canJoin_; }
  const ShaderPass& Pass(int index) const;
  // Compiled when first needed; null when the code is wrong, which the log says once.
  const ShaderProgram* Program(int pass, const std::vector<std::string>& keywords) const;

 private:
  std::unique_ptr<const ShaderSource> source_;
  bool canJoin_ = true;
  mutable std::vector<std::unique_ptr<ShaderProgram>> programs_;
};

}  // namespace engine
