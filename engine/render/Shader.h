#pragma once
// How things look. Shaders are text:
//
//   shader Mirel/Transparent Color      its name; the shaders of one file follow each other
//   also Fade                           another name of it
//   like Flat                           begins as a copy of that one; what follows changes or adds to it
//   queue transparent                   solid (2000), cutout (2450), transparent (3000) or a number
//   keywords GLOW STRIPES               materials switch them on; code asks with #ifdef
//   _Color color 1 1 1 1                properties: float, vector, color, matrix, texture (white, black, clear),
//   _Points vectors 10                  and lists of vectors
//   share vec3 glow                     handed from the vertex code to the fragment code
//   blend alpha                         none, alpha, add, multiply, premultiplied, or two factors
//   cull off                            back, front, off
//   depth lequal                        never, less, equal, lequal, greater, notequal, gequal, always
//   write color depth                   what is written: color, depth, nothing
//   stencil 1 always replace            value, test, and what becomes of it: keep, zero, replace, more, less, invert
//   vertex:                             GLSL from here on. May change position, normal, uv, uv2, color (all in the
//     position.y += sin(Time.x);        object's own space) and push (moves the depth toward the viewer, in units)
//   fragment:
//     result = texture(_MainTex, uv) * _Color * color;
//   functions:                          GLSL for both
//   pass                                begins a further pass, with its own state and code
//
// Wherever a state stands, the name of a property may stand instead: "cull _CullMode". Its value counts as listed
// above, from 0 for cull (off, front, back) and stencil results, and from 1 for tests; 0 is no test at all. Blend
// factors are 0 zero, 1 one, 5 source alpha, 10 one minus source alpha (all of them in ShaderReader.cpp).
//
// All code sees Object, View, Projection, Eye (the camera's place), Time (seconds, and those of this frame) and
// Target (width, height and 1 / each). Fragments see uv, uv2, color, normal (as the vertex code left it),
// worldNormal and worldPosition, and gl_FragCoord.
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
  int count = 1;                                   // lists of vectors
  Vector4 value;                                   // the default
  std::string texture;
};

class Shader : public Asset {
 public:
  static Ref<Shader> Find(std::string_view name);  // "Mirel/Transparent Color"; none when there is none
  // All shaders of a text, found by name as long as somebody holds them. Throws std::runtime_error with the file's
  // name and the line.
  static std::vector<Ref<Shader>> Read(std::string_view text, const std::string& file);
  explicit Shader(ShaderSource source);
  ~Shader() override;

  int DefaultQueue() const;
  const std::vector<ShaderProperty>& Properties() const;
  const ShaderProperty* FindProperty(PropertyId id) const;
  bool HasProperty(PropertyId id) const { return FindProperty(id) != nullptr; }
  int PassCount() const;

  // Keywords that are on for all materials.
  static void SetGlobalKeyword(const std::string& keyword, bool on);

  // For the renderer. Neighbours that share a material can be drawn as one mesh, unless the code uses their own space.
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
